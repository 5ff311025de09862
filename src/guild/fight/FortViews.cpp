/*
 * Draws a fort on the map and the two panels that open for it: crew or ranking, and monsters. The
 * ranking is fetched page by page. Fill shows what GuildManager holds and requests the lowest
 * missing page; OnRanksArrived notes the answer and calls Fill again, until the wanted pages are
 * there. Page requests and Locate share one waiting slot, askedFort_ and askedAt_, so neither
 * starts while the other is pending.
 */
#include "guild/fight/FortViews.h"

#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "guild/fight/AllocationPages.h"
#include "guild/fight/FightStanding.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "tables/contests/GuildFight.h"
#include "tables/fights/Enemy.h"
#include "tables/system/Localization.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_Fort);
ENGINE_COMPONENT(GuildFight_FortInfo);
ENGINE_COMPONENT(GuildFight_FortMonster);

void Com_Fort::Refresh(int missionId, bool playerIn, bool selected) {
    const auto* row = GuildFightMissionCSVData::Instance().getInfoByID(missionId);
    if (!row) return;
    ShowSprite(Img_Icon, row->BundleFortImg, row->FortImg);
    Txt_Name->SetText(row->FortName);
    Txt_Name->SetColor(selected ? colors::kGold : colors::kText);
    GO_Select->SetActive(selected);
    GO_Head->SetActive(playerIn);
    const auto& player = PlayerDataManager::Instance();
    if (playerIn) head_.Show(player.PortraitId, player.HeadFrame);
}

void GuildFight_FortInfo::AskServer() {
    askedAt_ = 0; // the answer was lost with the connection, and Fill asks again
}

void GuildFight_FortInfo::Fill() {
    const bool ranked = guildFight::HasRankings();
    Txt_Name->SetText(guildFight::FortName(MissionId));
    GO_Bottom->SetActive(!ranked);
    GO_Ranking->SetActive(ranked);
    ranked ? ShowRanks() : ShowCrew();
}

// The wait has to end before Fill, or RequestMissingPage would return at once and the chain of
// pages would stop.
void GuildFight_FortInfo::OnRanksArrived(bool located) {
    askedAt_ = 0;
    // Looks up askedFort_ and not MissionId, because the panel may have turned meanwhile to a fort
    // that needed no request.
    if (const auto* data = GuildManager::Instance().FortRanks(askedFort_)) {
        auto& paging = paging_[askedFort_];
        paging.loaded.insert(data->CurrPage);
        // A located page can lie beyond the loaded ones. With 1 and 2 loaded and page 5 arriving,
        // wanted becomes 5, and the next calls of Fill fetch 3 and 4 to close the gap.
        paging.wanted = std::max(paging.wanted, data->CurrPage);
    }
    // Stays set while the gap is filled, as the rows of those pages would still move the player's
    // own row.
    scrollsToOwnRow_ |= located;
    Fill();
    // Waiting again at this point means that Fill has just sent a request for another page.
    if (IsWaiting()) return;
    if (std::exchange(scrollsToOwnRow_, false)) return ranks_.ScrollTo(OwnIndex());
    // Looks for the player unasked at his own fort. The answer to Locate leaves by the scroll
    // above, so a player without a row doesn't set off one Locate after another.
    if (guildFight::OwnFort() == MissionId && OwnIndex() < 0) Locate();
}

void GuildFight_FortInfo::OnCreate() {
    crew_.Bind([](Com_SignUpUnitItem& row, std::int64_t id) { row.Refresh(id, guildFight::MayDispatch(), false); });
    crew_.OnTap([this](std::int64_t, int index) { crew_.RowAt(index)->OnClickDetai(); });
    ranks_.Bind([this](Com_PeopleFortRank& row, const pb::MsgGuildFightPlayerRank& player, int index) {
        row.Refresh(player, index);
        constexpr int kInSight = 5;
        const int own = OwnIndex();
        // Judges by the row bound last whether the own row is out of sight. With the own row at
        // 10, binding row 10 or 15 shows the button, and binding 11 to 14 hides it.
        GO_Location->SetActive(own >= 0 && (index <= own || index >= own + kInSight));
        if (index + 1 < std::ssize(ranks_.Records()) || IsWaiting()) return;
        auto& paging = paging_[MissionId];
        // Binding the last row asks for one page more: with 2 pages loaded, wanted becomes 3.
        // RequestMissingPage still stops at MaxPage.
        paging.wanted = std::max(paging.wanted, static_cast<int>(paging.loaded.size()) + 1);
        RequestMissingPage();
    });
    Tap(GO_Prev, [this] { fortChosen(guildFight::FortBeside(MissionId, false)); });
    Tap(GO_Next, [this] { fortChosen(guildFight::FortBeside(MissionId, true)); });
    Tap(GO_DefConfig, [this] {
        UIManagerEx::Instance().OpenUI<Page_GuildFortAllocation>([id = MissionId](auto& page) { page.Refresh(id); });
    });
    Tap(GO_MonsterInfo, [this] { monstersChosen(); });
    Tap(GO_Close, [this] { closed(); });
    Tap(GO_Location, [this] { Locate(); });
    Tap(Img_Fight, guildFight::CheckGuildFight);
}

void GuildFight_FortInfo::ShowCrew() {
    crew_.Show(GuildManager::Instance().GetFortAllocationInfoByMissionId(MissionId));
    Txt_People->SetText(guildFight::CrewText(crew_.Records().size()));
}

void GuildFight_FortInfo::ShowRanks() {
    const bool ownFort = guildFight::OwnFort() == MissionId;
    Img_Fight->Owner().SetActive(ownFort);
    guildFight::ShowFightButton(Img_Fight, Txt_Fight);
    // Only a first value. Binding the rows in ranks_.Show sets it again, so this has to come
    // earlier.
    GO_Location->SetActive(ownFort);

    RequestMissingPage();
    const auto* data = GuildManager::Instance().FortRanks(MissionId);
    ranks_.Show(data ? data->Ranks : std::vector<pb::MsgGuildFightPlayerRank>());
}

void GuildFight_FortInfo::RequestMissingPage() {
    if (IsWaiting()) return;
    const auto* data = GuildManager::Instance().FortRanks(MissionId);
    auto& paging = paging_[MissionId];
    // An old ranking is fetched anew from page 1. `wanted` is kept, so that the list grows back to
    // its former length.
    if (GuildManager::Instance().IsRankingOld(MissionId)) paging.loaded.clear();
    int page = 1;
    while (paging.loaded.contains(page)) ++page;
    // Page 1 is requested even without data, since MaxPage is known only from an answer. With
    // pages 1 and 2 loaded, wanted 4 and MaxPage 3, page 3 is fetched and page 4 is not.
    if (page > 1 && (!data || page > std::min(paging.wanted, data->MaxPage))) return;
    askedFort_ = MissionId;
    askedAt_ = MiscUtil::CurrentTimestap();
    GuildRequestDispatcher::Instance().ReqGuildFightPlayerRank(MissionId, page);
}

void GuildFight_FortInfo::Locate() {
    if (IsWaiting()) return;
    askedFort_ = MissionId;
    askedAt_ = MiscUtil::CurrentTimestap();
    GuildRequestDispatcher::Instance().ReqPlayerRankLocate(MissionId);
}

// Setting askedAt_ to 0 puts the limit far in the past and so ends the wait at once.
bool GuildFight_FortInfo::IsWaiting() const {
    // A refusal posts no event, so the wait has to end by itself.
    return MiscUtil::CurrentTimestap() < askedAt_ + 5 * MiscUtil::MILLIS_PER_SECOND;
}

// Searches only the rows in the list, so -1 can also mean that the player's page hasn't been
// loaded.
int GuildFight_FortInfo::OwnIndex() const {
    const auto& ranks = ranks_.Records();
    const auto own = std::ranges::find(ranks, guildFight::OwnId(), &pb::MsgGuildFightPlayerRank::player_id);
    return own == ranks.end() ? -1 : static_cast<int>(own - ranks.begin());
}

void GuildFight_FortMonster::Fill() {
    const auto* row = GuildFightMissionCSVData::Instance().getInfoByID(MissionId);
    if (!row) return;
    tags_.Show(row->RecomandStr(), &Com_ReconmmendTag::Refresh);
    // The guide reports the enemy whose values are to be shown through this callback.
    enemies_.Show(row->StageId, [this](const EnemyCSVDataInfo& enemy) { RefreshEnemyInfo(enemy); });
}

void GuildFight_FortMonster::OnCreate() {
    Tap(GO_FortMonsterClose, [this] { closed(); });
}

void GuildFight_FortMonster::RefreshEnemyInfo(const EnemyCSVDataInfo& enemy) {
    using LocalizationManager::GetFormatLocalString;
    Txt_MonsterAttack->SetText(GetFormatLocalString("UI_GUILD_MONSTER_ATTACK", enemy.AP));
    Txt_MonsterHp->SetText(GetFormatLocalString("UI_GUILD_MONSTER_HP", enemy.MaxHP));
    Txt_MonsterDef->SetText(GetFormatLocalString("UI_GUILD_MONSTER_DEF", enemy.DP));
}

} // namespace game

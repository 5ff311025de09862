/*
 * Draws up to five ranked players, each on a numbered step. Com_Podium::Show looks up the view of
 * every step, hides those beyond the number of players and hands the rest to the caller's
 * callback, which can fill them with either Refresh. The short Refresh is the long one with POWER
 * as its type. The rank inside the message, not the index of the step, decides the size, the
 * shadow and the picture.
 */
#include "missions/widgets/Com_Podium.h"

#include "framework/objects/Util.h"
#include "player/model/PlayerDataManager.h"
#include "tables/roles/Role.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_WorldBossRankPlayer);
ENGINE_COMPONENT(Com_Podium);

namespace {

constexpr int kPodiumPlaces = 5;

std::string PodiumLabelOf(pb::RankType type) {
    using LocalizationManager::GetLocalString;
    switch (type) {
        case pb::LEVEL:
            return GetLocalString("UI_RANK_LEVEL");
        case pb::POWER:
            return GetLocalString("UI_WORLD_BOSS_POWER");
        case pb::LINE_DUNGEON:
            return GetLocalString("UI_RANK_LINE_LAYER");
        case pb::RECHARGE:
            return GetLocalString("UI_RANK_RECHARGE");
    }
    return {};
}

} // namespace

void Com_WorldBossRankPlayer::Refresh(const pb::MsgWorldBossPlayerLith& player) {
    Refresh(player, pb::POWER, player.power());
}

void Com_WorldBossRankPlayer::Refresh(const pb::MsgWorldBossPlayerLith& player, pb::RankType type, int value) {
    const auto& own = PlayerDataManager::Instance();
    // The player's own assistant comes from the local data instead of the message, so the two may
    // differ without harm.
    const int unit = player.player_id() == own.PlayerId ? own.AssistorId : player.assistor_id();
    // Another player may have an assistant that this client doesn't know yet.
    const bool known = RoleCSVData::Instance().Lookup(unit) || CardCSVData::Instance().Lookup(unit);
    known ? unit_.Show(unit) : unit_.Clear();

    const int rank = player.rank();
    // Ranks count from 0: the first place is drawn at 0.35, the next two at 0.3 and any other at
    // 0.25.
    Tran_Unit->SetLocalScale(rank == 0 ? 0.35f : rank == 1 || rank == 2 ? 0.3f : 0.25f);
    Img_Shadow->SetActive(rank == 0);
    const bool hasPicture = rank >= 0 && rank < kPodiumPlaces;
    Util::SetActive(Img_Rank, hasPicture);
    // Rank 0 loads 27_ui_pm1 and rank 4 loads 27_ui_pm5.
    if (hasPicture) Util::SetSprite(Img_Rank, "atlas/27_ranking.bundle", fmt::format("27_ui_pm{0}", rank + 1), true);
    Txt_Name->SetText(player.name());
    Txt_Label->SetText(PodiumLabelOf(type));
    Txt_Power->SetText(std::to_string(value));
}

void Com_Podium::Show(size_t players, const std::function<void(Com_WorldBossRankPlayer&, size_t)>& fill) {
    for (size_t index = 0; index < kPodiumPlaces; ++index) {
        // The layout needs children named "1" to "5", each with its view below it, even for places
        // that stay empty.
        const auto view = Tran_Players->Find(std::to_string(index + 1))->GetBelow<Com_WorldBossRankPlayer>().at(0);
        view->Active(index < players);
        if (index < players) fill(*view, index);
    }
}

} // namespace game

/*
 * Shows the rankings of the island fight on two pages that share one way of drawing. ShowRanking
 * reads a ranking from the model, finds or builds the player's own row, fills the list and hands
 * the own row back. One page switches between the local ranking and that of all players, and
 * requests only what is old. The other always requests the local one and repeats the player's
 * place and score as text.
 */
#include "guild/float_island/IslandRankPages.h"

#include "battle_ui/model/SinglePvpManager.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/FloatIslandDispatcher.h"
#include "guild/model/GuildManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/GroupManager.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

// Stands in for the player's row when the ranking does not contain it. The power is a parameter
// because the two pages calculate it in different ways.
pb::MsgFIPlayer UnlistedOwnRow(int rank, int power) {
    const auto& player = PlayerDataManager::Instance();
    pb::MsgFIPlayer own;
    own.set_rank(rank);
    own.set_name(player.PlayerName);
    own.set_level(player.Level);
    own.set_head_frame_id(player.HeadFrame);
    own.set_head_portrait_id(player.PortraitId);
    own.set_guild_name(GuildManager::Instance().GuildName());
    own.set_server_name(LoggedInServerName());
    own.set_score(FloatIslandManager::Instance().MineScore());
    own.set_power(power);
    return own;
}

} // namespace

ENGINE_COMPONENT(Com_FloatIslandRankItem);
ENGINE_COMPONENT(Page_FloatIslandRank);
ENGINE_COMPONENT(Page_FloatIslandCount);

void Com_FloatIslandRankItem::Refresh(const pb::MsgFIPlayer& player, bool medals) {
    Show({.place = PlaceOf(player.rank()),
          .name = player.name(),
          .detail = fmt::format("Lv.{}   {}   {}", player.level(), player.server_name(),
                                FloatIslandManager::CheckShowGuildName(player.guild_name())),
          .portrait = player.head_portrait_id(),
          .frame = player.head_frame_id(),
          .value = std::to_string(player.score()),
          .medals = medals,
          .unranked = ""});
    Txt_Power->SetText(std::to_string(player.power()));
    // A negative rank means that the player is outside the ranking.
    Txt_OutRank->SetActive(player.rank() < 0);
    // The message is matched by name and server together, since a name alone could also belong to
    // a player of another server.
    Img_MyBg->SetActive(player.name() == PlayerDataManager::Instance().PlayerName &&
                        player.server_name() == LoggedInServerName());
}

void IslandRankingPage::OnCreate() {
    players_.Bind(
        [this](Com_FloatIslandRankItem& row, const pb::MsgFIPlayer& player) { row.Refresh(player, medals_); });
}

pb::MsgFIPlayer IslandRankingPage::ShowRanking(pb::FIRankType type, int ownPower) {
    const auto& ranking = FloatIslandManager::Instance().GetRanking(type);
    // A ranking that has not arrived counts as empty, so the own row is then built locally.
    auto players = ranking.players.value_or(std::vector<pb::MsgFIPlayer>());
    // The own rank is used as an index that starts at 0. In a list of 100, rank 99 is listed,
    // while 100 and -1 are not. The signed size keeps the comparison right for negative ranks.
    const bool listed = ranking.mineRank >= 0 && ranking.mineRank < std::ssize(players);
    // This is a copy, because the list is moved away below while the own row is still returned.
    const auto own = listed ? players[ranking.mineRank] : UnlistedOwnRow(ranking.mineRank, ownPower);
    Tran_MyRank->Refresh(own, medals_);
    players_.Show(std::move(players));
    return own;
}

void Page_FloatIslandRank::OnCreate() {
    IslandRankingPage::OnCreate();
    Tap(GO_Close, [this] { Close(); });
    tabs_.Load([this](int) {
        AskServer();
        Fill();
    });
}

void Page_FloatIslandRank::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::FLOATISLAND_FIGHT_RANK_RES});
    WhileOpen(SharedEventMsg::FLOATISLAND_FIGHT_CLOSE, [this] { Close(); });
    // Each opening starts with the first tab, whichever was selected before.
    tabs_.Begin(0);
    ScrollToStart();
}

pb::FIRankType Page_FloatIslandRank::ShownType() const {
    // An index other than 1 counts as the local ranking.
    return tabs_.Selected() == 1 ? pb::FI_RANK_PLAYER_ALL : pb::FI_RANK_PLAYER_LOCAL;
}

void Page_FloatIslandRank::AskServer() {
    // The age is tested for the shown ranking only, so the other one is requested when its tab is
    // chosen.
    if (FloatIslandManager::Instance().IsRankingOld(ShownType()))
        FloatIslandDispatcher::Instance().ReqFIRanks(ShownType());
}

void Page_FloatIslandRank::Fill() {
    auto& arena = SinglePvpManager::Instance();
    // The power is refreshed before the total is taken from it. The total appears only in an own
    // row built locally; a listed row keeps the power that came with the ranking.
    arena.RefreshPower();
    ShowRanking(ShownType(), arena.CalculateTotalPower());
}

void Page_FloatIslandCount::OnCreate() {
    IslandRankingPage::OnCreate();
    SetCloseInfo(GO_MASK);
}

void Page_FloatIslandCount::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::FLOATISLAND_FIGHT_RANK_RES});
    ScrollToStart();
}

// Asks without testing the age, unlike the page with the tabs.
void Page_FloatIslandCount::AskServer() { FloatIslandDispatcher::Instance().ReqFIRanks(pb::FI_RANK_PLAYER_LOCAL); }

void Page_FloatIslandCount::Fill() {
    using LocalizationManager::GetFormatLocalString;
    const auto own = ShowRanking(pb::FI_RANK_PLAYER_LOCAL, GroupManager::Instance().GetMaxTeamPower());
    // The place comes from the rank in the model, and a place of 0 or less gives the text for
    // players outside the ranking.
    const int place = PlaceOf(FloatIslandManager::Instance().GetRanking(pb::FI_RANK_PLAYER_LOCAL).mineRank);
    Txt_MyRank->SetText(place > 0 ? GetFormatLocalString("UI_FLOATISLAND_RANKNAME", place)
                                  : LocalizationManager::GetLocalString("FLOATISLAND_OUTRANK"));
    // This is the score of the listed row if there is one, else the player's score in the model.
    Txt_MyScore->SetText(GetFormatLocalString("UI_FLOATISLAND_COUNT_MYSCORE", own.score()));
}

} // namespace game

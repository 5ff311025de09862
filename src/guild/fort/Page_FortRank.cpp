/*
 * Shows two rankings of the fort fight, one to a tab, with the player's or guild's own place and
 * the rewards of the listed ranks. Choosing a tab asks the server if that ranking is old and at
 * once fills the page with what the manager holds. The answer, FORT_FIGHT_RANK_RES, fills it
 * again.
 */
#include "guild/fort/Page_FortRank.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/model/FortDispatcher.h"
#include "guild/model/FortFightManager.h"
#include "tables/contests/GuildFight.h"
#include "tables/contests/RankRange.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

/// The rank counts from 0.
ResourceItems FortRewards(pb::FortRankType type, int rank) {
    // The ranges in the table hold places, not ranks, so the rank goes through PlaceOf before it
    // is compared. The type must match too, as both rankings share the table.
    const auto* row = FortRankCSVData::Instance().Find([&](const FortRankCSVDataInfo& each) {
        return each.Type == type && RankRangeHolds(each.RankRange, PlaceOf(rank));
    });
    // A rank outside the table's ranges is logged and yields no rewards; the row itself is still
    // shown.
    if (!row) log::Error("没有找到对应排名的数据   {}", rank);
    return row ? ItemsOf(row->ImmediateRewards()) : ResourceItems();
}

std::string OwnFortPlaceText(int rank) {
    // A negative rank stands for having no place, and gets a text instead of a number.
    return rank < 0 ? LocalizationManager::GetLocalString("PVP_TIP_10") : std::to_string(PlaceOf(rank));
}

} // namespace

ENGINE_COMPONENT(Com_FortPlayerRankItem);
ENGINE_COMPONENT(Com_FortGuildRankItem);
ENGINE_COMPONENT(Page_FortRank);

void Com_FortPlayerRankItem::Refresh(const pb::MsgFortPlayer& player, int index) {
    // The index counts from 0, so the first row, index 0, shows place 1.
    Show({.place = index + 1,
          .name = player.name(),
          .detail = fmt::format("Lv.{}   {}   {}", player.level(), player.server_name(), player.guild_name()),
          .portrait = player.head_portrait_id(),
          .frame = player.head_frame_id(),
          .value = std::to_string(player.score()),
          .rewards = FortRewards(pb::FORT_RANK_PLAYER, player.rank())});
}

void Com_FortGuildRankItem::Refresh(const pb::MsgFortGuild& guild, int index) {
    Show({.place = index + 1,
          .name = guild.name(),
          .detail = guild.server_name(),
          .value = std::to_string(guild.score()),
          .rewards = FortRewards(pb::FORT_RANK_GUILD, guild.rank())});
    // No portrait or frame is passed to Show for a guild, so the head is hidden and the signet
    // drawn from the flag and mark.
    Tran_Head->SetActive(false);
    signet_.Show(guild.flag(), guild.mark());
}

void Page_FortRank::OnCreate() {
    SetCloseInfo(Shade);
    Tap(GO_Close, [this] { Close(); });
    players_.Bind(&Com_FortPlayerRankItem::Refresh);
    guilds_.Bind(&Com_FortGuildRankItem::Refresh);
    // Fill doesn't wait for the answer: the tab shows the list held so far, and the event brings
    // the new one.
    tabs_.Load([this](int) {
        AskServer();
        Fill();
    });
}

void Page_FortRank::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::FORT_FIGHT_RANK_RES});
    WhileOpen(SharedEventMsg::FORT_FIGHT_CLOSE, [this] { Close(); });
    tabs_.Begin(0);
}

pb::FortRankType Page_FortRank::ShownType() const {
    // Tab 0 is the players' and tab 1 the guilds'. The order must match that of the tab names in
    // the header.
    return tabs_.Selected() == 1 ? pb::FORT_RANK_GUILD : pb::FORT_RANK_PLAYER;
}

void Page_FortRank::AskServer() {
    // Age is judged by type, so going back to a ranking that is still fresh sends nothing.
    if (FortFightManager::Instance().IsRankingOld(ShownType())) FortDispatcher::Instance().ReqFortRanks(ShownType());
}

void Page_FortRank::Fill() {
    const auto& forts = FortFightManager::Instance();
    if (ShownType() == pb::FORT_RANK_GUILD) {
        Txt_GuildRank->SetText(OwnFortPlaceText(forts.GuildRank()));
        // Before the first answer there is no list, and an empty one is shown in its place.
        guilds_.Show(forts.GuildList().value_or(std::vector<pb::MsgFortGuild>()));
    } else {
        Txt_PlayerRank->SetText(OwnFortPlaceText(forts.PlayerRank()));
        players_.Show(forts.PlayerList().value_or(std::vector<pb::MsgFortPlayer>()));
    }
}

} // namespace game

#include "guild/fort/Page_FortRank.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/model/FortDispatcher.h"
#include "guild/model/FortFightManager.h"
#include "tables/contests/GuildFight.h"
#include "tables/contests/RankRange.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

/// Leaves the rewards as they are when the table has none for that rank, which counts from 0.
void LoadFortRewards(pb::FortRankType type, int rank, ResourceItems& rewards) {
    for (const auto& row : FortRankCSVData::Instance().mDataInfoList()) {
        if (row.Type != type || !RankRangeHolds(row.RankRange, rank + 1LL)) continue;
        rewards = row.ImmediateRewards() ? row.ImmediateRewards()->ToItem() : ResourceItems();
        return;
    }
    log::Error("没有找到对应排名的数据   {}", rank);
}

std::string OwnFortPlaceText(int rank) {
    return rank < 0 ? LocalizationManager::GetLocalString("PVP_TIP_10") : std::to_string(rank + 1LL);
}

} // namespace

ENGINE_COMPONENT(Com_FortPlayerRankItem);
ENGINE_COMPONENT(Com_FortGuildRankItem);
ENGINE_COMPONENT(Page_FortRank);

void Com_FortPlayerRankItem::Refresh(const pb::MsgFortPlayer& player, int index) {
    LoadFortRewards(pb::FORT_RANK_PLAYER, player.rank(), shownRewards_);
    Show({.place = index + 1,
          .name = player.name(),
          .detail = fmt::format("Lv.{}   {}   {}", player.level(), player.server_name(), player.guild_name()),
          .portrait = player.head_portrait_id(),
          .frame = player.head_frame_id(),
          .value = std::to_string(player.score()),
          .rewards = shownRewards_});
}

void Com_FortGuildRankItem::Refresh(const pb::MsgFortGuild& guild, int index) {
    LoadFortRewards(pb::FORT_RANK_GUILD, guild.rank(), shownRewards_);
    Show({.place = index + 1,
          .name = guild.name(),
          .detail = guild.server_name(),
          .value = std::to_string(guild.score()),
          .rewards = shownRewards_});
    Tran_Head->SetActive(false);
    signet_.Show(guild.flag(), guild.mark());
}

void Page_FortRank::OnCreate() {
    Tap(GO_Close, [this] { Close(); });
    players_.Bind(&Com_FortPlayerRankItem::Refresh);
    guilds_.Bind(&Com_FortGuildRankItem::Refresh);
    tabs_.Load([this](int) { OnMenuChanged(); });
}

void Page_FortRank::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::FORT_FIGHT_RANK_RES, [this](const Event& event) {
        const auto type = event.Data<pb::ResFortRanks>().type();
        throttle_.SaveReqServerTime(type);
        if (type == ShownType()) ChangeRank(type);
    });
    WhileOpen(SharedEventMsg::FORT_FIGHT_CLOSE, [this] { Close(); });
    tabs_.Select(0);
}

pb::FortRankType Page_FortRank::ShownType() const {
    return tabs_.Selected() == 1 ? pb::FORT_RANK_GUILD : pb::FORT_RANK_PLAYER;
}

void Page_FortRank::OnMenuChanged() {
    const auto& forts = FortFightManager::Instance();
    const auto type = ShownType();
    const bool held = type == pb::FORT_RANK_GUILD ? forts.GuildList().has_value() : forts.PlayerList().has_value();
    ChangeRank(type);
    if (!held || throttle_.CheckReqServerCanSend(type)) FortDispatcher::Instance().ReqFortRanks(type);
}

void Page_FortRank::ChangeRank(pb::FortRankType type) {
    const auto& forts = FortFightManager::Instance();
    if (type == pb::FORT_RANK_GUILD) {
        Txt_GuildRank->SetText(OwnFortPlaceText(forts.GuildRank()));
        guilds_.Show(forts.GuildList().value_or(std::vector<pb::MsgFortGuild>()), Scroll::ToStart);
    } else {
        Txt_PlayerRank->SetText(OwnFortPlaceText(forts.PlayerRank()));
        players_.Show(forts.PlayerList().value_or(std::vector<pb::MsgFortPlayer>()), Scroll::ToStart);
    }
}

} // namespace game

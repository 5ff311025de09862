/*
 * Fills one ranking row from three kinds of message. The boss ranking and the leader boards both
 * end in ShowEntry, a template that relies on the accessors their messages have in common. The
 * player's own entry is first rebuilt as an ordinary ranking message, so that it takes the same
 * path.
 */
#include "missions/widgets/Com_WorldBossRank.h"

#include "common/widgets/Pictures.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_WorldBossRank);

void Com_WorldBossRank::ShowEntry(const auto& rank, std::string value, std::string feat) {
    constexpr float kPlaceFont = 40;
    Show({.place = PlaceOf(rank.rank()),
          .name = rank.name(),
          .detail = fmt::format("Lv.{0}", rank.level()),
          .portrait = rank.head_portrait_id(),
          .frame = rank.head_frame_id(),
          .value = std::move(value)});
    // Has to follow Show, which is given a place as well; for a negative rank this text replaces
    // it.
    if (rank.rank() < 0) Txt_Place->SetText(LocalizationManager::GetLocalString("WORLD_BOSS_NOT_RANK"));
    // Comes once the text of the place is final, since the fit depends on that text.
    ShrinkToFit(*Txt_Place, kPlaceFont);
    // Without a second value there is more room for the name.
    auto& name = Txt_Name->Owner();
    // Must read feat before the next statement moves it away. The right anchor is set in both
    // cases, so a row that changes its kind of entry gets the right width again.
    name.SetAnchors(name.AnchorMin(), {feat.empty() ? 0.65f : 0.5f, name.AnchorMax().y});
    Txt_Feat->SetText(std::move(feat));
}

void Com_WorldBossRank::Refresh(const pb::MsgWorldBossRank& rank) {
    using LocalizationManager::GetFormatLocalString;
    ShowEntry(rank, GetFormatLocalString("WORLD_BOSS_LAYER", rank.layer()),
              rank.pass() ? GetFormatLocalString("WORLD_BOSS_TURN", rank.turn())
                          : GetFormatLocalString("WORLD_BOSS_HURT", rank.hurt()));
}

void Com_WorldBossRank::Refresh(const std::optional<pb::MsgMineWorldBossRank>& mine) {
    const auto& player = PlayerDataManager::Instance();
    pb::MsgWorldBossRank rank;
    rank.set_name(player.PlayerName);
    rank.set_level(player.Level);
    rank.set_head_frame_id(player.HeadFrame);
    rank.set_head_portrait_id(player.PortraitId);
    // Without an entry the rank of -1 leads ShowEntry to the text for unranked players, and the
    // fields below keep the defaults of the message.
    rank.set_rank(mine ? mine->rank() : -1);
    if (mine) {
        rank.set_layer(mine->layer());
        rank.set_turn(mine->turn());
        rank.set_hurt(mine->hurt());
        rank.set_pass(mine->pass());
    }
    Refresh(rank);
}

void Com_WorldBossRank::Refresh(pb::RankType type, const pb::MsgRankInfo& rank) {
    ShowEntry(rank, rankTxt(type, rank.value()), "");
}

std::string Com_WorldBossRank::rankTxt(pb::RankType type, int value) {
    using LocalizationManager::GetFormatLocalString;
    switch (type) {
        case pb::LEVEL:
            return GetFormatLocalString("UI_RANK_DETAIL_LEVEL", value);
        case pb::POWER:
            return GetFormatLocalString("UI_RANK_DETAIL_POWER", value);
        case pb::LINE_DUNGEON:
            return GetFormatLocalString("UI_RANK_DETAIL_LINE_LAYER", value);
        case pb::RECHARGE:
            // The integer division drops the remainder: 1999 is shown as 19.
            return GetFormatLocalString("UI_RANK_DETAIL_RECHARGE", value / 100);
    }
    return {};
}

} // namespace game

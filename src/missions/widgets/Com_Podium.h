#pragma once
#include "engine/ui/Text.h"
#include "proto/ranks.pb.h"
#include "proto/world_boss.pb.h"
#include "ui/kit/UnitPicture.h"

namespace game {

/// One of the best players: his assistant at full length, over his place, name and power.
class Com_WorldBossRankPlayer final : public UIBase {
public:
    void Refresh(const pb::MsgWorldBossPlayerLith& player);
    /// Shows the value of a leader board in place of the power.
    void Refresh(const pb::MsgWorldBossPlayerLith& player, pb::RankType type, int value);

private:
    UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};
    View<Node> Tran_Unit{this, "Tran_Unit"}, Img_Shadow{this, "Img_Shadow"};
    View<Image> Img_Rank{this, "Img_Rank"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Label{this, "Txt_Label"}, Txt_Power{this, "Txt_Power"};
};

/// The steps on which the five best players stand.
class Com_Podium final : public UIBase {
public:
    /// Fills the places from the first, as many as there are players and steps. The others stay empty.
    void Show(size_t players, const std::function<void(Com_WorldBossRankPlayer& view, size_t index)>& fill);

private:
    View<Node> Tran_Players{this, "Tran_Players"};
};

} // namespace game

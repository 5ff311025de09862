#pragma once
#include "common/widgets/RewardStrip.h"
#include "proto/system.pb.h"

namespace game {

class Card;

/// A card that has gained experience in a sweep.
class Com_SweepCard final : public UIBase {
public:
    void Refresh(const Card& card);

private:
    View<Com_Item> Tran_Card{this, "Tran_Card"};
    View<Image> Img_Exp{this, "Img_Exp"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_Exp{this, "Txt_Exp"};
};

/// Shows what a sweep has brought, and offers one more run of it.
class Page_SweepReward final : public UIBase {
public:
    void InitData(const pb::ResSweepMission& msg) { msg_ = msg; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowPlayerLevel();
    void SweepAgain();

    Strip<Com_SweepCard> cards_{this, "List_Card"};
    RewardStrip items_{this, "List_Item"};
    View<Image> Img_Exp{this, "Img_Exp"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_Exp{this, "Txt_Exp"};
    View<Node> GO_Finish{this, "GO_Finish"}, GO_Sweep{this, "GO_Sweep"}, GO_MaterialFull{this, "GO_MaterialFull"};
    pb::ResSweepMission msg_;
};

} // namespace game

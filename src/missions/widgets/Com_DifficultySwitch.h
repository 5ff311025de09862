#pragma once
#include "proto/sand_table.pb.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The two buttons that choose between the normal and the hard chapters.
class Com_DifficultySwitch final : public UIBase {
public:
    /// Called for the difficulty that is not shown, once that is unlocked.
    std::function<void(pb::MissionDifficultyType difficulty)> onSwitch;

    /// A button has a red point while a star reward of its difficulty can be claimed.
    void Show(pb::MissionDifficultyType difficulty);

private:
    void OnCreate() override;

    void Choose(pb::MissionDifficultyType difficulty) const;

    View<Node> Tran_NormalModel{this, "Tran_NormalModel"}, Tran_HardModel{this, "Tran_HardModel"};
    View<Node> Tran_Select_Nor{this, "Tran_Select_Nor"}, Tran_Select_Hard{this, "Tran_Select_Hard"};
    View<Node> Img_RedDot_Nor{this, "Img_RedDot_Nor"}, Img_RedDot_Hard{this, "Img_RedDot_Hard"};
    View<Node> Tran_Lock{this, "Tran_Lock"}, Txt_NotSelect_Hard{this, "Txt_NotSelect_Hard"};
    pb::MissionDifficultyType shown_ = pb::MISSION_DIFF_NORMAL;
};

} // namespace game

#pragma once
#include "proto/sand_table.pb.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The two buttons that choose between the normal and the hard chapters.
class Com_DifficultySwitch final : public UIBase {
public:
    /// Called for the difficulty that is not shown, once that is unlocked.
    std::function<void(pb::MissionDifficultyType difficulty)> onSwitch;

    void Show(pb::MissionDifficultyType difficulty);
    /// Marks each difficulty of the main story in which a star reward can be claimed. Without this there are no marks.
    void ShowRedPoints();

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

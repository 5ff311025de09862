#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the rows of all lists of tasks: a text, a bar, the rewards, and "go", "claim" or the mark of a claimed
/// task. A row's layout is the theme's piece TaskRow with a size. The list binds the buttons:
///
///     tasks_.OnTap(&TaskRow::Btn_Go, [](const Task& task) { GoToSource(task.JumpTo); });
class TaskRow : public UIBase {
public:
    /// A task that is Unknown, because the server has not told of it, has no button.
    enum class State { Unknown, Doing, Complete, Claimed };

    /// A target of 0 gives an empty bar.
    void Show(std::string text, int progress, int target, const ResourceItems& rewards, State state);

    View<Node> Btn_Go{this, "Btn_Go"}, Btn_Claim{this, "Btn_Claim"};

private:
    View<Text> Txt_Task{this, "Txt_Task"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Node> Tran_Claimed{this, "Tran_Claimed"};
    RewardStrip rewards_{this, "Tran_Rewards"};
};

} // namespace game

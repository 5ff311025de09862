#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/motion/Tween.h"

namespace game {

/// The window that shows what the player has received. A tap on an icon explains it; any other tap closes the window.
class Page_TaskReward final : public UIBase {
public:
    /// The entries replace those of a window that is still open. The actions of both run when the player closes it.
    static void Show(ResourceItems items, Action closed, float delay);

private:
    struct CloseAction {
        Action action;
        float delay = 0;
    };

    void OnCreate() override;
    void OnOpenUI() override;
    void Refresh(const ResourceItems& items);
    /// Closes the window after a moment in which it still takes all taps. Without that, a tap too many falls on the
    /// page below, and often on the button that has just sold something.
    void FadeAway();
    void Dismiss();

    View<Node> Tran_Band{this, "Tran_Band"};
    RewardStrip rewards_{this, "Tran_RewardList", {.size = 160}};
    std::vector<CloseAction> closeActions_;
    Tween fading_;
};

} // namespace game

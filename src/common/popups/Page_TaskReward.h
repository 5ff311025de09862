#pragma once
#include "common/widgets/RewardStrip.h"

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
    void Refresh(const ResourceItems& items);
    void Dismiss();

    View<Node> Tran_Band{this, "Tran_Band"};
    RewardStrip rewards_{this, "Tran_RewardList", {.size = 160}};
    std::vector<CloseAction> closeActions_;
};

/// Takes all taps for a moment. It serves pages on which an answer brings the next thing to spend or to answer under
/// the same finger, and pop-ups that come by themselves while the player taps.
class Page_RewardShade final : public UIBase {
    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }
    void OnOpenUI() override;
};

} // namespace game

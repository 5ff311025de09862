/*
 * Shows received rewards and runs the callers' actions once the player dismisses the window. Show
 * collects the actions in closeActions_ and Dismiss empties it; a second type here blocks taps for
 * 0.3 seconds.
 */
#include "common/popups/Page_TaskReward.h"

namespace game {

ENGINE_COMPONENT(Page_TaskReward);
ENGINE_COMPONENT(Page_RewardShade);

void Page_TaskReward::Show(ResourceItems items, Action closed, float delay) {
    auto& pages = UIManagerEx::Instance();
    // This must be asked before OpenUI, after which the page would count as open.
    const bool wasOpen = static_cast<bool>(pages.GetUI<Page_TaskReward>());
    pages.OpenUI<Page_TaskReward>([=, items = std::move(items)](Page_TaskReward& page) {
        // What is left from a window that a jump has closed belongs to pages that are gone.
        if (!wasOpen) page.closeActions_.clear();
        if (closed) page.closeActions_.push_back({closed, delay});
        page.Refresh(items);
    });
}

void Page_TaskReward::OnCreate() {
    Tap(Owner(), kPlain, [this] { Dismiss(); });
}

void Page_TaskReward::Refresh(const ResourceItems& items) {
    constexpr int kColumns = 8;
    constexpr float kLineHeight = 184, kPadding = 136, kMostLines = 2.5f;
    rewards_.Show(items);
    // The division rounds up: 9 entries make 2 lines and a height of 504. From 3 lines on the
    // height stays at 596.
    const int lines = std::max(1, (rewards_.Count() + kColumns - 1) / kColumns);
    Tran_Band->SetHeight(kPadding + kLineHeight * std::min(static_cast<float>(lines), kMostLines));
}

void Page_TaskReward::Dismiss() {
    // The list is taken out first, so that an action that calls Show adds to a new list and not to
    // the one being walked.
    const auto actions = std::exchange(closeActions_, {});
    Close();
    EventManager::Instance().PostNotification(SharedEventMsg::Close_Common_Reward);
    for (const auto& [action, delay] : actions) {
        if (delay > 0)
            WhileAlive().After(delay, action);
        else
            action();
    }
}

void Page_RewardShade::OnOpenUI() {
    constexpr float kSeconds = 0.3f;
    UIBase::OnOpenUI();
    WhileOpen().Own(SchedulerManager::Instance().WaitTime(kSeconds, 0, 1, true, [this] { Close(); }));
}

} // namespace game

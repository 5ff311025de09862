/*
 * Chains three skeleton animations through their completion callbacks: PlayEnter covers with the
 * first, PlayOut runs the second and then the third, and a short routine hides the nodes before
 * the caller's action runs.
 */
#include "ui/masks/Page_backMask.h"

namespace game {

ENGINE_COMPONENT(Page_backMask);

void Page_backMask::PlayEnter(Action action) {
    ShowWipe(true);
    PlayOnce("zc01", std::move(action));
}

void Page_backMask::PlayOut(Action action) {
    EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideHide);
    PlayOnce("zc02", [=, this] { Uncover(action); });
}

void Page_backMask::PlayOnce(std::string_view animation, Action then) {
    const SkeletonEntry entry = SkeG_zc->Play(animation);
    if (then) entry.Completed().Add(std::move(then));
}

void Page_backMask::Uncover(Action action) {
    GO_Center->SetAlpha(0);
    PlayOnce("zc03", [=, this] { StartRoutine(Delay(action)); });
    EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow);
}

Routine Page_backMask::Delay(Action action) {
    co_await Seconds(0.2f);
    ShowWipe(false);
    if (action) action();
}

void Page_backMask::ShowWipe(bool shown) {
    // Uncover leaves the alpha at 0, so it's restored here for the next showing.
    GO_Center->SetAlpha(1);
    SkeG_zc->SetEnabled(shown);
    GO_root->SetActive(shown);
    GO_zc->SetActive(shown);
}

} // namespace game

/*
 * Plays the city's animations and turns the movement of a finger into swipes between the two
 * views. CanTouch is the lock between both halves: Move clears it when an animation starts and
 * sets it when the animation is over, and OnFrame takes no touches in between. Other code learns
 * of each step through MsgMainCityShow.
 */
#include "player/city/MainSceneMgr.h"

#include "common/model/PlayerGuideManager.h"
#include "engine/input/Touches.h"
#include "framework/base/EventManager.h"

namespace game {
namespace {

/// In pixels of the screen.
constexpr float kShortestSwipe = 300;

void Tell(MainSceneMgr::Shown shown) {
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgMainCityShow, shown);
}

} // namespace

ENGINE_COMPONENT(MainSceneMgr);

void MainSceneMgr::BeginEnter() {
    if (skeleton_) skeleton_->Play("into_special", true);
}

void MainSceneMgr::OnEnter() {
    Move("into", false, [] {
        EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgWindowShow);
        Tell({true, Shown::View::Entered});
    });
}

void MainSceneMgr::OnRight() { Move("trans_L", true); }

void MainSceneMgr::OnLeft() { Move("trans_R", false); }

void MainSceneMgr::OnWake() {
    if (const auto node = Owner().Find("Scene/Animation")) skeleton_ = node->Get<Skeleton>();
}

void MainSceneMgr::OnFrame() {
    // A locked scene also forgets the finger, so a press from before the lock can't end as a swipe
    // after it.
    if (!CanTouch || PlayerGuideManager::Instance().DormitoryTouch) return pressedAt_.reset();
    const auto& touches = Touches::Get();
    if (touches.Pressed() && !PointerOverUi()) pressedAt_ = touches.Position().x;
    if (!touches.Released()) return;

    const auto from = std::exchange(pressedAt_, {});
    if (!from || PointerOverUi()) return;
    const float way = touches.Position().x - *from;
    // From the right-hand view, a finger going from x 200 to 550 gives 350 and swipes, while 200
    // to 450 gives 250 and does nothing. The left-hand view turns the sign around, so there 550 to
    // 200 counts.
    if ((showsLeft_ ? -way : way) < kShortestSwipe) return;
    showsLeft_ ? OnLeft() : OnRight();
}

void MainSceneMgr::Move(std::string_view animation, bool toTheLeft, Action arrived) {
    // Without a skeleton nothing is announced and `arrived` never runs.
    if (!skeleton_) return;
    CanTouch = false;
    skeleton_->Play(animation).Completed().Add(Ref(this), [this, toTheLeft, arrived] {
        skeleton_->Play(toTheLeft ? "idle_L" : "idle", true);
        showsLeft_ = toTheLeft;
        CanTouch = true;
        if (arrived) arrived();
        EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow); // steps wait for CanTouch
    });
    // Sent as the animation starts. The entry therefore tells ToTheRight first and Entered when it
    // is done.
    Tell({false, toTheLeft ? Shown::View::ToTheLeft : Shown::View::ToTheRight});
}

} // namespace game

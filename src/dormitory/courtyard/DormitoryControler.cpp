/*
 * Turns the courtyard in quarter turns between its four areas and starts the flights into rooms. A
 * swipe seen in OnFrame, or a direct call, reaches Trigger, which sets the new area, tells the
 * page and turns the node together with its clouds; the page's list fades in when the turn is
 * complete. A flight ends in DormitorySceneMgr, through the clip's event or at once if no clip
 * plays. The cloud and depth components adjust pictures while their parents turn.
 */
#include "dormitory/courtyard/DormitoryControler.h"

#include <cmath>

#include "common/model/PlayerGuideManager.h"
#include "dormitory/courtyard/DormitorySceneMgr.h"
#include "dormitory/courtyard/Page_Dormitory.h"
#include "dormitory/model/DormitoryRules.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Touches.h"
#include "engine/motion/TweenValue.h"

namespace game {

ENGINE_COMPONENT(DormitoryControler);
ENGINE_COMPONENT(DormitoryEffectEvent);
ENGINE_COMPONENT(CloudRotateForEver);
ENGINE_COMPONENT(CloudRoundLookAt);
ENGINE_COMPONENT(CourtyardDepth);

namespace {

constexpr float kAreaTurnSeconds = 1.333f, kQuarterTurn = 90;
/// A shorter swipe turns nothing. The length is in pixels of the screen.
constexpr float kShortestAreaSwipe = 300;

Ref<Page_Dormitory> CourtyardPage() { return UIManagerEx::Instance().GetUI<Page_Dormitory>(); }

// Without the test for the top page, a drag on a page lying above would turn the courtyard behind
// it.
bool MaySwipeCourtyard() {
    const auto page = CourtyardPage();
    return PlayerGuideManager::Instance().SceneTouch && DormitorySceneMgr::Instance().InDormitory() && page &&
           UIManagerEx::Instance().GetTopUI().Get() == page.Get() && !page->EntersRoom();
}

} // namespace

void DormitoryControler::InitDormitoryStatus(DormitoryStatus target) {
    // A turn still running would go on writing its own angle over the one set here.
    turn_.Kill();
    status_ = target;
    // Area 1 stands at 0 degrees, area 2 at 90, area 3 at 180 and area 4 at 270.
    if (node_) node_->SetLocalRotation({0, kQuarterTurn * static_cast<float>(static_cast<int>(target) - 1), 0});
    InitShow();
}

void DormitoryControler::InitShow() {
    if (!anim_) return;
    anim_->Stop();
    anim_->Owner().ResetPlace();
}

void DormitoryControler::Trigger(DormitoryStatus target) {
    if (Turning() || target == status_ || !node_) return;
    // The new area counts from the start of the turn, so Status gives the target while Turning is
    // still true.
    const DormitoryStatus last = std::exchange(status_, target);
    if (const auto page = CourtyardPage()) page->BeginRoation(target);

    const float from = node_->LocalRotation().y, angle = TurnAngle(last, target);
    for (const auto& clouds : Owner().GetBelow<CloudRotateForEver>()) clouds->onCircle(angle > 0);
    const auto turnBy = [this, from](float degrees) { node_->SetLocalRotation({0, from + degrees, 0}); };
    turn_ = TweenValue(node_, 0.f, angle, kAreaTurnSeconds, turnBy).Ease(Ease::OutQuad).OnComplete([target] {
        if (const auto page = CourtyardPage()) page->FadeInList(target);
    });
}

void DormitoryControler::EnterBuild(int roomId) {
    const std::string clip = std::to_string(roomId);
    // No event will come without a running clip, so the arrival is reported here, with false for
    // no flight.
    if (!anim_ || !anim_->Has(clip) || !anim_->Play(clip)) DormitorySceneMgr::Instance().OnEnterCenter(false);
}

void DormitoryControler::OnFrame() {
    // Forgets the press as well, or a later release would be measured from an outdated point.
    if (!MaySwipeCourtyard()) return pressedAt_.reset();
    const auto& touches = Touches::Get();
    if (touches.Pressed()) pressedAt_ = touches.Position().x;
    if (!touches.Released() || !pressedAt_) return;
    // Pressing at 900 and releasing at 500 gives 400, which turns one area on; the opposite way
    // gives -400 and turns one back.
    const float toTheLeft = *std::exchange(pressedAt_, {}) - touches.Position().x;
    if (std::abs(toTheLeft) >= kShortestAreaSwipe) Trigger(Neighbour(toTheLeft > 0 ? 1 : 3));
}

void DormitoryControler::Describe(Fields& fields) {
    fields.Add("node", &DormitoryControler::node_).Add("anim", &DormitoryControler::anim_);
}

DormitoryStatus DormitoryControler::Neighbour(int steps) const {
    // Area 4 and 1 step give (3 + 1) % 4 + 1 = 1. One step back is passed as 3, which keeps the
    // remainder from going negative: area 1 gives 3 % 4 + 1 = 4.
    return static_cast<DormitoryStatus>((static_cast<int>(status_) - 1 + steps) % 4 + 1);
}

void DormitoryEffectEvent::OnEnterCenter() { DormitorySceneMgr::Instance().OnEnterCenter(true); }

void DormitoryEffectEvent::Describe(Fields& fields) {
    fields.AddCall<DormitoryEffectEvent>("OnEnterCenter", &DormitoryEffectEvent::OnEnterCenter);
}

void CloudRotateForEver::onCircle(bool next, float speed, bool ignoreContinue) {
    const auto ring = Owner().Parent();
    if (!ring) return;
    // Adds to the last target instead of the ring's present angle, so a turn that interrupts
    // another loses nothing of it.
    yaw_ += next == (ring->Name() == "cloudplus") ? -kQuarterTurn : kQuarterTurn;
    if (std::abs(yaw_) >= 360) yaw_ = 0;
    turn_.Kill();
    turn_ =
        TurnTo(ring, {0, yaw_, 0}, kAreaTurnSeconds / (ignoreContinue && speed > 0 ? speed : 1)).Ease(Ease::OutQuad);
}

void CloudRotateForEver::OnWake() {
    // Brings the start angle into the range from 0 to below 360: -90 becomes 270, and 450 becomes
    // 90.
    if (const auto ring = Owner().Parent()) yaw_ = std::fmod(std::fmod(ring->LocalRotation().y, 360.f) + 360, 360.f);
}

void CourtyardDepth::OnLateFrame() {
    const auto stand = Owner().Parent();
    const auto picture = Owner().Get<SpriteRenderer>();
    if (!stand || !picture) return;
    const Vec3 place = stand->LocalPosition();
    // The radius comes from the local place and z from the world, so the depth follows the
    // parents' turn. A stand on the axis has no radius to divide by and gets the middle depth.
    const float radius = std::hypot(place.x, place.z);
    // From -1 at the front to 1 at the back.
    const float depth = radius > 0 ? std::clamp(stand->Position().z / radius, -1.f, 1.f) : 0;
    // At the front (-1) light is 1, height -1.5, scale 1 and order 30; at the back (1) they are
    // 0.6, 1.5, 0.36 and 10.
    const float light = 0.8f - 0.2f * depth;
    Owner().SetLocalPosition({0, 1.5f * depth, 0});
    Owner().SetLocalScale(0.68f - 0.32f * depth);
    picture->SetColor({light, light, std::min(1.f, light + 0.1f), 1});
    picture->SetOrder(20 - static_cast<int>(std::lround(10 * depth)));
}

} // namespace game

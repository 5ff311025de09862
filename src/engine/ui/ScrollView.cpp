/*
 * Moves a content node within a frame by finger, wheel, bars or code, with coasting and soft ends.
 * Once per frame Advance first follows the bars, then measures the speed of the finger or lets the
 * content glide, and at last reports a changed sight to bars and listeners. Drags leave their
 * speed in velocity_, where Glide takes it up. The place is read from the content node each time,
 * so other code may move it at any moment.
 */
#include "engine/ui/ScrollView.h"

#include <numbers>

#include "engine/scene/ActiveList.h"
#include "engine/ui/ScrollBar.h"

namespace engine {

ENGINE_COMPONENT(ScrollView);

namespace {

constexpr Axis kAxes[] = {&Vec2::x, &Vec2::y};

/// The part of a movement that shows beyond the ends.
constexpr float kBeyond = 0.5f;
/// Seconds that decide how fast the finger was.
constexpr double kMeasured = 0.1;
/// Seconds in which coasting loses half its speed, and in which the way back shrinks to 1/e.
constexpr float kHalfLife = 0.25f, kReturn = 0.1f;
/// Units per second that are as good as none, and units that are no distance.
constexpr float kStandstill = 1, kTouching = 0.1f;
/// Part of a bar's way that is no difference: rounding makes it when the content was placed by the bar.
constexpr float kSameValue = 1e-5f;

} // namespace

/// Moves all active scroll views once per frame.
class Scrolling final : public System {
public:
    Scrolling() {
        Engine::Get().During(Phase::Scroll, [] {
            const float seconds = Engine::Get().UnscaledDeltaTime();
            // Runs over a copy, since handlers called by Advance may enable or disable views and
            // so change the list.
            for (const auto& view : std::vector(ActiveList<ScrollView>::All()))
                if (view && view->ActiveAndEnabled()) view->Advance(seconds);
        });
    }
};

// --- Where the content stands ---------------------------------------------------------------------------------------

ScrollView::Sight ScrollView::Look() const {
    const auto frame = Viewport();
    if (!frame) return {};
    const Rect own = content_->LocalRect();
    const Vec2 at = content_->LocalPosition().XY(), scale = content_->LocalScale().XY();
    // A negative scale swaps the corners, so they are sorted again below.
    const Vec2 a = at + own.min * scale, b = at + own.max * scale;
    return {{{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}}, frame->LocalRect()};
}

ScrollView::Range ScrollView::Reach(Axis axis) const {
    const auto [content, frame] = Look();
    const float at = content_->AnchoredPosition().*axis;
    const float toFirst = frame.min.*axis - content.min.*axis, toLast = frame.max.*axis - content.max.*axis;
    if (toFirst >= toLast) return {at + toLast, at + toFirst};
    // Shorter than the frame, it has one place: lists with their pivot at the top hang there.
    const float place = at + Lerp(toFirst, toLast, content_->Pivot().*axis);
    return {place, place};
}

Vec2 ScrollView::Position() const {
    const auto [content, frame] = Look();
    Vec2 position;
    for (const Axis axis : kAxes) {
        const float hidden = content.Size().*axis - frame.Size().*axis;
        // How far the content sticks out before the frame. With 200 hidden in all and 50 of it
        // here, the position is 0.25; beyond the ends it leaves 0..1. Close to an end it is
        // exactly 0 or 1.
        const float before = frame.min.*axis - content.min.*axis;
        if (hidden < kTouching || std::abs(before) < kTouching) continue;
        position.*axis = std::abs(hidden - before) < kTouching ? 1 : before / hidden;
    }
    return position;
}

void ScrollView::SetPosition(Vec2 position) {
    for (const Axis axis : kAxes)
        if (Moves(axis)) SetPosition(axis, position.*axis);
}

void ScrollView::SetPosition(Axis axis, float position) {
    if (!Viewport()) return;
    const auto [from, to] = Reach(axis);
    Vec2 place = content_->AnchoredPosition();
    // The ends are swapped because the position grows while the content moves towards lower
    // coordinates: 0.25 in a reach of -200..0 gives -50.
    place.*axis = Lerp(to, from, Finite(position));
    content_->SetAnchoredPosition(place);
}

// --- A frame --------------------------------------------------------------------------------------------------------

void ScrollView::Advance(float seconds) {
    if (!Viewport()) return;
    // Must come before Report, which would set a bar that was just moved back to the old place.
    FollowBars();
    // The event is gone without an EndDrag, so the finger would otherwise hold the content
    // forever.
    if (finger_ && finger_->event.expired()) finger_.reset();
    const bool fresh = std::exchange(fresh_, false);
    if (finger_) {
        Measure();
    } else if (!fresh) {
        for (const Axis axis : kAxes)
            if (Moves(axis)) Glide(axis, seconds);
    }
    Report();
}

void ScrollView::Glide(Axis axis, float seconds) {
    const auto [from, to] = Reach(axis);
    Vec2 place = content_->AnchoredPosition();
    // Both are references: the new speed goes straight into velocity_, the new place into the copy
    // that is set at the end.
    float &at = place.*axis, &speed = velocity_.*axis;
    const float end = std::clamp(at, from, to);
    const bool beyond = std::abs(at - end) > kTouching;
    if (!beyond && speed == 0) return;

    // At an end and still moving outwards, the content goes over to the spring. Coasting stops
    // exactly at the end but keeps its speed, so the next frame can carry it a little beyond.
    const bool leaves = speed > 0 ? at > to - kTouching : speed < 0 && at < from + kTouching;
    if (beyond || leaves) {
        // A spring that is damped just enough not to swing.
        const float rest = std::exp(-seconds / kReturn);
        // Without speed, 50 units beyond the end shrink to about 18 in 0.1 seconds.
        at = end + (at - end + speed * kBeyond * seconds) * rest;
        speed *= rest;
        if (std::abs(at - end) < kTouching && std::abs(speed) < kStandstill) at = end, speed = 0;
    } else {
        const float rest = std::exp2(-seconds / kHalfLife);
        // The exact way at falling speed, so that the frame rate doesn't matter.
        at = std::clamp(at + speed * (1 - rest) * kHalfLife / std::numbers::ln2_v<float>, from, to);
        speed = std::abs(speed * rest) < kStandstill ? 0 : speed * rest;
    }
    content_->SetAnchoredPosition(place);
}

void ScrollView::Report() {
    const Sight now = Look();
    // Noted first: what handlers change is told in the next frame.
    if (std::exchange(reported_, now) == now) return;
    ShowOnBars();
    // Handlers of the bars may have destroyed this view by now.
    if (Alive()) changed(Position());
}

void ScrollView::Stop() {
    velocity_ = {};
    way_.clear();
}

void ScrollView::OnWheel(float notches) {
    constexpr float kUnitsPerNotch = 160;
    // A finger that holds the content has precedence. When both directions are on, the wheel moves
    // the vertical one.
    if (!Viewport() || finger_ || !(vertical_ || horizontal_)) return;
    Stop();
    const Axis axis = vertical_ ? &Vec2::y : &Vec2::x;
    const auto [from, to] = Reach(axis);
    Vec2 place = content_->AnchoredPosition();
    place.*axis = std::clamp(place.*axis + (vertical_ ? -notches : notches) * kUnitsPerNotch, from, to);
    content_->SetAnchoredPosition(place);
}

// --- Drags ----------------------------------------------------------------------------------------------------------

void ScrollView::PotentialDrag(const PointerEventPtr&) {
    // A press alone stops coasting content, even if no drag follows.
    if (Enabled()) velocity_ = {};
}

void ScrollView::BeginDrag(const PointerEventPtr& event) {
    if (!Enabled() || !Viewport()) return;
    Stop();
    // From before the movement that began the drag: else a quick finger would leave the row that it pressed, and rows
    // end their drags then.
    finger_ = {event, event->position - event->delta, {}, {}};
    Hold(*finger_);
    Measure();
}

// Takes the content as it stands for the new start of the drag. Beyond an end it undoes the
// resistance: 20 units beyond are 40 wanted, which Drag halves to 20 again, so nothing jumps.
// Older samples belong to another movement and are dropped.
void ScrollView::Hold(Finger& finger) {
    finger.put = finger.wanted = content_->AnchoredPosition();
    for (const Axis axis : kAxes) {
        const auto [from, to] = Reach(axis);
        const float end = std::clamp(finger.put.*axis, from, to);
        finger.wanted.*axis = end + (finger.put.*axis - end) / kBeyond;
    }
    way_.clear();
}

void ScrollView::Drag(const PointerEventPtr& event) {
    if (!finger_ || finger_->event.lock() != event || !Enabled() || !Viewport()) return;
    // Both points are turned into units of the frame, so the content keeps to the finger at any
    // scale of the canvas.
    const auto before = ScreenToLocal(*Viewport(), finger_->pointer, event->pressCamera);
    const auto now = ScreenToLocal(*Viewport(), event->position, event->pressCamera);
    // The old pointer is kept here, so the next movement that can be converted makes up for this
    // one.
    if (!before || !now) return;
    if (content_->AnchoredPosition() != finger_->put) Hold(*finger_); // code has placed it meanwhile
    finger_->pointer = event->position;
    finger_->wanted += *now - *before;

    Vec2 place = finger_->put;
    for (const Axis axis : kAxes) {
        if (!Moves(axis)) continue;
        const auto [from, to] = Reach(axis);
        const float end = std::clamp(finger_->wanted.*axis, from, to);
        place.*axis = end + (finger_->wanted.*axis - end) * kBeyond;
    }
    content_->SetAnchoredPosition(place);
    // Read back instead of taken from place, as later comparisons with put are exact and any
    // difference counts as a move by code.
    finger_->put = content_->AnchoredPosition();
}

void ScrollView::Measure() {
    const Vec2 place = content_->AnchoredPosition();
    if (place != finger_->put) Hold(*finger_); // a jump made by code is no speed
    const double now = Engine::Get().RealTime();
    // One sample from before the last 0.1 seconds is kept, so the span covers them fully: 30 units
    // in 0.1 seconds give 300. A finger that rested that long before it lifts leaves no speed.
    way_.push_back({now, place});
    while (way_.size() > 2 && way_[1].time <= now - kMeasured) way_.pop_front();
    const auto& first = way_.front();
    // A lone sample, or several at the same time, would divide by zero.
    velocity_ = now > first.time ? (place - first.place) / static_cast<float>(now - first.time) : Vec2{};
}

void ScrollView::EndDrag(const PointerEventPtr& event) {
    if (!finger_ || finger_->event.lock() != event) return;
    // A last sample counts the time since the latest frame; the speed then stays for Glide.
    if (Viewport()) Measure();
    finger_.reset();
}

bool ScrollView::Handles(PointerKind kind) const {
    using enum PointerKind;
    return kind == PotentialDrag || kind == BeginDrag || kind == Drag || kind == EndDrag;
}

void ScrollView::OnPointer(PointerKind kind, const PointerEventPtr& event) {
    if (kind == PointerKind::PotentialDrag) PotentialDrag(event);
    if (kind == PointerKind::BeginDrag) BeginDrag(event);
    if (kind == PointerKind::Drag) Drag(event);
    if (kind == PointerKind::EndDrag) EndDrag(event);
}

// --- Bars -----------------------------------------------------------------------------------------------------------

void ScrollView::SetBar(size_t index, Ref<ScrollBar> bar) {
    // Bar 0 goes with x and bar 1 with y, in the order of kAxes.
    bars_[index] = {bar};
    ShowOnBars();
}

void ScrollView::ShowOnBars() {
    const auto [content, frame] = Look();
    const Vec2 position = Position();
    for (size_t i = 0; i < bars_.size(); ++i) {
        auto& [bar, told] = bars_[i];
        if (!bar) continue;
        const float whole = content.Size().*kAxes[i];
        // A frame of 100 over content of 300 gives a third; content shorter than the frame gives
        // more than 1, which SetSize limits.
        bar->SetSize(whole > 0 ? frame.Size().*kAxes[i] / whole : 1);
        const float value = std::clamp(position.*kAxes[i], 0.f, 1.f);
        if (std::abs(value - bar->Value()) > kSameValue) bar->SetValue(value);
        // Checked again, since handlers of SetValue may destroy the bar. Noting what the bar
        // really holds keeps FollowBars from taking this change for one by the user.
        if (bar) told = bar->Value();
    }
}

void ScrollView::FollowBars() {
    for (size_t i = 0; i < bars_.size(); ++i) {
        auto& [bar, told] = bars_[i];
        if (!bar || bar->Value() == told) continue;
        // Noted even if the axis doesn't move, so the same value isn't looked at again in each
        // frame.
        told = bar->Value();
        if (!Moves(kAxes[i])) continue;
        SetPosition(kAxes[i], told);
        // Otherwise coasting would carry the content away from where the bar put it.
        velocity_.*kAxes[i] = 0;
    }
}

// --- Life -----------------------------------------------------------------------------------------------------------

void ScrollView::OnEnabled() {
    Engine::Get().Part<Scrolling>();
    ActiveList<ScrollView>::Add(*this);
    // Makes the next Advance skip Glide once, so content beyond its ends isn't pulled back in that
    // frame.
    fresh_ = true;
}

void ScrollView::OnDisabled() {
    ActiveList<ScrollView>::Remove(*this);
    // Without this, a view that is enabled again would go on with an old drag or coast on.
    finger_.reset();
    Stop();
}

void ScrollView::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<ScrollView>("content", &ScrollView::Content, &ScrollView::SetContent)
        .Add<ScrollView>("horizontal", &ScrollView::horizontal_)
        .Add<ScrollView>("vertical", &ScrollView::vertical_)
        .Add<ScrollView>("horizontalBar", &ScrollView::HorizontalBar, &ScrollView::SetHorizontalBar)
        .Add<ScrollView>("verticalBar", &ScrollView::VerticalBar, &ScrollView::SetVerticalBar);
}

} // namespace engine

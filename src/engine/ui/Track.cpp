/*
 * Converts between a value from 0 to 1, the anchors of a handle and the place of a finger. Pointer
 * events become a place along the way, then a value; SetValue clamps it, calls the virtual Show
 * and only then tells listeners, who thus find the display up to date.
 */
#include "engine/ui/Track.h"

namespace engine {

void Track::SetValue(float value) {
    value = std::clamp(Finite(value), 0.f, 1.f);
    if (value_ == value) return;
    value_ = value;
    Show();
    changed(value);
}

void Track::SetVertical(bool vertical) {
    vertical_ = vertical;
    Show();
}

void Track::SetHandle(Ref<Node> handle) {
    handle_ = handle;
    Show();
}

// --- What is seen ---------------------------------------------------------------------------------------------------

void Track::Show() {
    // The handle's length is taken off the way, so it never leaves it: with length 0.2, the value
    // 0.5 spans 0.4 to 0.6 and the value 1 spans 0.8 to 1.
    const float length = HandleLength(), from = value_ * (1 - length);
    Span(handle_, from, from + length);
}

void Track::Span(Ref<Node> node, float from, float to) const {
    if (!node) return;
    // Starts from the present anchors, so those across the way are kept.
    Vec2 min = node->AnchorMin(), max = node->AnchorMax();
    min.*Along() = from;
    max.*Along() = to;
    node->SetAnchors(min, max);
}

// --- Fingers --------------------------------------------------------------------------------------------------------

std::optional<float> Track::PlaceOf(const PointerEvent& event) const {
    const auto way = handle_ ? handle_->Parent() : Ref<Node>(Owner());
    const auto point = way ? ScreenToLocal(*way, event.position, event.pressCamera) : std::nullopt;
    if (!point) return {};
    const Rect rect = way->LocalRect();
    const float length = rect.Size().*Along();
    if (length <= 0) return {};
    return (*point.*Along() - rect.min.*Along()) / length;
}

float Track::Reach() const {
    const auto way = handle_ ? handle_->Parent() : Ref<Node>();
    const float length = way ? way->Size().*Along() : 0;
    // Half the handle's size over that of the way: 20 on a way of 100 reaches 0.1 to each side.
    return length > 0 ? handle_->Size().*Along() / length / 2 : 0;
}

bool Track::Handles(PointerKind kind) const { return kind != PointerKind::Enter && kind != PointerKind::Exit; }

void Track::OnPointer(PointerKind kind, const PointerEventPtr& event) {
    const bool press = kind == PointerKind::Press;
    if (kind == PointerKind::PotentialDrag) event->dragsAtOnce = true;
    if (!press && kind != PointerKind::Drag) return;
    const auto place = PlaceOf(*event);
    const float length = HandleLength(), free = 1 - length;
    // A handle that fills the way leaves no room to move, and the division below would be by zero.
    if (!place || free <= 0) return;
    if (press) {
        // The distance from the handle's middle to the finger, kept for the drags that follow.
        // With length 0 and value 0.5, a press at 0.53 gives 0.03; a drag to 0.63 then sets 0.6,
        // without a jump. A press beyond the handle's reach brings its middle to the finger
        // instead.
        grip_ = *place - (value_ * free + length / 2);
        if (std::abs(grip_) <= Reach()) return; // a handle that is touched stays where it is
        grip_ = 0;
    }
    SetValue((*place - grip_ - length / 2) / free);
}

void Track::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Track>("vertical", &Track::Vertical, &Track::SetVertical)
        .Add<Track>("handle", &Track::Handle, &Track::SetHandle)
        .Add<Track>("value", &Track::Value, &Track::SetValue);
}

} // namespace engine

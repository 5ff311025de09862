#pragma once
#include "engine/base/Signal.h"
#include "engine/input/Pointer.h"

namespace engine {

/// What sliders and scroll bars share: a value from 0 to 1, shown by a handle that moves along the node in which it
/// hangs, from the left to the right or from the bottom to the top. A finger sets it anywhere along that way. Switched
/// off, it only shows.
class Track : public Component, public PointerHandler {
public:
    /// Tells the new value inside the call that changed it, whether a finger or code did. Only real changes are told.
    Signal<float> changed;

    float Value() const { return value_; }
    /// Sets the value. What lies outside of 0 to 1 is clamped.
    void SetValue(float value);
    bool Vertical() const { return vertical_; }
    void SetVertical(bool vertical);
    Ref<Node> Handle() const { return handle_; }
    /// Sets the handle. From now on the value sets its anchors along the way.
    void SetHandle(Ref<Node> handle);

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    static void Describe(Fields& fields);

protected:
    explicit Track(bool vertical) : vertical_(vertical) {}
    /// The length of the handle, as a part of the way.
    virtual float HandleLength() const { return 0; }
    /// Brings what is seen to the value.
    virtual void Show();
    /// Stretches a node over a part of its parent, along the way.
    void Span(Ref<Node> node, float from, float to) const;

private:
    Axis Along() const { return vertical_ ? &Vec2::y : &Vec2::x; }
    /// Returns where the finger is along the way, 0..1, or none when that can't be told.
    std::optional<float> PlaceOf(const PointerEvent& event) const;
    /// How far the handle reaches to both sides of its middle, as a part of the way.
    float Reach() const;

    float value_ = 0;
    bool vertical_;
    Ref<Node> handle_;
    /// Where the finger holds the handle, from its middle.
    float grip_ = 0;
};

} // namespace engine

#pragma once
#include "engine/base/Signal.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RadioGroup.h"

namespace engine {

/// A switch that a tap turns on and off. In a RadioGroup it goes off when another one goes on.
class Toggle final : public Component, public PointerHandler {
public:
    /// Tells the new state after each real change, whether a finger or code made it.
    Signal<bool> changed;

    bool IsOn() const { return on_; }
    /// A group may refuse to have its last one turned off.
    void SetOn(bool on);

    /// Shown while it is on.
    Ref<Graphic> Check() const { return check_; }
    void SetCheck(Ref<Graphic> check);

    Ref<RadioGroup> Group() const { return group_; }
    void SetGroup(Ref<RadioGroup> group);

    bool Handles(PointerKind kind) const override { return IsPartOfTap(kind); }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    static void Describe(Fields& fields);

private:
    bool on_ = false;
    Ref<Graphic> check_;
    Ref<RadioGroup> group_;
};

} // namespace engine

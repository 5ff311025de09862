#pragma once
#include <vector>

#include "framework/input/EventTriggerListener.h"

namespace game {

/// For a marker that lies over a control, as in the tutorial: press, release and exit reach that control too. Clicks
/// and drags don't.
class PassEventTriggerListener final : public Component, public PointerHandler {
public:
    /// Returns the listener of the node. Adds one when there is none.
    static Ref<PassEventTriggerListener> Get(AnyNode node);

    /// The control. While there is none, a press takes the first node with an EventTriggerListener below the topmost
    /// hit; that one stays until it is taken away here.
    Ref<Node> Target;
    /// Off, no target is looked for.
    bool pass = true;
    /// These never become the target.
    std::vector<Ref<Node>> PassedObj;

    /// A click on the marker itself.
    EventTriggerListener::DeleGatePointerEvent onClick;
    /// It is a click however long the press lasted.
    bool ignoreLongPress = false;

    bool Handles(PointerKind) const override { return true; }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    static void Describe(Fields& fields);

private:
    void InitTarget(Vec2 screen);
};

} // namespace game

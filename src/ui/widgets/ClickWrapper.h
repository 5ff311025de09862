#pragma once
#include <functional>

#include "engine/input/Pointer.h"
#include "framework/Namespace.h"

namespace game {

/// Wraps a handler of a pointer listener so that the node answers the finger: it shrinks while it is pressed, or plays
/// animation 0 of its UIAnimation. The handler may be empty.
class ClickWrapper {
public:
    using Handler = std::function<void(const PointerEventPtr&, Ref<Node>)>;

    /// `changeScal` multiplies its own scale while it is pressed. A node without a UIAnimation is scaled in any case.
    ClickWrapper(Handler action, float changeScal, bool useUIAnimation)
        : action_(std::move(action)), pressScale_(changeScal), useUIAnimation_(useUIAnimation) {}

    void Click(const PointerEventPtr& event, Ref<Node> node) const;
    void ClickDown(const PointerEventPtr& event, Ref<Node> node) const;
    void ClickUp(const PointerEventPtr& event, Ref<Node> node) const;
    /// The finger has left: the node looks released, and the handler is not called.
    void Exit(const PointerEventPtr& event, Ref<Node> node) const;

private:
    void ShowPressed(Ref<Node> node, bool pressed) const;

    Handler action_;
    float pressScale_;
    bool useUIAnimation_;
};

} // namespace game

#pragma once
#include "GameTest.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Canvas.h"

namespace game {

/// A canvas over the whole screen that fingers can touch, for widgets that need no page.
class WidgetTest : public GameTest {
protected:
    explicit WidgetTest(const Engine::Options& options = {.draw = false}) : GameTest(options) {
        canvas_->Add<Canvas>();
        canvas_->Add<RayCaster>();
        canvas_->Add<EventSystem>();
    }

    /// A node with a T, in the middle of its parent or of the canvas.
    template <class T>
    Ref<T> Make(std::string name, Vec2 size = {100, 100}, Ref<Node> parent = {}) {
        const auto node = Node::Create(std::move(name), parent ? parent : canvas_);
        node->SetSize(size);
        return node->Add<T>();
    }

    Ref<Node> canvas_ = Node::Create("Canvas");
};

} // namespace game

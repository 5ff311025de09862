#pragma once
#include <gtest/gtest.h>

#include "engine/input/EventSystem.h"
#include "engine/testing/Driver.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {

/// A page that takes touches, and a player who makes them. One pixel of the screen is two units.
class PageTest : public testing::Test {
protected:
    PageTest() {
        page_->Add<Canvas>();
        page_->Add<RayCaster>();
        page_->Add<EventSystem>();
    }
    /// Something on the page that can be hit, counted from the middle.
    Ref<Node> Make(const char* name, Vec2 size, Vec2 at = {}) {
        const auto node = Node::Create(name, page_);
        node->SetSize(size);
        node->SetAnchoredPosition(at);
        node->Add<Image>();
        return node;
    }
    /// What handlers have written down since the last call.
    std::string Told() { return std::exchange(told_, {}); }

    Engine engine_{{.draw = false}};
    Driver player_;
    Ref<Node> page_ = Node::Create("page");
    std::string told_;
};

} // namespace engine

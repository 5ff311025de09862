#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/WidgetTest.h"

namespace game {

/// A pixel of the screen is two units of the canvas.
class ListTest : public WidgetTest {
protected:
    using Indexes = std::vector<int>;

    /// Something that a finger can hit.
    static Ref<Node> Panel(std::string name, Ref<Node> parent = {}, Vec2 size = {}) {
        const auto node = Node::Create(std::move(name), parent);
        node->SetSize(size);
        node->Add<Image>();
        return node;
    }

    /// Makes a list with a viewport, and a content that is 2000 high.
    Ref<ScrollView> MakeScrollView(Vec2 size, bool horizontal = false) {
        const auto scroll = Node::Create("Scroll", canvas_)->Add<ScrollView>();
        scroll->Owner().SetSize(size);
        scroll->SetHorizontal(horizontal);
        scroll->SetVertical(!horizontal);
        const auto viewport = Panel("Viewport", scroll->Owner());
        viewport->FillParent();
        viewport->Add<RectMask>();
        const auto content = Node::Create("Content", viewport);
        content->SetAnchors({0, 1}, {1, 1});
        content->SetPivot({0, 1});
        content->SetHeight(2000);
        scroll->SetContent(content);
        return scroll;
    }

    /// One frame in which the finger moves by so many pixels.
    void Slide(Vec2 way) {
        player_.MoveBy(way);
        player_.Frames();
    }
    void Press(const Thing& thing) {
        player_.Down(thing);
        player_.Frames();
    }
};

} // namespace game

/*
 * Checks which size a canvas gives its node. One without a canvas above it fills the screen, even
 * if it is inactive or a clone, and sets the node's own size aside. That size counts again in
 * world space or below another canvas.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

TEST(CanvasTest, APageIsAsLargeAsTheScreenFromTheStart) {
    Engine engine({.screenWidth = 1920, .screenHeight = 1080, .draw = false});
    const auto page = Node::Create("page");
    const auto canvas = page->Add<Canvas>();
    EXPECT_EQ(page->Width(), 2342);
    // The width stays at 2342 units, so the height is 1080 * 2342 / 1920 = 1317.4.
    EXPECT_NEAR(page->Height(), 1317.4f, 0.05f);
    EXPECT_EQ(page->LocalScale(), (Vec3{1, 1, 1}));
    EXPECT_NEAR(page->PointToWorld({100, 0}).x, 1, 1e-6);
    page->SetPivot({0, 0}); // it lies around its origin whatever the template says
    EXPECT_EQ(page->LocalRect().Center(), (Vec2{0, 0}));

    const auto inactive = Node::Create("inactive");
    inactive->SetActive(false);
    inactive->Add<Canvas>();
    // This screen is wider in shape than 2342 to 1080, so now the height stays at 1080 and the
    // width grows.
    Screen::Get().Resize(2400, 1080);
    EXPECT_EQ(page->Size(), (Vec2{2400, 1080}));
    EXPECT_EQ(inactive->Size(), page->Size());
    EXPECT_EQ(Clone(page)->Size(), page->Size());

    canvas->SetSpace(Canvas::Space::World);
    EXPECT_EQ(page->Size(), (Vec2{0, 0}));
    EXPECT_EQ(page->PointToWorld({100, 0}).x, 100);
}

TEST(CanvasTest, ACanvasInsideAnotherKeepsItsRectangle) {
    Engine engine({.draw = false});
    const auto page = Node::Create("page");
    const auto canvas = page->Add<Canvas>();
    const auto group = Node::Create("group"), panel = Node::Create("panel", group);
    // Kept while the canvas fills the screen, and back once there is a canvas above.
    panel->SetSize({300, 200});
    const auto inner = panel->Add<Canvas>();
    EXPECT_EQ(panel->Size(), page->Size());
    group->SetParent(page, Node::Keep::Local); // however far above it is hung
    EXPECT_EQ(panel->Size(), (Vec2{300, 200}));
    EXPECT_EQ(inner->RootCanvas(), canvas);
    EXPECT_EQ(Canvas::Of(*panel), inner);
    EXPECT_FALSE(Canvas::Of(*Node::Create("alone")));
}

} // namespace
} // namespace engine

/*
 * Checks where sprites of the scene stand and which of two overlapping ones is seen. The fixture
 * makes the one camera; each test adds sprites of 200 x 100 pixels and reads the picture through
 * ExpectSeen.
 */
#include "engine/draw/PictureTest.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Layers.h"

namespace engine {
namespace {

class SpriteRendererTest : public PictureTest {
protected:
    /// Sees 10.8 units from top to bottom: a pixel is 0.02 units.
    SpriteRendererTest() { Node::Create("Main Camera")->Add<Camera>(); }

    static Ref<SpriteRenderer> AddSprite(Vec3 at, Color color, Vec2 pivot = {0.5f, 0.5f}) {
        const auto node = Node::Create("sprite");
        node->SetLocalPosition(at);
        const auto renderer = node->Add<SpriteRenderer>();
        const auto texture = std::make_shared<Texture>(Pixels(200, 100, kWhite));
        renderer->SetSprite(std::make_shared<Sprite>(texture, Rect{{0, 0}, {200, 100}}, pivot, Vec4{}));
        renderer->SetColor(color);
        return renderer;
    }
};

TEST_F(SpriteRendererTest, AHundredPixelsAreAWorldUnit) {
    const auto sprite = AddSprite({1, 1}, kRed, {0, 0.5f});
    // 200 x 100 pixels are 2 x 1 units, and the pivot on the left edge puts them to the right of x
    // = 1.
    EXPECT_EQ(sprite->Bounds(), (Rect{{1, 0.5f}, {3, 1.5f}}));
    ExpectSeen({{{102, 100}, kRed}, {{298, 146}, kRed}, {{98, 100}, kBlack}, {{200, 156}, kBlack}});

    // The negative scale turns the sprite to the left of its pivot: 4 units wide, from 1 to -3.
    sprite->Owner().SetLocalScale({-2, 2, 1});
    EXPECT_EQ(sprite->Bounds(), (Rect{{-3, 0}, {1, 2}}));
    sprite->SetSprite(nullptr);
    EXPECT_EQ(sprite->Bounds(), (Rect{{1, 1}, {1, 1}}));
    ExpectSeen({{{0, 100}, kBlack}});
}

TEST_F(SpriteRendererTest, LayersGoBeforeOrdersOrdersBeforeDepthDepthBeforeTheTree) {
    // Both stand in the same place, so the later one wins. Each step up to the layer then lifts
    // the hidden sprite by a stronger rule than the one that hid it.
    const auto first = AddSprite({0, 0, 0}, kRed), second = AddSprite({0, 0, 0}, kBlue);
    ExpectSeen({{{}, kBlue}});
    first->Owner().SetLocalPosition({0, 0, -0.1f}); // nearer
    ExpectSeen({{{}, kRed}});
    second->SetOrder(1);
    ExpectSeen({{{}, kBlue}});
    first->SetSortingLayer("Role");
    ExpectSeen({{{}, kRed}});
    first->Owner().SetLayer(kUiLayer); // which this camera leaves out
    ExpectSeen({{{}, kBlue}});
}

} // namespace
} // namespace engine

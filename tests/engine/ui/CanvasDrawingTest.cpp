/*
 * Builds pages of images, masks, fade groups and canvases and compares points of the drawn picture
 * with the colours expected there. Points are counted from the middle of the page, in the units in
 * which the nodes are placed, so edges can be worked out from positions and sizes. Most tests
 * change the same scene step by step and look again after each change. The last two count work
 * instead: how often an image is built, and how many batches a page takes.
 */
#include "engine/draw/PictureTest.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Layers.h"

namespace engine {
namespace {

class CanvasDrawingTest : public PictureTest {
protected:
    /// A rectangle that cuts what lies below it.
    static Ref<Node> AddMask(const Ref<Node>& parent, Vec2 middle, Vec2 size) {
        const auto node = AddNode(parent, middle, size);
        node->Add<RectMask>();
        return node;
    }
};

TEST_F(CanvasDrawingTest, LaterSiblingsLieOnTopAndChildrenOnTheirParents) {
    const auto red = AddImage(page, {}, {100, 100}, kRed), green = AddImage(page, {}, {100, 100}, {0, 0.5f, 0});
    AddImage(red->Owner(), {}, {50, 50}, kBlue);
    ExpectSeen({{{}, {0, 0.5f, 0}}});
    // Red now comes later and covers green together with its blue child. Before, green covered
    // both, so a child doesn't rise above its parent's later siblings.
    green->Owner().SetFirstSibling();
    ExpectSeen({{{}, kBlue}, {{40, 40}, kRed}});
    red->Owner().SetActive(false);
    ExpectSeen({{{}, {0, 0.5f, 0}}});
}

TEST_F(CanvasDrawingTest, MasksCutWhatLiesBelow) {
    // The outer mask ends at x = 200 and the inner one begins at x = 50 and ends at y = 50 and
    // -50. What is seen is the part they share.
    const auto outer = AddMask(page, {}, {400, 200}), inner = AddMask(outer, {150, 0}, {200, 100});
    AddImage(inner, {}, {1000, 1000}, kRed);
    ExpectSeen({{{60, 0}, kRed}, {{190, 40}, kRed}, {{210, 0}, kBlack}, {{60, 60}, kBlack}, {{40, 0}, kBlack}});

    // The turned mask cuts along its own edges and not along a box around them: {150, 90} lies 64
    // units off its long axis, past the 50 it has, while {190, 90} is 35 off and inside. {205, 60}
    // would be inside too but for the outer mask.
    inner->SetLocalRotation({0, 0, 45});
    ExpectSeen({{{190, 40}, kRed}, {{190, 90}, kRed}, {{205, 60}, kBlack}, {{150, 90}, kBlack}, {{100, 40}, kBlack}});

    outer->Get<RectMask>()->SetEnabled(false);
    ExpectSeen({{{205, 60}, kRed}, {{150, 90}, kBlack}});

    // A mask without any area hides everything below it, rather than cutting nothing.
    inner->SetLocalScale({1, 0, 1});
    ExpectSeen({{{150, 0}, kBlack}});
}

TEST_F(CanvasDrawingTest, APictureIsCutAndNotSqueezed) {
    Pixels pixels(2, 1, kRed);
    pixels.Set(1, 0, kBlue);
    const auto mask = AddMask(page, {-100, 0}, {300, 100});
    const auto image = AddImage(mask, {100, 0}, {400, 400});
    image->SetSprite(std::make_shared<Sprite>(std::make_shared<Texture>(std::move(pixels))));
    // The image reaches from -200 to 200, so its two pixels have their middles at -100 and 100 and
    // the colours blend between them. At 48 blue has (48 + 100) / 200 = 0.74. An image squeezed
    // into the mask, which ends at 50, would show another mixture.
    ExpectSeen({{{-190, 0}, kRed}, {{-102, 0}, kRed}, {{48, 0}, {0.26f, 0, 0.74f, 1}}, {{52, 0}, kBlack}});
}

TEST_F(CanvasDrawingTest, MasksCutEffectsToo) {
    const auto camera = Node::Create("UICamera")->Add<Camera>();
    camera->SetForUi(true);
    const auto mask = AddMask(page, {}, {200, 200}), effect = AddNode(mask, {}, {});
    effect->SetLocalScale(10000); // 400 units wide
    effect->Add<SpriteRenderer>()->SetSprite(Sprite::White());
    page->SetLayerBelow(kUiLayer);
    ExpectSeen({{{90, 90}, kWhite}, {{110, 0}, kBlack}, {{0, 110}, kBlack}});
    // Without the mask the effect is seen up to its own edge at 200.
    mask->Get<RectMask>()->SetEnabled(false);
    ExpectSeen({{{190, 0}, kWhite}, {{210, 0}, kBlack}});
}

TEST_F(CanvasDrawingTest, ACanvasInsideStaysInTheMasksAndGroupsAbove) {
    const auto mask = AddMask(page, {}, {200, 200});
    const auto group = mask->Add<FadeGroup>();
    const auto popup = AddNode(mask, {}, {100, 100});
    const auto canvas = popup->Add<Canvas>();
    // With an order of its own the popup is drawn over the blue image, though that is a later
    // sibling of the mask. It is still cut at 100 and fades with the group.
    canvas->SetOverridesOrder(true);
    canvas->SetOrder(5);
    AddImage(popup, {}, {400, 50}, kRed);
    AddImage(page, {}, {600, 600}, kBlue);
    ExpectSeen({{{90, 0}, kRed}, {{110, 0}, kBlue}, {{90, 30}, kBlue}});

    group->SetAlpha(0.5f);
    ExpectSeen({{{90, 0}, {0.5f, 0, 0.5f, 1}}});
    mask->SetAnchoredPosition({50, 0});
    ExpectSeen({{{140, 0}, {0.5f, 0, 0.5f, 1}}, {{-60, 0}, kBlue}});
    canvas->SetOverridesOrder(false); // so it belongs to the page
    ExpectSeen({{{90, 0}, kBlue}});
}

TEST_F(CanvasDrawingTest, GroupsFadeTogether) {
    const auto group = AddNode(page, {}, {200, 200});
    group->Add<FadeGroup>()->SetAlpha(0.5f);
    const auto image = AddImage(group, {}, {100, 100});
    ExpectSeen({{{}, {0.5f, 0.5f, 0.5f, 1}}});
    // Its alpha is multiplied with that of the group above: 0.5 * 0.5 = 0.25 of white on black.
    image->Owner().Add<FadeGroup>()->SetAlpha(0.5f);
    ExpectSeen({{{}, {0.25f, 0.25f, 0.25f, 1}}});
}

TEST_F(CanvasDrawingTest, SwitchedOffItIsNotDrawnAndKeepsWorking) {
    const auto image = AddImage(page, {}, {100, 100}, kRed);
    const auto popup = AddImage(page, {200, 0}, {100, 100}, kRed)->Owner().Add<Canvas>();
    popup->SetOverridesOrder(true);
    ExpectSeen({{{}, kRed}, {{200, 0}, kRed}});
    // This takes the popup away as well, although it has an order of its own. The colour set
    // meanwhile must show when the canvas is on again.
    page->Get<Canvas>()->SetEnabled(false);
    ExpectSeen({{{}, kBlack}, {{200, 0}, kBlack}});
    image->SetColor(kBlue);
    page->Get<Canvas>()->SetEnabled(true);
    ExpectSeen({{{}, kBlue}});
}

/// Counts how often it is asked for its looks.
class Counted final : public Image {
public:
    int meshes = 0, paints = 0;
    void Paint(Painter& painter) override { ++paints, Image::Paint(painter); }

protected:
    void BuildMesh(Mesh& mesh) override { ++meshes, Image::BuildMesh(mesh); }
};

TEST_F(CanvasDrawingTest, OnlyWhatChangedIsBuiltAnew) {
    const auto add = [this](Vec2 at) {
        const auto image = AddNode(page, at, {100, 100})->Add<Counted>();
        image->SetSprite(Sprite::White());
        return image;
    };
    const auto still = add({-200, 0}), changing = add({200, 0});
    ExpectSeen({{{-200, 0}, kWhite}, {{200, 0}, kWhite}});
    // Both images have been built equally often by now, so the count of this one also serves for
    // the changing one below.
    const int meshes = still->meshes, paints = still->paints;
    ExpectSeen({{{-200, 0}, kWhite}});
    EXPECT_EQ(still->paints, paints);

    changing->SetColor(kRed);
    ExpectSeen({{{-200, 0}, kWhite}, {{200, 0}, kRed}});
    EXPECT_EQ(still->meshes, meshes);
    EXPECT_EQ(changing->meshes, meshes + 1);
    page->SetLocalPosition({0, 100, 0}); // the canvas without camera covers the screen wherever it stands
    ExpectSeen({{{200, 0}, kRed}});
    EXPECT_EQ(changing->meshes, meshes + 1);
}

TEST_F(CanvasDrawingTest, APageOfPicturesAndTextsTakesOneBatch) {
    const std::array textures{Sprite::White(),
                              std::make_shared<const Sprite>(std::make_shared<Texture>(Pixels(8, 8, kRed)))};
    // Neither the two textures, which take turns, nor a colour in a material of its own, which
    // every third image has, may split the batch.
    for (int i = 0; i < 100; ++i) {
        const auto image = AddImage(page, {static_cast<float>(i), 0}, {10, 10});
        image->SetSprite(textures[static_cast<size_t>(i % 2)]);
        if (i % 3 == 0) image->OwnMaterial().SetColor("_Color", kBlue);
    }
    engine.Step(0.1);
    EXPECT_EQ(Renderer::Get().LastWork().quads, 100);
    EXPECT_EQ(Renderer::Get().LastWork().batches, 1);
}

} // namespace
} // namespace engine

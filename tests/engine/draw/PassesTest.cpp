/*
 * Checks the passes that change a camera's finished picture. Each test puts white columns into the
 * scene, gives the camera a function that draws from a source into a target, then steps the engine
 * and reads single points of the screen. A column at the origin ends 100 to each side of the
 * middle, so 90 and 110 lie just inside and just outside its edge.
 */
#include "engine/draw/Passes.h"
#include "engine/draw/PictureTest.h"
#include "engine/draw/SpriteRenderer.h"

namespace engine {
namespace {

class PassesTest : public PictureTest {
protected:
    PassesTest() {
        camera = Node::Create("Main Camera")->Add<Camera>();
        camera->SetBackground(kBlack);
    }
    /// A column of the scene, two units wide.
    static void AddColumn(Vec3 at) {
        const auto node = Node::Create("column");
        node->SetLocalPosition(at);
        node->SetLocalScale({50, 500, 1});
        node->Add<SpriteRenderer>()->SetSprite(Sprite::White());
    }
    Color Seen(Vec2 place) {
        // The picture is read after a step, so that it shows the pass set last.
        engine.Step(0.1);
        return At(Screen::Get().Picture(), place);
    }

    Ref<Camera> camera;
};

TEST_F(PassesTest, ChangesWhatThisAndLowerCamerasDrew) {
    AddColumn({});
    AddImage(page, {500, 0}, {100, 100}, kRed);
    camera->SetPass([](const RenderTarget& source, RenderTarget& target) {
        // With these settings the tint alone has an effect: white turns green and black stays
        // black. The red image belongs to the page, which is drawn later, and keeps its colour.
        passes::OldFilm(source, target, {.tint = kGreen, .contrast = 1, .darkCorners = 0, .grain = 0});
    });
    ExpectSeen({{{}, kGreen}, {{300, 0}, kBlack}, {{500, 0}, kRed}});
    camera->SetPass(nullptr);
    ExpectSeen({{{}, kWhite}});
}

TEST_F(PassesTest, ABlurSoftensAlongItsOffsets) {
    AddColumn({});
    const auto blur = [this](Vec2 offsets) {
        camera->SetPass([offsets](const RenderTarget& source, RenderTarget& target) {
            // The blur goes through a target of half the size, which Copy then brings back to full
            // size.
            RenderTarget half(source.Width() / 2, source.Height() / 2);
            passes::Blur(source, half, offsets);
            passes::Copy(half, target);
        });
    };
    blur({0, 8}); // along the column nothing changes
    EXPECT_GT(Seen({90, 0}).r, 0.95f);
    EXPECT_LT(Seen({110, 0}).r, 0.05f);
    blur({8, 0});
    EXPECT_LT(Seen({90, 0}).r, 0.9f);
    EXPECT_GT(Seen({110, 0}).r, 0.1f);
    EXPECT_GT(Seen({0, 0}).r, 0.95f);
}

TEST_F(PassesTest, OnlyWhatIsOutOfFocusBlurs) {
    // Depth runs from 0 to 100, so the column at 50 lies exactly at the focus distance of 0.5 and
    // the one at 90 lies behind it.
    camera->SetNearFar({0, 100});
    AddColumn({-4, 0, 50});
    AddColumn({4, 0, 90});
    camera->SetPass([](const RenderTarget& source, RenderTarget& target) {
        RenderTarget blurred(source.Width(), source.Height());
        passes::Blur(source, blurred, {8, 0});
        passes::BlurByDepth(source, blurred, target, {.distance = 0.5f, .nearBlur = 0, .farBlur = 10});
    });
    // Both points are 10 inside the inner edge of their column; the sharp one stays white there,
    // the blurred one darkens.
    EXPECT_GT(Seen({-390 + 80, 0}).r, 0.95f);
    EXPECT_LT(Seen({390 - 80, 0}).r, 0.9f);
}

} // namespace
} // namespace engine

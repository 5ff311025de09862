/*
 * Builds small scenes of cameras, squares, pages and raw images and compares single pixels of the
 * picture the engine draws. ExpectSeen of the base fixture steps a frame before it reads, so a
 * change to a node shows in the next call of it. Places are in page units, and a unit of the scene
 * takes 100 of them where a camera fills the whole screen.
 */
#include "engine/draw/PictureTest.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/RawImage.h"

namespace engine {
namespace {

class RendererTest : public PictureTest {
protected:
    static Ref<Camera> AddCamera(const std::string& name, float depth) {
        const auto camera = Node::Create(name)->Add<Camera>();
        camera->SetDepth(depth);
        return camera;
    }
    /// Fills a square of the scene with a side of two units, which is 200 units of a page.
    static Ref<SpriteRenderer> AddSquare(Vec3 at, Color color) {
        // The side of two units comes from the scale: the white sprite measures 0.04 units, and 50
        // times that is 2.
        const auto node = Node::Create("square");
        node->SetLocalPosition(at);
        node->SetLocalScale(50);
        const auto square = node->Add<SpriteRenderer>();
        square->SetSprite(Sprite::White());
        square->SetColor(color);
        return square;
    }
};

TEST_F(RendererTest, ShowsWhatStandsOnAPage) {
    // The image reaches from -400 to -200 across and from 150 to 250 up; the places near its edges
    // are one to three pixels inside or outside.
    AddImage(page, {-300, 200}, {200, 100}, kRed);
    ExpectSeen({{{-300, 200}, kRed},
                {{-398, 248}, kRed},
                {{-202, 152}, kRed},
                {{-404, 200}, kBlack},
                {{-300, 256}, kBlack},
                {{300, -200}, kBlack}});
}

TEST_F(RendererTest, ScreensOfAnyShapeShowPagesWhole) {
    AddImage(page, {}, {5000, 5000}, kRed);
    for (const auto& [width, height] : {std::pair(640, 480), std::pair(800, 200), std::pair(1171, 540)}) {
        Screen::Get().Resize(width, height);
        engine.Step(0.1);
        const Pixels picture = Screen::Get().Picture();
        EXPECT_EQ(picture.width, width);
        EXPECT_EQ(picture.height, height);
        for (const int x : {0, width - 1})
            for (const int y : {0, height - 1}) ExpectColor(picture.At(x, y), kRed, fmt::format("{}, {}", x, y));
    }
}

TEST_F(RendererTest, CamerasDrawByDepthEachIntoItsPart) {
    AddSquare({}, kRed);
    const auto scene = AddCamera("scene", 0), pages = AddCamera("pages", 1);
    pages->SetForUi(true);
    scene->SetBackground(kBlue);
    page->Get<Canvas>()->SetCamera(pages);
    AddImage(page, {150, 0}, {200, 50}, kWhite);
    // The square ends at 100 and the image starts at 50, so 90 lies on both and shows that the
    // camera with the higher depth draws last.
    ExpectSeen({{{0, 0}, kRed}, {{90, 0}, kWhite}, {{200, 0}, kWhite}, {{200, 50}, kBlue}});
    // Now the page is drawn first, and the blue background of the scene covers it.
    pages->SetDepth(-1);
    ExpectSeen({{{150, 0}, kBlue}, {{0, 0}, kRed}});

    scene->SetViewport({{0.5f, 0}, {1, 1}}); // its middle moves to three quarters of the screen
    ExpectSeen({{{-500, 400}, kBlack}, {{585, 0}, kRed}, {{300, 0}, kBlue}, {{-20, 0}, kBlack}});
    scene->SetViewport({{2147483648.f, 0}, {1, 1}}); // as a damaged file may have it
    ExpectSeen({{{300, 0}, kBlack}});
}

TEST_F(RendererTest, ARawImageShowsWhatACameraSees) {
    const auto viewer = AddCamera("viewer", 0);
    const auto target = std::make_shared<RenderTarget>(468, 216);
    viewer->SetTarget(target);
    AddSquare({-4, 2, 0}, kRed);
    AddSquare({4, 2, 0}, {0, 0, 1, 0.5f});
    const auto raw = AddNode(page, {}, {1170, 540})->Add<RawImage>(); // half as large as the screen
    raw->SetTexture(target);
    // The target has 20 pixels to a unit of the scene and the raw image 2.5 page units to a pixel,
    // so a square at 4, 2 shows at 200, 100. Its half-transparent blue ends as half blue over the
    // black screen.
    ExpectSeen({{{-200, 100}, kRed}, {{200, 100}, {0, 0, 0.5f, 1}}, {{-200, -100}, kBlack}, {{-400, 200}, kBlack}});
    ExpectColor(target->Read().At(234 + 80, 108 - 40), {0, 0, 1, 0.5f}, "the target");

    viewer->SetTarget(nullptr);
    raw->SetTexture(nullptr);
    ExpectSeen({{{-400, 200}, kRed}, {{-200, 100}, kBlack}});
}

TEST_F(RendererTest, ThingsMayVanishWhileTheyAreDrawn) {
    class Ender final : public Renderable {
    public:
        Ref<Node> victim;
        void Paint(Painter&) override {
            Destroy(victim);
            throw std::runtime_error("no picture");
        }
    };
    log::Capture capture;
    AddCamera("Main Camera", 0);
    const auto ender = Node::Create("ender")->Add<Ender>();
    // The victim is added after the ender, so its turn to be painted would come later in the same
    // frame.
    ender->victim = AddSquare({}, kRed)->Owner();
    AddSquare({3, 0}, kBlue);
    ExpectSeen({{{}, kBlack}, {{300, 0}, kBlue}});
    EXPECT_EQ(capture.Count(log::Level::Exception), 1);
}

} // namespace
} // namespace engine

/*
 * Plays presses and screen dimming through a simulated player and checks what is then in the scene
 * or in the picture. A press effect hangs under the canvas while it plays and under the manager's
 * node while it waits, so the child counts of both nodes tell how many effects are in use and how
 * many are free. The blur test instead reads one pixel beside a sharp edge.
 */
#include "GameTest.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "startup/StartupPorts.h"
#include "startup/effects/ClickParticalMgr.h"
#include "startup/effects/GaussianBlur.h"

namespace game {
namespace {

class ClickEffectTest : public GameTest {
protected:
    ClickEffectTest() {
        InstallContent();
        camera_->SetForUi(true);
        canvas_->Add<Canvas>()->SetCamera(camera_);
        Manager().Init();
    }

    static ClickParticalMgr& Manager() { return ClickParticalMgr::Instance(); }
    void ConnectCanvas() {
        startupPorts::canvasRoot.Set([this] { return canvas_; });
        startupPorts::effectCamera.Set([this] { return camera_; });
    }
    void Press(Vec2 screen) {
        player_.Down(screen);
        player_.Frames();
        player_.Up();
        player_.Frames();
    }
    static int Parked() { return Manager().Owner().ChildCount(); }

    Ref<Camera> camera_ = Node::Create("Camera")->Add<Camera>();
    Ref<Node> canvas_ = Node::Create("Canvas");
};

TEST_F(ClickEffectTest, EachPressHasAnEffectUnderItAndThePoolGrowsToTheMostAtOnce) {
    Press({100, 100});
    EXPECT_EQ(Parked(), 5) << "there are no pages yet";

    ConnectCanvas();
    engine_.SetTimeScale(0); // as in a paused fight
    // Six presses outnumber the five effects of the fresh pool while none can have ended, so a
    // sixth is made. All go back to the manager, which then holds 6.
    for (int i = 0; i < 6; ++i) Press({100, 400});
    ASSERT_EQ(canvas_->ChildCount(), 6);
    const auto seen = camera_->WorldToScreen(canvas_->Child(5)->Position());
    EXPECT_NEAR(seen.x, 100, 0.5);
    EXPECT_NEAR(seen.y, 400, 0.5);
    // The time scale is still zero here, so the effects must end by a clock that ignores it.
    player_.Wait(1);
    EXPECT_EQ(canvas_->ChildCount(), 0);
    EXPECT_EQ(Parked(), 6);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ClickEffectTest, ANewPoolHasNoPlaceForAnEffectOfTheOldOne) {
    ConnectCanvas();
    Press({100, 100});
    const auto playing = canvas_->Child(0);
    // The effect on the canvas outlives its pool. At its end it is destroyed instead of parked, or
    // the new pool would hold 6.
    Manager().Init();
    EXPECT_TRUE(playing);
    player_.Wait(1);
    EXPECT_FALSE(playing);
    EXPECT_EQ(Parked(), 5);
}

class BlurTest : public GameTest {
protected:
    BlurTest() : GameTest({.screenWidth = 64, .screenHeight = 64}) {}
};

TEST_F(BlurTest, AnEdgeIsSoftOnlyWhileItIsDimmedWithAShader) {
    Node::Create("Main Camera")->Add<Camera>()->SetBackground(kBlack);
    const auto half = Node::Create("RightHalf");
    half->Add<SpriteRenderer>()->SetSprite(Sprite::White());
    // At 100 pixels a unit this makes the sprite 20 units wide. Centred at x = 10 it begins at x =
    // 0, the middle of the 64 pixels, so column 33 is white just beside the edge. A blur mixes in
    // black from the left and pulls the value below 1.
    half->SetLocalScale(20 * 100 / Sprite::White()->Size().x);
    half->SetLocalPosition({10, 0, 0});
    const auto besideTheEdge = [&] {
        player_.Frames();
        return player_.Picture().At(33, 32).r;
    };

    DimManager::Dim(); // has no blur yet
    DimManager::SetDimScrit();
    DimManager::Dim();
    EXPECT_NEAR(besideTheEdge(), 0.7, 0.2);
    DimManager::RevertDim();
    EXPECT_EQ(besideTheEdge(), 1);
    DimManager::Dim();
    FindActive<GaussianBlur>()->shader.clear();
    EXPECT_EQ(besideTheEdge(), 1);
}

} // namespace
} // namespace game

/*
 * Steps scrolling layers, clouds, birds, camera effects and screen brightness through time and
 * compares where things end up. Most tests advance the engine by whole seconds, so the distance
 * moved in one step equals the speed. Each step moves the entire scene, which means that measuring
 * one object also advances the others, and the expected positions count those steps. The stage
 * reaches the tested code through a hook set in the fixture, and static calls such as AllStop and
 * SpeedUp act on many objects at once. The depth of field test draws real pictures and reads
 * pixels.
 */
#include "GameTest.h"
#include "engine/device/HostActivity.h"
#include "engine/draw/Screen.h"
#include "engine/particles/Particles.h"
#include "engine/skeleton/Figure.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "framework/device/BrightnessUtil.h"
#include "framework/scenery/CameraEffects.h"
#include "framework/scenery/CameraMove.h"
#include "framework/scenery/DeveloperAids.h"
#include "framework/scenery/Drifting.h"
#include "framework/scenery/MazeScale.h"
#include "framework/scenery/MobileBG.h"
#include "framework/scenery/StageCallback.h"
#include "framework/util/PlayerPreferences.h"

namespace game {
namespace {

/// Two world units wide and one high.
Ref<Node> AddPicture(std::string name, const Ref<Node>& parent = {}) {
    const auto node = Node::Create(std::move(name), parent);
    // 200 by 100 pixels come out as two units by one, so 100 pixels make a unit.
    node->Add<SpriteRenderer>()->SetSprite(
        std::make_shared<Sprite>(std::make_shared<Texture>(Pixels(200, 100, kWhite))));
    return node;
}

class SceneryTest : public GameTest {
protected:
    SceneryTest() {
        // Reads stage_ anew on each call, so a test that destroys its stage also tests code that
        // asks for it afterwards.
        currentStage.Set([this] { return stage_; });
    }

    // Puts the picture on a child, as opposed to a layer that carries the sprite on its own node;
    // the speed is set before the first frame runs.
    Ref<MobileBG> AddLayer(std::string name, Vec2 speed) {
        const auto node = Node::Create(std::move(name), stage_);
        AddPicture("Picture", node);
        const auto layer = node->Add<MobileBG>();
        layer->m_vecSpeed = speed;
        return layer;
    }
    /// How far it moves to the right in a frame of a second.
    float SpeedOf(const Ref<Component>& thing) {
        const float before = thing->Owner().Position().x;
        // Moves the whole scene by a second, not just the thing measured.
        engine_.Step(1);
        return thing->Owner().Position().x - before;
    }
    static bool Covers(const Node& layer, Vec2 point) {
        // One tile over the point is enough; which of them it is does not matter.
        return std::ranges::any_of(layer.GetBelow<SpriteRenderer>(),
                                   [&](const auto& tile) { return tile->Bounds().Contains(point); });
    }

    Ref<Node> stage_ = Node::Create("Stage");
};

TEST_F(SceneryTest, ALayerLeavesNoGapHoweverLongItScrolls) {
    for (const bool onOwnNode : {false, true})
        for (const float speed : {-0.7f, 0.7f, -31.3f}) {
            SCOPED_TRACE(fmt::format("speed {}, sprite on the node of the layer: {}", speed, onOwnNode));
            const auto node = onOwnNode ? AddPicture("Hills") : Node::Create("Hills");
            if (!onOwnNode) AddPicture("Picture", node);
            node->SetPosition({5, 1});
            node->SetLocalScale(2);
            node->Add<MobileBG>()->m_vecSpeed = {speed, 0};
            for (int frame = 1; frame <= 100; ++frame) {
                engine_.Step(0.37);
                // At scale 2 the picture is 4 wide and covers 3 to 7 around x = 5. That stretch
                // has to stay filled in each frame, even at -31.3, where a frame of 0.37 seconds
                // moves about 11.6, nearly three widths.
                for (float x = 3.01f; x < 7; x += 0.199f) ASSERT_TRUE(Covers(*node, {x, 1})) << frame << ": " << x;
                const float moved = node->GetBelow<SpriteRenderer>().front()->Owner().Position().x - 5;
                // A tile may jump only by whole widths of 4, which cannot be seen. The remainder
                // takes those out and leaves the deviation from speed times time.
                ASSERT_NEAR(std::remainder(moved - speed * 0.37f * frame, 4), 0, 0.01) << "it jumped in " << frame;
            }
            // Two tiles have to be enough for a layer that scrolls in one direction only.
            EXPECT_EQ(node->GetBelow<SpriteRenderer>().size(), 2u);
            Destroy(node);
        }
}

TEST_F(SceneryTest, ALayerThatScrollsAslantFillsItsCorner) {
    // After a second the picture has moved by half its width and half its height, so each of the
    // four corners below needs a different tile, the last one the diagonal neighbour.
    const auto layer = AddLayer("Rain", {-1, -0.5f});
    engine_.Step(1);
    for (const Vec2 corner : {Vec2{-0.9f, -0.4f}, {0.9f, -0.4f}, {-0.9f, 0.4f}, {0.9f, 0.4f}})
        EXPECT_TRUE(Covers(layer->Owner(), corner)) << corner.x << ", " << corner.y;

    layer->Play();
    // Play returns the picture to where it began.
    EXPECT_EQ(layer->Owner().Find("Picture")->Position(), Vec3());
}

TEST_F(SceneryTest, LayersStandWhileTheFightersDoButCloudsDriftOn) {
    const auto hills = AddLayer("Hills", {-1, 0}), waiting = AddLayer("Trees", {-1, 0});
    const auto clouds = AddLayer("FarClouds", {-1, 0});
    // Neither may start by itself, yet the clouds move at once and the trees do not; the two
    // differ only in name and in m_CloudSpeed.
    waiting->m_bPlayOnAwake = clouds->m_bPlayOnAwake = false;
    clouds->m_CloudSpeed = {0.25f, 0};
    EXPECT_EQ(SpeedOf(waiting), 0);
    EXPECT_EQ(SpeedOf(clouds), -1);

    MobileBG::AllStop();
    // Stopping takes effect only after one more step, so the first measurement still shows the
    // full speed.
    EXPECT_EQ(SpeedOf(hills), -1) << "its last step";
    EXPECT_EQ(SpeedOf(hills), 0);
    // Ten steps of 0.25 make 2.5, more than the width of 2, so the drifting clouds have to wrap at
    // least once without a gap.
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(SpeedOf(clouds), 0.25f);
        EXPECT_TRUE(Covers(clouds->Owner(), {-0.9f, 0}) && Covers(clouds->Owner(), {0.9f, 0}));
    }

    MobileBG::AllStart();
    // AllStart also sets the trees going, which had not started by themselves.
    for (const auto& layer : {hills, waiting, clouds}) EXPECT_EQ(SpeedOf(layer), -1);
}

TEST_F(SceneryTest, WhatLacksItsPictureOrCameraOrStageIsHarmless) {
    // The stage carries no picture and no camera, so each component added below misses something
    // it works on; none may move the stage or write to the log.
    const auto layer = stage_->Add<MobileBG>();
    layer->m_vecSpeed = {1, 1};
    layer->Play();
    stage_->Add<CloudsMovement>();
    stage_->Add<CameraShake>()->shake();
    stage_->Add<JingShen>();
    stage_->Add<CameraMove>()->MoveCameraToPosition({1, 1}, 1);
    stage_->Add<StageCallback>();
    player_.Frames(2);
    EXPECT_EQ(stage_->Position(), Vec3());

    // The calls after this run without any stage at all.
    Destroy(stage_);
    MobileBG::AllStart();
    player_.Wait(0.2);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(SceneryTest, CloudsAndBirdsComeBackOnlyWhenTheyAreOutOfSight) {
    // Half of 2342 plus the picture's 200 pixels, at 100 pixels to the unit: 12.71.
    constexpr float kEdge = (2342 + 200) / 200.f;
    const auto cloud = AddPicture("Cloud")->Add<CloudsMovement>();
    const auto bird = AddPicture("Bird")->Add<BirdsMovement>();
    cloud->m_vecSpeed = {-6, 1};
    cloud->m_vecSpeedUp = {-2, 0};
    bird->m_vecSpeed = {-8, 1};
    bird->Owner().SetPosition({1, 2, 3});

    EXPECT_EQ(SpeedOf(cloud), -6);
    // The cloud is now at -12, still short of -12.71, so it must not return yet; the third step to
    // -18 is what brings it back.
    EXPECT_EQ(SpeedOf(cloud), -6);
    engine_.Step(1);
    // It reappears at the opposite edge and at height 0, although its speed would have raised it
    // by 3.
    EXPECT_EQ(cloud->Owner().Position(), Vec3(kEdge, 0));
    // After three steps the bird stands at 1 - 3 * 8 = -23 and 2 + 3 = 5. It has not turned back,
    // so its limit lies further out than the cloud's.
    EXPECT_EQ(bird->Owner().Position(), Vec3(-23, 5, 3));

    CloudsMovement::SpeedUp();
    // -6 and the extra -2 add up to -8. The same step takes the bird past its limit and back to
    // where it started.
    EXPECT_FLOAT_EQ(SpeedOf(cloud), -8);
    EXPECT_EQ(bird->Owner().Position(), Vec3(1, 2, 3));
    CloudsMovement::SpeedDown();
    EXPECT_FLOAT_EQ(SpeedOf(cloud), -6);
}

TEST_F(SceneryTest, ALoopBeginsAnewAtItsOwnHeight) {
    const auto loop = AddPicture("Cloud")->Add<CloudsMoveLoop>();
    loop->Owner().SetPosition({0, 3});
    loop->parentSpr = loop->Owner().Get<SpriteRenderer>();
    loop->initPos = {2, 9};
    loop->speed = {7, 1};
    EXPECT_EQ(SpeedOf(loop), 7);
    EXPECT_EQ(SpeedOf(loop), 7);
    engine_.Step(1);
    // It went 7, 14 and then out of sight. Only x comes from initPos; the height is the 3 it was
    // placed at, not the 9.
    EXPECT_EQ(loop->Owner().Position(), Vec3(2, 3));
    loop->IsMove = false;
    EXPECT_EQ(SpeedOf(loop), 0);
}

TEST_F(SceneryTest, AStageBeginsAtRestAndShowsEffectsOnlyToWhoWantsThem) {
    for (const bool wanted : {true, false}) {
        // The first round runs before anything is stored, which shows that effects are wanted by
        // default.
        if (!wanted) MiscUtil::SetInt("SETTING_GAME_EFFECT", 0);
        // Sets the layers going first, so that a resting layer below is the work of the stage
        // callback.
        MobileBG::AllStart();
        const auto hills = AddLayer("Hills", {-1, 0});
        const auto flag = Node::Create("Flag", stage_)->Add<SkeletonAnimation>();
        flag->SetData(ReadFigure(kDoll));
        const auto waving = flag->Play("idle");
        const auto snow = Node::Create("Snow", stage_)->Add<Particles>();
        stage_->Add<StageCallback>();
        player_.Wait(0.5);
        EXPECT_FALSE(hills->Enabled());
        // After half a second a running animation is well past 0.2, while an unwanted one has
        // stood still.
        EXPECT_EQ(waving.Time() > 0.2f, wanted);
        EXPECT_EQ(snow->Playing(), wanted);
    }
}

TEST_F(SceneryTest, AShakeEndsWithTheWholePictureAndCanBeRepeated) {
    const auto camera = stage_->Add<Camera>();
    const Rect whole = camera->Viewport();
    const auto shaker = stage_->Add<CameraShake>();
    // The second round would fail if the first left the viewport shifted or the flag set.
    for (int round = 0; round < 2; ++round) {
        shaker->shake();
        for (int frame = 0; frame < 11; ++frame) {
            player_.Frames();
            const Rect view = camera->Viewport();
            // Only the lower corner shakes, between -0.005 and 0.045; the upper one stays fixed.
            EXPECT_NE(view.min, whole.min);
            EXPECT_EQ(view.max, whole.max);
            EXPECT_TRUE((Rect{{-0.005f, -0.005f}, {0.045f, 0.045f}}.Contains(view.min)));
        }
        // The shake lasts through the eleven frames above and has to be over within these two.
        player_.Frames(2);
        EXPECT_EQ(camera->Viewport(), whole);
        EXPECT_FALSE(shaker->isshakeCamera);
    }
}

TEST_F(SceneryTest, APinchScalesWithinItsLimits) {
    stage_->Add<MazeScale>();
    // Puts down two fingers at one distance, moves the second to another, and gives the scale
    // reached while both still rest.
    const auto pinch = [this](float from, float to, int frames) {
        player_.Down({100, 100}, 0);
        player_.Down({100 + from, 100}, 1);
        player_.Frames();
        player_.Move({100 + to, 100}, 1);
        player_.Frames(frames);
        const float scale = stage_->LocalScale().x;
        player_.Up(0), player_.Up(1);
        // Lets the release take effect, so the next pinch starts anew with its own distance.
        player_.Frames(3);
        return scale;
    };
    EXPECT_EQ(pinch(100, 100, 5), 1);
    // The scale carries over from pinch to pinch: 1, then 0.62, held at 0.5 by the lower limit,
    // unchanged by a pinch that starts at distance zero, and held at 1 by the upper limit.
    EXPECT_FLOAT_EQ(pinch(100, 90, 2), 0.62f);
    EXPECT_EQ(pinch(100, 10, 5), 0.5f);
    EXPECT_EQ(pinch(0, 50, 5), 0.5f) << "fingers that begin in one point";
    EXPECT_EQ(pinch(100, 300, 5), 1);
}

TEST_F(SceneryTest, TheMapCameraKeepsItsViewInsideTheMap) {
    Screen::Get().Resize(2000, 1000);
    const auto camera = Node::Create("Camera", stage_);
    const auto mover = stage_->Add<CameraMove>();
    mover->mMapRoot = stage_;
    mover->mMapCamera = camera->Add<Camera>();
    // Half the view is 200 high, and on a screen twice as wide as high it is 400 wide. The centre
    // may therefore come no nearer than that to an edge of the map.
    mover->mMapCamera->SetSize(200);
    player_.Frames();

    camera->SetLocalPosition({1000, 500, -10});
    // The result tells whether the camera had to be moved back: false for a position that fits,
    // true for 1700, which is cut to 1600.
    EXPECT_FALSE(mover->VerifyPosition());
    camera->SetLocalPosition({1700, 500, -10});
    EXPECT_TRUE(mover->VerifyPosition());
    EXPECT_EQ(camera->LocalPosition(), Vec3(1600, 500, -10));

    mover->MoveCameraToPosition({100, 900, 7}, 0.2f);
    player_.Wait(0.3);
    // 100 is raised to 400 and 900 cut to 800; the depth of -10 stays, whatever z the target has.
    EXPECT_EQ(camera->LocalPosition(), Vec3(400, 800, -10));

    // The map is now narrower than the view of 800. The left limit of 400 exceeds the right one of
    // 600 - 400 = 200, and the right one wins.
    mover->mMapWidth = 600;
    mover->MoveCameraToPosition({0, 500}, 0.2f);
    player_.Wait(0.3);
    EXPECT_EQ(camera->LocalPosition(), Vec3(200, 500, -10)) << "narrower than the view";
}

TEST_F(SceneryTest, TheFrameRateIsThatOfRealTime) {
    engine_.SetTimeScale(4);
    const auto meter = stage_->Add<ShowFPS>();
    // Somewhat over two seconds at 60 frames a second. A meter that used game time, here four
    // times as fast, would show another number.
    player_.Frames(130);
    EXPECT_EQ(player_.Text("ScreenLabel"), "60.00");
    meter->SetEnabled(false);
    EXPECT_FALSE(player_.Sees(Saying("60.00")));
}

class DepthOfFieldTest : public GameTest {
protected:
    // Drawing is switched on because the test reads colours from the finished picture.
    DepthOfFieldTest() : GameTest({.draw = true}) {}
};

TEST_F(DepthOfFieldTest, WhatLiesAtTheFocalDistanceStaysSharp) {
    const auto camera = Node::Create("Main Camera");
    // From here the near picture is 10 away and the far one, at z = 30, is 40 away.
    camera->SetPosition({0, 0, -10});
    camera->Add<Camera>()->SetNearFar({1, 100});
    AddPicture("Near")->SetPosition({-4, 0, 0});
    AddPicture("Far")->SetPosition({4, 0, 30});
    const auto effect = camera->Add<JingShen>();
    const auto sharp = [&](float x) {
        player_.Frames();
        // The picture reaches 1 unit from its centre, so this point lies 0.04 inside the right
        // edge. Blur mixes the background into the white there and pulls the red below 0.97.
        const Vec3 nearEdge = camera->Get<Camera>()->WorldToScreen({x + 0.96f, 0});
        return player_.Picture().At(static_cast<int>(nearEdge.x), static_cast<int>(nearEdge.y)).r > 0.97f;
    };
    EXPECT_TRUE(sharp(-4));
    EXPECT_FALSE(sharp(4));

    // Moves the focus to the far picture, so the two swap their roles.
    effect->focalDistance = 40;
    effect->nearBlurScale = 50;
    EXPECT_FALSE(sharp(-4));
    EXPECT_TRUE(sharp(4));

    effect->SetEnabled(false);
    EXPECT_TRUE(sharp(-4));
}

using BrightnessTest = GameTest;

TEST_F(BrightnessTest, OnlyADimmedScreenIsGivenBackToThePhone) {
    const auto host = std::make_shared<HostActivity::Recorder>();
    HostActivity::Get().SetHost(host);
    // Nothing has been dimmed yet, so this must not reach the phone, and neither may the second
    // recovery at the end.
    BrightnessUtil::RecoverBrightness();
    BrightnessUtil::ReduceBrightness();
    BrightnessUtil::ReduceBrightness();
    BrightnessUtil::RecoverBrightness();
    BrightnessUtil::RecoverBrightness();

    std::vector<float> written;
    for (const auto& call : host->calls) written.push_back(std::get<float>(call.arguments.at(0)));
    // Both reductions are passed on, then a single -1, which ends the override and lets the phone
    // choose its brightness again.
    EXPECT_EQ(written, (std::vector{1 / 255.f, 1 / 255.f, -1.f}));
}

} // namespace
} // namespace game

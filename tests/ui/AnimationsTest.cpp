/*
 * Runs widgets frame by frame and checks how they look after a given time. The first tests cover
 * colour blends, a bobbing decoration, the scale of pressed buttons and art that arrives late.
 * PortraitsTest adds a page with a skeleton figure and a still picture, between which
 * AnimationUtil chooses. Many cases overlap two requests on one widget: the later one must win,
 * and what is left of the earlier one must neither show nor call back.
 */
#include "UITest.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"
#include "tables/roles/Role.h"
#include "ui/WidgetTest.h"
#include "ui/kit/LoadInto.h"
#include "ui/widgets/AnimationUtil.h"
#include "ui/widgets/ClickTarget.h"
#include "ui/widgets/ClickWrapper.h"
#include "ui/widgets/ColorAnim.h"
#include "ui/widgets/Decorations.h"

namespace game {
namespace {

using AnimationsTest = WidgetTest;

TEST_F(AnimationsTest, AnOldHandleStopsNoLaterBlend) {
    const auto image = Make<Image>("Image");
    int calls = 0;
    // A blend from a colour to itself gives an empty handle and no call. The count of 1 further
    // down belongs to the next blend alone.
    EXPECT_FALSE(ColorAnim::Start(image, 0.1f, kWhite, kWhite, [&] { ++calls; }));
    const auto first = ColorAnim::Start(image, 0.1f, kBlack, kWhite, [&] { ++calls; });
    // The first colour is set at once, without waiting for a frame.
    EXPECT_EQ(image->GetColor(), kBlack);
    player_.Wait(0.2);
    EXPECT_EQ(calls, 1);

    const auto second = ColorAnim::Start(image, 1, kWhite, kBlack, [&] { ++calls; });
    // This handle belongs to a blend that is over, so stopping it must not touch the second one on
    // the same image.
    first.Stop();
    player_.Wait(0.5);
    second.Stop();
    player_.Wait(1);
    // Half of the way from white to black was done at the stop, so red stays near 0.5 however long
    // one waits. A stopped blend does not call back either.
    EXPECT_NEAR(image->GetColor().r, 0.5f, 0.03f);
    EXPECT_EQ(calls, 1);
}

TEST_F(AnimationsTest, AnOverColourShowsOnItsOwnGraphicAndTheNewestWins) {
    const auto shared = std::make_shared<Material>();
    const auto image = Make<Image>("Image");
    image->SetMaterial(shared);
    OverColorAnim::Start(image, 1, kClear, kWhite);
    player_.Wait(0.5);
    EXPECT_NEAR(image->GetMaterial()->Get().over.r, 0.5f, 0.03f);
    // The graphic blends on a material of its own; otherwise everything else that uses the shared
    // one would change colour with it.
    EXPECT_EQ(shared->Get().over, kClear);

    bool called = false;
    // So short a blend is finished inside Start: the end colour is set, the callback has run and
    // there is no handle.
    EXPECT_FALSE(OverColorAnim::Start(image, 0.02f, kWhite, kBlack, [&] { called = true; }));
    EXPECT_TRUE(called);
    player_.Wait(1);
    // The first blend had half a second left. Had it gone on, the colour would be white by now.
    EXPECT_EQ(image->GetMaterial()->Get().over, kBlack);
}

TEST_F(AnimationsTest, ADecorationBobsAndSpinsUntilItIsDestroyed) {
    const auto node = Node::Create("Feather");
    const auto move = node->Add<MoveAnim>();
    move->mStartRotationDegree = 10;
    player_.Wait(1);
    // The node sinks by 10 in the first second and is back after the second one.
    EXPECT_NEAR(node->Position().y, -10, 0.4);
    player_.Wait(1);
    EXPECT_NEAR(node->Position().y, 0, 0.4);
    // It starts at 10 degrees and turns 360 a second: 10 + 2 * 360 = 730. The angle is not wrapped
    // at 360.
    EXPECT_NEAR(node->LocalRotation().z, 730, 15);

    Destroy(move);
    const Vec3 place = node->Position();
    player_.Wait(0.5);
    EXPECT_EQ(node->Position(), place);
}

TEST_F(AnimationsTest, AFingerThatLeavesAButtonLetsItGrowBackWithoutACall) {
    const Ref<Node> button = Make<ClickTarget>("Button")->Owner();
    int calls = 0;
    const ClickWrapper wrapper([&](auto&&...) { ++calls; }, 0.9f, true);
    wrapper.ClickDown({}, button);
    player_.Wait(0.1);
    // The button shrinks gradually towards 0.9, so after a tenth of a second it must be at least
    // halfway there.
    EXPECT_LT(button->LocalScale().x, 0.95f);
    wrapper.Exit({}, button);
    player_.Wait(0.3);
    EXPECT_EQ(button->LocalScale(), Vec3(1, 1, 1));
    // The press and the leaving make one call between them.
    EXPECT_EQ(calls, 1);
}

TEST_F(AnimationsTest, APressedButtonReturnsToItsOwnScale) {
    const Ref<Node> button = Make<ClickTarget>("Button")->Owner();
    // The wrapper has no callback, and pressing must work all the same.
    const ClickWrapper wrapper({}, 0.5f, false);
    const auto press = [&](double down, double up) {
        wrapper.ClickDown({}, button), player_.Wait(down);
        const Vec3 pressed = button->LocalScale();
        wrapper.ClickUp({}, button), player_.Wait(up);
        return pressed;
    };
    button->SetLocalScale({-2, 2, 1});
    press(0.1, 0.05); // the next press finds it on its way back
    // The factor applies to x and y with their signs, and z is left alone: (-2, 2, 1) becomes (-1,
    // 1, 1). Had the second press taken the half-grown scale for the button's own, this would be
    // smaller.
    EXPECT_EQ(press(0.3, 0.3), Vec3(-1, 1, 1));
    EXPECT_EQ(button->LocalScale(), Vec3(-2, 2, 1));

    // The press falls into a running change of scale. The button must end at the 3 that this was
    // heading for, not at the size it had when touched.
    ScaleTo(button, {3, 3, 1}, 0.2f);
    press(0.1, 0.3);
    EXPECT_EQ(button->LocalScale(), Vec3(3, 3, 1));
}

TEST_F(AnimationsTest, ArtThatArrivesLateShowsOnlyWhereItIsStillWanted) {
    InstallContent();
    const auto coin = AssetLoadManager::LoadAsset<Sprite>("art/icons.bundle", "coin");
    const auto kept = Make<Image>("Kept"), reused = Make<Image>("Reused"), emptied = Make<Image>("Emptied"),
               gone = Make<Image>("Gone");
    int shown = 0;
    for (const auto& image : {kept, reused, emptied, gone})
        LoadInto(image, "art/portraits.bundle", "pip", [&] { ++shown; });
    // If the portrait were there already, nothing would arrive late and the rest would prove
    // nothing.
    ASSERT_EQ(shown, 0);
    LoadInto(reused, "art/icons.bundle", "coin");
    // The name "0" stands for no art. It empties the image and also cancels the load that is under
    // way.
    LoadInto(emptied, "0", "0");
    Destroy(Ref(gone->Owner()));

    player_.WaitUntil("the portrait", [&] { return shown > 0; });
    // The extra frames give the three unwanted callbacks time to show themselves.
    player_.Frames(3);
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(kept->GetSprite()->Name(), "pip");
    EXPECT_EQ(reused->GetSprite(), coin);
    EXPECT_EQ(emptied->GetSprite(), nullptr);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(AnimationsTest, OnlyArtThatIsLoadedOverAnotherLeavesThatWhenItIsMissing) {
    InstallContent();
    AllowErrors("nowhere");
    const auto picture = Make<RawImage>("Picture");
    const auto load = [&](const auto& into, const char* asset) {
        into(Ref<RawImage>(picture), "texture/dungeons.bundle", asset);
        player_.Wait(1);
        return picture->GetTexture() != nullptr;
    };
    // A function with optional arguments or overloads cannot be passed on by its bare name, so
    // lambdas wrap both.
    const auto loadInto = [](auto... art) { LoadInto(art...); };
    const auto loadOver = [](auto... art) { LoadOver(art...); };
    EXPECT_TRUE(load(loadInto, "yard"));
    // The order matters: the yard is still shown here from the line before, and the next line
    // takes it away.
    EXPECT_TRUE(load(loadOver, "nowhere"));
    EXPECT_FALSE(load(loadInto, "nowhere"));
}

class PortraitsTest : public UITest {
protected:
    PortraitsTest() {
        page_->Add<Canvas>();
        page_->Add<RayCaster>();
        figure_->Owner().SetSize({300, 300});
    }
    // Either kind of art ends the wait, so a test has to check for itself which one is shown.
    void WaitForArt() {
        player_.WaitUntil("the art", [&] { return figure_->Data() || still_->GetSprite(); });
    }

    const IAssetInfo unit_{.BundleLithography = "art/figures.bundle",
                           .Lithography = "hero",
                           .BundleExtractLith = "art/portraits.bundle",
                           .ExtractLith = "pip",
                           .UnitType = pb::UNIT_TYPE_ROLE};
    // The page is declared before the two widgets because members are made in this order and both
    // need it as their parent.
    Ref<Node> page_ = Node::Create("Page");
    Ref<SkeletonGraphic> figure_ = Node::Create("Figure", page_)->Add<SkeletonGraphic>();
    Ref<Image> still_ = Node::Create("Still", page_)->Add<Image>();
};

TEST_F(PortraitsTest, ACardIsShownInASkinAndARoleAsItIs) {
    // Skin 0 means that the caller names none. The card then gets the skin the player chose, or
    // its default while there is no choice.
    EXPECT_EQ(AnimationUtil::GetAssetInfo(1001, 0)->ID, 11001);
    EXPECT_EQ(AnimationUtil::GetAssetInfo(1001, 11002)->ID, 11002);
    // Unit 1 is a role, so the skin asked for is ignored.
    EXPECT_EQ(AnimationUtil::GetAssetInfo(1, 11002)->ID, 1);
    chosenCardSkin.Set([](int) { return 11003; });
    EXPECT_EQ(AnimationUtil::GetAssetInfo(1001, 0)->ID, 11003);
    // The default does not depend on the choice, which is still 11003 here.
    EXPECT_EQ(AnimationUtil::GetDefaultSkinInfo(1001)->ID, 11001);
    EXPECT_EQ(TakeLog(), "");
    EXPECT_FALSE(AnimationUtil::GetAssetInfo(999, 0));
    ExpectError("the key 999");
}

TEST_F(PortraitsTest, ASkeletonWithoutABackgroundPlaysItsPlainPose) {
    int rounds = 0;
    EXPECT_TRUE(AnimationUtil::ToLithography(
        figure_, still_, unit_,
        {.anim = "Role_Bg", .onAnimOver = [&] { ++rounds; }, .flip = true, .raycast = true, .rectscal = 2}));
    WaitForArt();
    // The skeleton has no "Role_Bg", so the pose without the suffix is played and no error is
    // logged.
    EXPECT_EQ(figure_->Current().Name(), "Role");
    // The flip turns the sign of x and rectscal gives the size: (-2, 2).
    EXPECT_EQ(figure_->Owner().LocalScale().XY(), (Vec2{-2, 2}));
    EXPECT_FALSE(still_->Owner().Active());
    EXPECT_EQ(RayCast(Screen::Get().Size() / 2).size(), 1u);
    player_.Wait(2 * figure_->Length("Role") + 0.1);
    // The callback comes after each round of the loop, so two lengths of the pose give two calls.
    EXPECT_EQ(rounds, 2);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PortraitsTest, TheStillPictureIsNotReplacedByASkeletonThatWasAskedForBefore) {
    // With the sprite loaded beforehand, the still picture can be shown at once while the skeleton
    // is still on its way.
    AssetLoadManager::LoadAsset<Sprite>("art/portraits.bundle", "pip");
    AnimationUtil::ToLithography(figure_, still_, unit_);
    MiscUtil::SetInt(SharedGlobalConstants::SETTING_LIVE2D, 0);
    EXPECT_FALSE(AnimationUtil::ToLithography(figure_, still_, unit_, {.flip = true}));
    // The earlier request has to be finished before the test can tell that its result was thrown
    // away.
    player_.WaitUntil("the skeleton", [] { return !!AssetLoadManager::GetAsset("art/figures.bundle", "hero"); });
    EXPECT_TRUE(still_->Owner().Active());
    EXPECT_FALSE(figure_->Owner().Active());
    EXPECT_EQ(still_->Owner().Size(), still_->GetSprite()->Size());
    // A still picture is mirrored by half a turn around y, not by a negative scale as the skeleton
    // is.
    EXPECT_EQ(still_->Owner().LocalRotation().y, 180);
}

TEST_F(PortraitsTest, AStillPictureFromThePoolForgetsItsLastUser) {
    IAssetInfo unit = unit_;
    const auto first = AnimationUtil::SetStaticLith(page_, unit, 0);
    first->ClickCallback = [](int) {};
    AssetPoolManager::Instance().Release(first->Owner());

    unit.ID = 2;
    // Getting the same object back proves that it came from the pool. With a new one, the checks
    // below would hold by themselves.
    ASSERT_EQ(AnimationUtil::SetStaticLith(page_, unit, 0), first);
    EXPECT_EQ(first->Owner().Parent(), page_);
    EXPECT_EQ(first->mAsset->ID, 2);
    EXPECT_FALSE(first->ClickCallback);
}

TEST_F(PortraitsTest, EverySkinAndRoleOfTheSampleGameCanStandStill) {
    const auto check = [&](const IAssetInfo& unit, int skinId, const std::string& sprite) {
        const auto picture = AnimationUtil::SetStaticLith(page_, unit, skinId);
        // A failed assertion leaves only this lambda, so the remaining skins and roles are still
        // checked.
        ASSERT_TRUE(picture) << sprite;
        EXPECT_EQ(picture->Owner().Find("CardStatic")->Get<Image>()->GetSprite()->Name(), sprite);
    };
    for (const auto& skin : CardSkinCSVData::Instance().mDataInfoList()) check(skin, skin.ID, skin.ExtractLith);
    for (const auto& role : RoleCSVData::Instance().mDataInfoList()) check(role, 0, role.ExtractLith);
}

TEST_F(PortraitsTest, ADelayedAnimationBeginsAfterItsDelay) {
    AnimationUtil::SetLith(figure_, unit_, 0);
    const auto delayed = figure_->Owner().Add<DelayPlayAnim>();
    delayed->delayTime = 1;
    delayed->SkelAnimName = "walk";
    player_.Wait(0.9);
    // At 0.9 seconds the delay of 1 is not over; at 1.1 it is.
    EXPECT_EQ(figure_->Current().Name(), "Role");
    player_.Wait(0.2);
    EXPECT_EQ(figure_->Current().Name(), "walk");
    EXPECT_TRUE(figure_->Current().Loops());
}

} // namespace
} // namespace game

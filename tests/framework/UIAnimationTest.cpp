/*
 * Builds an element from JSON, plays its animation 0 over simulated time and compares position,
 * scale and alpha with values worked out by hand. Make has to come before anything else in a test,
 * as it sets node_ and animation_ and hooks up the events, which add words to heard_. That text is
 * not emptied between checks, so a later expectation includes the earlier words. The last test
 * leaves the element aside and asks an animator about its clips.
 */
#include <nlohmann/json.hpp>

#include "GameTest.h"
#include "engine/assets/ObjectReader.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/motion/AnimationExtendUtil.h"
#include "framework/motion/UIAnimation.h"

namespace game {
namespace {

class UIAnimationTest : public GameTest {
protected:
    /// A copy of an element at (10, 20) whose animation 0 has these entries, as a template writes them.
    void Make(const std::string& entries) {
        const auto json = Json::parse(R"({"rect": {"at": [10, 20]}, "components": [{"type": "Image"},
            {"type": "UIAnimation", "animations": [{"anims": [)" +
                                      entries + "]}]}]}");
        // The tests play a clone, not the built node, so the settings of the animation have to
        // survive the copying.
        node_ = Clone(ObjectReader("Element", nullptr).Build(json));
        animation_ = node_->Get<UIAnimation>();
        animation_->OnComplete.Add([this](int, bool forward) { heard_ += forward ? "done " : "back "; });
        animation_->OnPuse.Add([this](int) { heard_ += "paused "; });
    }
    float Alpha() const { return node_->Get<Image>()->GetColor().a; }

    // From the 10 at which Make puts the element, this slides x to 110 within a second.
    const std::string slide_ = R"({"type": "position", "offset": true, "to": [100, 0, 0], "duration": 1})";
    Ref<Node> node_;
    Ref<UIAnimation> animation_;
    std::string heard_;
};

TEST_F(UIAnimationTest, AnEntryMovesItsAxesFromItsOriginalOrFromWhereTheyAre) {
    const struct {
        std::string entry;
        // Axes that are not named keep their value: with "x" the 20 of y stays. Without "from" a
        // single axis starts where it is, but "all" starts at zero unless it is anchored, and then
        // z is left alone. With "offset" the end is the start plus "to", as in 10 + 1 = 11, or 5 +
        // 1 = 6 when "from" is given.
        Vec3 start, end;
    } cases[] = {
        {R"("axial": "x")", {10, 20, 0}, {1, 20, 0}},
        {R"("axial": "y", "from": [5, 6, 7])", {10, 6, 0}, {10, 2, 0}},
        {R"("axial": "all")", {0, 0, 0}, {1, 2, 3}},
        {R"("axial": "all", "anchored": true)", {10, 20, 0}, {1, 2, 0}},
        {R"("axial": "x", "anchored": true, "offset": true)", {10, 20, 0}, {11, 20, 0}},
        {R"("axial": "all", "offset": true, "from": [5, 6, 7])", {5, 6, 7}, {6, 8, 10}},
    };
    for (const auto& [entry, start, end] : cases) {
        Make(R"({"type": "position", "to": [1, 2, 3], "duration": 0.1, )" + entry + "}");
        animation_->Play(0, true);
        // No frame has run yet: Play itself puts the element at its start.
        EXPECT_EQ(node_->LocalPosition(), start) << entry;
        player_.Wait(0.2);
        EXPECT_EQ(node_->LocalPosition(), end) << entry;
    }
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(UIAnimationTest, EntriesRunTogetherEachWithItsDelayAndCurve) {
    Make(R"({"type": "alpha", "from": [0.2, 0, 0], "to": [1, 0, 0], "delay": 0.5, "duration": 1},
            {"type": "scale", "axial": "y", "to": [9, 3, 9], "duration": 2, "curve": [[0, 0], [1, 1, "inQuad"]]})");
    animation_->Play(0, true);
    // The start value is set at once, although the entry still has half a second to wait.
    EXPECT_FLOAT_EQ(Alpha(), 0.2f);
    // After one second alpha is half way from 0.2 to 1, at 0.6. The scale is at half of its time
    // too, but squared by the curve that is a quarter of the way from 1 to 3, so 1.5.
    player_.Wait(1);
    EXPECT_NEAR(Alpha(), 0.6, 0.02);
    EXPECT_NEAR(node_->LocalScale().y, 1.5, 0.02);
    player_.Wait(1.1);
    EXPECT_EQ(node_->LocalScale(), (Vec3{1, 3, 1}));
    // Two entries, one word: completion is told for the whole animation, after the longest entry.
    EXPECT_EQ(heard_, "done ");
}

TEST_F(UIAnimationTest, PlayingAgainAndPausingGoBackToTheStart) {
    Make(slide_);
    animation_->Play(0, true);
    player_.Wait(0.5);
    // Without SetCloseBack a play with false still runs from 10 to 110, and the flag is merely
    // handed to OnComplete. The play it interrupts reports a pause.
    animation_->Play(0, false);
    EXPECT_EQ(node_->LocalPosition().x, 10);
    player_.Wait(1.1);
    EXPECT_EQ(node_->LocalPosition().x, 110);
    EXPECT_EQ(heard_, "paused back ");

    animation_->SetCloseBack(true);
    animation_->Play(0, false);
    player_.Wait(1.1);
    EXPECT_EQ(node_->LocalPosition().x, 10);
    animation_->Play(0, true);
    player_.Wait(0.5);
    animation_->Pause(0);
    player_.Wait(1.1);
    EXPECT_EQ(node_->LocalPosition().x, 10);
    // One word more than before, from the pause: the run back to 10 under SetCloseBack has
    // reported nothing.
    EXPECT_EQ(heard_, "paused back paused ");
}

TEST_F(UIAnimationTest, EntriesThatFollowEachOtherOnOneValueDoSoEachTime) {
    // The first entry ends at 110, where the second takes over and goes back by 20 to 90. A new
    // play must begin at 10 again, not at the 90 where the last one ended, also when the tweens
    // were completed in between.
    Make(slide_ + R"(, {"type": "position", "offset": true, "to": [-20, 0, 0], "delay": 1, "duration": 1})");
    for (const bool switchScenes : {false, true, false}) {
        animation_->Play(0, true);
        EXPECT_EQ(node_->LocalPosition().x, 10);
        player_.Wait(2.1);
        EXPECT_EQ(node_->LocalPosition().x, 90);
        if (switchScenes) CompleteAllTweens();
    }
}

TEST_F(UIAnimationTest, AfterASwitchOfScenesItPlaysTheSameWayAgain) {
    Make(slide_ + R"(, {"type": "alpha", "to": [0, 0, 0], "duration": 1})");
    animation_->Play(0, true);
    player_.Wait(1.1);
    CompleteAllTweens();

    animation_->Play(0, true);
    player_.Wait(0.5);
    EXPECT_NEAR(Alpha(), 0.5, 0.02);
    player_.Wait(0.6);
    EXPECT_EQ(node_->LocalPosition().x, 110);

    CompleteAllTweens();
    // With nothing running, a pause still puts the element back to its start but reports no pause.
    animation_->Pause(0);
    EXPECT_EQ(node_->LocalPosition().x, 10);
    EXPECT_EQ(heard_, "done done ");
}

TEST_F(UIAnimationTest, WhatCannotBePlayedIsLoggedAndTriedAgain) {
    Make(R"({"type": "position", "axial": "z"}, {"type": "alpha", "to": [0.5, 0, 0]})");
    node_->SetActive(false);
    animation_->Play(1, true);
    EXPECT_EQ(TakeLog(), "");
    node_->SetActive(true);
    // The animation has index 0 alone, so 1 is an error, yet one that is logged only while the
    // element is active.
    animation_->Play(1, true);
    EXPECT_EQ(TakeLog(), "error: Not set UIAnimation Params\n");

    Destroy(node_->Get<Image>());
    animation_->Play(0, true);
    player_.Frames(2);
    EXPECT_EQ(TakeLog(),
              "error: UI的Position不支持Z轴的操作！\n"
              "error: The alpha animation of Element found neither a graphic nor a fade group\n");
    EXPECT_EQ(heard_, "");
    // The failure above is not remembered: the next play looks again and finds the new fade group.
    const auto group = node_->Add<FadeGroup>();
    animation_->Play(0, true);
    player_.Frames(2);
    EXPECT_EQ(group->Alpha(), 0.5f);
}

TEST_F(UIAnimationTest, ADelayedPlaySetsTheAlphaAtOnceAndOutlivesNoElement) {
    Make(slide_);
    const auto group = node_->Add<FadeGroup>();
    // A negative delay is refused with an error, before the alpha is touched.
    UIAnimation::PlayAnim(animation_, 0, true, group, 0.1f, -1);
    EXPECT_EQ(TakeLog(), "error: If you don't need delay,call method PlayAnim\n");
    EXPECT_EQ(group->Alpha(), 1);

    UIAnimation::PlayAnim(animation_, 0, true, group, 0.25f, 0.5f);
    EXPECT_EQ(group->Alpha(), 0.25f);
    player_.Wait(1);
    // Half a second was delay and half was slide, so x is about 10 + 50.
    EXPECT_NEAR(node_->LocalPosition().x, 60, 4);
    UIAnimation::PlayAnim(animation_, 0, true, nullptr, 0, 0.5f);
    // Destroyed before the delay is over, so the pending play must neither run nor log.
    Destroy(node_);
    player_.Wait(1);
    EXPECT_EQ(heard_ + TakeLog(), "");
}

TEST_F(UIAnimationTest, ClipsOfAnAnimatorTellTheirLengthsAndTheTimesBetweenTheirEvents) {
    using namespace AnimationExtendUtil;
    const auto clip = ReadClip(Json::parse(
        R"({"length": 2, "events": [[0.1, "atk_begin"], [0.4, "hurt"], [0.5, "atk_next"], [1.5, "hurt2"], [1.75, "end"]]})"));
    clip->SetName("Attack");
    const auto data = std::make_shared<AnimatorData>();
    data->start = &data->states.emplace_back("attack", clip);
    const auto animator = Node::Create("Unit")->Add<Animator>();
    animator->SetData(data);

    EXPECT_EQ(AnimationTime(animator, "ATTACK"), 2);
    EXPECT_EQ(AnimationTime(animator, "walk"), -1);
    EXPECT_TRUE(CheckContainEvent(animator, "attack", "atk"));
    // Events are matched by how they begin: "atk_begin" counts for "atk", not for "begin".
    EXPECT_FALSE(CheckContainEvent(animator, "attack", "begin"));
    const struct {
        const char *clip, *first, *second;
        bool isStart;
        float seconds;
    } cases[] = {
        {"attack", "atk", "hurt", true, 0.3f},   {"attack", "atk", "hurt", false, 1},
        {"attack", "atk", "atk_", true, 0},      {"attack", "atk", "jump", false, 0.339f},
        {"attack", "end", "hurt", true, 0.339f}, {"attack", "jump", "hurt", false, 0.339f},
        {"walk", "atk", "hurt", true, 0.339f},
    };
    // With isStart the first match of each name counts, 0.4 - 0.1 = 0.3; without it the last, 1.5
    // - 0.5 = 1. An unknown clip or event, or a second event that lies before the first, gives
    // 0.339.
    for (const auto& [name, first, second, isStart, seconds] : cases)
        EXPECT_FLOAT_EQ(Between2AnimationTime(animator, name, first, second, isStart), seconds) << first << second;
}

} // namespace
} // namespace game

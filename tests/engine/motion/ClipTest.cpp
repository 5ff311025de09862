/*
 * Checks animation clips from their JSON to their effect: which values curves move, when events
 * are called, what may happen to the player in the middle of a frame, and which JSON is refused.
 * Most tests hand JSON to Play(), which parses it, adds it to the player on node_ and starts it,
 * then step the engine by an exact time. The result is read from the nodes or from ClipProbe,
 * whose text is shared by all probes and emptied by each call of Told().
 */
#include <gtest/gtest.h>

#include "ClipProbe.h"
#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/skeleton/Figure.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

class ClipTest : public testing::Test {
protected:
    static std::shared_ptr<AnimationClip> Clip(std::string_view json, std::string name = "clip") {
        auto clip = ReadClip(Json::parse(json));
        clip->SetName(std::move(name));
        return clip;
    }
    void SetUp() override { Told(); }
    // The clip is called "clip" each time, so in the loops below the newest JSON takes the place
    // of the one before.
    bool Play(std::string_view json) {
        clips_->Add(Clip(json));
        return clips_->Play("clip");
    }
    static std::string Told() { return ClipProbe::Told(); }

    Engine engine_{{.draw = false}};
    // The order of these members counts: child_ is created under node_, and the components below
    // are added to it.
    Ref<Node> node_ = Node::Create("node"), child_ = Node::Create("child", node_);
    Ref<ClipProbe> probe_ = node_->Add<ClipProbe>();
    Ref<ClipPlayer> clips_ = node_->Add<ClipPlayer>();
};

TEST_F(ClipTest, MovesWhatItsCurvesName) {
    const auto image = child_->Add<Image>();
    // The curve is the inside of a JSON object without its braces, and half is the value wanted
    // after 0.5 of 1 second.
    struct Case {
        const char* curve;
        std::function<float()> value;
        float half;
    };
    const Case cases[] = {
        {R"("value": "pos", "keys": [[0, [0, 0]], [1, [8, 6], "linear"]])", [&] { return node_->LocalPosition().y; },
         3},
        {R"("value": "pos.x", "keys": [[0, 0], [1, 8, "linear"]])", [&] { return node_->LocalPosition().x; }, 4},
        {R"("value": "rot", "keys": [[0, 0], [1, 90, "linear"]])", [&] { return node_->LocalRotation().z; }, 45},
        {R"("value": "scale", "keys": [[0, 1], [1, 2, "linear"]])", [&] { return node_->LocalScale().y; }, 1.5f},
        {R"("path": "child", "value": "at", "keys": [[0, [0, 0]], [1, [8, 6], "linear"]])",
         [&] { return child_->AnchoredPosition().y; }, 3},
        {R"("path": "child", "value": "delta", "keys": [[0, [0, 0]], [1, [8, 6], "linear"]])",
         [&] { return child_->Width(); }, 4},
        {R"("path": "child", "value": "active", "keys": [[0, true], [0.5, false, "hold"]])",
         [&] { return static_cast<float>(child_->ActiveSelf()); }, 0},
        {R"("path": "child", "value": "Image.fill", "keys": [[0, 1], [1, 0, "linear"]])", [&] { return image->Fill(); },
         0.5f},
        {R"("path": "child", "value": "Image.color", "keys": [[0, "#000000"], [1, "#ffffff", "linear"]])",
         [&] { return image->GetColor().g; }, 0.5f},
        {R"("path": "child", "value": "Image.color.a", "keys": [[0, 1], [1, 0, "linear"]])",
         [&] { return image->GetColor().a; }, 0.5f},
    };
    for (const auto& [curve, value, half] : cases) {
        ASSERT_TRUE(Play(fmt::format(R"({{"length": 1, "curves": [{{{}}}]}})", curve)));
        engine_.Step(0.5);
        EXPECT_FLOAT_EQ(value(), half) << curve;
        // The curve for "active" has switched the child off, and the cases after it should find it
        // on again.
        child_->SetActive(true);
    }
}

TEST_F(ClipTest, LeavesAloneWhatItDoesNotMove) {
    node_->SetLocalPosition({0, 7, 0});
    // A path without a node and a component that node_ lacks are passed over, while the first
    // curve still plays. Without a "length" the clip lasts until its last key, here 1 second.
    Play(R"({"curves": [{"value": "pos.x", "keys": [[0, 1], [1, 2]]},
                        {"path": "gone", "value": "pos.x", "keys": [[0, 1]]},
                        {"value": "Image.fill", "keys": [[0, 1]]}]})");
    EXPECT_EQ(node_->LocalPosition(), Vec3(1, 7)); // its first moment is there at once
    engine_.Step(3);
    EXPECT_EQ(node_->LocalPosition(), Vec3(2, 7));
    EXPECT_FALSE(clips_->Playing());
    node_->SetLocalPosition({}); // the last pose stays, and nobody holds it
    engine_.Step(1);
    EXPECT_EQ(node_->LocalPosition(), Vec3());
}

// The events of kOnce are out of order on purpose and are told by time. The one at 9 lies beyond
// the length of 1 and comes at the end, and a Hit without a number passes 0.
TEST_F(ClipTest, EachEventComesOnceInOrderAtAnySpeed) {
    constexpr const char* kOnce = R"({"length": 1, "events": [[1, "Hit", 3], [0, "Mark"], [0.5, "Hit"], [9, "Deed"]]})";
    constexpr const char* kLoop = R"({"length": 1, "loop": true, "events": [[0, "Mark"], [0.5, "Hit"], [1, "Deed"]]})";
    struct Case {
        const char* clip;
        double frame;
        std::vector<std::string> told;
    };
    // A frame includes the moment it ends on, and the end of a round is also the start of the
    // next. With kLoop and frames of 0.75, the second runs from 0.75 to 1.5 and tells deed, mark,
    // hit0; the fourth runs from 2.25 to 3 and tells hit0, deed, mark. With frames of 1000 seconds
    // each event still comes once a frame, not once a round.
    const Case cases[] = {
        {kOnce, 0.5, {"mark hit0 ", "hit3 deed ", "", ""}},
        {kOnce, 1000, {"mark hit0 hit3 deed ", ""}},
        {kOnce, 0, {"mark ", ""}},
        {kLoop, 0.5, {"mark hit0 ", "deed mark ", "hit0 ", "deed mark "}},
        {kLoop, 0.75, {"mark hit0 ", "deed mark hit0 ", "deed mark ", "hit0 deed mark "}},
        {kLoop, 1000, {"mark hit0 deed ", "hit0 deed mark "}},
        {R"({"events": [[0, "Mark"]]})", 0.5, {"mark ", ""}},
        {R"({"events": [[0.1, "Unknown"], [0.2, "Mark"]]})", 0.5, {"mark ", ""}},
    };
    for (const auto& [clip, frame, told] : cases) {
        Play(clip);
        EXPECT_EQ(Told(), ""); // only in frames
        for (const auto& wanted : told) {
            engine_.Step(frame);
            EXPECT_EQ(Told(), wanted) << clip << " by " << frame;
        }
    }
}

TEST_F(ClipTest, EventsMayDoAnything) {
    // What has passed is told, unless the player itself has ended.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { clips_->Stop(); }, "deed mark "},
        {[&] { clips_->Remove("clip"); }, "deed mark "},
        {[&] { node_->SetActive(false); }, "deed mark "},
        {[&] { throw std::runtime_error("broken"); }, "deed mark "},
        {[&] { Destroy(Ref<Component>(clips_)); }, "deed "},
        {[&] { Destroy(node_); }, "deed "},
    };
    const log::Capture lines;
    for (const auto& [deed, told] : cases) {
        // Some cases destroy the player or the node, so each gets new ones. The lambdas reach
        // these through the members when they run, and therefore act on the new objects.
        node_ = Node::Create("node");
        probe_ = node_->Add<ClipProbe>();
        clips_ = node_->Add<ClipPlayer>();
        probe_->atDeed = deed;
        Play(R"({"events": [[0.1, "Deed"], [0.2, "Mark"]]})");
        engine_.Step(0.5);
        // A second frame shows that nothing is told twice.
        engine_.Step(0.5);
        EXPECT_EQ(Told(), told);
    }
    EXPECT_EQ(lines.Text(), "exception: Deed: broken\n");
}

// Events are called after all players have set their poses, not after each player's own. The event
// on node_ therefore reads the child's x at 0.5 seconds, half of 8, from another player.
TEST_F(ClipTest, EventsFindAllPosesOfTheirFrame) {
    const auto second = child_->Add<ClipPlayer>();
    second->Add(Clip(R"({"curves": [{"value": "pos.x", "keys": [[0, 0], [1, 8, "linear"]]}]})"));
    second->Play();
    float x = 0;
    probe_->atDeed = [&] { x = child_->LocalPosition().x; };
    Play(R"({"events": [[0.5, "Deed"]]})");
    engine_.Step(0.5);
    EXPECT_EQ(x, 4);
}

TEST_F(ClipTest, WhatACurveActivatesMayEndTheClip) {
    child_->SetActive(false);
    // Switching the child on calls this while the player is still applying the clip, whose second
    // curve is yet to come. The player must bear losing the clip at that point.
    child_->Add<ClipProbe>()->whenEnabled = [&] { clips_->Remove("clip"); };
    Play(R"({"curves": [{"path": "child", "value": "active", "keys": [[0, false], [0.5, true, "hold"]]},
                        {"value": "pos.x", "keys": [[0, 0], [1, 8]]}]})");
    engine_.Step(0.5);
    EXPECT_TRUE(child_->Active());
    EXPECT_FALSE(clips_->Playing());
}

TEST_F(ClipTest, AnEventMayBeginAnotherClip) {
    clips_->Add(Clip(R"({"curves": [{"value": "pos.x", "keys": [[0, 5], [1, 9, "linear"]]}]})", "other"));
    probe_->atDeed = [&] { clips_->Play("other"); };
    Play(R"({"length": 1, "events": [[0.1, "Deed"]]})");
    engine_.Step(2);
    // The new clip starts at its first pose and gets nothing of the 1.9 seconds left in this
    // frame. Half a second later x is halfway from 5 to 9.
    EXPECT_EQ(node_->LocalPosition().x, 5);
    engine_.Step(0.5);
    EXPECT_EQ(node_->LocalPosition().x, 7);
}

TEST_F(ClipTest, TimeAndActivityHoldIt) {
    Play(R"({"curves": [{"path": "child", "value": "pos.x", "keys": [[0, 0], [1, 8, "linear"]]}],
             "events": [[0, "Mark"]]})");
    const auto x = [&] { return child_->LocalPosition().x; };
    engine_.SetTimeScale(0);
    engine_.Step(0.25);
    // With the time scale at 0 even the event at 0 waits, unlike in a frame of length 0 at normal
    // scale.
    EXPECT_EQ(Told(), "");
    engine_.SetTimeScale(2);
    engine_.Step(0.125);
    // 0.125 seconds at scale 2 are 0.25 seconds of the clip, a quarter of the way to 8.
    EXPECT_EQ(x(), 2);
    EXPECT_EQ(Told(), "mark ");
    engine_.SetTimeScale(1);
    node_->SetActive(false);
    engine_.Step(0.25);
    EXPECT_EQ(x(), 2);
    // A refused Play leaves the running clip where it was, so the next active frame goes on from 2
    // to 4.
    EXPECT_FALSE(clips_->Play("clip"));
    node_->SetActive(true); // goes on
    engine_.Step(0.25);
    EXPECT_EQ(x(), 4);
    clips_->SetEnabled(false);
    engine_.Step(0.25);
    EXPECT_EQ(x(), 4);
    clips_->SetPlaysWhenEnabled(true); // starts anew
    clips_->SetEnabled(true);
    // Enabling alone applies the first pose, before any frame.
    EXPECT_EQ(x(), 0);
}

TEST_F(ClipTest, WhatIsHiddenWhileItWakesStandsStill) {
    const auto page = Node::Create("page");
    page->SetActive(false);
    node_->SetParent(page);
    clips_->Add(Clip(R"({"length": 1, "events": [[0.5, "Mark"]]})"));
    // Runs in the middle of the page's activation: node_ already counts as active, so Play
    // succeeds, and is then hidden again before the activation is over. Had the clip run on while
    // hidden, the first step of 0.6 would have passed the event at 0.5.
    page->Add<ClipProbe>()->whenEnabled = [&] {
        EXPECT_TRUE(clips_->Play("clip"));
        node_->SetActive(false);
    };
    page->SetActive(true);
    engine_.Step(0.6);
    EXPECT_EQ(Told(), "");
    node_->SetActive(true);
    engine_.Step(0.6);
    EXPECT_EQ(Told(), "mark ");
}

TEST_F(ClipTest, ClipsAreKnownByTheirNames) {
    const log::Capture lines;
    // Without a name the first clip is meant; if there are none, that is no reason for a warning.
    EXPECT_FALSE(clips_->Play());
    EXPECT_EQ(lines.Text(), "");
    // The null entry is tolerated.
    clips_->SetClips({Clip(R"({"length": 1})", "a"), Clip(R"({"length": 1})", "b"), nullptr});
    EXPECT_TRUE(clips_->Play());
    EXPECT_EQ(clips_->Playing()->Name(), "a");
    EXPECT_TRUE(clips_->Play("b"));
    // An unknown name gives a warning and leaves b playing.
    EXPECT_FALSE(clips_->Play("c"));
    EXPECT_EQ(lines.Text(), "warning: node has no clip c\n");
    EXPECT_EQ(clips_->Playing()->Name(), "b");
    // Removing a clip ends the playing only if it is the one that plays.
    clips_->Remove("a");
    EXPECT_TRUE(clips_->Playing());
    clips_->Remove("b");
    EXPECT_FALSE(clips_->Playing());
    EXPECT_FALSE(clips_->Has("b"));
}

TEST_F(ClipTest, PosesASkeleton) {
    const auto figure = child_->Add<SkeletonAnimation>();
    Play(R"({"length": 0.5, "skeleton": "wave"})");
    engine_.Step(0.1);
    figure->SetData(ReadFigure(kDoll)); // they may come late
    std::string events;
    figure->passedEvent.Add([&](const std::string& event) { events += event; });
    // The time before the data arrived counts too: 0.1 + 0.15 is 0.25, half of the clip, where the
    // arm has turned by an eighth of a circle.
    engine_.Step(0.15);
    const auto arm = figure->Bone("Arm");
    ASSERT_TRUE(arm);
    // The angle is read from the direction of the bone's x axis.
    EXPECT_NEAR(std::atan2(arm->x.y, arm->x.x), 3.14159f / 4, 1e-3f);
    EXPECT_EQ(events, "");
}

// Each text has one fault, such as a misspelt key, a skeleton without a length, time and name
// swapped, keys with differing counts of numbers, or a value that cannot be animated. Keys out of
// order are refused, whereas events out of order are sorted. A missing node or component is no
// fault here, since it only shows when the clip plays.
TEST_F(ClipTest, RefusesWhatDoesNotFit) {
    for (const auto* json : {
             R"([])",
             R"({"lenght": 1})",
             R"({"skeleton": "idle"})",
             R"({"events": [[0]]})",
             R"({"events": [["Mark", 0]]})",
             R"({"curves": [{"value": "pos"}]})",
             R"({"curves": [{"value": "pos", "keys": []}]})",
             R"({"curves": [{"value": "pos", "keys": [[0, [1, 2, 3, 4]]]}]})",
             R"({"curves": [{"value": "pos", "keys": [[0, 1], [1, [1, 2]]]}]})",
             R"({"curves": [{"value": "pos", "keys": [[1, [0, 0]], [0, [1, 2]]]}]})",
             R"({"curves": [{"value": "pos.q", "keys": [[0, 1]]}]})",
             R"({"curves": [{"value": "name", "keys": [[0, 1]]}]})",
             R"({"curves": [{"value": "Image.sprite", "keys": [[0, 1]]}]})",
             R"({"curves": [{"value": "Image", "keys": [[0, 1]]}]})",
         })
        EXPECT_ANY_THROW(ReadClip(Json::parse(json))) << json;
}

} // namespace
} // namespace engine

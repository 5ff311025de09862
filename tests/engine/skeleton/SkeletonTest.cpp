/*
 * Drives the doll of Figure.h through the engine's steps and checks its poses, its mesh and the
 * order in which events and completions arrive. Watch adds handlers to an entry that write into a
 * shared text, and Told hands that text out and empties it, so each check sees what came since the
 * last one. Most tests start an animation, step the engine and compare both the text and the angle
 * of the arm. The later ones check what depends on a figure: nodes that follow bones, hit areas
 * and clones.
 */
#include "Figure.h"
#include "engine/Engine.h"
#include "engine/input/HitArea.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonGraphic.h"

namespace engine {
namespace {

class SkeletonTest : public testing::Test {
protected:
    SkeletonTest() {
        doll_ = Node::Create("doll")->Add<SkeletonGraphic>();
        doll_->SetData(ReadFigure(kDoll));
    }

    /// Writes down what comes from an entry.
    SkeletonEntry Watch(SkeletonEntry entry) {
        // These handlers are added first, so a test's own handler on the same entry runs after the
        // note is written.
        entry.Events().Add([this](const std::string& name) { told_ += name + " "; });
        // The name is taken now, because the entry may no longer be the current one when it is
        // needed.
        entry.Completed().Add([this, name = entry.Name()] { told_ += name + "! "; });
        return entry;
    }
    std::string Told() { return std::exchange(told_, {}); }
    // Rounding to hundredths lets the tests compare with whole degrees in spite of float errors.
    float Angle(std::string_view bone = "Arm") { return std::round(doll_->Bone(bone)->Degrees() * 100) / 100; }

    Engine engine_{{.draw = false}};
    Ref<SkeletonGraphic> doll_;
    std::string told_;
};

TEST_F(SkeletonTest, EventsComeInTimeAndBeforeTheCompletion) {
    Watch(doll_->Play("wave"));
    EXPECT_EQ(Told(), "") << "never inside the call";
    engine_.Step(0.1);
    EXPECT_EQ(Told(), "first ");
    engine_.Step(0.2);
    EXPECT_EQ(Told(), "Hit ");
    engine_.Step(5);
    EXPECT_EQ(Told(), "last wave! ");
    engine_.Step(5);
    EXPECT_EQ(Told(), "") << "once when it does not loop";
    EXPECT_EQ(Angle(), 90) << "the last pose stays";

    Watch(doll_->Play("wave", true));
    // Rounds of 0.5 end at 0.5 and 1.0, and the remaining 0.1 passes the event at 0 of the third
    // round.
    engine_.Step(1.1);
    EXPECT_EQ(Told(), "first Hit last wave! first Hit last wave! first ") << "each round, also in a long frame";
}

TEST_F(SkeletonTest, WhileTimeStandsNothingBegins) {
    engine_.SetTimeScale(0);
    Watch(doll_->Play("wave"));
    // A step of no scaled time must not even pass the event at 0.
    engine_.Step(1);
    EXPECT_EQ(Told(), "");
    engine_.SetTimeScale(1);
    engine_.Step(0.1);
    EXPECT_EQ(Told(), "first ");
}

TEST_F(SkeletonTest, AReplacedEntryNeverCompletes) {
    const auto old = Watch(doll_->Play("wave"));
    engine_.Step(0.4);
    // Throws away "first Hit", so that the next check sees the new entry alone.
    Told();
    Watch(doll_->Play("idle"));
    EXPECT_FALSE(old);
    engine_.Step(1);
    EXPECT_EQ(Told(), "idle! ");

    // Replaced in the very frame in which it ends, by its last event.
    const auto wave = Watch(doll_->Play("wave"));
    wave.Events().Add([this](const std::string& name) {
        // The step of 0.6 goes beyond the end at 0.5, but after this call the wave is no longer
        // current and its completion must not be told.
        if (name == "last") Watch(doll_->Play("idle"));
    });
    engine_.Step(0.6);
    EXPECT_EQ(Told(), "first Hit last ");

    Watch(doll_->Play("wave"));
    doll_->Clear();
    engine_.Step(1);
    EXPECT_EQ(Told(), "");
}

TEST_F(SkeletonTest, AHandlerSetsTheNextAnimation) {
    const auto once = Watch(doll_->Play("wave", true));
    once.Completed().Add([this, once] {
        // The list is cleared while it is being called, so it has to bear that.
        once.Completed().Clear();
        Watch(doll_->Play("idle", true));
    });
    engine_.Step(0.9);
    EXPECT_EQ(Told(), "first Hit last wave! ");
    EXPECT_EQ(doll_->Current().Name(), "idle");
    // What is left of the step, 0.9 - 0.5, is not given to an animation that a handler starts. A
    // queued one does get it, as the next test shows.
    EXPECT_EQ(doll_->Current().Time(), 0);
    engine_.Step(1);
    EXPECT_EQ(Told(), "idle! ");
}

TEST_F(SkeletonTest, AQueuedAnimationFollows) {
    Watch(doll_->Play("wave"));
    const auto next = Watch(doll_->Queue("idle"));
    EXPECT_TRUE(next);
    engine_.Step(0.75);
    EXPECT_EQ(Told(), "first Hit last wave! ");
    EXPECT_EQ(doll_->Current(), next);
    // The wave ends at 0.5, and the other 0.25 of the step goes to the queued entry.
    EXPECT_FLOAT_EQ(next.Time(), 0.25f);

    doll_->Clear();
    Watch(doll_->Play("idle", true));
    Watch(doll_->Queue("wave"));
    engine_.Step(0.9);
    EXPECT_EQ(doll_->Current().Name(), "idle") << "a loop plays its round to the end";
    engine_.Step(0.1);
    EXPECT_EQ(doll_->Current().Name(), "wave");
    Watch(doll_->Play("idle"));
    Told();
    engine_.Step(2);
    EXPECT_EQ(Told(), "idle! ");
}

TEST_F(SkeletonTest, CompletedByHand) {
    Watch(doll_->Play("wave"));
    doll_->Complete();
    // Completing by hand tells of the end inside the call and leaves out the events not yet
    // passed.
    EXPECT_EQ(Told(), "wave! ");
    doll_->Complete();
    engine_.Step(1);
    EXPECT_EQ(Told(), "");
}

TEST_F(SkeletonTest, StandsInTheNewPoseAtOnce) {
    engine_.Step(0.1);
    doll_->Play("wave");
    // The key's place is added to that of the bone: the shoulder's 100 and the wave's 10 make 110,
    // before any step.
    EXPECT_EQ(doll_->Bone("Arm")->at, Vec2(30, 110));
    engine_.Step(0.25);
    EXPECT_EQ(Angle(), 45);
    engine_.SetTimeScale(0);
    engine_.Step(0.1);
    EXPECT_EQ(Angle(), 45) << "the time scale drives skeletons too";
}

TEST_F(SkeletonTest, WithoutDataEveryCallIsHarmless) {
    log::Capture lines;
    doll_->SetData(nullptr);
    EXPECT_FALSE(doll_->Play("wave"));
    // An empty entry still has to take handlers.
    doll_->Play("wave").Completed().Add([] {});
    EXPECT_FALSE(doll_->Queue("wave"));
    EXPECT_FALSE(doll_->Current());
    EXPECT_EQ(doll_->Current().Name(), "");
    doll_->Complete();
    doll_->Clear();
    doll_->Update(1);
    doll_->PoseAt("wave", 1);
    doll_->SetSkin("red");
    EXPECT_FALSE(doll_->HasAnimation("wave") || doll_->HasBone("Arm") || doll_->HasSlot("Arm") || doll_->Bone("Arm"));
    EXPECT_TRUE(doll_->Box("Arm").empty());
    EXPECT_EQ(doll_->Length("wave"), 0);
    EXPECT_EQ(doll_->GetMesh().QuadCount(), 0);
    EXPECT_EQ(lines.Text(), "");

    doll_->SetData(ReadFigure(kDoll));
    // "red" gives the arm no picture, which leaves the body as the one quad.
    EXPECT_EQ(doll_->GetMesh().QuadCount(), 1) << "the skin asked for before is put on";
}

TEST_F(SkeletonTest, WhatIsMissingIsOneWarning) {
    const auto idle = doll_->Play("idle", true);
    log::Capture lines;
    EXPECT_FALSE(doll_->Play("fly"));
    doll_->SetSkin("green");
    EXPECT_EQ(lines.Text(), "warning: skeleton doll has no animation fly\nwarning: skeleton doll has no skin green\n");
    // A name that is not found leaves the running animation alone.
    EXPECT_EQ(doll_->Current(), idle);

    doll_->SetData(ReadFigure(R"({"bones": [{"name": "A"}], "slots": [{"name": "S", "bone": "A", "picture": "plain"}],
                                   "skins": {"green": {"S": ""}}})"));
    EXPECT_EQ(doll_->GetMesh().QuadCount(), 0) << "the next data have the skin";
}

TEST_F(SkeletonTest, SkinsAndSlots) {
    // Body and arm have pictures and "Mark" has none, which makes two quads.
    EXPECT_EQ(doll_->GetMesh().QuadCount(), 2);
    doll_->SetSkin("red");
    doll_->SetColor({1, 1, 1, 0.5f});
    ASSERT_EQ(doll_->GetMesh().QuadCount(), 1);
    // The skin's red is multiplied by the figure's colour, which halves the alpha.
    EXPECT_EQ(doll_->GetMesh().Vertices()[0].color, Color(1, 0, 0, 0.5f));
    doll_->SetSkin("");

    const auto body = doll_->GetMesh().Vertices().first(4);
    // A picture of 20 by 40 lies centred on the shoulder at (0, 100), with its lower left corner
    // first and the opposite one third.
    EXPECT_EQ(body[0].position, Vec3(-10, 80));
    EXPECT_EQ(body[2].position, Vec3(10, 120));
    doll_->Play("wink");
    EXPECT_EQ(doll_->GetMesh().QuadCount(), 1);
    // "wink" hides the body from 0 on and gives its own picture back at 0.5.
    doll_->Update(0.6f);
    EXPECT_EQ(doll_->GetMesh().QuadCount(), 2);
}

TEST_F(SkeletonTest, BoxesForFingers) {
    // The box counts from the bone at (30, 100), without the slot's own offset: 30 - 5 and 100 -
    // 40 give (25, 60).
    EXPECT_EQ(doll_->Box("Arm"), (std::vector<Vec2>{{25, 60}, {35, 60}, {35, 100}}));
    EXPECT_EQ(doll_->Box("Body").size(), 4u) << "the picture itself";
    EXPECT_TRUE(doll_->Box("Mark").empty());
    doll_->SetFlipped(true);
    EXPECT_EQ(doll_->Box("Arm")[0], Vec2(-25, 60));
}

TEST_F(SkeletonTest, LeavesTheOldPoseSoftly) {
    doll_->Play("wave");
    engine_.Step(0.5);
    doll_->Play("turn");
    EXPECT_EQ(Angle(), 90);
    engine_.Step(0.25);
    // "turn" blends for 0.5, so half of that is halfway between 90 and 40. At its start the old
    // angle still holds.
    EXPECT_EQ(Angle(), 65);
    engine_.Step(0.25);
    EXPECT_EQ(Angle(), 40);
}

TEST_F(SkeletonTest, AClipSetsThePose) {
    Watch(doll_->Play("idle"));
    doll_->PoseAt("wave", 0.25f);
    EXPECT_EQ(Angle(), 45);
    // Setting a pose ends what was playing: "idle" would have completed within this step.
    engine_.Step(3);
    EXPECT_EQ(Angle(), 45);
    EXPECT_EQ(Told(), "");
}

TEST_F(SkeletonTest, InactiveOnesStandStillAndContinue) {
    Watch(doll_->Play("wave"));
    doll_->Owner().SetActive(false);
    engine_.Step(3);
    EXPECT_EQ(Told(), "");
    doll_->Owner().SetActive(true);
    engine_.Step(0.3);
    EXPECT_EQ(Told(), "first Hit ");
    doll_->Update(0);
    doll_->SetEnabled(false);
    engine_.Step(3);
    // The wave stood at 0.3 of its 0.5, which is 90 * 0.6.
    EXPECT_EQ(Angle(), 54) << "keeps its pose";

    // The one that hides the figure in an event still hears of its end.
    doll_->SetEnabled(true);
    // This handler belongs to the figure and hears the events of its entries. It hides the owner
    // at "last", yet the completion due in the same step must still come.
    doll_->passedEvent.Add([this](const std::string&) { doll_->Owner().SetActive(false); });
    engine_.Step(1);
    EXPECT_EQ(Told(), "last wave! ");
}

TEST_F(SkeletonTest, HandlersMayDestroyTheFigure) {
    const auto entry = Watch(doll_->Play("wave", true));
    // The figure goes at its first event, so neither the rest of the round nor the next ones may
    // be told, while the other figure gets its step as usual.
    entry.Events().Add([this](const std::string&) { Destroy(doll_->Owner()); });
    const auto other = Node::Create("other")->Add<SkeletonGraphic>();
    other->SetData(ReadFigure(kDoll));
    Watch(other->Play("idle"));
    engine_.Step(1);
    EXPECT_EQ(Told(), "first idle! ");
}

TEST_F(SkeletonTest, NodesFollowBones) {
    const auto figure = Node::Create("figure");
    figure->SetLocalPosition({5, 0});
    const auto skeleton = figure->Add<SkeletonAnimation>();
    skeleton->SetData(ReadFigure(kDoll));
    const auto child = Node::Create("Shock", figure)->Add<BoneFollower>();
    const auto stranger = Node::Create("stranger")->Add<BoneFollower>();
    stranger->SetFigure(figure);
    for (const auto& follower : {child, stranger}) follower->SetBone("Arm");

    skeleton->Play("wave").Events().Add([&](const std::string& name) {
        if (name != "Hit") return;
        // The follower has the pose of the whole step, 45 degrees at 0.25, and not the 36 that
        // belong to the event's time of 0.2.
        EXPECT_NEAR(child->Owner().LocalRotation().z, 45, 1e-3) << "in place before the events";
    });
    engine_.Step(0.25);
    EXPECT_NEAR(child->Owner().LocalPosition().x, 0.3f, 1e-6);
    EXPECT_NEAR(child->Owner().LocalPosition().y, 1.1f, 1e-6) << "100 pixels to a world unit";
    EXPECT_NEAR(child->Owner().LocalScale().x, 1, 1e-5);
    // This follower is no child of the figure, so the figure's own 5 must come in: 5 + 0.3.
    EXPECT_NEAR(stranger->Owner().Position().x, 5.3f, 1e-6);
}

TEST_F(SkeletonTest, AreasTakeTheShapeOfASlot) {
    const auto arm = Node::Create("arm", doll_->Owner());
    const auto area = arm->Add<HitArea>();
    const auto follower = arm->Add<BoneFollower>();
    follower->SetBone("Arm");
    follower->SetSlot("Arm");
    doll_->Play("wave");
    engine_.Step(0.5);
    // The node turns with the bone, so the polygon keeps the numbers of the box whatever the pose.
    const std::vector<Vec2> inBone{{-5, -40}, {5, -40}, {5, 0}};
    ASSERT_EQ(area->Polygon().size(), 3u);
    for (size_t i = 0; i < 3; ++i) EXPECT_NEAR((area->Polygon()[i] - inBone[i]).Length(), 0, 1e-3);
    // Turned by 90 degrees about (30, 110), the triangle has its corners at (70, 105), (70, 115)
    // and (30, 115). The second point lies in the arm as it hangs without an animation.
    EXPECT_EQ(HitArea::At({60, 111}), area) << "the arm points to the right now";
    EXPECT_FALSE(HitArea::At({30, 70}));

    follower->SetSlot("Face");
    engine_.Step(0.1);
    EXPECT_EQ(area->Polygon().size(), 3u) << "keeps its shape without a slot";
}

TEST_F(SkeletonTest, AClonePlaysWhatTheTemplateNames) {
    ValueContext context;
    for (const auto& [name, value] : std::map<std::string, Json>{{"animation", "wave"}, {"loop", false}})
        doll_->Type().Values().Find(name)->read(*doll_, value, context);
    doll_->SetSkin("red");
    const auto copy = Clone(doll_->Owner())->Get<Skeleton>();
    EXPECT_EQ(copy->Current().Name(), "wave");
    EXPECT_FALSE(copy->Current().Loops());
    EXPECT_EQ(copy->Skin(), "red");
    EXPECT_EQ(copy->Data(), doll_->Data());
}

} // namespace
} // namespace engine

/*
 * Checks when nodes and components wake, start, run and end, and what references, clones and
 * searches make of it. Teller appends its hooks to the global told, and a test compares that text
 * after each action or Step. Through inside a test can destroy, create or throw in the middle of a
 * hook, where the order of events matters most.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/scene/Life.h"

namespace engine {
namespace {

// Outlives the single test, so SetUp clears it.
std::string told;

/// Writes down its hooks, and does what the test wants inside them.
class Teller : public Component {
public:
    std::function<void(std::string_view)> inside;
    Ref<Node> partner;
    int number = 0;

    void OnWake() override { Tell("wake"); }
    void OnEnabled() override { Tell("on"); }
    void OnStart() override { Tell("start"); }
    void OnFrame() override { Tell("frame"); }
    void OnLateFrame() override { Tell("late"); }
    void OnDisabled() override { Tell("off"); }
    void OnDestroyed() override { Tell("end"); }

    // Lists the two values that the clone test expects in the copy; inside is not among them.
    static void Describe(Fields& fields) {
        Component::Describe(fields);
        fields.Add<Teller>("partner", &Teller::partner).Add<Teller>("number", &Teller::number);
    }

private:
    void Tell(std::string_view hook) {
        // Noted before inside runs, so the hook is on record even if inside throws or destroys the
        // node.
        told += fmt::format("{}.{} ", Owner().Name(), hook);
        if (inside) inside(hook);
    }
};

class Quiet final : public Component {};

/// Hooks that a class keeps private are called all the same.
class Secretive final : public Component {
    void OnFrame() override { told += "secret "; }
};

class LifeTest : public testing::Test {
protected:
    void SetUp() override { told.clear(); }
    // Empties the record as it returns it, so an expectation sees just what came since the last
    // one.
    static std::string Told() { return std::exchange(told, {}); }

    Engine engine_{{.draw = false}};
};

TEST_F(LifeTest, HooksComeInTheirOrder) {
    const auto parent = Node::Create("parent");
    parent->SetActive(false);
    const auto child = Node::Create("child", parent);
    parent->Add<Teller>();
    const auto teller = child->Add<Teller>();
    child->Add<Quiet>();
    EXPECT_EQ(Told(), "");

    parent->SetActive(true);
    // The whole tree wakes before anything in it is enabled, parents ahead of children. Starts
    // wait for the next step.
    EXPECT_EQ(Told(), "parent.wake child.wake parent.on child.on ");
    engine_.Step(0.1);
    EXPECT_EQ(Told(), "parent.start child.start parent.frame child.frame parent.late child.late ");

    teller->SetEnabled(false);
    // Repeating a state tells nothing: child.off comes once.
    teller->SetEnabled(false);
    engine_.Step(0.1);
    EXPECT_EQ(Told(), "child.off parent.frame parent.late ");
    teller->SetEnabled(true);
    parent->SetActive(false);
    parent->SetActive(false);
    engine_.Step(0.1);
    // The child was enabled and switched off again between two steps, so it gets no frame, and no
    // second start either.
    EXPECT_EQ(Told(), "child.on parent.off child.off ");

    Destroy(parent);
    // Both were off already, so they end without another off.
    EXPECT_EQ(Told(), "parent.end child.end ");
    EXPECT_FALSE(teller);
}

TEST_F(LifeTest, NothingIsDrawnBeforeItsStart) {
    engine_.During(Phase::Routines, [] {
        // The phase comes in each step, so this keeps the node from being made twice.
        if (FindActive("node")) return;
        Node::Create("node")->Add<Teller>()->inside = [](std::string_view hook) {
            if (hook == "start") Node::Create("part")->Add<Teller>();
        };
    });
    engine_.During(Phase::Draw, [] { told += "draw "; });
    engine_.Step(0.1);
    // The part is made inside another's start and still wakes and starts before the drawing of the
    // same step. Frames begin for both in the next one.
    EXPECT_EQ(Told(), "node.wake node.on node.start part.wake part.on part.start draw ");
    engine_.Step(0.1);
    EXPECT_EQ(Told(), "node.frame part.frame node.late part.late draw ");
}

TEST_F(LifeTest, PrivateHooksRun) {
    Node::Create("node")->Add<Secretive>();
    engine_.Step(0.1);
    EXPECT_EQ(Told(), "secret ");
}

TEST_F(LifeTest, WhatNeverWokeEndsSilently) {
    const auto node = Node::Create("node");
    // Switched off before the component is added, so it never wakes and has no end to tell. The
    // second Destroy meets an absent node and does nothing.
    node->SetActive(false);
    node->Add<Teller>();
    Destroy(node);
    Destroy(node);
    EXPECT_EQ(Told(), "");
}

TEST_F(LifeTest, AbsentReferencesThrowAndCompareEqual) {
    const auto node = Node::Create("node");
    const Ref<Component> component = node->Add<Teller>();
    std::string seen;
    node->Get<Teller>()->inside = [&](std::string_view hook) {
        // Inside the hooks the object is whole, but nobody finds it any more.
        if (hook == "end")
            seen = fmt::format("{} {}", component->Owner().Name(), static_cast<bool>(FindActive("node")));
    };
    Destroy(node);
    EXPECT_EQ(seen, "node false");
    EXPECT_FALSE(node);
    EXPECT_FALSE(component);
    EXPECT_THROW(node->Name(), AbsentReference);
    EXPECT_EQ(node, Ref<Node>());
    EXPECT_NE(Node::Create("another"), node); // a reused slot does not revive it
}

TEST_F(LifeTest, HooksMayEndAnything) {
    const auto root = Node::Create("root");
    root->SetActive(false);
    const auto first = Node::Create("first", root), second = Node::Create("second", root);
    first->Add<Teller>()->inside = [&](std::string_view hook) {
        // The second node is destroyed before its turn to wake, so none of its hooks appear.
        if (hook == "wake") Destroy(second);
        if (hook == "frame") Destroy(first);
    };
    second->Add<Teller>();
    root->SetActive(true);
    EXPECT_EQ(Told(), "first.wake first.on ");
    engine_.Step(0.1);
    // Destroying itself in its frame ends the first node within the step, and its late hook no
    // longer comes.
    EXPECT_EQ(Told(), "first.start first.frame first.off first.end ");
    EXPECT_EQ(root->ChildCount(), 0);
}

TEST_F(LifeTest, AComponentThatEndsItsNodeWhileWakingIsAbsentForItsMaker) {
    class Duplicate final : public Component {
        void OnWake() override { Destroy(Ref<Node>(Owner())); }
    };
    const auto node = Node::Create("node");
    // Waking happens inside Add, so the node is gone before Add returns and the reference it hands
    // back is absent.
    EXPECT_FALSE(node->Add<Duplicate>());
    EXPECT_FALSE(node);
}

TEST_F(LifeTest, AnEndingComponentIsNoLongerFound) {
    const auto node = Node::Create("node");
    const auto old = node->Add<Teller>();
    Ref<Teller> next;
    old->inside = [&](std::string_view hook) {
        // Asked from its own end hook, GetOrAdd must not return the ending component but make a
        // new one.
        if (hook == "end") next = node->GetOrAdd<Teller>();
    };
    Destroy(Ref<Component>(old));
    EXPECT_TRUE(next);
    EXPECT_EQ(node->GetAll<Teller>(), std::vector{next});
}

TEST_F(LifeTest, AThrowingHookIsLoggedAndEndsAlone) {
    const log::Capture lines;
    const auto node = Node::Create("node");
    node->Add<Teller>()->inside = [](std::string_view hook) {
        if (hook == "frame") throw std::runtime_error("broken");
    };
    Node::Create("other")->Add<Teller>();
    engine_.Step(0.1);
    // The log names class, hook, node and message. The other node's frame still runs in the same
    // step.
    EXPECT_EQ(lines.Text(), "exception: Teller.OnFrame of node: broken\n");
    EXPECT_NE(Told().find("other.frame"), std::string::npos);
}

TEST_F(LifeTest, ClonesCopyValuesAndLeadReferencesToTheCopies) {
    const auto outside = Node::Create("outside");
    Ref<Node> original;
    {
        // Nodes made while this object lives are patterns, so its block has to close before
        // ordinary nodes are created.
        const Life::Patterns patterns;
        original = Node::Create("page");
        const auto button = Node::Create("button", original);
        button->SetAnchoredPosition({3, 4});
        const auto inner = original->Add<Teller>();
        inner->partner = button;
        inner->number = 7;
        button->Add<Teller>()->partner = outside;
        button->Get<Teller>()->SetEnabled(false);
    }
    EXPECT_EQ(Told(), ""); // a pattern never wakes
    const auto parent = Node::Create("parent");
    const auto copy = Clone(original, parent);
    // The button's component was disabled in the pattern, so its copy wakes with the node but is
    // not told on.
    EXPECT_EQ(Told(), "page.wake button.wake page.on ");
    EXPECT_EQ(copy->Parent(), parent);
    EXPECT_EQ(copy->Get<Teller>()->number, 7);
    // A reference into the cloned tree leads to the matching copy, while one to a node outside
    // stays as it was.
    EXPECT_EQ(copy->Get<Teller>()->partner, copy->Child(0));
    EXPECT_EQ(copy->Child(0)->Get<Teller>()->partner, outside);
    EXPECT_EQ(copy->Child(0)->AnchoredPosition(), (Vec2{3, 4}));
}

TEST_F(LifeTest, NodesAreFoundByPathNameAndClass) {
    const auto root = Node::Create("root");
    const auto left = Node::Create("left", root), right = Node::Create("right", root);
    const auto deep = Node::Create("name", left), direct = Node::Create("name", root);
    deep->Add<Quiet>();
    EXPECT_EQ(root->Find("left/name"), deep);
    EXPECT_FALSE(root->Find("left/none/name"));
    EXPECT_EQ(root->FindBelow("name"), direct); // children come before their subtrees
    EXPECT_EQ(FindActive("root/left/name"), deep);
    // Switching a node off hides its subtree from FindActive and from searches for active nodes,
    // but not from Find.
    left->SetActive(false);
    EXPECT_FALSE(FindActive("/root/left/name"));
    EXPECT_EQ(root->Find("left/name"), deep);
    EXPECT_TRUE(root->GetBelow<Quiet>(Node::Which::Active).empty());
    EXPECT_EQ(root->GetBelow<Quiet>().size(), 1u);
    EXPECT_FALSE(root->Child(3));
    EXPECT_FALSE(root->Child(-1));

    right->SetLastSibling();
    // The root has three children here, so the last index is 2. The -5 below is taken as 0.
    EXPECT_EQ(right->SiblingIndex(), 2);
    right->SetSiblingIndex(-5);
    EXPECT_EQ(root->Child(0), right);
    // Of equal names the active one is meant.
    const auto twin = Node::Create("name", Node::Create("left", root));
    EXPECT_EQ(FindActive("root/left/name"), twin);

    const log::Capture lines;
    // A node can't go below its own descendant: the call changes nothing and logs a warning.
    root->SetParent(deep);
    EXPECT_FALSE(root->Parent());
    EXPECT_EQ(lines.Count(log::Level::Warning), 1);
}

TEST_F(LifeTest, ClocksMoveByStepOnly) {
    engine_.SetTimeScale(2);
    EXPECT_EQ(engine_.TimeScale(), 2);
    engine_.Step(0.5);
    engine_.SetTimeScale(0);
    // The new scale counts from the next step on, so this is still 0.5 * 2. The second step then
    // adds 0.25 to the real time and nothing to the scaled time.
    EXPECT_EQ(engine_.DeltaTime(), 1);
    engine_.Step(0.25);
    EXPECT_EQ(engine_.DeltaTime(), 0);
    EXPECT_EQ(engine_.UnscaledDeltaTime(), 0.25f);
    EXPECT_EQ(engine_.Time(), 1);
    EXPECT_EQ(engine_.RealTime(), 0.75);
    EXPECT_EQ(engine_.FrameCount(), 2);
}

} // namespace
} // namespace engine

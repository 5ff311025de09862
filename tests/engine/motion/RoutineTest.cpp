/*
 * Drives coroutines that a component owns through engine steps of chosen length and compares the
 * text they append to one shared string. A routine is created by calling a coroutine, begins to
 * run in StartRoutine and goes on in later steps, so the order of words shows both the frame and
 * the phase in which each wait ended. Other tests end routines from outside, from within or by an
 * exception, and check that their locals are released and their handles turn false. The last part
 * checks at compile time what may be awaited and passed.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

// Global because Local and the static coroutines of the tests write to it without knowing the
// fixture. SetUp clears it, so words left by an earlier test don't count.
std::string told;

/// Tells when a local of a routine is released.
struct Local {
    std::string name;
    ~Local() { told += name + " released "; }
};

class Actor final : public Component {
public:
    std::function<void()> whenDisabled;

    // The name is taken by value, so it is kept in the coroutine frame and outlives the call that
    // made the routine.
    Routine Count(std::string name, int steps) {
        for (int i = 1; i <= steps; ++i) {
            told += fmt::format("{}{} ", name, i);
            // There is one wait for each step and the last words come after the final wait: two
            // steps need two frames to end, and zero steps end without waiting at all.
            co_await NextFrame();
        }
        told += name + " over ";
    }
    Routine Hold(std::string name) {
        // The loop has no exit, so this local is released only when the routine is ended from
        // outside.
        const Local local{name};
        while (true) co_await NextFrame();
    }
    template <class Wait>
    Routine After(Wait wait) {
        co_await wait;
        told += "now ";
    }
    Routine Twice(float seconds) {
        co_await Seconds(seconds);
        told += "once ";
        co_await Seconds(seconds);
        told += "twice ";
    }
    Routine Follow(RoutineHandle other) {
        co_await other;
        told += "followed ";
    }
    Routine Throw() {
        // Released while the exception unwinds the coroutine, thus before anyone who waits for
        // this routine goes on.
        const Local local{"thrower"};
        co_await NextFrame();
        throw std::runtime_error("broken");
    }

    void OnDisabled() override {
        if (whenDisabled) whenDisabled();
    }
};

class RoutineTest : public testing::Test {
protected:
    void SetUp() override { told.clear(); }
    // Empties the string as it returns it, so each expectation sees only what was told since the
    // last one.
    static std::string Told() { return std::exchange(told, {}); }
    std::string Step(double seconds = 0.1) {
        engine_.Step(seconds);
        return Told();
    }

    // Members are built in this order and destroyed in reverse: the engine is there before the
    // node is made and outlives both references.
    Engine engine_{{.draw = false}};
    Ref<Node> node_ = Node::Create("node");
    Ref<Actor> actor_ = node_->Add<Actor>();
};

TEST_F(RoutineTest, RunsToItsFirstWaitInTheCallAndThenInTheOrderOfTheStarts) {
    const auto first = actor_->StartRoutine(actor_->Count("a", 2));
    EXPECT_EQ(Told(), "a1 ");
    actor_->StartRoutine(actor_->Count("b", 1));
    EXPECT_EQ(Told(), "b1 ");
    EXPECT_TRUE(first);
    EXPECT_EQ(Step(), "a2 b over ");
    EXPECT_EQ(Step(), "a over ");
    // A handle is true only while its routine lives. Stopping it afterwards has no effect.
    EXPECT_FALSE(first);
    first.Stop();
    // With no steps the body ends inside StartRoutine, so the handle that comes back is already
    // false.
    EXPECT_FALSE(actor_->StartRoutine(actor_->Count("c", 0)));
    EXPECT_EQ(Told(), "c over ");
}

TEST_F(RoutineTest, WaitsEndWhenTheyShould) {
    // Frames of 0.1 seconds; the number is that of the frame in which the routine goes on.
    struct Case {
        const char* what;
        std::function<RoutineHandle()> start;
        float scale;
        int frame;
    };
    // Keeps a copy of the wait and starts the routine only when called, so that each case can set
    // its time scale first.
    const auto wait = [this](auto kind) { return [=, this] { return actor_->StartRoutine(actor_->After(kind)); }; };
    const Case cases[] = {
        {"next frame", wait(NextFrame()), 1, 1},
        {"next frame, stopped time", wait(NextFrame()), 0, 1},
        {"seconds", wait(Seconds(0.3f)), 1, 3},
        {"seconds at double speed", wait(Seconds(0.4f)), 2, 2},
        {"no seconds", wait(Seconds(0)), 0, 1},
        {"hardly any seconds", wait(Seconds(0.001f)), 1, 1},
        {"end of frame", wait(EndOfFrame()), 0, 1},
        {"fixed step", wait(FixedStep()), 1, 1},
        {"fixed step in slow time", wait(FixedStep()), 0.1f, 2},
    };
    for (const auto& [what, start, scale, frame] : cases) {
        // Scaled time is what counts for Seconds: 0.4 seconds at scale 2 pass in two frames of
        // 0.1. At scale 0.1 a frame adds just 0.01, and the fixed step comes in the second one.
        engine_.SetTimeScale(scale);
        const auto routine = start();
        EXPECT_TRUE(routine) << what;
        // The limit of ten frames turns a wait that doesn't end into a failed expectation instead
        // of a test that hangs.
        int frames = 0;
        while (routine && frames < 10) engine_.Step(0.1), ++frames;
        EXPECT_EQ(frames, frame) << what;
    }
}

// A sixtieth has no exact binary form, so thirty of them may add up to slightly less than 0.5, and
// a plain comparison could then take a 31st frame. Fifty runs in a row start at different times of
// the engine and so meet different rounding.
TEST_F(RoutineTest, HalfASecondAlwaysLastsThirtyFrames) {
    for (int run = 0; run < 50; ++run) {
        const auto routine = actor_->StartRoutine(actor_->After(Seconds(0.5f)));
        int frames = 0;
        while (routine) engine_.Step(1.0 / 60), ++frames;
        ASSERT_EQ(frames, 30) << run;
    }
}

TEST_F(RoutineTest, ALongFrameEndsOneWaitOnly) {
    // Five seconds would cover both waits of 0.1, but the second starts only when the first has
    // ended, and needs a frame of its own.
    actor_->StartRoutine(actor_->Twice(0.1f));
    EXPECT_EQ(Step(5), "once ");
    EXPECT_EQ(Step(5), "twice ");
}

TEST_F(RoutineTest, PhasesOfAFrame) {
    class Watcher final : public Component {
        void OnFrame() override { told += "frame "; }
        void OnLateFrame() override { told += "late "; }
    };
    node_->Add<Watcher>();
    actor_->StartRoutine(actor_->After(EndOfFrame()));
    actor_->StartRoutine(actor_->Count("r", 1));
    actor_->StartRoutine(actor_->After(FixedStep()));
    // Drops the "r1 " that Count told while it was started.
    Told();
    // The three were started in the opposite order, so the phase decides here and not the start:
    // fixed step, OnFrame, next frame, OnLateFrame, end of frame.
    EXPECT_EQ(Step(), "now frame r over late now ");
}

TEST_F(RoutineTest, AFixedStepInTheMiddleOfALongFrameComesForEachWait) {
    struct Stepper {
        static Routine Run(Ref<Actor>) {
            for (int i = 0; i < 3; ++i) {
                co_await FixedStep();
                told += "step ";
            }
        }
    };
    actor_->StartRoutine(Stepper::Run(actor_));
    // The results fit a fixed step of 0.02 seconds: 0.05 holds two and leaves 0.01, the next frame
    // brings that to 0.015, and the last one to 0.02, which is the third step.
    EXPECT_EQ(Step(0.05), "step step ");
    EXPECT_EQ(Step(0.005), "");
    EXPECT_EQ(Step(0.005), "step ");
}

TEST_F(RoutineTest, WaitingForAnotherGoesOnAsSoonAsThatEnds) {
    const auto other = actor_->StartRoutine(actor_->Count("a", 2));
    Told();
    actor_->StartRoutine(actor_->Follow(other));
    const auto later = actor_->StartRoutine(actor_->Hold("b"));
    actor_->StartRoutine(actor_->Follow(later));
    EXPECT_EQ(Step(), "a2 ");
    // The follower goes on in the very step in which the other ends, not a frame later.
    EXPECT_EQ(Step(), "a over followed ");
    actor_->StartRoutine(actor_->Follow(other)); // over long ago
    // Waiting for a routine that is over doesn't suspend, so the word is told within StartRoutine.
    EXPECT_EQ(Told(), "followed ");
    later.Stop();
    // Stop releases the locals at once, but the follower is not resumed inside that call. It goes
    // on in the next step.
    EXPECT_EQ(Told(), "b released ");
    EXPECT_EQ(Step(), "followed ");
}

TEST_F(RoutineTest, WaitingForAsynchronousWork) {
    struct Loader {
        static Routine Load(Arrival<std::string> text) {
            // co_await binds tighter than +, so the space is added to the text that has arrived.
            told += co_await text + " ";
            told += co_await text + "! ";
        }
    };
    const Arrival<std::string> text;
    actor_->StartRoutine(Loader::Load(text));
    // The callback, the routine's parameter and this object all refer to one arrival, though each
    // is a value of its own.
    const std::function<void(std::string)> callback = text;
    EXPECT_EQ(Step(), "");
    callback("hello");
    // Calling the callback only delivers the text. The routine takes it up in the next step, on
    // the engine's own time.
    EXPECT_EQ(Told(), "");
    // The second wait finds the text already there and goes on without another frame.
    EXPECT_EQ(Step(), "hello hello! ");
    actor_->StartRoutine(actor_->After(Arrival<>()));
    EXPECT_EQ(Step(), "");
}

TEST_F(RoutineTest, EndsWithItsOwnerAndReleasesWhatItHolds) {
    struct Case {
        const char* what;
        std::function<void()> end;
        bool ends;
    };
    const Case cases[] = {
        {"stopped", [&] { actor_->StopRoutines(); }, true},
        {"component disabled", [&] { actor_->SetEnabled(false); }, false},
        {"deactivated above", [&] { node_->Parent()->SetActive(false); }, true},
        {"component destroyed", [&] { Destroy(Ref<Component>(actor_)); }, true},
        {"node destroyed", [&] { Destroy(node_); }, true},
    };
    for (const auto& [what, end, ends] : cases) {
        // Some cases destroy the node, so each one builds a new pair. The parent is there to be
        // deactivated.
        node_ = Node::Create("node", Node::Create("parent"));
        actor_ = node_->Add<Actor>();
        const auto routine = actor_->StartRoutine(actor_->Hold("local"));
        Step();
        end();
        // Checked before the next step, so the locals must be released within the call that ends
        // the routine. Disabling just the component lets it run on.
        EXPECT_EQ(Told(), ends ? "local released " : "") << what;
        EXPECT_EQ(static_cast<bool>(routine), !ends) << what;
        Step();
    }
}

// The hook still sees a true handle, and the locals are released after it. A component can
// therefore use its running routines in OnDisabled.
TEST_F(RoutineTest, GoesOnUntilTheDisabledHooksHaveRun) {
    const auto routine = actor_->StartRoutine(actor_->Hold("local"));
    actor_->whenDisabled = [&] { told += routine ? "runs " : "over "; };
    node_->SetActive(false);
    EXPECT_EQ(Told(), "runs local released ");
}

TEST_F(RoutineTest, OnAnInactiveNodeNothingRuns) {
    const log::Capture lines;
    node_->SetActive(false);
    // Calling Count makes the coroutine but doesn't run its body, which is why not even "a1 " is
    // told when the start is refused.
    EXPECT_FALSE(actor_->StartRoutine(actor_->Count("a", 1)));
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(lines.Count(log::Level::Warning), 1);
}

TEST_F(RoutineTest, OneThatEndsItselfRunsToItsNextWait) {
    struct Quitter {
        static Routine Run(Ref<Actor> actor, std::function<void()> end, RoutineHandle over) {
            const Local local{"local"};
            co_await NextFrame();
            end();
            told += actor ? "alive " : "gone ";
            co_await over; // nothing to wait for, but a wait
            told += "never";
        }
    };
    // Destroying the node comes last because actor_ is gone afterwards. In the second case the
    // node is active again when the routine reaches its wait, yet the routine must end all the
    // same.
    const std::function<void()> ends[] = {
        [&] { actor_->StopRoutines(); },
        [&] { node_->SetActive(false), node_->SetActive(true); },
        [&] { Destroy(node_); },
    };
    for (const auto& end : ends) {
        actor_->StartRoutine(Quitter::Run(actor_, end, {}));
        const std::string all = Step();
        // A coroutine can't be released while its own code runs, so it goes on after end() and is
        // released at its next wait. Even the empty handle, which would otherwise let it pass,
        // counts as such a wait.
        EXPECT_EQ(all, actor_ ? "alive local released " : "gone local released ");
    }
}

TEST_F(RoutineTest, RoutinesMayStartAndStopOthers) {
    struct Boss {
        // The last handle comes by pointer because that routine is started after this one. It is
        // filled in before the first step resumes this body.
        static Routine Run(Ref<Actor> actor, RoutineHandle before, RoutineHandle* after) {
            co_await NextFrame();
            before.Stop();
            after->Stop();
            // Enough to make the list of routines move while it is walked.
            for (int i = 0; i < 100; ++i) actor->StartRoutine(actor->Hold(""));
            actor->StartRoutine(actor->Count("new", 1));
        }
    };
    const auto before = actor_->StartRoutine(actor_->Hold("before"));
    RoutineHandle after;
    actor_->StartRoutine(Boss::Run(actor_, before, &after));
    after = actor_->StartRoutine(actor_->Hold("after"));
    // The later routine is stopped before its turn. "new" runs to its first wait at once, but gets
    // no second turn in the same step.
    EXPECT_EQ(Step(), "before released after released new1 ");
    EXPECT_EQ(Step(), "new over ");
}

TEST_F(RoutineTest, AnExceptionIsLoggedAndEndsIt) {
    const log::Capture lines;
    const auto routine = actor_->StartRoutine(actor_->Throw());
    actor_->StartRoutine(actor_->Follow(routine));
    // An exception ends the routine like a return does: its follower goes on in the same step.
    EXPECT_EQ(Step(), "thrower released followed ");
    EXPECT_EQ(lines.Text(), "exception: routine of Actor on node: broken\n");
}

TEST(RoutineLife, AHandleLeadsNowhereAfterItsEngine) {
    RoutineHandle old;
    {
        Engine engine({.draw = false});
        const auto actor = Node::Create("node")->Add<Actor>();
        old = actor->StartRoutine(actor->Hold(""));
        EXPECT_TRUE(old);
    }
    EXPECT_FALSE(old);
    old.Stop();
    const Engine engine({.draw = false});
    const auto actor = Node::Create("node")->Add<Actor>();
    // Like the old one, this is the first routine of its engine, so a handle that knew just a
    // position in a list would hit it.
    const auto routine = actor->StartRoutine(actor->Hold(""));
    old.Stop();
    EXPECT_TRUE(routine);
}

// What the compiler must refuse.
template <class Awaited>
concept CanWaitFor = requires(Routine::promise_type promise, Awaited&& awaited) {
    promise.await_transform(std::forward<Awaited>(awaited));
};
// A handle has to be a named variable to be awaited, while Seconds may be written in place.
static_assert(CanWaitFor<const RoutineHandle&> && CanWaitFor<RoutineHandle&> && CanWaitFor<Seconds>);
// Temporary handles and arrivals are refused, and so is a Routine that was not started.
static_assert(!CanWaitFor<RoutineHandle> && !CanWaitFor<Arrival<>> && !CanWaitFor<Routine>);
static_assert(detail::kLastingObject<Actor&> && detail::kLastingObject<const Actor&> &&
              detail::kLastingParameter<std::string>);
// A coroutine may be resumed long after its caller has returned, so parameters that merely refer
// to a string elsewhere are refused, as are strings as the object it runs on.
static_assert(!detail::kLastingObject<const std::string&> && !detail::kLastingObject<std::string&&> &&
              !detail::kLastingParameter<std::string&> && !detail::kLastingParameter<std::string_view>);

} // namespace
} // namespace engine

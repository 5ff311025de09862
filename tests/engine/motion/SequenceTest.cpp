/*
 * Builds sequences from tweens of two numbers, steps the engine by half seconds and compares the
 * numbers and the words told by callbacks as one text. A tween made by the helper runs on its own
 * until it is appended, joined or inserted, and from then on only the sequence moves it. Further
 * tests cover the replay of kept sequences, parts that lose their target, and callbacks that steer
 * the sequence they belong to.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/motion/TweenValue.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

class SequenceTest : public testing::Test {
protected:
    std::string Told() { return std::exchange(told_, {}); }
    std::function<void()> Tell(std::string what) {
        return [this, what] { told_ += what + " "; };
    }
    // Holds a reference to the number, which must outlive the tween. The start value is read
    // through the first function when the tween begins, not here.
    Tween NumberTo(float& number, float to, float seconds) {
        return TweenValue(node_, [&number] { return number; }, to, seconds, [&number](float value) { number = value; });
    }
    /// Both numbers after each of so many frames of half a second, and what was told.
    std::string Run(int frames) {
        std::string all;
        for (int i = 0; i < frames; ++i) {
            engine_.Step(0.5);
            all += fmt::format("{:g},{:g} {}", a_, b_, Told());
        }
        return all;
    }

    Engine engine_{{.draw = false}};
    Ref<Node> node_ = Node::Create("node");
    float a_ = 0, b_ = 0;
    std::string told_;
};

TEST_F(SequenceTest, PartsComeWhenTheyShould) {
    struct Case {
        const char* what;
        std::function<Tween(Tween, Tween)> build;
        // For "eased" the curve bends the time of the whole: after 0.5 of 2 seconds OutQuad gives
        // 0.4375, which is 0.875 seconds, so a stands at 1.75. In "twice" the second frame shows
        // 0,0 because the end of a round that is not the last is already the start of the next.
        const char* numbers;
    };
    // a goes to 2 and b to 4, each in one second.
    const Case cases[] = {
        {"in turn", [](Tween a, Tween b) { return Sequence().Append(a).Append(b); }, "1,0 2,0 2,2 2,4 end "},
        {"together", [](Tween a, Tween b) { return Sequence().Append(a).Join(b); }, "1,2 2,4 end "},
        {"inserted", [](Tween a, Tween b) { return Sequence().Append(a).Insert(0.5f, b); }, "1,0 2,2 2,4 end "},
        {"interval", [](Tween a, Tween b) { return Sequence().Append(a).Interval(0.5f).Append(b); },
         "1,0 2,0 2,0 2,2 2,4 end "},
        {"leading interval", [](Tween a, Tween b) { return Sequence().Interval(0.5f).Append(a).Join(b); },
         "0,0 1,2 2,4 end "},
        {"only an interval", [](Tween, Tween) { return Sequence().Interval(1); }, "1,2 2,4 end "},
        {"a delayed part", [](Tween a, Tween b) { return Sequence().Append(a.Delay(0.5f)).Join(b); },
         "0,2 1,4 2,4 end "},
        {"delayed", [](Tween a, Tween b) { return Sequence().Append(a).Join(b).Delay(0.5f); }, "0,0 1,2 2,4 end "},
        {"eased", [](Tween a, Tween b) { return Sequence().Append(a).Append(b).Ease(Ease::OutQuad); },
         "1.75,0 2,2 2,3.5 2,4 end "},
        {"in a sequence", [](Tween a, Tween b) { return Sequence().Append(Sequence().Append(a)).Append(b); },
         "1,0 2,0 2,2 2,4 end "},
        {"twice", [](Tween a, Tween b) { return Sequence().Append(a).Join(b).Loops(2); }, "1,2 0,0 1,2 2,4 end "},
        {"and back", [](Tween a, Tween b) { return Sequence().Append(a).Append(b).Loops(2, Loop::BackAndForth); },
         "1,0 2,0 2,2 2,4 2,2 2,0 1,0 0,0 end "},
        {"empty", [](Tween, Tween) { return Sequence(); }, "1,2 end "},
    };
    for (const auto& [what, build, numbers] : cases) {
        a_ = b_ = 0;
        const auto sequence = build(NumberTo(a_, 2, 1), NumberTo(b_, 4, 1)).OnComplete(Tell("end"));
        // The limit on the length stops a sequence that would not end.
        std::string all;
        while (sequence && all.size() < 200) all += Run(1);
        EXPECT_EQ(all, numbers) << what;
        // In the cases "only an interval" and "empty" the two tweens were not taken over and run
        // by themselves. What is left of them must not move the numbers of the next case.
        KillTweens(node_);
    }
}

TEST_F(SequenceTest, TellsWhenItAndItsPartsBegin) {
    // The hook runs before the start value is read, so b goes from 2 to 4 and stands at 3 after
    // half its time.
    const auto b = NumberTo(b_, 4, 1).OnStart([this] { b_ = 2; });
    Sequence().Append(NumberTo(a_, 2, 1).OnStart(Tell("a"))).Append(b).Delay(0.5f).OnStart(Tell("all"));
    EXPECT_EQ(Run(5), "0,0 all a 1,0 2,2 2,3 2,4 ");
}

TEST_F(SequenceTest, ALongFrameGoesThroughAllInOrder) {
    // Each part begins where the one before it has ended.
    Sequence()
        .Append(NumberTo(a_, 10, 1).OnComplete(Tell("first")))
        .Append(NumberTo(a_, 5, 1).Relative().OnComplete(Tell("second")))
        .Insert(0.5f, NumberTo(b_, 1, 0).OnComplete(Tell("early")))
        .Append(NumberTo(a_, 1, 0).Relative().OnComplete(Tell("last")))
        .OnComplete(Tell("end"));
    // The end values build on each other: 10, then 5 more, then 1 more, which makes 16. "early" is
    // told first as it sits at 0.5 seconds, before the end of the first part at 1.
    engine_.Step(60);
    EXPECT_EQ(a_, 16);
    EXPECT_EQ(Told(), "early first second last end ");
}

TEST_F(SequenceTest, AKeptOneIsReplayedFromItsFirstStart) {
    const auto sequence = Sequence().Append(NumberTo(a_, 2, 1)).Append(NumberTo(a_, 0, 0.5f)).Join(NumberTo(b_, 4, 1));
    sequence.Keep().Pause().OnComplete(Tell("complete")).OnPause(Tell("pause")).OnRewound(Tell("rewound"));
    EXPECT_EQ(Run(1), "0,0 ");
    sequence.Play();
    EXPECT_EQ(Run(5), "1,0 2,0 0,2 0,4 complete 0,4 ");
    // Changes from outside don't matter for a replay: the start values of the first run are kept,
    // so rewinding leads back to 0,0.
    a_ = b_ = 50;
    sequence.Pause().Rewind();
    // No "pause" is told, since the sequence was complete and no longer playing.
    EXPECT_EQ(Run(1), "0,0 rewound ");
    sequence.Restart();
    EXPECT_EQ(Run(3), "1,0 2,0 0,2 ");
    sequence.PlayBackwards();
    // Runs back from 1.5 seconds through the same states, with b at 0 again before a turns back.
    EXPECT_EQ(Run(3), "2,0 1,0 0,0 rewound ");
    sequence.Play();
    Run(1);
    // As configured animations do it: what plays is paused and starts anew, backwards it stays at its start.
    sequence.Pause().Rewind().PlayBackwards();
    // It was playing this time, so the pause is told. Played backwards from its start it is over
    // at once, but being kept it still has a valid handle.
    EXPECT_EQ(Run(1), "0,0 pause rewound ");
    EXPECT_FALSE(sequence.Playing());
    EXPECT_TRUE(sequence);
}

TEST_F(SequenceTest, ThePartsBelongToIt) {
    const auto part = NumberTo(a_, 2, 1);
    const auto sequence = Sequence().Append(part);
    // Appending takes the tween over and makes its old handle false, so the Kill below doesn't
    // reach the part.
    EXPECT_FALSE(part);
    part.Kill();
    // Neither a sequence appended to itself nor an empty tween changes anything.
    sequence.Append(sequence).Append({});
    EXPECT_EQ(Run(1), "1,0 ");
    sequence.Kill();
    // Killing the sequence ends its parts too: the number stays at 1.
    EXPECT_EQ(Run(1), "1,0 ");
}

TEST_F(SequenceTest, GoesOnWithoutPartsWhoseTargetIsGone) {
    const auto first = Node::Create("first"), second = Node::Create("second");
    const auto build = [&] {
        return Sequence()
            .Append(MoveTo(first, {1, 1}, 0.5f).OnComplete(Tell("first")))
            .Append(MoveTo(second, {1, 1}, 0.5f).OnComplete(Tell("second")))
            .OnComplete(Tell("end"));
    };
    build();
    Destroy(first);
    // The lost part keeps its place in time: "second" is told after the second frame, not the
    // first. Its own "first" stays untold.
    EXPECT_EQ(Run(2), "0,0 0,0 second end ");
    const auto sequence = build();
    KillTweens(second);
    // Losing the last part ends the sequence without its completion call.
    EXPECT_FALSE(sequence); // nothing left to move
    EXPECT_EQ(Run(3), "0,0 0,0 0,0 ");
}

TEST_F(SequenceTest, PartsMaySteerIt) {
    Tween sequence;
    int rounds = 0;
    const std::function<void()> deeds[] = {
        [&] { sequence.Kill(); },
        [&] { sequence.Pause(); },
        [&] { sequence.Complete(); },
        [&] {
            if (++rounds < 3) sequence.Restart();
        },
        [&] { Destroy(node_); },
    };
    // Kill and the destroyed node end everything silently. The other deeds all lead to one "b
    // end": Complete runs what remains, and a restart comes before b has its turn, so the first
    // two rounds tell nothing.
    const char* const told[] = {"", "b end ", "b end ", "b end ", ""};
    for (size_t i = 0; i < std::size(deeds); ++i) {
        sequence = Sequence()
                       .Append(NumberTo(a_, 1, 0.5f).OnComplete(deeds[i]))
                       .Append(NumberTo(b_, 1, 0.5f).OnComplete(Tell("b")))
                       .OnComplete(Tell("end"));
        // Play wakes the sequence that paused itself and changes nothing for the others.
        for (int frame = 0; frame < 10; ++frame) engine_.Step(0.5), sequence.Play();
        EXPECT_EQ(Told(), told[i]) << i;
        EXPECT_FALSE(sequence) << i;
    }
}

TEST_F(SequenceTest, AnEndlessPartRunsOnce) {
    const log::Capture lines;
    Sequence().Append(NumberTo(a_, 2, 0.5f).Loops(kEndless)).Append(NumberTo(b_, 2, 0.5f));
    // An endless part would keep b from ever having its turn, so it is cut to one round and a
    // warning is logged.
    EXPECT_EQ(Run(2), "2,0 2,2 ");
    EXPECT_EQ(lines.Count(log::Level::Warning), 1);
}

} // namespace
} // namespace engine

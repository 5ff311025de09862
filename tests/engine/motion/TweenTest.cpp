/*
 * Starts tweens on a plain number and on properties of scene objects, steps the engine by fixed
 * times and compares values, handles and the words told by callbacks. A tween reads its start
 * value when it first moves, then writes a value in each step until it completes, is killed or
 * loses its target or owner. A kept one stays after completion and can be played, rewound and
 * restarted through its handle. The remaining tests cover callbacks that change tweens during a
 * step, completing all at once, and handles that outlive their engine.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/KeyLine.h"
#include "engine/motion/Tween.h"
#include "engine/motion/TweenValue.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

class TweenTest : public testing::Test {
protected:
    std::string Told() { return std::exchange(told_, {}); }
    std::function<void()> Tell(std::string what) {
        return [this, what] { told_ += what + " "; };
    }
    /// A number that tweens of the test move.
    Tween NumberTo(float to, float seconds) {
        // The first function is called when the tween begins, so tests can still change the number
        // after this call.
        return TweenValue(node_, [this] { return number_; }, to, seconds, [this](float value) { number_ = value; });
    }
    /// The numbers after each of so many frames of a quarter of a second.
    std::string Run(int frames) {
        std::string all;
        for (int i = 0; i < frames; ++i) {
            // A quarter is exact in binary, so the times add up without rounding and the results
            // can be compared as text.
            engine_.Step(0.25);
            all += fmt::format("{:g} ", number_);
        }
        return all;
    }
    // Puts the words of the callbacks after all numbers, whatever frame they were told in.
    std::string RunAndTell(int frames) {
        const std::string all = Run(frames);
        return all + Told();
    }

    Engine engine_{{.draw = false}};
    Ref<Node> node_ = Node::Create("node");
    float number_ = 0;
    std::string told_;
};

TEST_F(TweenTest, MovesFromWhatIsThereWhenItBegins) {
    MoveTo(node_, {40, 80}, 1).OnStep(Tell("step")).OnComplete(Tell("complete"));
    // Set after the tween was made but before it first moves, so this is where it starts: halfway
    // from (0, 40) to (40, 80) is (20, 60).
    node_->SetLocalPosition({0, 40, 0});
    EXPECT_EQ(node_->LocalPosition(), Vec3(0, 40));
    engine_.Step(0.5);
    EXPECT_EQ(node_->LocalPosition(), Vec3(20, 60));
    EXPECT_EQ(Told(), "step ");
    // Far more time than is left: the tween stops exactly at its end and both callbacks run once.
    engine_.Step(5);
    EXPECT_EQ(node_->LocalPosition(), Vec3(40, 80));
    EXPECT_EQ(Told(), "step complete ");
    // A completed tween no longer writes, so the node stays where it is put.
    node_->SetLocalPosition({});
    engine_.Step(0.5);
    EXPECT_EQ(node_->LocalPosition(), Vec3());
    EXPECT_EQ(Told(), "");
}

TEST_F(TweenTest, RunsAsItWasTold) {
    struct Case {
        const char* what;
        std::function<void(Tween)> tell;
        // A curve gives the part of the way: with InQuad 0.0625 of 10 is added after the first
        // frame, which makes 10.625. The curve also decides the end, so the "own curve" that gives
        // 0.5 there stops at 15, not 20. A KeyLine is stretched to the duration of the tween,
        // whatever its own length. In "twice" the fourth frame shows 10, as the end of the first
        // round is the start of the second.
        const char* numbers;
    };
    // From 10 to 20 in one second, a quarter in each frame.
    const Case cases[] = {
        {"plain", [](Tween) {}, "12.5 15 17.5 20 20 "},
        {"eased", [](Tween t) { t.Ease(Ease::InQuad); }, "10.625 12.5 15.625 20 20 "},
        {"own curve", [](Tween t) { t.Ease([](float part) { return part < 1 ? 2.f : 0.5f; }); }, "30 30 30 15 15 "},
        {"curve with keys",
         [](Tween t) { t.Ease(KeyLine<float>({{0, 0}, {0.5f, 1.2f, Ease::Linear}, {1, 1, Ease::Hold}}, 1)); },
         "16 22 22 20 20 "},
        {"curve of another length", [](Tween t) { t.Ease(KeyLine<float>({{0, 0}, {0.2f, 1, Ease::Linear}}, 0.2f)); },
         "12.5 15 17.5 20 20 "},
        {"delayed", [](Tween t) { t.Delay(0.5f); }, "10 10 12.5 15 17.5 20 "},
        {"relative", [](Tween t) { t.Relative(); }, "15 20 25 30 30 "},
        {"twice", [](Tween t) { t.Loops(2); }, "12.5 15 17.5 10 12.5 15 17.5 20 20 "},
        {"back", [](Tween t) { t.Loops(2, Loop::BackAndForth); }, "12.5 15 17.5 20 17.5 15 12.5 10 10 "},
        {"onward", [](Tween t) { t.Loops(2, Loop::Onward); }, "12.5 15 17.5 20 22.5 25 27.5 30 30 "},
        {"endless", [](Tween t) { t.Loops(kEndless, Loop::BackAndForth); }, "12.5 15 17.5 20 17.5 15 12.5 10 12.5 "},
        {"killed", [](Tween t) { t.Kill(); }, "10 10 "},
        {"paused", [](Tween t) { t.Pause(); }, "10 10 "},
    };
    for (const auto& [what, tell, numbers] : cases) {
        number_ = 10;
        const auto tween = NumberTo(20, 1);
        tell(tween);
        // Each number in the expected text is followed by a space, so counting the spaces gives
        // the frames to run.
        EXPECT_EQ(Run(static_cast<int>(std::ranges::count(std::string_view(numbers), ' '))), numbers) << what;
        // The endless and the paused tween would otherwise live on, and the endless one would move
        // the number in the next case.
        tween.Kill();
    }
}

TEST_F(TweenTest, CountlessRoundsStayInTheirRange) {
    // A step of 1e6 seconds holds about 1e13 of these rounds, more than a 32-bit counter can take.
    // The place within the round must still come out between 0 and 1.
    NumberTo(1, 1e-7f).Loops(kEndless, Loop::BackAndForth);
    for (const double seconds : {0.1, 1e3, 1e6}) {
        engine_.Step(seconds);
        EXPECT_TRUE(number_ >= 0 && number_ <= 1) << number_;
    }
}

TEST_F(TweenTest, TheTimeScaleDrivesAllButUnscaledOnes) {
    engine_.SetTimeScale(2);
    NumberTo(1, 1);
    // At double speed a frame of 0.25 counts as 0.5 seconds.
    EXPECT_EQ(Run(3), "0.5 1 1 ");
    engine_.SetTimeScale(0);
    number_ = 0;
    NumberTo(1, 0).OnComplete(Tell("scaled"));
    // While time stands still even a tween without duration doesn't complete.
    EXPECT_EQ(Run(1), "0 ");
    NumberTo(1, 0.5f).Unscaled();
    // Unscaled tweens use the real 0.25 seconds of the frame, which is half of their duration.
    EXPECT_EQ(Run(2), "0.5 1 ");
    EXPECT_EQ(Told(), "");
    // The scaled tween has been waiting all along and completes as soon as time moves again.
    engine_.SetTimeScale(1);
    Run(1);
    EXPECT_EQ(Told(), "scaled ");
}

TEST_F(TweenTest, WithoutTimeItIsCompleteAtTheNextStep) {
    // NaN compares false with everything, so a simple test for "not above zero" doesn't catch it.
    for (const float seconds : {0.f, -1.f, std::numeric_limits<float>::quiet_NaN()}) {
        number_ = 0;
        NumberTo(5, seconds).OnComplete(Tell("complete"));
        // Nothing is written in the call itself, not even without a duration.
        EXPECT_EQ(number_, 0);
        EXPECT_EQ(Run(2), "5 5 ");
        EXPECT_EQ(Told(), "complete ");
    }
}

TEST_F(TweenTest, TheLaterOneHasTheLastWord) {
    const auto first = NumberTo(100, 1);
    // Runs from 7 to 7 and thus writes the same number each time. Tweens are stepped in the order
    // of their start, so this one writes last.
    TweenValue(node_, 7, 7, 1, [this](float value) { number_ = value; });
    EXPECT_EQ(Run(1), "7 ");
    // The earlier tween is overruled but not ended.
    EXPECT_TRUE(first.Playing());
}

TEST_F(TweenTest, StartedInATweenStepItMovesInTheNextFrame) {
    const auto kept = NumberTo(50, 1).Keep().Pause();
    NumberTo(1, 0).OnComplete([&] {
        kept.Play();
        // Starts from a given value instead of a function that reads one, and hands out whole
        // numbers.
        TweenValue(*node_, 0, 4, 1, [this](int value) { told_ += std::to_string(value) + " "; });
    });
    engine_.Step(0.5);
    EXPECT_EQ(number_, 1);
    EXPECT_EQ(Told(), "");
    engine_.Step(0.5);
    // Played from within the step, the kept tween first moves in the next one and reads its start
    // then: halfway from 1 to 50 is 25.5.
    EXPECT_EQ(number_, 25.5f);
    EXPECT_EQ(Told(), "2 ");
}

TEST_F(TweenTest, TurnsTheShortWayUnlessToldOtherwise) {
    struct Case {
        float from, to;
        bool fullTurns;
        // The end is reached exactly as given, so for the short way the start is moved by a full
        // turn: 10 to 350 runs from 370 to 350 and is at 360 halfway, and 350 to 10 runs from -10
        // and is at 0.
        float half;
    };
    for (const auto& [from, to, fullTurns, half] :
         {Case{350, 10, false, 0}, Case{10, 350, false, 360}, Case{0, 360, true, 180}, Case{0, -90, false, -45}}) {
        node_->SetLocalRotation({0, 0, from});
        const auto turn = TurnTo(node_, {0, 0, to}, 1);
        if (fullTurns) turn.FullTurns();
        engine_.Step(0.5);
        EXPECT_EQ(node_->LocalRotation().z, half);
        engine_.Step(0.5);
        EXPECT_EQ(node_->LocalRotation().z, to);
    }
}

TEST_F(TweenTest, EachTargetMoves) {
    const auto image = node_->Add<Image>();
    const auto group = Node::Create("group")->Add<FadeGroup>();
    const auto text = Node::Create("text")->Add<Text>();
    const auto slider = Node::Create("slider")->Add<Slider>();
    const auto camera = Node::Create("camera")->Add<Camera>();
    const auto sound = Node::Create("sound")->Add<AudioSource>();
    const auto sprite = Node::Create("sprite")->Add<SpriteRenderer>();
    const auto figure = Node::Create("figure")->Add<SkeletonRenderer>();
    const auto shared = std::make_shared<Material>();
    image->SetMaterial(shared);
    const auto parent = Node::Create("parent");
    // Away from the origin, so that world and local positions of the child differ and can't be
    // mixed up unnoticed.
    parent->SetLocalPosition({100, 0, 0});
    const auto child = Node::Create("child", parent);
    child->SetAnchors({}, {});
    // The cases run in this order on the same objects and build on each other. "anchored" leaves
    // the child at (8, 6), so the next two go back to 0 and are at 4 and 3 halfway. "scale" ends
    // at 3, from where each axis returns to 1 through 2. The image is faded to 0 first, so fading
    // to 255 gives 127.5, which also shows that alpha is not limited to 1.
    struct Case {
        const char* what;
        std::function<Tween()> start;
        std::function<float()> value;
        float half;
    };
    const Case cases[] = {
        {"x", [&] { return MoveXTo(node_, 8, 1); }, [&] { return node_->LocalPosition().x; }, 4},
        {"y", [&] { return MoveYTo(node_, 8, 1); }, [&] { return node_->LocalPosition().y; }, 4},
        {"z", [&] { return MoveZTo(node_, 8, 1); }, [&] { return node_->LocalPosition().z; }, 4},
        {"anchored", [&] { return MoveAnchoredTo(child, {8, 6}, 1); }, [&] { return child->AnchoredPosition().y; }, 3},
        {"anchored x", [&] { return MoveAnchoredXTo(child, 0, 1); }, [&] { return child->AnchoredPosition().x; }, 4},
        {"anchored y", [&] { return MoveAnchoredYTo(child, 0, 1); }, [&] { return child->AnchoredPosition().y; }, 3},
        {"world", [&] { return MoveInWorldTo(child, {102, 0}, 1); }, [&] { return child->LocalPosition().x; }, 1},
        {"world x", [&] { return MoveInWorldXTo(child, 104, 1); }, [&] { return child->Position().x; }, 103},
        {"world y", [&] { return MoveInWorldYTo(child, 2, 1); }, [&] { return child->Position().y; }, 1},
        {"scale", [&] { return ScaleTo(node_, 3, 1); }, [&] { return node_->LocalScale().z; }, 2},
        {"scale x", [&] { return ScaleXTo(node_, 1, 1); }, [&] { return node_->LocalScale().x; }, 2},
        {"scale y", [&] { return ScaleYTo(node_, 1, 1); }, [&] { return node_->LocalScale().y; }, 2},
        {"scale z", [&] { return ScaleZTo(node_, 1, 1); }, [&] { return node_->LocalScale().z; }, 2},
        {"size", [&] { return SizeTo(node_, {8, 6}, 1); }, [&] { return node_->Height(); }, 3},
        {"graphic", [&] { return FadeTo(image, 0, 1); }, [&] { return image->GetColor().a; }, 0.5f},
        {"graphic on a node", [&] { return FadeTo(node_, 255, 1); }, [&] { return image->GetColor().a; }, 127.5f},
        {"group", [&] { return FadeTo(group, 0, 1); }, [&] { return group->Alpha(); }, 0.5f},
        {"group on a node", [&] { return FadeTo(group->Owner(), 1, 1); }, [&] { return group->Alpha(); }, 0.5f},
        {"colour", [&] { return ColorTo(image, {0, 0, 0, 1}, 1); }, [&] { return image->GetColor().r; }, 0.5f},
        {"sprite", [&] { return FadeTo(sprite, 0, 1); }, [&] { return sprite->GetColor().a; }, 0.5f},
        {"colour of a sprite", [&] { return ColorTo(sprite, kBlack, 1); }, [&] { return sprite->GetColor().g; }, 0.5f},
        {"over-colour", [&] { return ColorTo(image, "_OverColor", {1, 0, 0, 0}, 1); },
         [&] { return image->GetMaterial()->GetColor("_OverColor").r; }, 0.5f},
        {"colour of a renderer", [&] { return ColorTo(figure, "_Color", kClear, 1); },
         [&] { return figure->GetMaterial()->GetColor("_Color").a; }, 0.5f},
        {"fill", [&] { return FillTo(image, 0, 1); }, [&] { return image->Fill(); }, 0.5f},
        {"slider", [&] { return SlideTo(slider, 1, 1); }, [&] { return slider->Value(); }, 0.5f},
        {"camera", [&] { return ZoomTo(camera, camera->Size() + 2, 1); }, [&] { return camera->Size(); }, 6.4f},
        {"volume", [&] { return VolumeTo(sound, 0, 1); }, [&] { return sound->Volume(); }, 0.5f},
        {"typed text", [&] { return TypeText(text, "abc", 1); }, [&] { return text->TypedPart(); }, 0.5f},
    };
    for (const auto& [what, start, value, half] : cases) {
        const auto tween = start();
        engine_.Step(0.5);
        EXPECT_FLOAT_EQ(value(), half) << what;
        engine_.Step(0.5);
        EXPECT_FALSE(tween) << what;
    }
    EXPECT_EQ(text->GetText(), "abc");
    EXPECT_EQ(shared->GetColor("_OverColor"), kClear); // others may show it
    const log::Capture lines;
    // The node has neither a graphic nor a group to fade, so there is no tween, just a warning.
    EXPECT_FALSE(FadeTo(parent, 0, 1));
    EXPECT_EQ(lines.Count(log::Level::Warning), 1);
}

TEST_F(TweenTest, LargeCountsEndExactly) {
    std::int64_t gold = 0;
    // A float can't hold this number exactly, so going through one would miss the target.
    TweenValue(node_, 0, std::int64_t{1234567890123}, 1, [&](std::int64_t value) { gold = value; });
    engine_.Step(0.5);
    EXPECT_NEAR(static_cast<double>(gold), 617283945061.0, 1);
    engine_.Step(0.5);
    EXPECT_EQ(gold, 1234567890123);
}

TEST_F(TweenTest, EndsSilentlyWithItsTargetOrOwner) {
    const auto owner = Node::Create("owner");
    // The owner is a second object whose end also ends the tween, while the target node_ lives on.
    const auto kept = NumberTo(1, 1).Owner(owner).OnComplete(Tell("never")).Keep().Pause();
    const auto moving = MoveTo(node_, {1, 1}, 1).OnComplete(Tell("never"));
    node_->SetActive(false);
    engine_.Step(0.25);
    EXPECT_EQ(node_->LocalPosition().x, 0.25f); // a tween survives that
    Destroy(owner);
    EXPECT_FALSE(kept);
    EXPECT_TRUE(moving);
    Destroy(node_);
    EXPECT_FALSE(moving);
    const log::Capture lines;
    // A call through a dead handle does nothing and logs nothing. The same goes for a tween
    // started on the destroyed node.
    moving.Complete();
    MoveTo(node_, {}, 0).OnComplete(Tell("never"));
    engine_.Step(5);
    EXPECT_EQ(Told() + lines.Text(), "");
}

TEST_F(TweenTest, KillingByTarget) {
    const auto image = node_->Add<Image>();
    const auto place = MoveTo(node_, {}, 1), fade = FadeTo(image, 0, 1), other = MoveTo(Node::Create("other"), {}, 1);
    // Moves the image of another node but belongs to this one.
    const auto owned = FadeTo(Node::Create("third")->Add<Image>(), 0, 1).Owner(image);
    // An empty reference matches no tween, not even those without an owner.
    KillTweens(Ref<Node>());
    KillTweens(image);
    // Killing by component reaches the tweens that move it and those it owns, but not the one that
    // moves its node.
    EXPECT_EQ((std::vector<bool>{!!place, !!fade, !!owned, !!other}), (std::vector<bool>{true, false, false, true}));
    const auto again = FadeTo(image, 0, 1);
    // Killing by node also reaches the tweens of its components.
    KillTweens(node_);
    EXPECT_EQ((std::vector<bool>{!!place, !!again, !!other}), (std::vector<bool>{false, false, true}));
}

TEST_F(TweenTest, AKeptOneIsPlayedAgain) {
    const auto tween = NumberTo(4, 1).Keep().Pause();
    tween.OnComplete(Tell("complete")).OnPause(Tell("pause")).OnRewound(Tell("rewound"));
    EXPECT_EQ(Run(1), "0 ");
    tween.Pause();
    tween.Rewind();
    // It was paused already and stands at its start, so neither call has anything to report.
    EXPECT_EQ(Told(), "");
    tween.Play();
    EXPECT_EQ(Run(2), "1 2 ");
    tween.Pause();
    EXPECT_EQ(RunAndTell(1), "2 pause ");
    tween.PlayBackwards();
    // From 2 back to 0 takes two frames. In the third it rests at its start, and the call has come
    // once.
    EXPECT_EQ(RunAndTell(3), "1 0 0 rewound ");
    EXPECT_FALSE(tween.Playing());
    EXPECT_TRUE(tween);
    tween.Play();
    EXPECT_EQ(RunAndTell(5), "1 2 3 4 4 complete ");
    tween.Play(); // it is there already
    EXPECT_EQ(RunAndTell(1), "4 ");
    number_ = 50; // the start value is the one of the first time
    tween.Restart();
    EXPECT_EQ(RunAndTell(2), "1 2 ");
    tween.Rewind();
    EXPECT_EQ(RunAndTell(1), "0 rewound ");
    tween.PlayBackwards(); // from its start: over at once, without a call
    EXPECT_FALSE(tween.Playing());
    tween.Play();
    tween.Complete();
    EXPECT_EQ(number_, 4);
    // Complete moves the number and runs the callback before it returns, without a step of the
    // engine.
    EXPECT_EQ(Told(), "complete ");
    tween.Kill();
    EXPECT_FALSE(tween);
}

TEST_F(TweenTest, PlayedBackOneThatIsNotKeptIsOver) {
    const auto tween = NumberTo(4, 1).OnRewound(Tell("rewound"));
    Run(1);
    tween.PlayBackwards();
    // Reaching the start counts as the end for a tween that isn't kept.
    EXPECT_EQ(RunAndTell(1), "0 rewound ");
    EXPECT_FALSE(tween);
    // One that has not moved yet is at its start already, so playing it backwards ends it at once
    // and the handle is false.
    const auto fresh = NumberTo(4, 1).PlayBackwards();
    EXPECT_FALSE(fresh);
}

TEST_F(TweenTest, CallbacksMayDoAnything) {
    Tween tween;
    const std::function<void()> deeds[] = {
        [&] { tween.Kill(); },
        [&] { Destroy(node_); },
        [&] { tween.Complete(); },
        [&] { tween.OnStep({}).OnComplete(Tell("other")); },
        [&] { KillTweens(node_); },
        [&] { CompleteAllTweens(); },
        [&] {
            // Adds many tweens while the step is walking over them, so storage that grows must not
            // upset the walk or the callback that is running.
            for (int i = 0; i < 100; ++i) NumberTo(1, 1);
        },
    };
    // In the order of the deeds. Whatever kills the tween or its node keeps it from telling its
    // completion, and the fourth deed swaps both callbacks while one of them runs.
    const char* const told[] = {"", "", "complete ", "other ", "", "complete ", "complete "};
    for (size_t i = 0; i < std::size(deeds); ++i) {
        node_ = Node::Create("node");
        bool done = false;
        tween = MoveTo(node_, {4, 0}, 0.5f).OnComplete(Tell("complete")).OnStep([&, alive = std::make_shared<int>(7)] {
            // The flag is set before the deed runs, so the deed happens once even if it makes the
            // tween step again, as Complete may do.
            if (!std::exchange(done, true)) deeds[i]();
            EXPECT_EQ(*alive, 7); // it is not destroyed while it runs
        });
        Run(4);
        EXPECT_EQ(Told(), told[i]) << i;
        EXPECT_FALSE(tween) << i;
    }
}

TEST_F(TweenTest, ACompletionMayStartItAgain) {
    int rounds = 0;
    Tween tween;
    tween = NumberTo(1, 0.25f).OnComplete([&] {
        // Restarting from the completion keeps the tween alive although it isn't marked as kept.
        // The third round leaves it alone, and it is over.
        if (++rounds < 3) tween.Restart();
    });
    Run(6);
    EXPECT_EQ(rounds, 3);
    EXPECT_FALSE(tween);
}

TEST_F(TweenTest, AnExceptionIsLoggedAndEndsIt) {
    const log::Capture lines;
    const auto tween = NumberTo(1, 1).OnStep([] { throw std::runtime_error("broken"); }).OnComplete(Tell("never"));
    NumberTo(2, 1);
    Run(5);
    // Logged once in five frames, as the tween ends with the first exception. The other one goes
    // on to 2.
    EXPECT_EQ(lines.Text(), "exception: tween: broken\n");
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(number_, 2);
    EXPECT_FALSE(tween);
}

TEST_F(TweenTest, ASceneSwitchCompletesWhatRuns) {
    Tween next;
    // The delay of three seconds doesn't hold it back: completing it means going to its end at
    // once.
    MoveXTo(node_, 8, 1).Delay(3).OnComplete([&] {
        told_ += "first ";
        next = MoveYTo(node_, 8, 1).OnComplete(Tell("next"));
    });
    // Two rounds back and forth end where they began. The start is read only on completion, after
    // the number was set to 3, so 3 is what remains.
    NumberTo(7, 1).Loops(2, Loop::BackAndForth).OnComplete(Tell("second"));
    const auto endless = ScaleTo(node_, 2, 1).Loops(kEndless).OnComplete(Tell("never"));
    const auto paused = SizeTo(node_, {1, 1}, 1).OnComplete(Tell("never")).Keep().Pause();
    const auto sequence = Sequence().Append(MoveZTo(node_, 8, 1)).Keep().OnComplete(Tell("third"));
    // Neither tween nor engine has moved yet, so every start value is still to be read.
    number_ = 3;
    CompleteAllTweens();
    EXPECT_EQ(Told(), "first second third ");
    // Y is still 0: the tween started by the first completion is left for the next call.
    EXPECT_EQ(node_->LocalPosition(), Vec3(8, 0, 8));
    EXPECT_EQ(number_, 3);
    EXPECT_EQ(node_->LocalScale().x, 1);
    // Endless and paused tweens are dropped without their call and without moving anything. Being
    // kept saves neither the paused one nor the sequence.
    EXPECT_FALSE(endless || paused || sequence);
    EXPECT_TRUE(next);
    CompleteAllTweens();
    EXPECT_EQ(Told(), "next ");
}

TEST(TweenLife, AHandleLeadsNowhereAfterItsEngine) {
    Tween old;
    {
        const Engine engine({.draw = false});
        old = MoveTo(Node::Create("node"), {}, 1);
        EXPECT_TRUE(old);
    }
    EXPECT_FALSE(old);
    // Each call on a dead handle does nothing and still returns a handle, so chains need no check.
    old.Ease(Ease::InSine).Play().Kill();
    const Engine engine({.draw = false});
    const auto tween = MoveTo(Node::Create("node"), {}, 1);
    // The new engine has a tween of its own, which the handle from the old engine must not reach.
    old.Kill();
    EXPECT_TRUE(tween);
}

} // namespace
} // namespace engine

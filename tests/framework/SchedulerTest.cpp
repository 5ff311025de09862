/*
 * Steps the engine frame by frame and checks which posted actions and timers speak in which frame,
 * and in what order. Says builds actions that add a letter to heard_; Frames closes each step with
 * a "." and then empties heard_, so an expected text reads as a timeline: "a.." is a word in the
 * first of two frames. The last test builds its own engines, since it is about posting across
 * their beginning and end.
 */
#include <thread>

#include "GameTest.h"
#include "framework/base/SchedulerManager.h"

namespace game {
namespace {

class SchedulerTest : public GameTest {
protected:
    /// Says its letter, after it has done what it was given.
    Action Says(char letter, Action first = {}) {
        return [this, letter, first] {
            if (first) first();
            heard_ += letter;
        };
    }
    /// What was said in so many frames, with a "." behind each.
    std::string Frames(int count, double seconds = 1) {
        for (int i = 0; i < count; ++i) engine_.Step(seconds), heard_ += '.';
        return std::exchange(heard_, {});
    }
    // The arguments are the first delay, the interval after it, the number of calls (0 and -1 set
    // no limit), whether the time scale is ignored, and the task.
    Timer Once(float seconds, Action task) { return scheduler_.WaitTime(seconds, 0, 1, false, std::move(task)); }
    Timer Always(Action task) { return scheduler_.WaitTime(0, 0, 0, false, std::move(task)); }

    SchedulerManager& scheduler_ = SchedulerManager::Instance();
    std::string heard_;
};

TEST_F(SchedulerTest, ActionsRunInOrderBeforeTheTimersAndTheirOwnOnesAFrameLater) {
    Once(0, Says('t'));
    // An action posted from within an action waits a frame, but a timer started there still fires
    // in this one, behind t: "abtu." and then "c.".
    scheduler_.PostTask(Says('a', [this] { scheduler_.PostTask(Says('c')), Once(0, Says('u')); }));
    scheduler_.PostTask({});
    EXPECT_EQ(TakeLog(), "error: NextFrameNotifier Null\n");
    scheduler_.PostTask([] { throw std::runtime_error("boom"); });
    scheduler_.WaitNextFrame(Says('b'));
    EXPECT_EQ(Frames(3), "abtu.c..");
    EXPECT_EQ(log_.Count(log::Level::Exception), 1);
}

TEST_F(SchedulerTest, WhatThreadsPostWhileFramesRunArrivesWholeAndInOrder) {
    constexpr int kEach = 500;
    std::array<int, 3> next{};
    {
        std::vector<std::jthread> threads;
        for (int& own : next)
            threads.emplace_back([&own] {
                // The count rises when i is the very number due, so a lost or swapped action
                // leaves it short of kEach.
                for (int i = 0; i < kEach; ++i) SchedulerManager::PostTask([&own, i] { own += own == i; });
            });
        Frames(50);
    }
    // The threads were joined at the end of the block, so this frame takes whatever they posted
    // after the fiftieth.
    Frames(1);
    EXPECT_EQ(next, (std::array{kEach, kEach, kEach}));
}

TEST_F(SchedulerTest, StopAllFromAnActionOrATimerLetsThatOneFinishAndNothingElse) {
    Always(Says('t'));
    scheduler_.PostTask(Says('a', [this] { scheduler_.PostTask(Says('c')), scheduler_.StopAll(); }));
    scheduler_.PostTask(Says('b'));
    EXPECT_EQ(Frames(2), "a..");

    Always(Says('u', [this] { scheduler_.StopAll(); }));
    Always(Says('v'));
    EXPECT_EQ(Frames(2), "u..");
}

TEST_F(SchedulerTest, TimersFireByTheirSettingsAndNeverCatchUp) {
    const auto limited = scheduler_.WaitTime(2, 5, 3, false, Says('x'));
    EXPECT_EQ(Frames(18), ".x.....x.....x.......");
    EXPECT_FALSE(limited);

    // Frames of three seconds bring one call each, not three, and the surplus is dropped: with
    // half seconds the next call takes two whole frames.
    scheduler_.WaitTime(0, 1, -1, false, Says('x'));
    EXPECT_EQ(Frames(2, 3), "x.x.");
    EXPECT_EQ(Frames(4, 0.5), ".x..x.");
    EXPECT_EQ(Frames(60, 1 / 60.0).find('x'), 59u);
}

TEST_F(SchedulerTest, OnlyUnscaledTimersGoOnWhileTheGameStands) {
    engine_.SetTimeScale(0);
    scheduler_.WaitTime(1, 1, 0, false, Says('s'));
    scheduler_.WaitTime(1, 1, 0, true, Says('u'));
    const auto silent = scheduler_.WaitTime(1, 1, 2, true, {});
    EXPECT_EQ(Frames(2), "u.u.");
    EXPECT_FALSE(silent);
}

TEST_F(SchedulerTest, ATimerMayPutAnotherInItsPlace) {
    Timer timer;
    timer = Always(Says('a', [&] {
        scheduler_.RemoveTimer(timer);
        // The new timer counts the frame it is started in, so its three seconds are over in the
        // third, and it comes after n.
        timer = Once(3, Says('b'));
    }));
    Always(Says('n'));
    EXPECT_EQ(Frames(4), "an.n.nb.n.");
}

TEST_F(SchedulerTest, AnOldHandleNeverReachesAStranger) {
    const auto old = Once(0, Says('a'));
    Frames(1);
    const auto stranger = Once(1, Says('b'));
    scheduler_.RemoveTimer(old), scheduler_.RemoveTimer({});
    EXPECT_NE(old.Index(), stranger.Index());
    EXPECT_EQ(Frames(1), "b.");
}

TEST_F(SchedulerTest, ATimerThatThrowsCountsOnAndStarvesNobody) {
    scheduler_.WaitTime(1, 2, 2, false, [this] { heard_ += '!', throw std::runtime_error("boom"); });
    Always(Says('n'));
    EXPECT_EQ(Frames(5), "!n.n.!n.n.n.");
    EXPECT_EQ(log_.Count(log::Level::Exception), 2);
}

TEST_F(SchedulerTest, AResetStartsFromTheBeginningWhateverTheTimerWasDoing) {
    const auto timer = Once(2, Says('a'));
    Frames(1);
    scheduler_.ResetTimer(timer, Says('b'));
    EXPECT_EQ(Frames(3), ".b..");
    scheduler_.ResetTimer(timer, Says('c'));
    scheduler_.RemoveTimer(timer);
    // The handle still works after the last call, after a removal and from within the timer's own
    // call; the two seconds then run anew, so e follows d by two frames.
    scheduler_.ResetTimer(timer, Says('d', [&] { scheduler_.ResetTimer(timer, Says('e')); }));
    EXPECT_EQ(Frames(5), ".d..e..");
}

TEST_F(SchedulerTest, TimersThatStartEachOtherDoNotHoldTheFrame) {
    // A timer started by a timer fires in the same frame, but the one that this starts waits for
    // the next: two calls a frame, not an endless loop.
    Action again = Says('x', [&] { Once(0, again); });
    Once(0, again);
    EXPECT_EQ(Frames(2), "xx.xx.");
}

TEST(SchedulerLifeTest, AThreadMayPostBeforeTheSchedulerIsThereAndWhileTheEngineEnds) {
    // Declared before the engines, so it posts through all twenty runs and is stopped and joined
    // last.
    const std::jthread socket([](std::stop_token stop) {
        for (; !stop.stop_requested(); std::this_thread::sleep_for(std::chrono::microseconds(20)))
            SchedulerManager::PostTask([] {});
    });
    for (int run = 0; run < 20; ++run) {
        Engine engine{{.draw = false}};
        bool ran = false;
        std::jthread([&] { SchedulerManager::PostTask([&] { ran = true; }); }).join();
        engine.Step(0.1);
        EXPECT_TRUE(ran);
    }
}

} // namespace
} // namespace game

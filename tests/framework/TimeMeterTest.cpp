/*
 * Checks meters that call back once a period of their time unit, first ticked by hand, then
 * through the manager, which the frames of the engine drive. Callbacks write letters into heard_,
 * and Frame steps once and hands them over. The last test is about TimePointer, whose marks form a
 * stack that is popped into the log.
 */
#include "GameTest.h"
#include "framework/base/LogUtil.h"
#include "framework/time/TimeMeter.h"
#include "framework/time/TimePointer.h"

namespace game {
namespace {

using Tarnex::UtilityTools::TimeMeter;
using Tarnex::UtilityTools::TimeMeterMgr;
using enum Tarnex::eTimeUnitType;

class TimeMeterTest : public GameTest {
protected:
    Action Says(char letter) {
        return [this, letter] { heard_ += letter; };
    }
    std::string Frame(double seconds = 0.01) {
        engine_.Step(seconds);
        return std::exchange(heard_, {});
    }

    TimeMeterMgr& meters_ = TimeMeterMgr::Instance();
    std::string heard_;
};

TEST_F(TimeMeterTest, AMeterTakesOnePeriodPerTickOnceMoreThanThatHasPassed) {
    const struct {
        Tarnex::eTimeUnitType type;
        std::vector<float> ticks;
        const char* calls;
    } cases[] = {{S, {0.4f, 0.4f, 0.4f, 0.4f, 0.5f}, "...x..x"},
                 {S, {0.5f, 0.5f, 0.5f}, "...x"},
                 {S, {2.5f, 0, 0}, ".x.x."},
                 {HMS, {0.1f, 0.1f, 0.05f}, ".x.x."},
                 {MS, {0, 5}, ".x.x"},
                 {H, {2, 2}, ".."}};
    for (const auto& [type, ticks, calls] : cases) {
        TimeMeter meter(1, type, Says('x'));
        // The dot comes before the tick here, so an x belongs to the dot on its left. Exactly one
        // second is not enough for S, and 2.5 seconds give one call at once and another at the
        // next tick, even a tick of 0.
        for (const float tick : ticks) heard_ += '.', meter.Tick(tick);
        EXPECT_EQ(std::exchange(heard_, {}), calls);
    }
}

TEST_F(TimeMeterTest, MinutesAndSecondsCountLikeAClock) {
    TimeMeter meter(1, M, {});
    // The half second keeps the sums off the edge, as a period must be exceeded to count: after
    // second 61 the sum is 61.5, and both counters show 1.
    meter.Tick(0.5f);
    for (int second = 1; second <= 3601; ++second) {
        meter.Tick(1);
        ASSERT_EQ(meter.CounterS(), second % 60);
        ASSERT_EQ(meter.CounterM(), second / 60 % 60);
    }
}

TEST_F(TimeMeterTest, ACountDownFollowsTheTimeOfTheGameAndStopsItself) {
    engine_.SetTimeScale(2);
    int left = 3, id = 0;
    id = meters_.Startup(S, [&] {
        if (--left == 0) meters_.Stop(id);
    });
    // At double speed this is 2.8 seconds of the game, enough for two calls.
    player_.Wait(1.4);
    EXPECT_EQ(left, 1);
    player_.Wait(2);
    EXPECT_EQ(left, 0);
    EXPECT_FALSE(meters_.Enabled());

    EXPECT_EQ(meters_.Startup(MS, Says('a')), 2);
    EXPECT_EQ(Frame(), "a");
}

TEST_F(TimeMeterTest, StoppingAMeterTwiceLeavesTheOthersRunning) {
    const int id = meters_.Startup(MS, Says('a'));
    meters_.Startup(MS, Says('b'));
    const auto first = meters_.Meters().front();
    meters_.Stop(first), meters_.Stop(first), meters_.Stop(id), meters_.Stop(nullptr);
    // A stopped meter that is still held can be ticked, but it stays silent.
    first->Tick(1);
    EXPECT_EQ(Frame(), "b");

    meters_.Startup(S, Says('c'));
    meters_.Startup(MS, Says('d'));
    meters_.Stop(MS);
    EXPECT_EQ(Frame(1.5), "c");
}

TEST_F(TimeMeterTest, CallbacksStartAndStopMetersWithinTheFrame) {
    meters_.Startup(MS, [this] {
        meters_.Stop(1);
        meters_.Startup(MS, Says('c'));
    });
    meters_.Startup(MS, Says('b'));
    // The first meter, id 1, has stopped itself; b, next in line, is passed over in this frame,
    // while the new c is already called.
    EXPECT_EQ(Frame(), "c");
    EXPECT_EQ(Frame(), "bc");
}

TEST_F(TimeMeterTest, OnlyTheEndOfAPauseOfAllResumesAll) {
    meters_.Pause(meters_.Startup(MS, Says('a')));
    meters_.Startup(MS, Says('b'));
    // No pause of all came before, so the single pause of a stays in force; after the pair below,
    // a runs too.
    meters_.Resume();
    EXPECT_EQ(Frame(), "b");
    meters_.Pause();
    EXPECT_EQ(Frame(), "");
    meters_.Resume();
    EXPECT_EQ(Frame(), "ab");
}

using TimePointerTest = GameTest;

TEST_F(TimePointerTest, MarksComeBackNewestFirstAtTheLevelAskedFor) {
    // The name "{0}" must come out as it is, not be filled in as a placeholder of a format.
    for (const char* name : {"a", "{0}", "c", "d"}) TimePointer::Push(name);
    EXPECT_TRUE(TimePointer::PopInfo().starts_with("Pointer<d> Pass Time : "));
    TimePointer::Pop(2);
    EXPECT_TRUE(TakeLog().starts_with("warning: Pointer<c>"));
    LogUtil::Init();
    TimePointer::PopAll(3);
    EXPECT_TRUE(TakeLog().starts_with("error: Pointer<{0}>"));
    EXPECT_EQ(log_.Count(log::Level::Error), 2);

    TimePointer::PopAll(3), TimePointer::Pop(7), TimePointer::Pop(3);
    EXPECT_EQ(TakeLog(), "error: None Info\n");
}

} // namespace
} // namespace game

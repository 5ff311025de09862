/*
 * Checks day and week boundaries in local time, across both clock changes of 2026 and in zones far
 * apart, by switching the zone of the whole process and restoring it after each test.
 */
#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>

#include "server/Clock.h"

namespace server {
namespace {

class ClockTest : public testing::Test {
protected:
    void SetUp() override { SetZone("CET-1CEST,M3.5.0,M10.5.0/3"); }
    void TearDown() override { SetZone(before_.empty() ? nullptr : before_.c_str()); }

    static void SetZone(const char* zone) {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        tzset();
    }
    static std::int64_t At(int month, int day, int hour) {
        std::tm local{};
        local.tm_year = 126;
        local.tm_mon = month - 1;
        local.tm_mday = day;
        local.tm_hour = hour;
        // A negative value lets mktime work out whether summer time is in force, so callers give
        // plain wall-clock hours.
        local.tm_isdst = -1;
        return std::mktime(&local) * kSecond;
    }

private:
    const std::string before_ = std::getenv("TZ") ? std::getenv("TZ") : "";
};

TEST_F(ClockTest, DaysEndAtMidnightAlsoWhenTheClocksChange) {
    // The clocks change on 29 March and 25 October, so these days last 23 and 25 hours, and steps
    // of 24 hours would miss midnight.
    const auto spring = At(3, 28, 12), autumn = At(10, 24, 23);
    EXPECT_EQ(MidnightAfter(1, spring), At(3, 29, 0));
    EXPECT_EQ(MidnightAfter(2, spring), At(3, 30, 0));
    EXPECT_EQ(MidnightAfter(14, spring), At(4, 11, 0));
    EXPECT_EQ(MidnightAfter(2, autumn), At(10, 26, 0));
    EXPECT_EQ(StartOfDay(At(10, 25, 23)), At(10, 25, 0));
}

TEST_F(ClockTest, WeeksBeginOnMondayAllOverTheWorld) {
    // POSIX signs run backwards: NZDT-13 is 13 hours ahead of UTC, AoE12 is 12 behind.
    for (const auto* zone : {"CET-1CEST,M3.5.0,M10.5.0/3", "NZDT-13", "AoE12"}) {
        SetZone(zone);
        EXPECT_EQ(WeekOf(At(3, 23, 0)), WeekOf(At(3, 29, 23))) << zone;
        EXPECT_EQ(WeekOf(At(3, 30, 0)), WeekOf(At(3, 29, 23)) + 1) << zone;
    }
}

} // namespace
} // namespace server

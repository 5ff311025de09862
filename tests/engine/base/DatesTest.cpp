/*
 * Checks how moments in milliseconds since 1970 become local dates and text, and back again. The
 * time zone and the device time are settings that outlast a test, so the fixture resets both when
 * it goes.
 */
#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/base/Dates.h"

namespace engine {
namespace {

class DatesTest : public testing::Test {
protected:
    ~DatesTest() override {
        SetTimeZone({});
        SetDeviceTime({});
    }
};

TEST_F(DatesTest, PatternsAreFilledInLocalTime) {
    // In this notation the sign is reversed: CST-8 is eight hours ahead of UTC.
    SetTimeZone("CST-8");
    const std::int64_t afternoon = 1700000000123; // 2023-11-14 22:13:20 UTC
    EXPECT_EQ(DateText(afternoon, "yyyy-MM-dd HH:mm:ss"), "2023-11-15 06:13:20");
    // 18:13 local time, which hh counts as 06.
    EXPECT_EQ(DateText(afternoon + 12 * 3600000, "yyyy/MM/dd hh:mm"), "2023/11/15 06:13");
    EXPECT_EQ(DateText(afternoon - 6 * 3600000, "hh"), "12"); // midnight
    EXPECT_EQ(DateText(afternoon, "yyyyMMdd d年M"), "20231115 d年M");
}

TEST_F(DatesTest, MomentsAndDatesTurnIntoEachOther) {
    SetTimeZone("UTC");
    EXPECT_EQ(LocalDate(-1), (Date{1969, 12, 31, 23, 59, 59, 999}));
    // Moments before 1970 round down, so -1 belongs to the second before and -1000 is a full
    // second.
    EXPECT_EQ(LocalDate(-1000), (Date{1969, 12, 31, 23, 59, 59, 0}));
    EXPECT_EQ(LocalDate(INT64_MIN).millisecond, 192); // servers send anything
    // Days past the end of a month run on into the next.
    EXPECT_EQ(MomentOf({2024, 2, 30}), MomentOf({2024, 3, 1}));

    SetTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
    const std::int64_t summer = MomentOf({2024, 7, 1, 12});
    EXPECT_EQ(LocalDate(summer).hour, 12);
    EXPECT_EQ(summer - MomentOf({2024, 1, 1, 12}), (182 * 24 - 1) * 3600000LL); // an hour is lost in spring
}

TEST_F(DatesTest, DatesFollowTheDeviceToAnotherTimeZone) {
    SetTimeZone("UTC");
    EXPECT_EQ(LocalDate(0).hour, 0);
    // Set behind the back of SetTimeZone, so the zone must not be remembered from the call before.
    setenv("TZ", "JST-9", 1);
    EXPECT_EQ(LocalDate(0).hour, 9);
}

TEST_F(DatesTest, TheClockRunsUnlessATestStopsIt) {
    EXPECT_GT(DeviceTime(), 1700000000000);
    SetDeviceTime(5);
    EXPECT_EQ(DeviceTime(), 5);
    SetDeviceTime({});
    EXPECT_GT(DeviceTime(), 1700000000000);
}

} // namespace
} // namespace engine

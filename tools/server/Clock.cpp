/*
 * Tells the time, moved by timeAhead, and finds the days and weeks of the local calendar.
 */
#include "server/Clock.h"

#include <chrono>
#include <ctime>

namespace server {

namespace {

std::tm LocalTime(std::int64_t moment) {
    const std::time_t seconds = moment / kSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    return local;
}

} // namespace

std::int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + timeAhead;
}

std::int64_t MidnightAfter(int days, std::int64_t moment) {
    std::tm local = LocalTime(moment);
    // The day may run past its month: mktime turns January 32 into February 1.
    local.tm_mday += days;
    local.tm_hour = local.tm_min = local.tm_sec = 0;
    // Lets mktime find out whether summer time holds on the new day.
    local.tm_isdst = -1;
    return std::mktime(&local) * kSecond;
}

std::int64_t WeekOf(std::int64_t moment) {
    std::tm local = LocalTime(moment);
    const auto day = timegm(&local) * kSecond / kDay; // of the local date, whatever the time zone
    // Sunday, day 3, gives 6 / 7 = 0, and Monday, day 4, gives 1.
    return (day + 3) / 7;                             // 1970 began on a Thursday
}

} // namespace server

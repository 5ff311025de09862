#include "server/Clock.h"

#include <chrono>
#include <ctime>

namespace server {

std::int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + timeAhead;
}

std::int64_t MidnightAfter(int days, std::int64_t moment) {
    const std::time_t seconds = moment / kSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    local.tm_mday += days;
    local.tm_hour = local.tm_min = local.tm_sec = 0;
    local.tm_isdst = -1;
    return std::mktime(&local) * kSecond;
}

std::int64_t WeekOf(std::int64_t moment) {
    // 1970 began on a Thursday. Noon is on the same date in each time zone.
    return ((StartOfDay(moment) + 12 * kHour) / kDay + 3) / 7;
}

} // namespace server

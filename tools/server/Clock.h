#pragma once
#include <atomic>
#include <cstdint>

namespace server {

// All times are milliseconds. Moments count from 1970.
inline constexpr std::int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

/// How far the server is ahead of the real time. A test moves it, to see what the next days bring.
inline std::atomic<std::int64_t> timeAhead = 0;
std::int64_t Now();
/// The local midnight that ends so many days, the first of which is the day of that moment. Days are 23 or 25 hours
/// long when the clocks change, so adding kDay to a midnight can miss the next one.
std::int64_t MidnightAfter(int days, std::int64_t moment = Now());
/// The local midnight with which the day of that moment began.
inline std::int64_t StartOfDay(std::int64_t moment = Now()) { return MidnightAfter(0, moment); }
inline std::int64_t NextMidnight() { return MidnightAfter(1); }
/// The number of the week of that moment. Weeks begin on Monday.
std::int64_t WeekOf(std::int64_t moment = Now());
/// Returns the deadline that was set while it lies ahead, and else the next one.
inline std::int64_t KeepDeadline(std::int64_t deadline, std::int64_t next) {
    return deadline > Now() ? deadline : next;
}

} // namespace server

#pragma once
#include <cstdint>

namespace server {

// All times are milliseconds. Moments count from 1970.
inline constexpr std::int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

std::int64_t Now();
/// The local midnight with which the day of that moment began.
std::int64_t StartOfDay(std::int64_t moment = Now());
inline std::int64_t NextMidnight() { return StartOfDay(StartOfDay() + kDay + 2 * kHour); }

} // namespace server

#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Dates.h"
#include "engine/base/Format.h"
#include "framework/base/Port.h"

namespace game {

/// The time of the server, which the player's model keeps.
inline Port<std::int64_t()> serverTime;
/// The text of a localisation key with values in its places.
inline Port<std::string(std::string_view key, std::span<const FormatValue> values)> formatLocalText;

/// Moments are milliseconds since 1970 in UTC, spans are milliseconds. Dates are those of the device's time zone.
namespace MiscUtil {

inline constexpr std::string_view TIME_FORMAT1 = "yyyy-MM-dd", TIME_FORMAT2 = "yyyy-MM-dd hh:mm",
                                  TIME_FORMAT3 = "hh:mm:ss", TIME_FORMAT4 = "yyyy/MM/dd/hh:mm",
                                  TIME_FORMAT5 = "yyyy/MM/dd", TIME_FORMAT6 = "yyyyMM", TIME_FORMAT7 = "yyyyMMdd";
inline constexpr std::int64_t MILLIS_PER_SECOND = 1000, MILLIS_PER_MINUTE = 60000, MILLIS_PER_HOUR = 3600000,
                              MILLIS_PER_DAY = 86400000;

// --- Moments ---------------------------------------------------------------------------------------------------------

/// Now, by the server; the clock of the device is the player's to set.
inline std::int64_t CurrentTimestap() { return serverTime(); }
/// Returns the span from now to a moment, which is below 0 when the moment is past. Moments of the server may be any
/// number, and a plain subtraction could overflow.
std::int64_t TimeUntil(std::int64_t moment);
inline std::int64_t GetTimestamp(const Date& date) { return MomentOf(date); }
inline Date TimestampToUnixDateTime(std::int64_t moment) { return LocalDate(moment); }
/// Midnight before the first day of its month.
std::int64_t GetMonthStart(std::int64_t moment);
/// See DateText. No pattern has a mark for the half of the day, so "hh" counts to 23 here as well.
std::string TimestampToString(std::int64_t moment, std::string_view format);
/// The time alone while less than a day has passed since, else with the date.
std::string TimeToDate(std::int64_t now, std::int64_t moment);

/// Days since 1970 in UTC, the same for players everywhere.
inline std::int64_t GetDay(std::int64_t moment) { return moment / MILLIS_PER_DAY; }
inline std::int64_t GetDaysBetween(std::int64_t from, std::int64_t to) { return GetDay(to) - GetDay(from); }
/// Compares two moments by the calendar of the device.
bool SameDay(std::int64_t a, std::int64_t b);

// --- Spans -----------------------------------------------------------------------------------------------------------

struct TimeParts {
    std::int64_t days = 0;
    int hours = 0, minutes = 0, seconds = 0;
    bool operator==(const TimeParts&) const = default;
};
/// Splits a span of time. A span that is over gives 0 for all parts.
TimeParts TimeLeft(std::int64_t span);
/// Puts a "0" before a single digit.
std::string buildTimeString(std::int64_t number);

/// Layout 1 is "02:03:04", without the days. The others are texts of the localisation: 2 days and hours, 3 hours and
/// minutes, 4 days, 5 and 7 minutes and seconds, 6 days, hours and minutes. Any other is empty.
std::string TimeLeftToString(std::int64_t span, int layout);
/// Tells how long ago something was: in days, or hours, or minutes and seconds.
std::string TimeToString(std::int64_t span);
/// Tells how long ago something was: in days, or hours and minutes, or minutes.
std::string TimeToString1(std::int64_t span);
/// Tells how long it is until something, in the largest unit.
std::string TimeToString2(std::int64_t span);
/// A count-down to the moment, in the layout that suits what is left.
std::string timeLeft(std::int64_t moment);
/// Does the same, but gives only the days while there are any.
std::string timeLeft2(std::int64_t moment);

} // namespace MiscUtil
} // namespace game

/*
 * Works out how far moments lie apart and words the result for the player. A count-down goes from
 * TimeUntil, which asks the server's time, through CountDown, which picks a layout by size, to
 * TimeLeftToString, which splits the span with TimeLeft and fills in a localised text. Differences
 * between moments pass through SpanBetween, which cannot overflow.
 */
#include "framework/util/TimeTexts.h"

#include "framework/util/StringUtil.h"

namespace game::MiscUtil {
namespace {

template <class... Values>
std::string Local(std::string_view key, const Values&... values) {
    // The array lives only until this call ends, and the port gets a mere view of it.
    return formatLocalText(key, std::array{FormatValue(values)...});
}

std::int64_t SpanBetween(std::int64_t from, std::int64_t to) {
    // With both ends held within half the range, their difference is at most twice that half and
    // still fits.
    constexpr std::int64_t kFar = std::numeric_limits<std::int64_t>::max() / 2;
    return std::clamp(to, -kFar, kFar) - std::clamp(from, -kFar, kFar);
}

std::string CountDown(std::int64_t moment, int layoutForDays) {
    const auto span = TimeUntil(moment);
    // Layouts 3 and 5 leave out the larger units, so they are used only when those are 0: 90
    // minutes get layout 3, "01" and "30". A past moment gets layout 5 with zeros.
    return TimeLeftToString(span, span >= MILLIS_PER_DAY ? layoutForDays : span >= MILLIS_PER_HOUR ? 3 : 5);
}

} // namespace

std::int64_t TimeUntil(std::int64_t moment) { return SpanBetween(CurrentTimestap(), moment); }

std::int64_t GetMonthStart(std::int64_t moment) {
    const Date date = LocalDate(moment);
    // Only the year and month are handed on; the other fields keep the defaults of Date.
    return MomentOf({.year = date.year, .month = date.month});
}

std::string TimestampToString(std::int64_t moment, std::string_view format) {
    return DateText(moment, Replaced(format, "hh", "HH"));
}

std::string TimeToDate(std::int64_t now, std::int64_t moment) {
    // This measures 24 hours, not calendar days: 23 hours ago shows the time alone even if that
    // was yesterday. A moment after `now` gives a negative span and shows the time alone too.
    return DateText(moment, SpanBetween(moment, now) < MILLIS_PER_DAY ? "HH:mm:ss" : "yyyy/MM/dd HH:mm:ss");
}

bool SameDay(std::int64_t a, std::int64_t b) {
    const Date first = LocalDate(a), second = LocalDate(b);
    return first.year == second.year && first.month == second.month && first.day == second.day;
}

TimeParts TimeLeft(std::int64_t span) {
    if (span < 0) return {};
    // Each unit is counted in full and then reduced by the next larger one: 93784000 ms are 26
    // hours, so 1 day and 2 hours, then 3 minutes and 4 seconds. The remainder is taken before the
    // cast, so it fits an int. Milliseconds left over are dropped.
    return {span / MILLIS_PER_DAY, static_cast<int>(span / MILLIS_PER_HOUR % 24),
            static_cast<int>(span / MILLIS_PER_MINUTE % 60), static_cast<int>(span / MILLIS_PER_SECOND % 60)};
}

std::string buildTimeString(std::int64_t number) { return fmt::format("{:02}", number); }

std::string TimeLeftToString(std::int64_t span, int layout) {
    const TimeParts left = TimeLeft(span);
    // Days go into the texts without padding, the other parts with two digits.
    const auto hours = buildTimeString(left.hours), minutes = buildTimeString(left.minutes),
               seconds = buildTimeString(left.seconds);
    switch (layout) {
        case 1:
            return fmt::format("{}:{}:{}", hours, minutes, seconds);
        case 2:
            return Local("UI_TIME_DAY_HOUR", left.days, hours);
        case 3:
            return Local("UI_TIME_HOUR_MINIUTES", hours, minutes);
        case 4:
            return Local("UI_TIME_DAY", left.days);
        case 5:
        case 7:
            return Local("UI_TIME_MINUTES_SECOND", minutes, seconds);
        case 6:
            return Local("UI_TIME_DAY_HOUR_MINUES", left.days, hours, minutes);
        default:
            return {};
    }
}

std::string TimeToString(std::int64_t span) {
    const auto [days, hours, minutes, seconds] = TimeLeft(span);
    // The largest unit must be tested first: 25 hours have days 1 and hours 1 and would otherwise
    // pass for one hour. Unlike in TimeLeftToString, the numbers are not padded.
    if (days > 0) return Local("UI_TIME_Before_DAY", days);
    if (hours > 0) return Local("ui_Time_Before_Hour", hours);
    return Local("UI_TIME_Before_Miniutes_seconds", minutes, seconds);
}

std::string TimeToString1(std::int64_t span) {
    const auto [days, hours, minutes, seconds] = TimeLeft(span);
    if (days > 0) return Local("UI_TIME_Before_DAY", days);
    if (hours > 0) return Local("UI_TIME_Before_Hour_Miniutes", hours, minutes);
    return Local("UI_TIME_Before_Miniutes", minutes);
}

std::string TimeToString2(std::int64_t span) {
    const auto [days, hours, minutes, seconds] = TimeLeft(span);
    if (days > 0) return Local("UI_TIME_DAY_LATER", days);
    if (hours > 0) return Local("UI_TIME_HOUR_LATER", hours);
    if (minutes > 0) return Local("UI_TIME_MIN_LATER", minutes);
    // Also the text for a span that is over or shorter than a second, with 0.
    return Local("UI_TIME_SECOND_LATER", seconds);
}

std::string timeLeft(std::int64_t moment) { return CountDown(moment, 6); }

std::string timeLeft2(std::int64_t moment) { return CountDown(moment, 4); }

} // namespace game::MiscUtil

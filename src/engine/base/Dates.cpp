/*
 * Reads the clock, which can be stopped, and converts between moments and local dates with the C
 * library. DateText builds on LocalDate, and the conversions follow the TZ variable that
 * SetTimeZone changes. The stopped time is an atomic of this code, but the time zone is state of
 * the whole process.
 */
#include "engine/base/Dates.h"

#include <atomic>
#include <chrono>
#include <fmt/format.h>
#include <stdlib.h>
#include <time.h>

namespace engine {
namespace {

// Marks a running clock, so this one value can't serve as a moment to stop at.
constexpr std::int64_t kRunning = INT64_MIN;
std::atomic<std::int64_t> stoppedAt = kRunning;

} // namespace

std::int64_t DeviceTime() {
    const std::int64_t stopped = stoppedAt;
    if (stopped != kRunning) return stopped;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

void SetDeviceTime(std::optional<std::int64_t> moment) { stoppedAt = moment.value_or(kRunning); }

Date LocalDate(std::int64_t moment) {
    // Before 1970 the rest is negative, and belongs to the second before.
    const auto rest = static_cast<int>(moment % 1000);
    // Moment -1 leaves a rest of -1, which gives second -1 and millisecond 999.
    const time_t seconds = moment / 1000 - (rest < 0);
    const int millisecond = rest < 0 ? rest + 1000 : rest;
    tm parts{};
    tzset(); // localtime_r needn't notice that the device has another time zone now
    localtime_r(&seconds, &parts);
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour,
            parts.tm_min,         parts.tm_sec,     millisecond};
}

std::int64_t MomentOf(const Date& local) {
    tm parts{};
    parts.tm_year = local.year - 1900;
    parts.tm_mon = local.month - 1;
    parts.tm_mday = local.day;
    parts.tm_hour = local.hour;
    parts.tm_min = local.minute;
    parts.tm_sec = local.second;
    // Leaves it to mktime to find out whether summer time holds at that date.
    parts.tm_isdst = -1;
    return std::int64_t{mktime(&parts)} * 1000 + local.millisecond;
}

std::string DateText(std::int64_t moment, std::string_view pattern) {
    const Date date = LocalDate(moment);
    // The 12-hour clock has no 0: hour 0 gives 11 % 12 + 1 = 12, and hour 13 gives 24 % 12 + 1 =
    // 1.
    const struct {
        std::string_view mark;
        int value;
    } marks[]{{"yyyy", date.year}, {"MM", date.month},  {"dd", date.day},
              {"HH", date.hour},   {"mm", date.minute}, {"hh", (date.hour + 11) % 12 + 1},
              {"ss", date.second}};
    std::string text;
    while (!pattern.empty()) {
        size_t taken = 0;
        for (const auto& [mark, value] : marks) {
            if (!pattern.starts_with(mark)) continue;
            // Pads with zeros to the length of the mark: month 3 for "MM" gives "03".
            text += fmt::format("{:0{}}", value, mark.size());
            taken = mark.size();
            break;
        }
        if (!taken) text += pattern[0];
        pattern.remove_prefix(std::max<size_t>(taken, 1));
    }
    return text;
}

void SetTimeZone(std::optional<std::string> zone) {
    // Read once, in the first call, before setenv below replaces it. It is a copy, since the text
    // from getenv may not outlast that.
    static const std::optional<std::string> own = [] {
        const char* set = getenv("TZ");
        return set ? std::optional<std::string>(set) : std::nullopt;
    }();
    if (!zone) zone = own;
    if (zone) {
        setenv("TZ", zone->c_str(), 1);
    } else {
        unsetenv("TZ");
    }
    tzset();
}

} // namespace engine

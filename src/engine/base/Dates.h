#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// The clock and the time zone of the device. Moments are milliseconds since 1970 in UTC.
namespace engine {

std::int64_t DeviceTime();
/// Stops the clock at this moment, for tests; none lets it run again. Callable from any thread.
void SetDeviceTime(std::optional<std::int64_t> moment);

/// A moment as the clock on the wall shows it.
struct Date {
    int year = 1970, month = 1, day = 1;
    int hour = 0, minute = 0, second = 0, millisecond = 0;
    bool operator==(const Date&) const = default;
};

Date LocalDate(std::int64_t moment);
/// Fields beyond their range count on: day 32 of a month lies in the next one.
std::int64_t MomentOf(const Date& local);

/// Replaces yyyy MM dd HH (00 to 23) hh (01 to 12) mm ss, and keeps everything else: "yyyy-MM-dd HH:mm".
std::string DateText(std::int64_t moment, std::string_view pattern);

/// Moves the device to another zone, for tests: "UTC", "Asia/Shanghai", or rules like "CET-1CEST,M3.5.0,M10.5.0/3".
/// Without a zone it returns to that of the device. Only the main thread may call it, and no other one may ask for
/// dates meanwhile.
void SetTimeZone(std::optional<std::string> zone);

} // namespace engine

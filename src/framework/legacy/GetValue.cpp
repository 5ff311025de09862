/*
 * Reads booleans and dates for GetValue and sorts out why a number could not be read. An empty
 * result stands for a text of the wrong form; an exception is kept for a number that doesn't fit.
 */
#include "framework/legacy/GetValue.h"

#include <chrono>

#include "engine/base/Log.h"

namespace game::MiscUtil {

void LogWarning(std::string_view text, const std::type_info& type) {
    log::Warning("数据 '{}' 格式转换异常，其类型应为 '{}'", text, PlainName(type));
}

std::optional<bool> values::ReadBool(std::string_view text) {
    if (EqualIgnoringCase(Trimmed(text), "true")) return true;
    if (EqualIgnoringCase(Trimmed(text), "false")) return false;
    return {};
}

std::optional<Date> values::ReadDate(std::string_view text) {
    const auto parts = Split(Trimmed(text), "-/ T:");
    // "2024-03-09" gives 3 parts, with "15:04" 5 and with seconds 6. Parts not given stay 0.
    if (parts.size() != 3 && parts.size() != 5 && parts.size() != 6) return {};
    std::array<int, 6> numbers{};
    for (size_t i = 0; i < parts.size(); ++i) {
        const auto number = ParseNumber<std::int16_t>(parts[i]);
        if (!number) return {};
        numbers[i] = *number;
    }
    const auto [year, month, day, hour, minute, second] = numbers;
    // The bounds come first because std::chrono keeps month and day in a byte, where 257 could
    // wrap to 1.
    const bool isDay = month <= 12 && day <= 31 && (std::chrono::year(year) / month / day).ok();
    if (!isDay || hour > 23 || minute > 59 || second > 59) return {};
    return Date{year, month, day, hour, minute, second};
}

void values::RefuseIfNumber(std::string_view text, bool whole) {
    // For a whole type "1.5" has the wrong form and only earns the warning.
    if (whole && text.find_first_of(".,eE") != text.npos) return;
    if (ParseNumber<double>(text)) throw std::out_of_range(fmt::format("{} is out of range", text));
}

} // namespace game::MiscUtil

#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "framework/Namespace.h"

namespace game {

/// Lines that are written on players' devices too.
namespace LogUtil {

/// Makes the log keep errors only, from now on.
void Init();

/// An error line, exactly as given.
inline void Log(std::string_view text) { log::Write(log::Level::Error, text); }
/// An error line with values in the places of {0}, {1} and so on.
template <class... Values>
void LogFormat(std::string_view format, const Values&... values) {
    Log(Format(format, values...));
}
/// Addresses pass through here on their way into the log.
inline std::string CheckLogIp(std::string_view address) { return std::string(address); }

} // namespace LogUtil

/// Lines for developers.
namespace DLog {

/// The values with ", " between them.
std::string Write(std::initializer_list<FormatValue> values);

/// Writes all values into one line. Whatever the name of the function says, the line is only information, which
/// LogUtil::Init drops.
template <class... Values>
void LogError(const Values&... values) {
    log::Write(log::Level::Info, Write({FormatValue(values)...}));
}
/// These two write nothing.
void Log(const auto&...) {}
void LogWarning(const auto&...) {}

} // namespace DLog
} // namespace game

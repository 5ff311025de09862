/*
 * Limits the log to errors until the engine ends, and joins lists of values into one line.
 */
#include "framework/base/LogUtil.h"

#include "engine/Engine.h"

namespace game {

void LogUtil::Init() {
    log::SetLowestLevel(log::Level::Error);
    Engine::AtEnd([] { log::SetLowestLevel(log::Level::Info); });
}

std::string DLog::Write(std::initializer_list<FormatValue> values) {
    std::string line;
    for (const auto& value : values) {
        // Compares addresses, so a later value equal to the first still gets its comma.
        if (&value != values.begin()) line += ", ";
        value.AppendTo(line, {});
    }
    return line;
}

} // namespace game

#pragma once
#include <cstdint>

#include "framework/util/StringUtil.h"

namespace game {

/// Whether a cell RankRange, "1" or "4;10", holds the place. Places count from 1.
inline bool RankRangeHolds(const std::string& range, std::int64_t place) {
    const auto ends = StringUtil::ToIntArray(range, ';');
    return (ends.size() == 1 || ends.size() == 2) && ends.front() <= place && place <= ends.back();
}

} // namespace game

#pragma once
#include <span>
#include <string>

namespace game::HandBookHelper {

/// Tells the player what unlocks a record or a voice. `conditions` are the names of the condition types and `params`
/// their parameters, as the two cells of a row give them when split at ";". An id without a row is shown as it is.
std::string GetConditionDisplay(std::span<const std::string> conditions, std::span<const std::string> params);

} // namespace game::HandBookHelper

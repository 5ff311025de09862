#pragma once
#include <optional>
#include <string_view>

#include "tables/Descriptions.h"
#include "tables/core/Cell.h"

/// Judges the conditions that the client tests by itself, such as those of handbook records, dates and chat topics.
/// Whether a feature is open is not among them: the server decides that, and ModelManager knows it.
namespace game::ConditionCheckManager {

/// Reads numbers with commas between them, such as "2,105,6". A malformed text is logged and gives none.
std::optional<ICondition> Parse(pb::ConditionType type, std::string_view param);

/// A condition with too few numbers does not hold. A type that only the server can judge is logged and counts as met.
bool Check(const ICondition& condition);

/// Whether all hold, given as the names of their types and a text of numbers for each. Names beyond the last text are
/// not looked at. Empty lists give false.
bool CheckCondition(const Strings& condition, const Strings& param);

} // namespace game::ConditionCheckManager

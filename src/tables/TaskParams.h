#pragma once
#include "tables/core/CellText.h"

namespace game {

/// The parameters of the condition of a task: "1;2;30", or "1,2,30" in a text that has no ";". A Cell<TaskParams, ','>
/// is cut at commas only.
struct TaskParams {
    Strings all;
    /// The last of them: the count to reach.
    int target = 0;
};
void ReadCell(const CellText& cell, TaskParams& params);

namespace ConditionCSVHelper {

/// A count as the player sees it: recharges are counted in hundredths, and shown in whole units.
int Progress(std::string_view conditionType, int progress);

} // namespace ConditionCSVHelper
} // namespace game

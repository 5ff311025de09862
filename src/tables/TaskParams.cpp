/*
 * Cuts the text of a task condition into parameters, reads the last one as the count to reach, and
 * scales that count for display.
 */
#include "tables/TaskParams.h"

#include "framework/util/MiscUtil.h"

namespace game {

void ReadCell(const CellText& cell, TaskParams& params) {
    // A text without the cell's own separator is cut at commas instead, so one number alone stays
    // a single part.
    const char separator = cell.text.find(cell.Separator()) == cell.text.npos ? ',' : cell.Separator();
    params.all = MiscUtil::ToArray(cell.text, std::string(1, separator));
    ReadCell(cell.Inner(params.all.empty() ? std::string_view() : params.all.back()), params.target);
}

int ConditionCSVHelper::Progress(std::string_view conditionType, int progress) {
    const bool isRecharge = conditionType == "CUMULATIVE_RECHARGE_HISTORY" ||
                            conditionType == "ONE_RECHARGE_MAX_HISTORY" || conditionType == "CUMULATIVE_RECHARGE";
    // Whole division drops the rest: 650 is shown as 6.
    return isRecharge ? progress / 100 : progress;
}

} // namespace game

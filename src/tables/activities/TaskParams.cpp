/*
 * Splits a task condition into parameters with the count to reach at the end, and converts
 * recharge counts for display.
 */
#include "tables/activities/TaskParams.h"

#include "framework/util/MiscUtil.h"

namespace game {

void ReadCell(const CellText& cell, TaskParams& params) {
    // A single ';' turns commas into plain text: "1,2;30" gives "1,2" and "30".
    params.all = MiscUtil::ToArray(cell.text, cell.text.find(';') == cell.text.npos ? "," : ";");
    // With no parts at all, the target is read from an empty text.
    ReadCell(cell.Inner(params.all.empty() ? std::string_view() : params.all.back()), params.target);
}

int ConditionCSVHelper::Progress(std::string_view conditionType, int progress) {
    const bool isRecharge = conditionType == "CUMULATIVE_RECHARGE_HISTORY" ||
                            conditionType == "ONE_RECHARGE_MAX_HISTORY" || conditionType == "CUMULATIVE_RECHARGE";
    return isRecharge ? progress / 100 : progress;
}

} // namespace game

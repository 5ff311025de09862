#pragma once
#include "activities/model/ActivityTaskInfo.h"
#include "shop/widgets/TaskRow.h"

namespace game {

/// Returns how the row of a task shows this state.
inline TaskRow::State RowStateOf(ActivityTaskState state) {
    return state == ActivityTaskState::Collected     ? TaskRow::State::Claimed
           : state == ActivityTaskState::Collectable ? TaskRow::State::Complete
                                                     : TaskRow::State::Doing;
}

} // namespace game

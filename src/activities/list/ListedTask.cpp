/*
 * Joins the tasks that a manager holds for an activity with their rows in a table, so that a list
 * can be drawn from one value per task. The two listings differ in the manager asked and in the
 * table read. Claiming sends a request and leaves the listed values as they are.
 */
#include "activities/list/ListedTask.h"

#include "activities/model/ActivityGrowManager.h"
#include "activities/model/ActivityTaskManager.h"
#include "activities/model/ListDispatchers.h"
#include "common/model/Guards.h"

namespace game {
namespace {

template <class Table>
std::vector<ListedTask> WithTheirRows(const auto* holder) {
    std::vector<ListedTask> listed;
    if (!holder) return listed;
    // A task whose id has no row is left out, so the result can be shorter than what the holder
    // has.
    for (const auto& task : SortedForDisplay(holder->Tasks))
        if (const auto* row = Table::Instance().getInfoByID(task.TaskId))
            listed.push_back({task, row->Name, row->Progress(), row->Award(), row->JumpTo});
    return listed;
}

} // namespace

std::vector<ListedTask> ListedActivityTasks(int activityId) {
    return WithTheirRows<ActivityTaskCSVData>(ActivityTaskManager::Instance().GetActivityTaskList(activityId));
}

std::vector<ListedTask> ListedFundTasks(int activityId) {
    return WithTheirRows<ActivityGrowTaskCSVData>(ActivityGrowManager::Instance().GetGrow(activityId));
}

void ClaimListedTask(const ListedTask& task) {
    if (Guards::RoomFor(task.award)) ActivityTaskDispatcher::Instance().SendReceiveActivityTaskReward(task.TaskId);
}

} // namespace game

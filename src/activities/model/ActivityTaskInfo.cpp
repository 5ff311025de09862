/*
 * Orders tasks for display by the rank of their state and then by id, and tells whether one waits
 * to be collected. Neither function changes the caller's tasks.
 */
#include "activities/model/ActivityTaskInfo.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

int DisplayRank(ActivityTaskState state) {
    switch (state) {
        case ActivityTaskState::Collectable:
            return 1;
        case ActivityTaskState::InProgress:
            return 2;
        case ActivityTaskState::Collected:
            return 3;
    }
    // Reached only by a number outside the enum, which the cast from a message lets through. Such
    // a task sorts first.
    return 0;
}

} // namespace

std::vector<ActivityTaskInfo> SortedForDisplay(std::vector<ActivityTaskInfo> tasks) {
    std::ranges::stable_sort(tasks, {},
                             [](const auto& task) { return std::pair(DisplayRank(task.Status), task.TaskId); });
    return tasks;
}

bool AnyCollectable(std::span<const ActivityTaskInfo> tasks) {
    return std::ranges::find(tasks, ActivityTaskState::Collectable, &ActivityTaskInfo::Status) != tasks.end();
}

} // namespace game

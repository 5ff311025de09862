#pragma once
#include <span>
#include <vector>

namespace game {

/// How far a task is. The messages of task activities and of growth funds have these numbers under different names.
enum class ActivityTaskState { InProgress = 1, Collectable, Collected };

/// A task of a task activity or of a growth fund.
struct ActivityTaskInfo {
    int TaskId{};
    ActivityTaskState Status{};
    int Progress{}; // as it is shown, to be held against the Progress() of the row
};

/// Sorts tasks as all lists show them: first what can be collected, then what is in progress, then what is collected,
/// and each group by rising id.
std::vector<ActivityTaskInfo> SortedForDisplay(std::vector<ActivityTaskInfo> tasks);
bool AnyCollectable(std::span<const ActivityTaskInfo> tasks);

} // namespace game

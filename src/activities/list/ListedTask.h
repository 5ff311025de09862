#pragma once
#include "activities/model/ActivityTaskInfo.h"
#include "tables/rewards/Resource.h"

namespace game {

/// A task of a task activity or of a growth fund, with what its row in the table says.
struct ListedTask : ActivityTaskInfo {
    std::string name;
    int target{};
    std::optional<Resource> award;
    /// The row of the table Source that the button "Go" leads to.
    int source{};
};

/// Returns the tasks of a task activity and those of a fund, in the order of a list. The result is empty when the
/// server has sent none.
std::vector<ListedTask> ListedActivityTasks(int activityId);
std::vector<ListedTask> ListedFundTasks(int activityId);
/// Asks for the reward of a task of a task activity, if there is room for it.
void ClaimListedTask(const ListedTask& task);

} // namespace game

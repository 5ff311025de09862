#pragma once
#include "activities/model/ActivityTaskManager.h"
#include "shop/widgets/TaskProgress.h"
#include "shop/widgets/TaskRow.h"
#include "shop/widgets/TierChest.h"
#include "ui/kit/RowList.h"

namespace game {

/// The tab of one kind of tasks.
class Com_ActivityTaskTypeBtn final : public UIBase {
public:
    void Refresh(ActivityTaskType1 kind, bool selected, bool redPoint);

private:
    View<Node> Img_bg{this, "Img_bg"}, Img_taskRp{this, "Img_taskRp"};
    View<Text> Txt_Val{this, "Txt_Val"}, Txt_Unselected{this, "Txt_Unselected"};
};

/// The row of a task, or of the reward for a number of tasks.
class Com_ActivityTask final : public TaskRow {
public:
    void Refresh(const ActivityTaskInfo& task);
    /// Shows the reward for a number of tasks. Its claim button is there before the number is reached, too; the server
    /// then refuses.
    void RefreshCount(const ActivityTaskManager::CountReward& reward);

private:
    void ShowProgress(int progress, int target, bool reached);

    View<Text> Txt_TaskDesc{this, "Txt_TaskDesc"}, Txt_Progress{this, "Txt_Progress"};
    View<Node> Tran_NoReceive{this, "Tran_NoReceive"};
};

/// The chest for a number of achievements.
class Com_ActiveGift final : public TierChest {
public:
    void Refresh(const ActivityTaskManager::CountReward* tier);
};

/// The tasks of an event map, with a tab for each kind. Above the list is what a number of them wins.
class Page_ActivityTask_1 final : public UIBase {
public:
    void InitData(int activityId) { activityId_ = activityId; }

private:
    using Tier = const ActivityTaskManager::CountReward*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    /// Tells whether a task or a count reward of this kind can be collected.
    bool HasReward(ActivityTaskType1 kind) const;
    void SelectTab(ActivityTaskType1 kind);
    void RefreshCountRow();
    /// Shows the count of achievements and the chests, with their bubbles closed.
    void RefreshTiers();
    void OnTierTapped(Tier tier, int index);

    Strip<Com_ActivityTaskTypeBtn> tabs_{this, "Tran_BtnList"};
    /// Each keeps its place, also until the next visit.
    RowList<Com_ActivityTask, ActivityTaskInfo> branchTasks_{this, "Tran_ListViewNode", {.cell = {1500, 200}}};
    RowList<Com_ActivityTask, ActivityTaskInfo> achievements_{this, "Tran_TaskList", {.cell = {1500, 200}}};
    View<Com_ActivityTask> countRow_{this, "Tran_OneActivityTask"};
    Strip<TaskProgress> segments_{this, "Tran_ProgressGroup"};
    Strip<Com_ActiveGift> tiers_{this, "Tran_ActiveReward"};
    View<Node> Tran_BranchTask{this, "Tran_BranchTask"}, Tran_AchievementTask{this, "Tran_AchievementTask"};
    View<Text> Txt_Active{this, "Txt_Active"};

    int activityId_ = 0;
    ActivityTaskType1 selectTab_ = ActivityTaskType1::Brance;
};

} // namespace game

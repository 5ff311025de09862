// The panels that show each task by its first reward: as cards, or as milestones along a bar.

#include "activities/list/AbsActivityListUIBase.h"
#include "activities/list/ListedTask.h"
#include "activities/model/ActivityTaskManager.h"
#include "common/Open.h"
#include "common/widgets/Com_Item.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

// A task whose reward has no first item hides the icon, and the icon is then not refreshed. A
// later task with an item makes it visible again, which matters because rows are reused.
void ShowFirstReward(Com_Item& icon, const ListedTask& task, const ItemLook& look = {}) {
    const auto item = FirstItem(task.award);
    icon.Active(item.has_value());
    if (item) icon.Refresh(*item, look);
}

void ExplainFirstReward(const ListedTask& task) {
    if (const auto item = FirstItem(task.award)) OpenItemTip(*item);
}

} // namespace

/// The card of a task.
class Com_ActivitMissionTask final : public UIBase {
public:
    void Refresh(const ListedTask& task) {
        Txt_Name->SetText(task.name);
        ShowFirstReward(*icon_, task, {.marks = false});
        // This follows the refresh of the icon because the number is read back from the item it
        // shows: 5 gives "x5".
        icon_->ShowCount(fmt::format("x{}", icon_->Shown().Num));
        // Each button belongs to one state, so at most one of the three is visible, and a status
        // outside these three hides them all.
        Btn_Claim->SetActive(task.Status == ActivityTaskState::Collectable);
        Btn_Received->SetActive(task.Status == ActivityTaskState::Collected);
        Btn_Go->SetActive(task.Status == ActivityTaskState::InProgress);
    }

    // These are public because the page ties its tap handlers to them through pointers to members.
    View<Node> Img_Item{this, "Tran_Item"}, Btn_Go{this, "Btn_Go"}, Btn_Claim{this, "Btn_Claim"},
        Btn_Received{this, "Btn_Received"};

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Com_Item> icon_{this, "Icon"};
};
ENGINE_COMPONENT(Com_ActivitMissionTask);

// Shows the tasks as a horizontal row of cards. The order is that of the common task listing,
// unlike the milestones below, which follow the table.
class Com_ActivityTaskMissionPage final : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_TASK; }
    // A repaint also brings the list back to its start, so the player's place in it is not kept.
    void Repaint() override { tasks_.Show(ListedActivityTasks(Subject()), Scroll::ToStart); }

private:
    void OnCreate() override {
        using Tile = Com_ActivitMissionTask;
        tasks_.Bind(&Tile::Refresh);
        // A tap on the item explains the reward in any state of the task, while the buttons act by
        // state.
        tasks_.OnTap(&Tile::Img_Item, ExplainFirstReward);
        tasks_.OnTap(&Tile::Btn_Claim, ClaimListedTask);
        tasks_.OnTap(&Tile::Btn_Go, [](const ListedTask& task) { GoToSource(task.source); });
        tasks_.OnTap(&Tile::Btn_Received, [](const ListedTask&) { Toast("SEVEN_DAY_STATUS_RECEIVED"); });
    }

    RowList<Com_ActivitMissionTask, ListedTask> tasks_{this, "Tran_TaskList", {.cell = {400, 520}, .horizontal = true}};
};
ENGINE_COMPONENT(Com_ActivityTaskMissionPage);

/// A milestone.
class Com_ActivityTaskExtractReward final : public UIBase {
public:
    void Refresh(const ListedTask& task) {
        ShowFirstReward(*icon_, task);
        icon_->Select(task.Status == ActivityTaskState::Collectable);
        CanRecivedBg->SetActive(task.Status == ActivityTaskState::Collectable);
        Received->SetActive(task.Status == ActivityTaskState::Collected);
        // The number is the progress that the milestone asks for, not the amount of the reward.
        Num->SetText(std::to_string(task.target));
    }

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Node> CanRecivedBg{this, "CanRecivedBg"}, Received{this, "Received"};
    View<Text> Num{this, "Num"};
};
ENGINE_COMPONENT(Com_ActivityTaskExtractReward);

/// The milestones stand in the order of the table, whatever their state.
class Com_ActivityTaskExtractPage final : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_TASK; }

    void Repaint() override {
        const auto& table = ActivityTaskCSVData::Instance();
        const auto held = ListedActivityTasks(Subject());
        std::vector<ListedTask> milestones;
        // The listing comes sorted for display, so walking the rows restores the order of the
        // table. Rows without a held task are skipped: for rows 1, 2, 3 and held tasks 3, 1 the
        // milestones are 1, 3.
        for (const auto* row : table.GetActivityConfs(Subject()))
            if (const auto task = std::ranges::find(held, row->ID, &ListedTask::TaskId); task != held.end())
                milestones.push_back(*task);
        slots_.Show(milestones, &Com_ActivityTaskExtractReward::Refresh, [](const ListedTask& task) {
            // A milestone that is still out of reach or already collected shows its item instead
            // of sending a claim.
            task.Status == ActivityTaskState::Collectable ? ClaimListedTask(task) : ExplainFirstReward(task);
        });

        const auto* list = ActivityTaskManager::Instance().GetActivityTaskList(Subject());
        // The total comes from the table and not from the held tasks, so it is known even without
        // a list, when the progress counts as 0. The bar and the label share both numbers: 30 of
        // 120 reads "30/120".
        const int current = list ? list->GetMaxProgress() : 0, total = table.MaxProgressAcitivtyTask(Subject());
        Sli_Progress->SetValue(MiscUtil::Share(current, total));
        Txt_Progress->SetText(fmt::format("{}/{}", current, total));
    }

private:
    Strip<Com_ActivityTaskExtractReward> slots_{this, "Tran_TaskList"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Text> Txt_Progress{this, "Txt_Progress"};
};
ENGINE_COMPONENT(Com_ActivityTaskExtractPage);

} // namespace game

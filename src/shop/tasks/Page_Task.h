#pragma once
#include "shop/model/TaskManager.h"
#include "shop/widgets/TaskProgress.h"
#include "shop/widgets/TaskRow.h"
#include "shop/widgets/TierChest.h"
#include "ui/kit/RowList.h"

namespace game {

class Com_TaskTypeBtn final : public UIBase {
public:
    /// Names its node after the type, for the tutorial.
    void Refresh(pb::TaskType type, bool selected);

private:
    View<Node> Img_bg{this, "Img_bg"}, Img_taskRp{this, "Img_taskRp"};
    View<Text> Txt_Val{this, "Txt_Val"}, Txt_Unselected{this, "Txt_Unselected"};
};

class Com_Task final : public TaskRow {
public:
    void Refresh(const TaskData& task);

private:
    View<Text> Txt_TaskDesc{this, "Txt_TaskDesc"}, Txt_Progress{this, "Txt_Progress"},
        Txt_vitality{this, "Txt_vitality"}, Txt_title{this, "Txt_title"};
    View<Node> Tran_vitality{this, "Tran_vitality"}, Img_title{this, "Img_title"};
};

/// The chest for a number of activity points.
class Com_ActiveReward final : public TierChest {
public:
    void Refresh(const QuestActiveCSVDataInfo* tier);
};

/// The daily, weekly and main tasks, and the rewards for the activity points of a day and of a week.
class Page_Task final : public UIBase {
    using Tier = const QuestActiveCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    /// A locked tab only shows its toast.
    void Select(pb::TaskType type);
    void FillFromStart();
    /// Shows the tabs with their red points, and the tasks of the selected one.
    void RefreshTaskList(Scroll scroll);
    /// Shows the activity points and the chests, with their bubbles closed.
    void RefreshActive();
    void OnTierTapped(Tier tier, int index);

    Strip<Com_TaskTypeBtn> tabs_{this, "Tran_BtnList"};
    RowList<Com_Task, TaskData> tasks_{this, "Tran_TaskList", {.cell = {1500, 200}}};
    RowList<Com_Task, TaskData> mainTasks_{this, "Tran_TaskMainList", {.cell = {1500, 200}}};
    Strip<TaskProgress> segments_{this, "Tran_ProgressGroup"};
    Strip<Com_ActiveReward> tiers_{this, "Tran_ActiveReward"};
    View<Node> Tran_Periodic{this, "Tran_Periodic"}, Tran_Main{this, "Tran_Main"};
    View<Text> Txt_ActiveType{this, "Txt_ActiveType"}, Txt_Active{this, "Txt_Active"};
    pb::TaskType type_ = pb::TASK_TYPE_NONE;
};

} // namespace game

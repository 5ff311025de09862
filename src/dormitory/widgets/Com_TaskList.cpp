/*
 * Tracks the accepted dormitory tasks in a list that slides out, and leads from a tapped row to
 * the place where the task goes on. Fill copies the tasks into tasks_, on which the arrows, the
 * red point and the list depend. Slide moves the panel, and Arrive then matches everything else to
 * where it rests.
 */
#include "dormitory/widgets/Com_TaskList.h"

#include "dormitory/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRules.h"
#include "dormitory/widgets/Com_LikingInfo.h"
#include "player/Open.h"
#include "tables/dormitory/DailyQuest.h"

namespace game {
namespace {

void GoToTrackedTask(const DormitoryTask& task) {
    if (task.Status != pb::TASK_FINISH) return GoToFeatureOfTask(task.TaskId);
    // The finished task is noted before the dormitory opens.
    DormitoryManager::Instance().selectTask = task.TaskId;
    GoToDormitory();
}

} // namespace

ENGINE_COMPONENT(Com_Task_Item);
ENGINE_COMPONENT(Com_TaskList);

void Com_Task_Item::Refresh(const DormitoryTask& task) {
    const auto* quest = DailyQuestCSVData::Instance().getInfoByID(task.TaskId);
    ShowUnitPortrait(Img_Head, task.UnitId);
    Txt_Desc->SetText(WithTaskCount(quest ? quest->Desc.Text() : "", task));
    Sli_Progress->SetValue(MiscUtil::Share(task.Progress, TaskTarget(task)));

    const bool finished = task.Status == pb::TASK_FINISH;
    const auto* atlas = finished ? "atlas/01_main.bundle" : "atlas/00_common.bundle";
    Util::SetSprite(Img_Btns, atlas, finished ? "01_mi_bg01" : "00_btn_bg02");
    Util::SetSprite(Img_Arrow, atlas, finished ? "01_ui_jt" : "00_icon_pr_jt");
    Img_Clear->SetActive(finished);
}

void Com_TaskList::Fill() {
    tasks_ = DormitoryManager::Instance().GetReceivedTasks(true);
    // When the last task is gone the panel folds at once, even out of a slide.
    if (!IsExistTask()) return Rst();
    if (panel_.Shown()) list_.Show(tasks_);
    // During a slide this is left to the callback in Slide.
    if (!panel_.Slides()) Arrive();
}

void Com_TaskList::Rst() {
    panel_.JumpTo(false);
    Arrive();
}

void Com_TaskList::OnCreate() {
    Tap(Tran_Arrows, [this] { Slide(!panel_.Shown()); });
    Tap(Tran_Mask, kPlain, [this] { Slide(false); });
    list_.Bind(&Com_Task_Item::Refresh);
    list_.OnTap(&Com_Task_Item::Img_Btns, GoToTrackedTask);
    WhileAlive(SharedEventMsg::DormitoryTaskDramaChangeUI, [this] { Fill(); });
    Rst();
}

void Com_TaskList::Slide(bool out) {
    if (panel_.Slides()) return;
    if (out) {
        // Going out, mask and list must be active before the panel moves, or it would slide in
        // without its rows. Going back, they stay until Arrive turns them off.
        Tran_Mask->SetActive(true);
        Tran_ListViewNode->SetActive(true);
        list_.Show(tasks_, Scroll::ToStart);
    }
    panel_.SlideTo(out, [this] { Arrive(); });
}

void Com_TaskList::Arrive() {
    const bool out = panel_.Shown();
    Tran_Arrows->SetActive(IsExistTask());
    // A scale of -1 mirrors the icon while the list is folded.
    Img_Icon->SetLocalScale({out ? 1.f : -1.f, 1, 1});
    Img_RedPoint->SetActive(IsExistTask() && !out);
    Tran_Mask->SetActive(out);
    Tran_ListViewNode->SetActive(out);
}

} // namespace game

/*
 * Lists a role's liking tasks with their progress, and offers to conclude them once all are
 * finished. Fill reads the role anew by uid. The close button, a successful conclusion and a
 * vanished role all go through Leave, so whoever waits for RoleConcludeClose hears of each.
 */
#include "roles/leader/Page_RoleConclude.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"
#include "tables/roles/RoleLiking.h"

namespace game {

ENGINE_COMPONENT(Com_RoleLikingTask);
ENGINE_COMPONENT(Page_RoleConclude);

void Com_RoleLikingTask::Refresh(const RoleLikingTask& task) {
    const auto* row = RoleLikingTaskCSVData::Instance().Lookup(task.TaskId);
    if (!row) {
        log::Error("RoleLikingTaskCSVDataInfo not exsit, taskId={}", task.TaskId);
        // Overwrites the row with blanks, so that it does not go on showing another task.
        return ShowTask("", "", 0, 0, State::Unknown);
    }
    ShowTask(row->Name, row->Desc, task.Progress, row->CompleteCondition->target,
             task.Status == pb::ROLE_LIKING_DOING ? State::Doing : State::Claimed);
    ShowSprite(Img_Task, row->BundleTaskPic, row->TaskPic);
    Txt_Complete->SetText(row->TaskCompleteDesc);
}

void Page_RoleConclude::OnCreate() {
    Tap(Tran_Close, [this] { Leave(); });
    Tap(Btn_Conclude, [this] { FightRoleDispatcher::Instance().sendRoleConclude(roleUid_); });
    tasks_.Bind(&Com_RoleLikingTask::Refresh);
    tasks_.OnTap(&TaskRow::Btn_Go, [](const RoleLikingTask& task) {
        const auto* row = RoleLikingTaskCSVData::Instance().Lookup(task.TaskId);
        // Zero means that the task leads nowhere, and the number is checked before the cast
        // because it comes from a table.
        if (row && row->JumpTo != 0 && pb::ModelType_IsValid(row->JumpTo))
            JumpTo(static_cast<pb::ModelType>(row->JumpTo));
    });
}

void Page_RoleConclude::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::RETURN_ROLE_CONCLUDE, [this] { Leave(); });
}

void Page_RoleConclude::Fill() {
    const auto role = RoleManager::Instance().GetRole(roleUid_);
    if (!role) return Leave();
    tasks_.Show(role->TasksList);
    // The button appears only in this one status, so the request cannot be sent from here earlier.
    Btn_Conclude->SetActive(role->Status == pb::ROLE_LIKING_LIST_FINISH);
}

void Page_RoleConclude::Leave() {
    EventManager::Instance().PostNotification(SharedEventMsg::RoleConcludeClose);
    Close();
}

} // namespace game

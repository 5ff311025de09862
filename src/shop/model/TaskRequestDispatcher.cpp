/*
 * Routes the task messages to TaskManager and sends the two kinds of claim. Pushes go straight to
 * the manager's handlers, while the claim answers pass through lambdas that first settle which id
 * was claimed. For this each Send method notes its id, which serves when the answer names none.
 */
#include "shop/model/TaskRequestDispatcher.h"

#include "framework/base/AtStart.h"
#include "shop/model/TaskManager.h"

namespace game {
namespace {

const AtStart kJoinTask([] { TaskRequestDispatcher::Join(DispatcherOrder::Task); });

} // namespace

void TaskRequestDispatcher::Regist() {
    const auto taskClaimed = [this](const pb::ResReceiveTaskReward& answer) {
        // The presence check tells an absent id from one that is zero; only an absent one is
        // replaced by the noted id.
        TaskManager::Instance().RecevTaskReward(answer.has_task_id() ? answer.task_id() : taskId_);
    };
    const auto pointsClaimed = [this](const pb::ResReceiveActiveReward& answer) {
        TaskManager::Instance().RecevActiveReward(answer.has_active_id() ? answer.active_id() : activeId_);
    };
    Push<pb::S2CNotifyTaskInit>(&TaskManager::S2CNotifyTaskInit_init);
    Push<pb::S2CNotifyAddTask>(&TaskManager::S2CNotifyAddTask_add);
    Push<pb::S2CNotifyTaskChange>(&TaskManager::S2CNotifyTaskChange_change);
    Push<pb::S2CNotifyRemoveTask>(&TaskManager::S2CNotifyRemoveTask_remove);
    Answer<pb::ResReceiveTaskReward>(
        taskClaimed,
        {{1, "TASK_NOT_EXSIT"}, {2, "TASK_CONFIG_NOT_EXSIT"}, {3, "TASK_NOT_COMPLETE"}, {4, "UI_BAG_NOT_ENOUGH"}});
    Push<pb::S2CNotifyActiveChange>(&TaskManager::S2CNotifyActiveChange_change);
    Answer<pb::ResReceiveActiveReward>(
        pointsClaimed, {{1, "ACTIVE_CONFIG_NOT_EXSIT"}, {2, "ACTIVE_NOT_COMPLETE"}, {3, "UI_BAG_NOT_ENOUGH"}});
}

void TaskRequestDispatcher::SendReceiveTaskReward(const QuestCSVDataInfo& conf) {
    // Noted before sending, so that the id is in place whenever the answer comes.
    taskId_ = conf.ID;
    Send<pb::ReqReceiveTaskReward>([&](auto& m) { m.set_task_id(conf.ID); });
}

void TaskRequestDispatcher::SendReceiveActiveReward(const QuestActiveCSVDataInfo& conf) {
    activeId_ = conf.ID;
    Send<pb::ReqReceiveActiveReward>([&](auto& m) { m.set_active_id(conf.ID); });
}

} // namespace game

/*
 * Connects the dormitory's server messages with DormitoryManager and with the pages that wait for
 * an answer. Regist gives incoming messages their handlers: pushes go to the manager, and answers
 * go to the manager, to an event or to a callback that a page left. The request methods fill in a
 * message and send it, after putting the callback, if they take one, in its slot. These slots are
 * the state that both halves share: a request fills one and the matching answer empties it.
 */
#include "dormitory/model/DormitoryRequstDispatcher.h"

#include <utility>

#include "common/model/Guards.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"

namespace game {
namespace {

// Nothing reads this constant. It is there to hand AtStart the function that joins the dispatcher.
const AtStart kJoinDormitory([] { DormitoryRequstDispatcher::Join(DispatcherOrder::Dormitory); });

/// A handler that empties the slot and calls what was in it.
template <class Response>
auto CallsOnce(DormitoryRequstDispatcher::Callback<Response>& kept) {
    // The handler holds a reference to the slot, not a copy, because Regist builds it before a
    // page has stored anything. The slot is emptied before the call, so a callback can send the
    // same request again and its new callback stays in place. An answer that finds the slot empty
    // is ignored.
    return [&kept](const Response& answer) {
        if (const auto callBack = std::exchange(kept, {})) callBack(answer);
    };
}

// Takes nothing from the answer. The change of the room itself comes with the push
// S2CNotifyDefend, which goes to DormitoryManager::Station.
void OnUnitStationed() { EventManager::Instance().PostNotification(SharedEventMsg::ROOM_DEFEND_SUCCESS_RETURN); }

void OnStationReward(const pb::ResReciveDefendReward& answer) {
    // The new time is stored before the event is posted, so a listener that asks CheckCanPick or
    // reads the room does not see the collected reward as still waiting.
    DormitoryManager::Instance().FreshNextReceivedTime(answer.room());
    EventManager::Instance().PostNotification(SharedEventMsg::ROOM_DEFEND_REWARD_RETURN);
}

} // namespace

// Answer passes on successes, and its table pairs each refusal's result number with a text key:
// result 4 of ResReceiveDormitoryTask gives "UI_EXECUTION_NOT_ENOUGH". AnyAnswer hands over every
// result, for handlers that must also learn of a refusal.
void DormitoryRequstDispatcher::Regist() {
    Push<pb::S2CNotifyDormitoryTaskInit>(&DormitoryManager::SetAll);
    Push<pb::S2CNotifyAddDormitoryTask>(&DormitoryManager::AddTasks);
    Answer<pb::ResReceiveDormitoryTask>(
        CallsOnce(accepted_),
        {{1, "TASK_NOT_EXSIT"}, {2, "TASK_CONF_NOT_EXSIT"}, {3, "TASK_ACCEPTED"}, {4, "UI_EXECUTION_NOT_ENOUGH"}});
    Answer<pb::ResReceiveDormitoryTaskReward>(
        Posts(SharedEventMsg::ReceiveDormitoryTaskReward),
        {{1, "TASK_NOT_EXSIT"}, {2, "UI_Task_No_Complete"}, {3, "TASK_CONF_NOT_EXSIT"}, {4, "UI_BAG_NOT_ENOUGH"}});
    Answer<pb::ResGiveUpDormitoryTask>(CallsOnce(givenUp_),
                                       {{1, "TASK_NOT_EXSIT"}, {2, "TASK_CONF_NOT_EXSIT"}, {3, "TASK_ACCEPTED"}});
    Push<pb::S2CNotifyRemoveDormitoryTask>(&DormitoryManager::RemoveTask);
    Push<pb::S2CNotifyDefend>(&DormitoryManager::Station);
    Push<pb::S2CNotifyRoomOpen>(&DormitoryManager::OpenRooms);
    Push<pb::S2CNotifyDormitoryTaskChange>(&DormitoryManager::ChangeTask);
    Push<pb::S2CNotifyProsperityLevelChange>(&DormitoryManager::SetProsperityLevel);
    Push<pb::S2CNotifyAddExperience>(&DormitoryManager::AddExperiences);
    Answer<pb::ResExperienceComplete>(
        &DormitoryManager::CompleteExperience,
        {{1, "EXP_NOT_EXSIT"}, {2, "EXP_CONF_NOT_EXSIT"}, {3, "EXP_IS_COMPLETE_BEFORE"}, {4, "UNIT_NOT_GET"}});
    Push<pb::S2CNotifyExecutionFlushTime>(&DormitoryManager::SetActionFlushTime);
    Push<pb::S2CNotifyAskNumberChange>(&DormitoryManager::SetAsksLeft);
    Answer<pb::ResDormitoryAsk>(CallsOnce(asked_), {{1, "DORMITORY_ASK_COUNT_NOT_ENOUGH"}});
    AnyAnswer<pb::ResTaskNextFlushTime>(CallsOnce(flushTime_));
    Answer<pb::ResDormitoryDefend>(&OnUnitStationed, {{1, "ROOM_NOT_OPEN"},
                                                      {2, "CARD_NOT_GET"},
                                                      {3, "UI_Card_Conifg_Not_Exsit"},
                                                      {4, "ROOM_IS_NOT_CARD_ROOM"},
                                                      {5, "ROOM_CONF_NOT_EXSIT"},
                                                      {6, "CARD_DISLIKE_ROOM"}});
    Answer<pb::ResReciveDefendReward>(&OnStationReward, {{1, "ROOM_NOT_OPEN"},
                                                         {2, "ROOM_NOT_DEFEND"},
                                                         {3, "ROOM_DEFEND_CANNOUT_REWARD"},
                                                         {4, "DORMITORY_LEVEL_CONF_NOT_EXSIT"},
                                                         {5, "BACKPACK_NOT_ENOUGH"}});
    Push<pb::S2CNotifyExecutionCountChange>(&DormitoryManager::SetActionsUsed);
    // A refusal has to reach AnswerDate too, because it must end the date that is being entered.
    // Otherwise IsEnterDate would stay set and the reward tips would go on waiting.
    AnyAnswer<pb::ResDormitoryDate>(&DormitoryManager::AnswerDate,
                                    {{1, "UI_UNIT_CONF_NOT_EXSIT"}, {2, "UI_EXECUTION_NOT_ENOUGH"}});
    // Has no table of texts, since OnBatchReward looks at the result and shows the refusals
    // itself.
    AnyAnswer<pb::ResBatchReciveDefendReward>(&DormitoryRequstDispatcher::OnBatchReward);
}

void DormitoryRequstDispatcher::ReqDormitoryAsk(Callback<pb::ResDormitoryAsk> callBack) {
    // Stored before the request is sent, so that the answer finds it. A second request of the same
    // kind replaces a callback that is still waiting.
    asked_ = std::move(callBack);
    Send<pb::ReqDormitoryAsk>();
}

void DormitoryRequstDispatcher::ReqReceiveDormitoryTask(int taskId, Callback<pb::ResReceiveDormitoryTask> callBack) {
    accepted_ = std::move(callBack);
    Send<pb::ReqReceiveDormitoryTask>([&](auto& m) { m.set_task_id(taskId); });
}

void DormitoryRequstDispatcher::ReqGiveUpDormitoryTask(int taskId, Callback<pb::ResGiveUpDormitoryTask> callBack) {
    givenUp_ = std::move(callBack);
    Send<pb::ReqGiveUpDormitoryTask>([&](auto& m) { m.set_task_id(taskId); });
}

void DormitoryRequstDispatcher::C2SNotifyScenarioFinish(int taskId) {
    Send<pb::C2SNotifyScenarioFinish>([&](auto& m) { m.set_task_id(taskId); });
}

void DormitoryRequstDispatcher::ReqReceiveDormitoryTaskReward(int taskId) {
    Send<pb::ReqReceiveDormitoryTaskReward>([&](auto& m) { m.set_task_id(taskId); });
}

void DormitoryRequstDispatcher::ReqTaskNextFlushTime(Callback<pb::ResTaskNextFlushTime> callBack) {
    flushTime_ = std::move(callBack);
    Send<pb::ReqTaskNextFlushTime>();
}

void DormitoryRequstDispatcher::ReqDormitoryDefend(int roomId, int unitId) {
    Send<pb::ReqDormitoryDefend>([&](auto& m) {
        m.set_room_id(roomId);
        m.set_unit_id(unitId);
    });
}

void DormitoryRequstDispatcher::ReqReciveDefendReward(int roomId) {
    Send<pb::ReqReciveDefendReward>([&](auto& m) { m.set_room_id(roomId); });
}

void DormitoryRequstDispatcher::ReqBatchReciveDefendReward(Callback<pb::ResBatchReciveDefendReward> callBack) {
    collected_ = std::move(callBack);
    Send<pb::ReqBatchReciveDefendReward>();
}

void DormitoryRequstDispatcher::ReqExperienceComplete(int expId) {
    Send<pb::ReqExperienceComplete>([&](auto& m) { m.set_exp_id(expId); });
}

void DormitoryRequstDispatcher::ReqDormitoryDate(int unitId) {
    Send<pb::ReqDormitoryDate>([&](auto& m) { m.set_unit_id(unitId); });
}

// A refusal shows a text and leaves both the rooms and the waiting callback as they are. On
// success every room in the answer gets its new time first, so the callback can already read the
// rooms from the manager.
void DormitoryRequstDispatcher::OnBatchReward(const pb::ResBatchReciveDefendReward& answer) {
    if (answer.result() == pb::ResBatchReciveDefendReward::BACKPACK_NOT_ENOUGH) return Toast("UI_BAG_NOT_ENOUGH");
    if (answer.result() != pb::ResBatchReciveDefendReward::SUCCESS) return Toast("DORMITORY_LEVEL_CONF_NOT_EXSIT");
    for (const auto& room : answer.room()) DormitoryManager::Instance().FreshNextReceivedTime(room);
    CallsOnce(collected_)(answer);
}

} // namespace game

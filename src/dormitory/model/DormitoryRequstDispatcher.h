#pragma once
#include <functional>

#include "net/Dispatcher.h"
#include "proto/dormitory.pb.h"

namespace game {

/// The messages of the dormitory. No request checks anything; DormitoryManager names the events that follow.
///
/// One callback is kept for each kind of request, and is called once, with the next successful answer. A page passes
/// it through the Guard of one of its scopes.
class DormitoryRequstDispatcher final : public Dispatcher<DormitoryRequstDispatcher> {
public:
    template <class Response>
    using Callback = std::function<void(const Response&)>;

    void Regist() override;

    /// Asks for a new task.
    void ReqDormitoryAsk(Callback<pb::ResDormitoryAsk> callBack);
    /// Accepts a task.
    void ReqReceiveDormitoryTask(int taskId, Callback<pb::ResReceiveDormitoryTask> callBack);
    void ReqGiveUpDormitoryTask(int taskId, Callback<pb::ResGiveUpDormitoryTask> callBack);
    /// Reports that the story which offers the task was played. There is no answer.
    void C2SNotifyScenarioFinish(int taskId);
    void ReqReceiveDormitoryTaskReward(int taskId);
    /// This callback is called whatever the result is.
    void ReqTaskNextFlushTime(Callback<pb::ResTaskNextFlushTime> callBack);

    void ReqDormitoryDefend(int roomId, int unitId);
    void ReqReciveDefendReward(int roomId);
    /// Collects the station rewards of all rooms. The rooms have their new times when the callback is called.
    void ReqBatchReciveDefendReward(Callback<pb::ResBatchReciveDefendReward> callBack);

    void ReqExperienceComplete(int expId);
    /// Pages call DormitoryManager::SendDormitoryDate instead.
    void ReqDormitoryDate(int unitId);

private:
    void OnBatchReward(const pb::ResBatchReciveDefendReward& answer);

    Callback<pb::ResDormitoryAsk> asked_;
    Callback<pb::ResReceiveDormitoryTask> accepted_;
    Callback<pb::ResGiveUpDormitoryTask> givenUp_;
    Callback<pb::ResTaskNextFlushTime> flushTime_;
    Callback<pb::ResBatchReciveDefendReward> collected_;
};

} // namespace game

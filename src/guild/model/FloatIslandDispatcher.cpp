/*
 * Connects the float island's messages with FloatIslandManager. Regist ties pushes and answers to
 * handlers there, and the request methods only fill a message and send it. A request returns
 * nothing: its effect arrives later through the handler of the answer or through a push. Most
 * answers pass a check of their result before the handler sees them.
 */
#include "guild/model/FloatIslandDispatcher.h"

#include "framework/base/AtStart.h"
#include "guild/model/FloatIslandManager.h"

namespace game {
namespace {
const AtStart kJoinFloatIsland([] { FloatIslandDispatcher::Join(DispatcherOrder::FloatIsland); });
} // namespace

template <class M>
void FloatIslandDispatcher::CheckedAnswer(void (FloatIslandManager::*succeeded)(const M&)) {
    // AnyAnswer is used because failed answers must get here too: the lambda itself sorts them
    // out.
    AnyAnswer<M>([succeeded](const M& answer) {
        // HandleResult works with names, so the number is looked up in the enum's descriptor. A
        // number without a name gives an empty text, which counts as a failure but shows no toast.
        const auto* result = M::Result_descriptor()->FindValueByNumber(answer.result());
        const bool failed = FloatIslandManager::HandleResult(result ? result->name() : std::string());
        if (!failed && succeeded) (FloatIslandManager::Instance().*succeeded)(answer);
    });
}

void FloatIslandDispatcher::Regist() {
    Push<pb::S2CNotifyFIInit>(&FloatIslandManager::S2CNotifyFIInit);
    Push<pb::S2CNotifyFISystemChange>(&FloatIslandManager::S2CNotifyFISystemChange);
    Push<pb::S2CNotifyFIStations>(&FloatIslandManager::S2CNotifyFIStations);
    Push<pb::S2CNotifFIStatus>(&FloatIslandManager::S2CNotifFIStatus);
    Push<pb::S2CNotifyEnterFI>(&FloatIslandManager::S2CNotifyEnterFI);
    Push<pb::S2CNotifyFIRemovePlayer>(&FloatIslandManager::S2CNotifyFIRemovePlayer);
    Push<pb::S2CNotifyPlayerEnterFI>(&FloatIslandManager::S2CNotifyPlayerEnterFI);
    Push<pb::S2CNotifyAddFITask>(&FloatIslandManager::S2CNotifyAddFITask);
    Push<pb::S2CNotifyFITaskChange>(&FloatIslandManager::S2CNotifyFITaskChange);
    Push<pb::S2CNotifyRemoveFITask>(&FloatIslandManager::S2CNotifyRemoveFITask);
    // The map is emptied whatever the result says, so this answer skips CheckedAnswer.
    AnyAnswer<pb::ResInOrOutFloatIsland>(&FloatIslandManager::ResetRunning);
    CheckedAnswer<pb::ResEnterFI>(&FloatIslandManager::ResEnterFI);
    CheckedAnswer<pb::ResFIChanlengeView>(&FloatIslandManager::ResFIChanlengeView);
    // A null handler still lets HandleResult show a refusal. The outcome of a fight comes with the
    // push S2CNotifyEnterFI.
    CheckedAnswer<pb::ResFIFight>(nullptr);
    CheckedAnswer<pb::ResFIRanks>(&FloatIslandManager::ResFIRanks);
    CheckedAnswer<pb::ResReceiveFITaskReward>(&FloatIslandManager::ResReceiveFITaskReward);
}

void FloatIslandDispatcher::ReqInOrOutFloatIsland(bool enter) {
    Send<pb::ReqInOrOutFloatIsland>([&](auto& m) { m.set_enter(enter); });
}

void FloatIslandDispatcher::ReqEnterFloatIsland(int fiId) {
    Send<pb::ReqEnterFI>([&](auto& m) { m.set_fi_id(fiId); });
}

void FloatIslandDispatcher::ReqFIChanlengeView(int fiId, std::int64_t playerId) {
    Send<pb::ReqFIChanlengeView>([&](auto& m) {
        m.set_fi_id(fiId);
        m.set_player_id(playerId);
    });
}

void FloatIslandDispatcher::ReqFIFight(int fiId, std::int64_t playerId) {
    Send<pb::ReqFIFight>([&](auto& m) {
        m.set_fi_id(fiId);
        m.set_player_id(playerId);
    });
}

// Sends without looking at the age of the stored ranking. A caller that wants to spare the request
// asks IsRankingOld first.
void FloatIslandDispatcher::ReqFIRanks(pb::FIRankType type) {
    Send<pb::ReqFIRanks>([&](auto& m) { m.set_type(type); });
}

void FloatIslandDispatcher::ReqReceiveFITaskReward(int taskId) {
    Send<pb::ReqReceiveFITaskReward>([&](auto& m) { m.set_task_id(taskId); });
}

} // namespace game

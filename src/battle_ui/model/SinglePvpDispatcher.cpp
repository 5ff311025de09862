/*
 * Connects the arena's messages with the code that handles them, and sends its requests. The
 * dispatcher joins at startup, and Regist binds the incoming message types to SinglePvpManager, to
 * an event or to result texts. The request functions fill a message, hand it to Send and keep no
 * state, so an outcome arrives later through those bindings.
 */
#include "battle_ui/model/SinglePvpDispatcher.h"

#include "battle_ui/model/SinglePvpManager.h"
#include "framework/base/AtStart.h"

namespace game {
namespace {

const AtStart kJoinArena([] { SinglePvpDispatcher::Join(DispatcherOrder::SinglePvp); });

} // namespace

void SinglePvpDispatcher::Regist() {
    Push<pb::S2CNotifyBCInit>(&SinglePvpManager::S2CNotifyBCInit);
    Push<pb::S2CNotifyBCRecordAdd>(&SinglePvpManager::S2CNotifyBCRecordAdd);
    Push<pb::S2CNotifyBCChange>(&SinglePvpManager::S2CNotifyBCChange);
    Push<pb::S2CNotifyBCSeasonChange>(&SinglePvpManager::S2CNotifyBCSeasonChange);
    // Only the event is posted here; the new counts reach the manager through S2CNotifyBCChange.
    Answer<pb::ResBCBuyChanllenge>(Posts(SharedEventMsg::SINGLE_PVP_BUY_SUCCESS), ResultTexts::ByName());
    Answer<pb::ResBCBuyFightPlayers>(&SinglePvpManager::ResBCBuyFightPlayers);
    // The manager needs refused answers too, since each answer uses up one entry of its queue of
    // asked rankings. It tests the result itself.
    AnyAnswer<pb::ResBCRankList>(&SinglePvpManager::ResBCRankList);
    Answer<pb::ResBCFightRecords>(&SinglePvpManager::ResBCFightRecords);
    // There is no handler for success, because the replay starts from the S2CNotifySinglePvpBattle
    // push.
    Answer<pb::ResBCEnterFight>(ResultTexts::ByName());
    Push<pb::S2CNotifySinglePvpGroupInit>(&SinglePvpManager::S2CNotifySinglePvpGroupInit);
    Answer<pb::ResSetSinglePvpGroupLine>(&SinglePvpManager::ResSetSinglePvpGroupLine, ResultTexts::ByName());
    Answer<pb::ResSetSinglePvpRole>(&SinglePvpManager::ResSetSinglePvpRole, ResultTexts::ByName());
    Push<pb::S2CNotifySinglePvpBattle>(&SinglePvpManager::S2CNotifySinglePvpBattle);
}

void SinglePvpDispatcher::ReqBCBuyChanllenge(int count) {
    Send<pb::ReqBCBuyChanllenge>([&](auto& m) { m.set_count(count); });
}

void SinglePvpDispatcher::ReqBCBuyFightPlayers() { Send<pb::ReqBCBuyFightPlayers>(); }

void SinglePvpDispatcher::ReqBCRankList(pb::BCRankType rankType) {
    Send<pb::ReqBCRankList>([&](auto& m) { m.set_type(rankType); });
}

void SinglePvpDispatcher::ReqBCFightRecords() { Send<pb::ReqBCFightRecords>(); }

void SinglePvpDispatcher::ReqBCEnterFight(std::int64_t uid) {
    Send<pb::ReqBCEnterFight>([&](auto& m) { m.set_uid(uid); });
}

void SinglePvpDispatcher::ReqSetSinglePvpGroupLine(int lineIndex, int index, std::int64_t cardId) {
    Send<pb::ReqSetSinglePvpGroupLine>([&](auto& m) {
        m.set_line_index(lineIndex);
        m.set_index(index);
        m.set_card_id(cardId);
    });
}

void SinglePvpDispatcher::ReqSetSinglePvpRole(std::int64_t roleId) {
    Send<pb::ReqSetSinglePvpRole>([&](auto& m) { m.set_role_id(roleId); });
}

} // namespace game

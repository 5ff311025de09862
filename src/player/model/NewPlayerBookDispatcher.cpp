/*
 * Connects the messages of the book with NewPlayerBookManager: pushes and answers go to its
 * handlers, and the Send methods only fill in a request. Nothing is kept here between a request
 * and its answer, so the answer itself must name the task, tier or chunk it concerns.
 */
#include "player/model/NewPlayerBookDispatcher.h"

#include "framework/base/AtStart.h"
#include "player/model/NewPlayerBookManager.h"

namespace game {
namespace {

const AtStart kJoinNewPlayerBook([] { NewPlayerBookDispatcher::Join(DispatcherOrder::NewPlayerBook); });

} // namespace

void NewPlayerBookDispatcher::Regist() {
    using Book = NewPlayerBookManager;
    Push<pb::S2CNotifyNewPlayerBookInit>(&Book::S2CNotifyNewPlayerBookInit_Handler);
    Push<pb::S2CNotifyNewPlayerBookChange>(&Book::OnTaskChange);
    Push<pb::S2CNotifyNewPlayerChipChange>(&Book::OnChipChange);
    Push<pb::S2CNotifyNewPlayerOpenPuzzle>(&Book::OnOpenPuzzle);
    // The list pairs a result number with the key of its text, so the numbers must stay in step
    // with the server. They differ from one answer to the next: 2 means a closed book here, but a
    // missing task for the task reward, where a closed book is 5.
    Answer<pb::ResNewPlayerBookTapCheck>(&Book::OnTapsChecked,
                                         {{1, "NEW_PLAYERR_BOOK_TAP_NOT_EXSIT"}, {2, "NEW_PLAYER_BOOK_CLOSE"}});
    Answer<pb::ResReceiveNewPlayerBookTaskReward>(&Book::OnTaskRewarded, {{1, "NEW_PLAYER_BOOK_TASK_CONF_NOT_EXSIT"},
                                                                          {2, "NEW_PLAYER_BOOK_TASK_NOT_EXSIT"},
                                                                          {3, "NEW_PLAYER_BOOK_TASK_NOT_COMPLETE"},
                                                                          {4, "UI_BAG_NOT_ENOUGH"},
                                                                          {5, "NEW_PLAYER_BOOK_CLOSE"}});
    Answer<pb::ResNewPlayerBookCheck>(&Book::OnBookChecked);
    Answer<pb::ResExchangeNewPlayerChip>(&Book::OnChipExchanged, ResultTexts::ByName());
    Answer<pb::ResOpenNewPuzzleChunck>(&Book::OnChunkOpened, ResultTexts::ByName());
}

void NewPlayerBookDispatcher::SendReqNewPlayerBookTapCheck(std::span<const int> tapIds) {
    // The lambda holds tapIds by reference, and the span owns nothing, so the ids are copied into
    // the message while the caller's array is alive.
    Send<pb::ReqNewPlayerBookTapCheck>([&](auto& m) { m.mutable_tap_id()->Add(tapIds.begin(), tapIds.end()); });
}

void NewPlayerBookDispatcher::SendReqReceiveNewPlayerBookTaskReward(int taskId) {
    Send<pb::ReqReceiveNewPlayerBookTaskReward>([&](auto& m) { m.set_task_id(taskId); });
}

void NewPlayerBookDispatcher::SendReqNewPlayerBookCheck() { Send<pb::ReqNewPlayerBookCheck>(); }

void NewPlayerBookDispatcher::SendReqExchangeNewPlayerChip(int chipId) {
    Send<pb::ReqExchangeNewPlayerChip>([&](auto& m) { m.set_chip_id(chipId); });
}

void NewPlayerBookDispatcher::SendResOpenNewPuzzleChunck(int chunkId) {
    // The message is the request; the chunk counts as uncovered only when OnChunkOpened gets the
    // answer.
    Send<pb::ReqOpenNewPuzzleChunck>([&](auto& m) { m.set_chunk_id(chunkId); });
}

} // namespace game

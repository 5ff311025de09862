/*
 * Holds the tabs, tasks and puzzles of the book as the server reports them and answers the
 * questions of the pages. The init message replaces everything; later pushes and answers change
 * single entries through AddTap, AddTask and AddPuzzle, and then post an event. Tasks and chunks
 * arrive with only their own ids, so the tables supply the tab or puzzle they belong to. State is
 * changed before the event is posted, so that listeners read the new values.
 */
#include "player/model/NewPlayerBookManager.h"

#include "common/model/CommonRewardManager.h"
#include "player/model/PlayerDataManager.h"

namespace game {
namespace {

// Replaces the whole entry, or creates it. The caller must first have found the row of the task in
// the table.
void SetBookTask(NewPlayerBookTap& tap, const pb::MsgNewPlayerBookTask& info) {
    tap.Tasks[info.task_id()] = {info.task_id(), info.status(), info.progress()};
}

// A tier counts when the puzzle value has reached it and its chip was not taken. With a value of
// 120 and tiers at 100 and 200, the answer is true until the chip of the first is taken, and then
// false until the value reaches 200.
bool HasChipToTake(const NewPlayerPuzzle& puzzle) {
    const int value = PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_PUZZLE_VALUE);
    return std::ranges::any_of(
        NewPlayerChipExchangeCSVData::Instance().GetChipExchange(puzzle.PuzzleId),
        [&](const auto* tier) { return tier->PuzzleValue <= value && !puzzle.IsRevived(tier->ID); });
}

} // namespace

int NewPlayerBookTask::Progress() const {
    const auto* row = NewPlayerBookTaskCSVData::Instance().getInfoByID(TaskId);
    // Without a row there is no condition type to convert by, so the server's count is given as it
    // is.
    return row ? ConditionCSVHelper::Progress(row->ConditionType, progress) : progress;
}

bool NewPlayerPuzzle::IsActiviy(int chunkId) const { return std::ranges::count(ChunkId, chunkId) > 0; }

bool NewPlayerPuzzle::IsRevived(int exchangeId) const { return std::ranges::count(ExchangeIds, exchangeId) > 0; }

// The table leads from the task to its tab, so the result is null if the row, the tab or the task
// is missing.
const NewPlayerBookTask* NewPlayerBookManager::GetTask(int taskId) const {
    const auto* row = NewPlayerBookTaskCSVData::Instance().getInfoByID(taskId);
    const auto* tap = row ? GetTap(row->TapId) : nullptr;
    return tap ? tap->Tasks.Find(taskId) : nullptr;
}

// These are copies, so unlike the pointers they outlast the next message.
std::vector<NewPlayerBookTap> NewPlayerBookManager::GetLockTaps() const {
    std::vector<NewPlayerBookTap> locked;
    for (const auto& [id, tap] : taps_)
        if (!tap.IsOpen()) locked.push_back(tap);
    return locked;
}

bool NewPlayerBookManager::HasTaskComplete(int tapId) const {
    const auto* tap = GetTap(tapId);
    return tap && std::ranges::any_of(tap->Tasks, [](const auto& entry) {
               return entry.second.Status == pb::NEW_PLAYER_BOOK_COMPLETE;
           });
}

bool NewPlayerBookManager::HasRoeDot() const {
    for (const auto& [id, puzzle] : puzzles_)
        if (!puzzle.IsFinished() && (Chips > 0 || HasChipToTake(puzzle))) return true;
    return std::ranges::any_of(taps_, [this](const auto& entry) { return HasTaskComplete(entry.first); });
}

void NewPlayerBookManager::S2CNotifyNewPlayerBookInit_Handler(const pb::S2CNotifyNewPlayerBookInit& data) {
    // The message carries the whole book, and AddTap merges into what is there, so old tabs and
    // tasks would survive without this.
    taps_.Clear();
    puzzles_.Clear();
    ClostTime = data.close_time();
    Chips = data.chips();
    for (const auto& tap : data.taps()) AddTap(tap);
    for (const auto& puzzle : data.puzzle()) AddPuzzle(puzzle);
}

void NewPlayerBookManager::OnTaskChange(const pb::S2CNotifyNewPlayerBookChange& data) {
    // A task that AddTask could not place changes nothing, so no event is posted.
    if (AddTask(data.task())) EventManager::Instance().PostNotification(SharedEventMsg::NEW_PLAYER_BOOK_TASK_CHANED);
}

void NewPlayerBookManager::OnChipChange(const pb::S2CNotifyNewPlayerChipChange& data) {
    Chips = data.chips();
    EventManager::Instance().PostNotification(SharedEventMsg::NEW_PLAYER_BOOK_CHIP_CHANGE);
}

void NewPlayerBookManager::OnOpenPuzzle(const pb::S2CNotifyNewPlayerOpenPuzzle& data) {
    AddPuzzle(data.puzzle());
    EventManager::Instance().PostNotification(SharedEventMsg::NEW_PLAYER_BOOK_PUZZLE_ACTIVITY);
}

void NewPlayerBookManager::OnTapsChecked(const pb::ResNewPlayerBookTapCheck& data) {
    for (const auto& tap : data.taps()) AddTap(tap);
    EventManager::Instance().PostNotification(SharedEventMsg::NEW_PLAYER_BOOKTAP_OPEN);
}

void NewPlayerBookManager::OnTaskRewarded(const pb::ResReceiveNewPlayerBookTaskReward& data) {
    if (const auto* tap = AddTask(data.task()))
        EventManager::Instance().PostNotification(SharedEventMsg::NEW_PLAYER_BOOKTAP_TASK_RECEIVED, int{tap->TapId});
}

void NewPlayerBookManager::OnBookChecked(const pb::ResNewPlayerBookCheck& data) {
    ClostTime = data.close_time();
    EventManager::Instance().PostNotification(SharedEventMsg::NEW_PLAYER_BOOKTAP_CHECK_CALLBACK);
}

void NewPlayerBookManager::OnChipExchanged(const pb::ResExchangeNewPlayerChip& data) {
    const auto* tier = NewPlayerChipExchangeCSVData::Instance().getInfoByID(data.chip_id());
    auto* puzzle = tier ? HeldPuzzle(tier->PuzzeId) : nullptr;
    if (!puzzle) return;
    // A repeated answer must not list the tier twice. Chips is not raised here; its new value
    // comes with OnChipChange.
    if (!puzzle->IsRevived(tier->ID)) puzzle->ExchangeIds.push_back(tier->ID);
    RewardTipsManager::Instance().tips({"atlas/24_manual.bundle", "24_icon_pt", 1});
    EventManager::Instance().PostNotification(SharedEventMsg::EXCHANGE_NEW_PLAYER_CHIP, tier->ID);
}

void NewPlayerBookManager::OnChunkOpened(const pb::ResOpenNewPuzzleChunck& data) {
    const auto* chunk = NewPlayerPuzzleChunkCSVData::Instance().getInfoByID(data.chunk_id());
    auto* puzzle = chunk ? HeldPuzzle(chunk->PuzzleId) : nullptr;
    if (!puzzle) return;
    // IsFinished compares the number of uncovered chunks with the number of all chunks, so a
    // duplicate would finish the picture too early: with 9 chunks, 8 uncovered and one of them
    // listed twice make 9.
    if (!puzzle->IsActiviy(chunk->ChunckID)) puzzle->ChunkId.push_back(chunk->ChunckID);
    EventManager::Instance().PostNotification(SharedEventMsg::OPEN_NEW_PUZZLE_CHUNK, chunk->ChunckID);
}

// Creates the tab or updates it. Tasks that the message does not name stay as they were.
void NewPlayerBookManager::AddTap(const pb::MsgNewPlayerBookTap& info) {
    NewPlayerBookTap& tap = taps_[info.tap_id()];
    tap.TapId = info.tap_id();
    tap.OpenTime = info.open_time();
    for (const auto& task : info.tasks())
        if (NewPlayerBookTaskCSVData::Instance().getInfoByID(task.task_id())) SetBookTask(tap, task);
}

// Unlike AddTap this never creates a tab, since a task alone does not tell when its tab opens.
const NewPlayerBookTap* NewPlayerBookManager::AddTask(const pb::MsgNewPlayerBookTask& info) {
    const auto* row = NewPlayerBookTaskCSVData::Instance().getInfoByID(info.task_id());
    if (!row) return nullptr;
    auto* tap = taps_.Find(row->TapId);
    if (tap)
        SetBookTask(*tap, info);
    else
        log::Error("the book has no tab {} for the task {}", row->TapId, row->ID);
    return tap;
}

void NewPlayerBookManager::AddPuzzle(const pb::MsgNewPlayerPuzzle& info) {
    // Replaces the puzzle whole. The list of all chunks comes from the table, as the message names
    // only the uncovered ones.
    puzzles_[info.puzzle_id()] = {
        .PuzzleId = info.puzzle_id(),
        .ChunkId = {info.chunk_id().begin(), info.chunk_id().end()},
        .ExchangeIds = {info.exchange_ids().begin(), info.exchange_ids().end()},
        .ChunkConfList = NewPlayerPuzzleChunkCSVData::Instance().GetPuzzleCSVDataInfo(info.puzzle_id())};
}

NewPlayerPuzzle* NewPlayerBookManager::HeldPuzzle(int puzzleId) {
    auto* puzzle = puzzles_.Find(puzzleId);
    if (!puzzle) log::Error("the book has no puzzle {}", puzzleId);
    return puzzle;
}

} // namespace game

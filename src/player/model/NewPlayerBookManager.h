#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "proto/new_player_book.pb.h"
#include "tables/activities/NewPlayerBook.h"

namespace game {

/// A task of the book. Its id is that of its row in NewPlayerBookTaskCSVData, which always exists.
struct NewPlayerBookTask {
    int TaskId = 0;
    pb::NewPlayerBookStatus Status = pb::NEW_PLAYER_BOOK_DOING;
    /// The progress as the server counts it.
    int progress = 0;

    /// Returns the progress as the player sees it.
    int Progress() const;
};

/// A tab of tasks, one for each day.
struct NewPlayerBookTap {
    int TapId = 0;
    /// The server time at which it opens, or -1 once it is open.
    std::int64_t OpenTime = -1;
    OrderedMap<int, NewPlayerBookTask> Tasks;

    bool IsOpen() const { return OpenTime == -1; }
};

/// A picture that the player uncovers chunk by chunk.
struct NewPlayerPuzzle {
    int PuzzleId = 0;
    /// The uncovered chunks in the order of their uncovering, and the tiers whose chips were taken.
    std::vector<int> ChunkId, ExchangeIds;
    /// All its chunks, by their positions.
    NewPlayerPuzzleChunkCSVData::Rows ChunkConfList;

    bool IsFinished() const { return ChunkId.size() >= ChunkConfList.size(); }
    /// Whether the chunk is uncovered.
    bool IsActiviy(int chunkId) const;
    /// Whether the chip of the tier was taken.
    bool IsRevived(int exchangeId) const;
};

/// The book of a new player: tasks earn puzzle value, tiers of that give chips, and chips uncover puzzles. Its pointers
/// are good until the next message, so pages keep ids. Its events are posted on the bus of the scene.
class NewPlayerBookManager final : public DataModel<NewPlayerBookManager> {
public:
    /// The server time at which the book closes, or -1 while it is closed.
    std::int64_t ClostTime = -1;
    /// The chips that are not spent yet.
    int Chips = 0;

    bool IsOpen() const { return ClostTime != -1; }
    /// Each of these gives null for what the server has not told.
    const NewPlayerBookTap* GetTap(int tapId) const { return taps_.Find(tapId); }
    const NewPlayerPuzzle* GetPuzzle(int puzzleId) const { return puzzles_.Find(puzzleId); }
    const NewPlayerBookTask* GetTask(int taskId) const;
    /// The tabs that are not open yet.
    std::vector<NewPlayerBookTap> GetLockTaps() const;
    /// Whether the tab has a task whose reward can be claimed.
    bool HasTaskComplete(int tapId) const;
    /// Whether there is a chip to spend, a chip to take or a reward to claim.
    bool HasRoeDot() const;

    void S2CNotifyNewPlayerBookInit_Handler(const pb::S2CNotifyNewPlayerBookInit& data);
    /// Posts NEW_PLAYER_BOOK_TASK_CHANED.
    void OnTaskChange(const pb::S2CNotifyNewPlayerBookChange& data);
    /// Posts NEW_PLAYER_BOOK_CHIP_CHANGE.
    void OnChipChange(const pb::S2CNotifyNewPlayerChipChange& data);
    /// Posts NEW_PLAYER_BOOK_PUZZLE_ACTIVITY.
    void OnOpenPuzzle(const pb::S2CNotifyNewPlayerOpenPuzzle& data);

    // The rest are for answers that succeeded. Each id is posted as an int.
    /// Posts NEW_PLAYER_BOOKTAP_OPEN.
    void OnTapsChecked(const pb::ResNewPlayerBookTapCheck& data);
    /// Posts NEW_PLAYER_BOOKTAP_TASK_RECEIVED with the id of the tab.
    void OnTaskRewarded(const pb::ResReceiveNewPlayerBookTaskReward& data);
    /// Posts NEW_PLAYER_BOOKTAP_CHECK_CALLBACK.
    void OnBookChecked(const pb::ResNewPlayerBookCheck& data);
    /// Shows the chip as a tip, and posts EXCHANGE_NEW_PLAYER_CHIP with the id of the tier.
    void OnChipExchanged(const pb::ResExchangeNewPlayerChip& data);
    /// Posts OPEN_NEW_PUZZLE_CHUNK with the id of the chunk.
    void OnChunkOpened(const pb::ResOpenNewPuzzleChunck& data);

private:
    void AddTap(const pb::MsgNewPlayerBookTap& info);
    /// Into the tab that the table names. Gives that tab, or null when the row or the tab is missing.
    const NewPlayerBookTap* AddTask(const pb::MsgNewPlayerBookTask& info);
    void AddPuzzle(const pb::MsgNewPlayerPuzzle& info);
    NewPlayerPuzzle* HeldPuzzle(int puzzleId);

    OrderedMap<int, NewPlayerBookTap> taps_;
    OrderedMap<int, NewPlayerPuzzle> puzzles_;
};

} // namespace game

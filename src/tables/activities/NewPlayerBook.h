#pragma once
#include "tables/TaskParams.h"
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

/// The book of a new player: its tasks earn puzzle value, which opens the pieces of pictures one by one.
namespace game {

/// The tabs of the tasks.
struct NewPlayerBookTapCSVDataInfo {
    int ID{};
    LocalText Name;
    int UnlockTime{};
    TABLE_COLUMNS(ID, Name, UnlockTime)
};
class NewPlayerBookTapCSVData final : public CsvTable<NewPlayerBookTapCSVData, NewPlayerBookTapCSVDataInfo> {};

struct NewPlayerBookTaskCSVDataInfo {
    int ID{}, TapId{};
    LocalText Name;
    RewardCell Rewards;
    std::string ConditionType;
    Cell<TaskParams> Params;
    int JumpTo{}; // a Source
    TABLE_COLUMNS(ID, TapId, Name, Rewards, ConditionType, Params, JumpTo)

    const std::optional<Resource>& Award() const { return *Rewards; }
    /// Returns the rewards in the order in which they are written.
    ResourceItems GetAward() const { return Award() ? Rewards.As<ResourceItems>() : ResourceItems(); }
    const Strings& Paramters() const { return Params->all; }
    /// The count to reach, as the player sees it.
    int Progress() const { return ConditionCSVHelper::Progress(ConditionType, Params->target); }
};
class NewPlayerBookTaskCSVData final : public CsvTable<NewPlayerBookTaskCSVData, NewPlayerBookTaskCSVDataInfo> {
public:
    GroupBy<&NewPlayerBookTaskCSVDataInfo::TapId> GetTasks{*this};
};

struct NewPlayerPuzzleCSVDataInfo {
    int PuzzleId{};
    LocalText Name;
    std::string BundlePuzzleImg, PuzzleImg;
    int PreId{}; // the puzzle to finish first
    RewardCell Rewards;
    TABLE_COLUMNS(PuzzleId, Name, BundlePuzzleImg, PuzzleImg, PreId, Rewards)

    const std::optional<Resource>& RewardRes() const { return *Rewards; }
};
class NewPlayerPuzzleCSVData final : public CsvTable<NewPlayerPuzzleCSVData, NewPlayerPuzzleCSVDataInfo> {};

/// The steps at which a puzzle gives a piece.
struct NewPlayerChipExchangeCSVDataInfo {
    int ID{}, PuzzeId{};
    int PuzzleValue{}; // how much of it the step needs
    int PreId{};       // the step before
    TABLE_COLUMNS(ID, PuzzeId, PuzzleValue, PreId)
};
class NewPlayerChipExchangeCSVData final
    : public CsvTable<NewPlayerChipExchangeCSVData, NewPlayerChipExchangeCSVDataInfo> {
public:
    GroupBy<&NewPlayerChipExchangeCSVDataInfo::PuzzeId> GetChipExchange{*this};
};

/// The pieces of the puzzles.
struct NewPlayerPuzzleChunkCSVDataInfo {
    int ChunckID{}, PuzzleId{};
    std::string BundleChunckImg, ChunckChunckImg;
    std::string RandRewards;
    int Position{}; // from 1
    TABLE_COLUMNS(ChunckID, PuzzleId, BundleChunckImg, ChunckChunckImg, RandRewards, Position)
};
class NewPlayerPuzzleChunkCSVData final
    : public CsvTable<NewPlayerPuzzleChunkCSVData, NewPlayerPuzzleChunkCSVDataInfo> {
public:
    /// The pieces of a puzzle, by their positions.
    Rows GetPuzzleCSVDataInfo(int puzzleId) const;

private:
    GroupBy<&NewPlayerPuzzleChunkCSVDataInfo::PuzzleId> ofPuzzle_{*this};
};

} // namespace game

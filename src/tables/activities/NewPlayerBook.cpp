/*
 * Registers the tables of the new player's book and lists the pieces of a puzzle by position.
 */
#include "tables/activities/NewPlayerBook.h"

namespace game {

static const bool kNewPlayerBookTables =
    RegisterTables<NewPlayerBookTapCSVData, NewPlayerBookTaskCSVData, NewPlayerPuzzleCSVData,
                   NewPlayerChipExchangeCSVData, NewPlayerPuzzleChunkCSVData>();

NewPlayerPuzzleChunkCSVData::Rows NewPlayerPuzzleChunkCSVData::GetPuzzleCSVDataInfo(int puzzleId) const {
    Rows pieces = ofPuzzle_(puzzleId);
    // Sorts the local list only; pieces with equal positions keep their order from the group.
    std::ranges::stable_sort(pieces, {}, &NewPlayerPuzzleChunkCSVDataInfo::Position);
    return pieces;
}

} // namespace game

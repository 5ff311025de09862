#pragma once
#include "tables/items/Equip.h"

/// What equipment gives to the role that wears it, in the units of the tables. The local server uses this too.
namespace game {

struct WornPiece {
    const EquipCSVDataInfo* conf = nullptr;
    /// The level of strengthening.
    int level = 0;
};

/// Returns all that the pieces give together, with their suits.
ProBox AttributesOfWorn(const std::vector<WornPiece>& worn);

/// How the suit of a piece stands among the pieces that are worn.
struct SuitState {
    /// How many pieces of the suit's family are worn, of whatever tier.
    int count = 0;
    /// The numbers of pieces (ActiveItem) whose bonuses are given at the tier of this piece.
    Ints items;
};
SuitState SuitStateOf(const EquipCSVDataInfo& conf, const std::vector<WornPiece>& worn);

} // namespace game

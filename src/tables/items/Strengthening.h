#pragma once
#include "tables/items/Equip.h"
#include "tables/rewards/Resource.h"

namespace game {

/// The row of a level on the curve of this piece: that of its suit, or without one that of its quality. Null when the
/// curve has no such level.
const EquipLevelExpCSVDataInfo* EquipLevelRow(const EquipCSVDataInfo& equip, int level);

/// Where some more experience takes a piece, and what that costs.
struct Strengthening {
    int level = 0, gold = 0;
    /// The level is the highest of the piece.
    bool top = false;

    bool operator==(const Strengthening&) const = default;
};
/// Returns how far the experience takes a piece. Each point costs the rate of the level at which it is gained, and
/// nothing beyond the highest level. A gap in the curve ends the rise.
Strengthening NextEquipLevel(const EquipCSVDataInfo& equip, int level, int exp, std::int64_t added);

/// The materials into which experience turns at a sale, the best first. What is too little for the weakest is lost.
Resource MaterialsWorth(std::int64_t exp);

} // namespace game

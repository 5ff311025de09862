/*
 * Registers the suit tables and finds the highest level of a suit.
 */
#include "tables/items/Suit.h"

namespace game {

static const bool kSuitTables = RegisterTables<SuitCSVData, SuitAttributeCSVData>();

const SuitCSVDataInfo* SuitCSVData::GetMaxEffectTypeLevel(int suitId) const {
    const auto* highest = getInfoByID(suitId);
    if (!highest) return nullptr;
    // Several rows can share the id, so the row found above is only a start.
    for (const auto& suit : mDataInfoList())
        if (suit.ID == suitId && suit.EffectTypeLevel > highest->EffectTypeLevel) highest = &suit;
    return highest;
}

} // namespace game

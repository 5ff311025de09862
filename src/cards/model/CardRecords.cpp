/*
 * Each record is turned into a tuple of sort keys, and the first key that differs decides.
 */
#include "cards/model/CardRecords.h"

#include "dormitory/model/DormitoryManager.h"
#include "tables/cards/Summon.h"

namespace game {
namespace {

// Gives -1, 0 or 1, so callers may test only the sign.
int SignOf(std::strong_ordering order) { return (order > 0) - (order < 0); }

auto LikingOrder(const CardLiking& liking) {
    const bool stationed = static_cast<bool>(DormitoryManager::Instance().GetDormitoryRoomByUnitId(liking.CardId));
    return std::pair(stationed, liking.CardId);
}

auto DefendOrder(const DefendCard& card) {
    // false sorts before true, so the negations put a guard ahead of the rest and owned cards
    // ahead of unowned ones.
    return std::tuple(!card.IsDefend, !card.IsGot, LikingOrder(card.CardLiking));
}

int TabOf(const CardPoolStruct& pool) {
    const auto* row = SummonCSVData::Instance().getInfoByID(pool.PoolId);
    return row ? row->Tab : 0;
}

} // namespace

int CardLiking::CompareTo(const CardLiking& other) const { return SignOf(LikingOrder(*this) <=> LikingOrder(other)); }

int DefendCard::CompareTo(const DefendCard& other) const { return SignOf(DefendOrder(*this) <=> DefendOrder(other)); }

// The sides are swapped to sort downwards: Tab 5 against Tab 3 compares 3 with 5 and gives -1. A
// pool without a row counts as Tab 0.
int CardPoolStruct::CompareTo(const CardPoolStruct& other) const { return SignOf(TabOf(other) <=> TabOf(*this)); }

} // namespace game

#pragma once
#include <memory>

#include "cards/model/Liking.h"
#include "framework/base/DataWacher.h"

/// What CardManager keeps beside the cards themselves.
namespace game {

/// What all copies of a card share.
struct CardLiking {
    int CardId = 0;
    /// The skin that they wear; the default skin of the card, never 0, until another is chosen.
    int CardSkinId = 0;
    int LikingLv = 0, LikingExp = 0;
    std::int64_t CreateTime = 0;
    int cardQuality = 0;

    operator ILiking() const { return {pb::UNIT_TYPE_CARD, CardId, LikingLv, LikingExp, CreateTime, cardQuality}; }
    /// Returns less than 0 when this one comes first: cards that guard no room of the dormitory, then the lower id.
    int CompareTo(const CardLiking& other) const;
};

/// A card that likes a room of the dormitory, and so could guard it.
struct DefendCard {
    /// The player owns a copy.
    bool IsGot = false;
    game::CardLiking CardLiking;
    /// True when the card guards the room now.
    bool IsDefend = false;

    /// Returns less than 0 when this one comes first: the guard, then owned cards, then as CardLiking orders them.
    int CompareTo(const DefendCard& other) const;
};

/// Where the player stands with one pool of the card draw.
struct CardPoolStruct {
    /// A row of the table Summon.
    int PoolId = 0;
    int ExtractCount = 0, TotalExtract = 0;
    std::int64_t CloseTime = 0;
    /// The free draws that can be made now, and the time in milliseconds at which the next one comes (0 for never).
    int FreeCount = 0;
    std::int64_t NextFreeTime = 0;
    bool FirstSSR = false;
    DataWacher<int> ExtractAccumulate, ExechagePoint;

    /// Returns less than 0 when this one comes first among the tabs: the higher Tab of the row.
    int CompareTo(const CardPoolStruct& other) const;
    /// The opposite order.
    static int Compare(const CardPoolStruct& x, const CardPoolStruct& y) { return y.CompareTo(x); }
};
using CardPoolPtr = std::shared_ptr<CardPoolStruct>;

/// Copies of a card that wait outside the full box.
struct TempCard {
    int CardId = 0, Num = 0;
    bool operator==(const TempCard&) const = default;
};

} // namespace game

#pragma once
#include <set>

#include "framework/base/Port.h"
#include "tables/cards/CardSkin.h"

namespace game {

/// The skin that the player has chosen for a card; 0 is its default skin. Set by the manager of the cards.
inline Port<int(int cardId)> chosenCardSkin;

/// The cards that can be collected.
struct CardCSVDataInfo {
    int TmplID{};
    LocalText Name;
    int Rank{}; // a pb::Quality
    std::string Race, Job;
    int CardType{}; // a pb::CardType
    bool EnterField{};
    Cell<pb::AtkElement> AtkElemix, WeakElemix;
    int NerfResist{};
    Cell<Ints> Skill; // in the order of the slots
    std::string Passive;
    Cell<Ints> FuncType;
    Cell<Ints> HangoutRoom, RoomLike; // the rooms of the dormitory where it may be met, and those that it can guard
    RewardCell CardResolve;
    int DefaultCardSkinId{};
    TABLE_COLUMNS(TmplID, Name, Rank, Race, Job, CardType, EnterField, AtkElemix, WeakElemix, NerfResist, Skill,
                  Passive, FuncType, HangoutRoom, RoomLike, CardResolve, DefaultCardSkinId)

    pb::AtkElement AtkElement() const { return *AtkElemix; }
    pb::AtkElement WeakElement() const { return *WeakElemix; }
    const Ints& SkillIds() const { return *Skill; }
    const Ints& FuncTypeInts() const { return *FuncType; }
    const Ints& HangoutRooms() const { return *HangoutRoom; }
    const Ints& RoomLikins() const { return *RoomLike; }
    std::set<int> LikingRoomsIds() const { return {RoomLike->begin(), RoomLike->end()}; }
    const std::optional<Resource>& ResolveReward() const { return *CardResolve; }

    // Its skins; null when there is none.
    /// The one that it wears.
    const CardSkinCSVDataInfo* Info() const;
    const CardSkinCSVDataInfo* info() const { return Info(); }
    /// The one of that id, or for 0 the one that it wears.
    const CardSkinCSVDataInfo* Skin(int skinId) const;
    /// The one in which it is shown to players who do not own the card.
    const CardSkinCSVDataInfo* asset() const { return Skin(DefaultCardSkinId); }

    /// The description has no pictures: those are the skin's.
    operator IAssetInfo() const { return {.UnitType = pb::UNIT_TYPE_CARD, .Name = Name, .ID = TmplID}; }
    operator IHandBookUnitInfo() const;
    operator ResourceInfo() const;
    operator IPortrait() const;
};
class CardCSVData final : public CsvTable<CardCSVData, CardCSVDataInfo> {
public:
    /// Returns the cards that fight. The others are only material.
    const Rows& GetNomalCard() const { return ofType_(pb::CARD_TYPE_NOMARL); }

    /// Draws the room in which the card is met: one of its own among the open rooms, else any of those, else 0.
    int GetRandomRoomId(int cardId, const Ints& openRooms) const;
    /// Returns any one of the ids, or 0 when there is none.
    static int RandomData(const Ints& curList);
    /// The normal cards that can guard the room.
    Rows GetRoomLikeByRoomId(int roomId) const;

private:
    GroupBy<&CardCSVDataInfo::CardType> ofType_{*this};
};

} // namespace game

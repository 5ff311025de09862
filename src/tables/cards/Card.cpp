/*
 * Registers the card table, resolves which skin a card shows, and converts a card row into the
 * descriptions used for handbook, resource and portrait. It also picks dormitory rooms for cards
 * and cards for rooms. The skin lookups call each other: Info settles on an id and passes it to
 * Skin, which turns back to Info when given 0.
 */
#include "tables/cards/Card.h"

#include "engine/base/Log.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

const bool kCardTables = RegisterTables<CardCSVData>();

bool Has(const Ints& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

} // namespace

const CardSkinCSVDataInfo* CardCSVDataInfo::Info() const {
    const int chosen = chosenCardSkin(TmplID);
    const int worn = chosen != 0 ? chosen : DefaultCardSkinId;
    // Skin(0) would call Info again and never end, so 0 has to stop here.
    return worn != 0 ? Skin(worn) : nullptr;
}

const CardSkinCSVDataInfo* CardCSVDataInfo::Skin(int skinId) const {
    return skinId != 0 ? CardSkinCSVData::Instance().getInfoByID(skinId) : Info();
}

CardCSVDataInfo::operator IHandBookUnitInfo() const {
    IHandBookUnitInfo unit{
        .HDSkillIds = SkillIds(), .HDName = Name, .HDID = TmplID, .HDRank = Rank, .HDUnitType = pb::UNIT_TYPE_CARD};
    // Uses the default skin whatever the player has chosen; only when the default id is 0 does
    // this fall back to the chosen one.
    if (const auto* skin = asset()) {
        unit.HDBundleExtractLith = skin->BundleExtractLith;
        unit.HDExtractLith = skin->ExtractLith;
    }
    return unit;
}

CardCSVDataInfo::operator ResourceInfo() const {
    ResourceInfo resource{.Type = pb::RESOURCE_CARD, .Quality = Rank, .Name = Name};
    // Unlike the handbook entry, this follows the skin being worn. Without one, the pictures and
    // the description stay empty.
    if (const auto* skin = Info()) {
        resource.Bundle = skin->BundlePortraitRes;
        resource.Asset = skin->PortraitRes;
        resource.Desc = skin->Des;
    }
    return resource;
}

CardCSVDataInfo::operator IPortrait() const {
    const auto* skin = Info();
    return skin ? IPortrait{skin->PortraitRes, skin->BundlePortraitRes} : IPortrait{};
}

int CardCSVData::GetRandomRoomId(int cardId, const Ints& openRooms) const {
    const auto* card = Lookup(cardId);
    // An unknown card gives 0 even when rooms are open.
    if (!card) return 0;
    Ints fitting = openRooms;
    std::erase_if(fitting, [&](int room) { return !Has(card->HangoutRooms(), room); });
    // With rooms 1, 2 and 3 open, a card of rooms 2 and 5 gets 2, while a card of room 5 alone
    // gets any of the three.
    return RandomData(fitting.empty() ? openRooms : fitting);
}

int CardCSVData::RandomData(const Ints& curList) { return MiscUtil::RandomOf(curList); }

CardCSVData::Rows CardCSVData::GetRoomLikeByRoomId(int roomId) const {
    // GetNomalCard returns a reference to the shared group, so the copy is needed before erasing.
    Rows cards = GetNomalCard();
    std::erase_if(cards, [&](const auto* card) { return !Has(card->RoomLikins(), roomId); });
    if (cards.empty()) log::Info("Not Found roomLike, Key : {}", roomId);
    return cards;
}

} // namespace game

#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "tables/core/Cell.h"
#include "tables/rewards/ResourceItem.h"

namespace game {

/// A reward or a cost: things of several kinds with their counts, each kind in the order in which they were added.
/// Counts are kept as given, 0 and less too; sums stop at the largest int.
class Resource {
public:
    using Counted = std::vector<LessItem>;
    /// One entry for each id, except for cards that were added with splitting.
    Counted cards, items, speicals, roles, activityCurrency, marzeItems, cardSkins;
    /// These have no count, and may hold an id several times.
    std::vector<int> headPortriats, headFrames, expericens;

    /// Whatever count a server sends, it is split into no more pieces than this; the last one holds the rest.
    static constexpr int kMostPieces = 1000;

    static Resource Create() { return {}; }
    /// Reads what the server gives, without its portraits, frames, experiences and badges. With `cardSplit` each normal
    /// card has an entry of its own.
    static Resource Parse(const pb::MsgReward& reward, bool cardSplit = false);
    /// The sum of all, as a new bundle: called on a bundle, it would add nothing to that.
    [[nodiscard]] static Resource Merge(std::span<const std::optional<Resource>> resources);

    // --- Adding ------------------------------------------------------------------------------------------------------
    /// Adds a thing of any kind. One that a bundle does not hold, like a badge, is skipped.
    Resource& Add(pb::ResourceType kind, int id, int num);
    /// Adds a card. With `cardSplit` a normal card is not summed with an earlier entry.
    Resource& AddCard(int cardId, int num, bool cardSplit = false);
    Resource& AddItem(int itemId, int num) { return Add(pb::RESOURCE_ITEM, itemId, num); }
    Resource& AddSpecail(int itemId, int num) { return Add(pb::RESOURCE_SPECIAL, itemId, num); }
    Resource& AddRole(int roleId, int num) { return Add(pb::RESOURCE_ROLE, roleId, num); }
    Resource& AddActivityCurrency(int itemId, int num) { return Add(pb::RESOURCE_ACTIVITY_CURRENCY, itemId, num); }
    Resource& AddMarzeItem(int itemId, int num) { return Add(pb::RESOURCE_MARZE_ITEM, itemId, num); }
    Resource& AddCardSkin(int skinId, int num) { return Add(pb::RESOURCE_CARD_SKIN, skinId, num); }
    Resource& AddHeadPortrait(int portraitId) { return Add(pb::RESOURCE_HEAD_PORTRIAT, portraitId, 1); }
    Resource& AddHeadFrame(int frameId) { return Add(pb::RESOURCE_HEAD_FRAME, frameId, 1); }
    Resource& AddExperience(int expId) { return Add(pb::RESOURCE_EXPERIENCE, expId, 1); }

    /// Adds all of another bundle, with its counts multiplied by `time`.
    Resource& Merge(const std::optional<Resource>& other, int time = 1);
    /// Adds the kinds that Parse takes.
    Resource& Merge(const pb::MsgReward& reward);

    // --- Taking away -------------------------------------------------------------------------------------------------
    /// Takes so many away from the first entry of the id, which goes when less than 1 is left. Only for kinds that are
    /// counted.
    Resource& Sub(pb::ResourceType kind, int id, int num);
    Resource& SubCard(int itemId, int num) { return Sub(pb::RESOURCE_CARD, itemId, num); }
    Resource& SubItem(int itemId, int num) { return Sub(pb::RESOURCE_ITEM, itemId, num); }
    Resource& SubSpecail(int itemId, int num) { return Sub(pb::RESOURCE_SPECIAL, itemId, num); }
    Resource& SubRole(int itemId, int num) { return Sub(pb::RESOURCE_ROLE, itemId, num); }
    Resource& SubActivityCurrency(int itemId, int num) { return Sub(pb::RESOURCE_ACTIVITY_CURRENCY, itemId, num); }
    Resource& SubMarzeItem(int itemId, int num) { return Sub(pb::RESOURCE_MARZE_ITEM, itemId, num); }
    Resource& SubCardSkin(int itemId, int num) { return Sub(pb::RESOURCE_CARD_SKIN, itemId, num); }
    Resource& SubResource(const std::optional<Resource>& other);

    /// The first entry of the id, whatever its count.
    Resource& Clear(pb::ResourceType kind, int id);
    Resource& ClearSpecial(int itemId) { return Clear(pb::RESOURCE_SPECIAL, itemId); }
    Resource& ClearCard() { return Emptied(cards); }
    Resource& ClearRole() { return Emptied(roles); }
    Resource& ClearHeadPortrait() { return Emptied(headPortriats); }
    Resource& ClearHeadFrame() { return Emptied(headFrames); }
    Resource& ClearExperience() { return Emptied(expericens); }
    Resource& ClearActivityCurrency() { return Emptied(activityCurrency); }
    Resource& ClearMarzeItem() { return Emptied(marzeItems); }
    Resource& ClearCardSkin() { return Emptied(cardSkins); }

    // --- Asking. Only counted kinds are found ------------------------------------------------------------------------
    const LessItem* FindItem(pb::ResourceType kind, int id) const;
    int FindItemNum(pb::ResourceType kind, int id) const;
    const LessItem* FindOne(pb::ResourceType kind) const;
    bool Empty() const { return *this == Resource(); }
    bool operator==(const Resource&) const = default;

    // --- Showing -----------------------------------------------------------------------------------------------------
    /// Returns all as it is: cards, roles, specials, items, then the rarer kinds.
    ResourceItems ToItem(bool firstPass = false) const;
    /// Cards, specials, items, roles, then the rarer kinds; without card experience, and each role once.
    ResourceItems ToViewListItem(bool firstPass = false, bool starReward = false) const;
    ResourceItems ToListItem(bool firstPass = false) const { return ToViewListItem(firstPass); }
    /// Returns the same with a row for each piece of equipment, sorted for display.
    ResourceItems ToEquipSplitItem(bool firstPass = false) const;

    // Each of these appends those rows to a list, when there is a bundle.
    static void AddToItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass = false);
    static void AddToViewListItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass = false,
                                  bool starReward = false);
    static void AddToListItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass = false);
    static void AddToEquipSplitItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass = false);

private:
    Resource& Emptied(auto& list) {
        list.clear();
        return *this;
    }
};

/// All that is in a reward or a cost that may be absent.
inline ResourceItems ItemsOf(const std::optional<Resource>& bundle) {
    return bundle ? bundle->ToItem() : ResourceItems();
}
/// The one thing that stands for a whole reward or cost: the first of ItemsOf. None when there is nothing in it.
std::optional<ResourceItem> FirstItem(const std::optional<Resource>& bundle);

/// Rewards as texts: "1,2,500;3,101,2" is kind, id and count of each entry. An empty text or "0" is no reward at all.
/// Anything malformed throws std::invalid_argument.
namespace MiscUtil {

std::optional<Resource> ParseResource(std::string_view text);
/// Several of them with "|" between.
std::vector<std::optional<Resource>> ParseMatrix(std::string_view text);
/// A row for each entry as it is written, not summed and of whatever kind.
ResourceItems ParseOrderResource(std::string_view text);

} // namespace MiscUtil

void ReadCell(const CellText& cell, std::optional<Resource>& value);
void ReadCell(const CellText& cell, std::vector<std::optional<Resource>>& values);
void ReadCell(const CellText& cell, ResourceItems& values);

/// Columns with a reward or a cost: summed, several with "|" between, or in the order of the text.
using RewardCell = Cell<std::optional<Resource>>;
using RewardMatrixCell = Cell<std::vector<std::optional<Resource>>>;
using RewardRowsCell = Cell<ResourceItems>;

} // namespace game

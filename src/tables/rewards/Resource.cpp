/*
 * Keeps rewards and costs as one list per kind, and converts them from server messages and config
 * texts and into rows for display. CountedOf and IdsOf map a kind to its list, and adding, taking
 * away and finding go through them. RowsOf flattens a bundle into rows; merging or subtracting
 * another bundle works on those rows one by one. Texts become rows first, and ParseResource then
 * sums them into a bundle with Add.
 */
#include "tables/rewards/Resource.h"

#include <climits>

#include "framework/base/LogUtil.h"
#include "framework/util/MiscUtil.h"
#include "tables/cards/Card.h"
#include "tables/items/Equip.h"

namespace game {
namespace {

using Kind = pb::ResourceType;

/// Returns null for a kind that is not counted.
template <class Bundle>
auto CountedOf(Bundle& bundle, Kind kind) -> decltype(&bundle.cards) {
    // A kind belongs either here or in IdsOf, not in both: Add tries this list first. As the
    // bundle type is a template parameter, a const bundle gives a pointer to a const list.
    switch (kind) {
        case pb::RESOURCE_CARD:
            return &bundle.cards;
        case pb::RESOURCE_ITEM:
            return &bundle.items;
        case pb::RESOURCE_SPECIAL:
            return &bundle.speicals;
        case pb::RESOURCE_ROLE:
            return &bundle.roles;
        case pb::RESOURCE_ACTIVITY_CURRENCY:
            return &bundle.activityCurrency;
        case pb::RESOURCE_MARZE_ITEM:
            return &bundle.marzeItems;
        case pb::RESOURCE_CARD_SKIN:
            return &bundle.cardSkins;
        default:
            return nullptr;
    }
}

/// Returns null for a kind that is not held as plain ids.
template <class Bundle>
auto IdsOf(Bundle& bundle, Kind kind) -> decltype(&bundle.headFrames) {
    switch (kind) {
        case pb::RESOURCE_HEAD_PORTRIAT:
            return &bundle.headPortriats;
        case pb::RESOURCE_HEAD_FRAME:
            return &bundle.headFrames;
        case pb::RESOURCE_EXPERIENCE:
            return &bundle.expericens;
        default:
            return nullptr;
    }
}

// Returns the first entry with the id, or null when there is none or the kind is not counted. The
// pointer goes into the vector, so adding to or erasing from that list can invalidate it.
template <class Bundle>
auto EntryOf(Bundle& bundle, Kind kind, int id) -> decltype(bundle.cards.data()) {
    auto* list = CountedOf(bundle, kind);
    if (!list) return nullptr;
    const auto found = std::ranges::find(*list, id, &LessItem::ItemId);
    return found == list->end() ? nullptr : &*found;
}

// Callers compute in 64 bits and narrow here, so a sum cannot wrap around: 2,000,000,000 +
// 2,000,000,000 gives 2,147,483,647.
int Clamped(std::int64_t count) { return static_cast<int>(std::clamp<std::int64_t>(count, INT_MIN, INT_MAX)); }

/// The rows of these kinds, then those of the rarer ones.
ResourceItems RowsOf(const Resource& bundle, std::vector<Kind> kinds, bool firstPass, bool starReward) {
    // Together with the four kinds that both callers pass, this covers every list of a bundle. A
    // new kind needs a place here too, or Merge, SubResource and the rows for display will miss
    // it.
    kinds.insert(kinds.end(), {pb::RESOURCE_HEAD_PORTRIAT, pb::RESOURCE_HEAD_FRAME, pb::RESOURCE_EXPERIENCE,
                               pb::RESOURCE_ACTIVITY_CURRENCY, pb::RESOURCE_MARZE_ITEM, pb::RESOURCE_CARD_SKIN});
    ResourceItems rows;
    for (const Kind kind : kinds) {
        // What is not counted is taken to be held as ids, and that pointer is used unchecked, so
        // each kind listed must be known to CountedOf or IdsOf. An id that is held twice gives two
        // rows of 1.
        if (const auto* counted = CountedOf(bundle, kind))
            for (const auto& [id, num] : *counted) rows.emplace_back(kind, id, num, firstPass, starReward);
        else
            for (const int id : *IdsOf(bundle, kind)) rows.emplace_back(kind, id, 1, firstPass, starReward);
    }
    return rows;
}

void Append(ResourceItems& list, const ResourceItems& rows) { list.insert(list.end(), rows.begin(), rows.end()); }

// A card without a row counts as not normal, so it is summed and not split.
bool IsNormalCard(int cardId) {
    const auto* card = CardCSVData::Instance().Lookup(cardId);
    return card && card->CardType == pb::CARD_TYPE_NOMARL;
}

/// The counts into which a count is split.
std::vector<int> Pieces(int count) {
    // 3 gives {1, 1, 1}, and 0 or less gives no pieces. 1005 gives 1000 pieces, of which the last
    // is 1 + 5 = 6, so the total stays the same.
    std::vector<int> pieces(std::clamp(count, 0, Resource::kMostPieces), 1);
    if (count > Resource::kMostPieces) pieces.back() += count - Resource::kMostPieces;
    return pieces;
}

bool IsNoReward(std::string_view text) { return text.empty() || text == "0"; }

/// An empty field is no 0 here: a price whose count was forgotten must not be free.
int NumberIn(std::string_view field) {
    if (const auto number = ParseNumber<int>(field)) return *number;
    throw std::invalid_argument(fmt::format("\"{}\" is no number", field));
}

} // namespace

Resource Resource::Parse(const pb::MsgReward& reward, bool cardSplit) {
    Resource bundle;
    // Merge also adds the cards, all of them summed. They are dropped again because the loop below
    // decides for each card whether to split it, and leaves out counts below 1.
    bundle.Merge(reward).ClearCard();
    for (const auto& card : reward.cards()) {
        if (cardSplit && IsNormalCard(card.card_id()))
            for (const int piece : Pieces(card.num())) bundle.cards.push_back({card.card_id(), piece});
        else if (card.num() > 0)
            bundle.AddCard(card.card_id(), card.num());
    }
    return bundle;
}

Resource Resource::Merge(std::span<const std::optional<Resource>> resources) {
    Resource sum;
    // An absent bundle adds nothing, and no bundles at all give an empty sum.
    for (const auto& resource : resources) sum.Merge(resource);
    return sum;
}

Resource& Resource::Add(Kind kind, int id, int num) {
    // The order of the cases matters: an existing entry is summed, otherwise a counted kind gets a
    // new entry at the end, even with a count of 0 or less. For plain ids the count is ignored and
    // one id is added.
    if (auto* entry = EntryOf(*this, kind, id))
        entry->Num = Clamped(std::int64_t{entry->Num} + num);
    else if (auto* counted = CountedOf(*this, kind))
        counted->push_back({id, num});
    else if (auto* ids = IdsOf(*this, kind))
        ids->push_back(id);
    return *this;
}

Resource& Resource::AddCard(int cardId, int num, bool cardSplit) {
    if (!cardSplit || !IsNormalCard(cardId)) return Add(pb::RESOURCE_CARD, cardId, num);
    // The whole count becomes one new entry, not one for each card. A later Add of the same card
    // goes to the first entry with its id.
    cards.push_back({cardId, num});
    return *this;
}

Resource& Resource::Merge(const std::optional<Resource>& other, int time) {
    if (!other) return *this;
    // ToItem returns new rows, so the loop does not walk the lists that Add is changing, even when
    // a bundle is merged with itself. Cards that were split in the other bundle are summed here,
    // and plain ids are added once whatever `time` is.
    for (const auto& row : other->ToItem()) Add(row.Type, row.Id, Clamped(std::int64_t{row.Num} * time));
    return *this;
}

Resource& Resource::Merge(const pb::MsgReward& reward) {
    for (const auto& card : reward.cards()) AddCard(card.card_id(), card.num());
    for (const auto& item : reward.items()) AddItem(item.item_id(), item.num());
    for (const auto& role : reward.roles()) AddRole(role.role_id(), role.num());
    for (const auto& special : reward.specials()) AddSpecail(special.id(), special.num());
    for (const auto& currency : reward.activity_currency()) AddActivityCurrency(currency.currency_id(), currency.num());
    for (const auto& item : reward.marze_items()) AddMarzeItem(item.item_id(), item.num());
    // Skins come as bare ids, so one that is sent twice ends up with a count of 2.
    for (const int skin : reward.card_skins()) AddCardSkin(skin, 1);
    return *this;
}

// Only the first entry is touched, and what it cannot cover is not taken from the next. With a
// card split into 1, 1 and 1, taking away 2 removes one entry and leaves two.
Resource& Resource::Sub(Kind kind, int id, int num) {
    auto* entry = EntryOf(*this, kind, id);
    if (!entry) return *this;
    entry->Num = Clamped(std::int64_t{entry->Num} - num);
    return entry->Num < 1 ? Clear(kind, id) : *this;
}

Resource& Resource::SubResource(const std::optional<Resource>& other) {
    if (!other) return *this;
    // Portraits, frames and experiences stay as they are, since Sub finds no entry for them.
    for (const auto& row : other->ToItem()) Sub(row.Type, row.Id, row.Num);
    return *this;
}

Resource& Resource::Clear(Kind kind, int id) {
    if (const auto* entry = EntryOf(*this, kind, id)) {
        // Finding an entry proves that the kind is counted, so this pointer is not null. The
        // entry's distance from the start of the list is its index.
        auto& list = *CountedOf(*this, kind);
        list.erase(list.begin() + (entry - list.data()));
    }
    return *this;
}

const LessItem* Resource::FindItem(Kind kind, int id) const { return EntryOf(*this, kind, id); }

// For a card that was split this is the count of its first entry, not the total: three pieces of 1
// give 1.
int Resource::FindItemNum(Kind kind, int id) const {
    const auto* entry = FindItem(kind, id);
    return entry ? entry->Num : 0;
}

const LessItem* Resource::FindOne(Kind kind) const {
    const auto* list = CountedOf(*this, kind);
    return list && !list->empty() ? &list->front() : nullptr;
}

ResourceItems Resource::ToItem(bool firstPass) const {
    // Cards come first, which also decides what FirstItem picks.
    return RowsOf(*this, {pb::RESOURCE_CARD, pb::RESOURCE_ROLE, pb::RESOURCE_SPECIAL, pb::RESOURCE_ITEM}, firstPass,
                  false);
}

ResourceItems Resource::ToViewListItem(bool firstPass, bool starReward) const {
    auto rows = RowsOf(*this, {pb::RESOURCE_CARD, pb::RESOURCE_SPECIAL, pb::RESOURCE_ITEM, pb::RESOURCE_ROLE},
                       firstPass, starReward);
    std::erase_if(rows,
                  [](const auto& row) { return row.Type == pb::RESOURCE_SPECIAL && row.Id == pb::SPECIAL_CARD_EXP; });
    // Any count of a role is overwritten, so 3 is shown as 1.
    for (auto& row : rows)
        if (row.Type == pb::RESOURCE_ROLE) row.Num = 1;
    return rows;
}

ResourceItems Resource::ToEquipSplitItem(bool firstPass) const {
    ResourceItems rows;
    for (const auto& row : ToListItem(firstPass)) {
        // Equipment has the same kind as other items, so only its table can tell them apart.
        const bool isEquipment = row.Type == pb::RESOURCE_ITEM && EquipCSVData::Instance().Lookup(row.Id);
        // Equipment with a count of 0 gets no row, while any other thing keeps its single row
        // whatever its count.
        for (const int piece : isEquipment ? Pieces(row.Num) : Ints{row.Num})
            rows.emplace_back(row.Type, row.Id, piece, firstPass);
    }
    SortForDisplay(rows);
    return rows;
}

void Resource::AddToItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass) {
    if (bundle) Append(list, bundle->ToItem(firstPass));
}

void Resource::AddToViewListItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass,
                                 bool starReward) {
    if (bundle) Append(list, bundle->ToViewListItem(firstPass, starReward));
}

void Resource::AddToListItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass) {
    if (bundle) Append(list, bundle->ToListItem(firstPass));
}

void Resource::AddToEquipSplitItem(const std::optional<Resource>& bundle, ResourceItems& list, bool firstPass) {
    if (bundle) Append(list, bundle->ToEquipSplitItem(firstPass));
}

std::optional<ResourceItem> FirstItem(const std::optional<Resource>& bundle) {
    // A bundle that is not empty yields at least one row, because ToItem covers every list. That
    // makes front() valid here.
    if (!bundle || bundle->Empty()) return {};
    return bundle->ToItem().front();
}

namespace MiscUtil {

std::optional<Resource> ParseResource(std::string_view text) {
    // No reward gives an absent value, not an empty bundle. In any other text, a counted kind and
    // id given twice, with 500 and 100, become one entry of 600.
    if (IsNoReward(text)) return {};
    Resource bundle;
    for (const auto& row : ParseOrderResource(text)) bundle.Add(row.Type, row.Id, row.Num);
    return bundle;
}

std::vector<std::optional<Resource>> ParseMatrix(std::string_view text) {
    std::vector<std::optional<Resource>> bundles;
    if (IsNoReward(text)) return bundles;
    // A part that is "0" still takes its place as an absent bundle, so positions match the text. A
    // whole text of "0" gives an empty list instead.
    for (const auto& part : ToArray(text, level15split)) bundles.push_back(ParseResource(part));
    return bundles;
}

ResourceItems ParseOrderResource(std::string_view text) {
    ResourceItems rows;
    if (IsNoReward(text)) return rows;
    for (const auto& entry : ToArray(text, leve2split)) {
        const auto fields = ToArray(entry, leve1split);
        // The message quotes the whole text, not just the bad entry, and is logged before the
        // throw. One bad entry fails the whole text, so no partial list is returned.
        if (fields.size() != 3) {
            const auto message = fmt::format("解析资源配置失败,src={}", text);
            DLog::LogError(message);
            throw std::invalid_argument(message);
        }
        rows.emplace_back(static_cast<Kind>(NumberIn(fields[0])), NumberIn(fields[1]), NumberIn(fields[2]));
    }
    return rows;
}

} // namespace MiscUtil

// The type of the column's value picks the overload, and thus whether the text is summed, split
// into several bundles or kept as ordered rows.
void ReadCell(const CellText& cell, std::optional<Resource>& value) { value = MiscUtil::ParseResource(cell.text); }
void ReadCell(const CellText& cell, std::vector<std::optional<Resource>>& values) {
    values = MiscUtil::ParseMatrix(cell.text);
}
void ReadCell(const CellText& cell, ResourceItems& values) { values = MiscUtil::ParseOrderResource(cell.text); }

} // namespace game

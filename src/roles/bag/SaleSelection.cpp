/*
 * Keeps the ticked stacks as uids alone and looks them up in the bag when they are needed, so
 * counts and warnings follow the bag's present state. Items skips a uid whose stack is gone, but
 * the uid stays in the set until something removes it, as DropUnsaleable does.
 */
#include "roles/bag/SaleSelection.h"

#include "roles/model/BackpackManager.h"

namespace game {
namespace {

/// Blue. Selling anything better is asked about.
constexpr int kBestUnaskedQuality = 3;

bool PassesEachKind(const Item& item, const std::vector<ItemCondition>& conditions) {
    std::map<ConditionCheckType, bool> passed;
    // Conditions of one kind are alternatives, while the kinds must all hold: with two ranks and
    // one level range, a piece needs either rank and that range. A kind that fails is entered too,
    // as false, and so rejects the item.
    for (const auto& condition : conditions) passed[condition.Type] |= condition.Check(item);
    return !passed.empty() && std::ranges::all_of(passed, [](const auto& kind) { return kind.second; });
}

bool IsImproved(const ItemPtr& item) {
    const auto* equip = item->As<Equip>();
    return equip && equip->Exp > 0;
}

} // namespace

ItemList SaleSelection::Items() const {
    ItemList items;
    for (const std::int64_t uid : uids_)
        if (auto item = BackpackManager::Instance().GetItem(uid)) items.push_back(std::move(item));
    return items;
}

std::int64_t SaleSelection::Pieces() const {
    std::int64_t pieces = 0;
    for (const auto& item : Items()) pieces += item->Num;
    return pieces;
}

std::vector<std::string> SaleSelection::Warnings() const {
    const auto items = Items();
    const bool precious =
        std::ranges::any_of(items, [](const auto& item) { return item->Quality > kBestUnaskedQuality; });
    // A single improved piece above quality 3 gives the quality key alone; two such pieces give
    // both keys, the improvement first.
    std::vector<std::string> keys;
    // One question is enough for a single piece.
    if (std::ranges::any_of(items, IsImproved) && !(precious && items.size() == 1)) keys.push_back("UI_EQUIP_IMPROVED");
    if (precious) keys.push_back("UI_DIALOG_HIGH_QUALITY_SELL");
    return keys;
}

void SaleSelection::Toggle(const Item& item) {
    if (uids_.erase(item.Uid) == 0) uids_.insert(item.Uid);
}

void SaleSelection::SelectFilter(const ItemList& listed, const std::vector<ItemCondition>& conditions) {
    Clear();
    for (const auto& item : listed)
        if (item && PassesEachKind(*item, conditions)) uids_.insert(item->Uid);
}

void SaleSelection::DropUnsaleable() {
    const auto isFree = ItemCondition::EquipBingCOnditon().Check;
    std::erase_if(uids_, [&isFree](std::int64_t uid) {
        const auto item = BackpackManager::Instance().GetItem(uid);
        return !item || !isFree(*item);
    });
}

} // namespace game

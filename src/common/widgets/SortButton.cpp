/*
 * Keeps the sort keys, the current order and a callback for one list, and draws the order as a
 * text and a mirrored sign. Show sets all three, and a tap then opens the sort panel, which hands
 * the player's choice to Choose. Choose changes the order, redraws the button and calls the
 * callback last, so the receiver finds the button up to date.
 */
#include "common/widgets/SortButton.h"

#include "common/Open.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(SortButton);

SortKeys CardSortKeys() {
    using enum CompareType;
    return {{pb::CARD_SORT_RANK, CARD_RANK_COMPARE},
            {pb::CARD_SORT_LEVEL, CARD_LEVEL_COMPARE},
            {pb::CARD_SORT_ATTRIBUTE, CARD_ATTR_COMPARE},
            {pb::CARD_SORT_TIME, CARD_GETTIME_COMPARE},
            {pb::CARD_SORT_POWER, CARD_POWER_COMPARE}};
}

std::string SortKeyName(pb::CardSortType type) {
    switch (type) {
        case pb::CARD_SORT_DEFAULT:
            return LocalizationManager::GetLocalString("GRAIN_PRINT_SORT_POSITION");
        case pb::CARD_SORT_RANK:
            return LocalizationManager::GetLocalString("UI_Rank");
        case pb::CARD_SORT_ATTRIBUTE:
            return LocalizationManager::GetLocalString("UI_COMMON_ATTRIBUTE");
        case pb::CARD_SORT_TIME:
            return LocalizationManager::GetLocalString("UI_COMMON_GET_TIME");
        case pb::CARD_SORT_POWER:
            return LocalizationManager::GetLocalString("UI_POWER_TEXT");
        case pb::CARD_GET_SORT:
            return LocalizationManager::GetLocalString("UI_GET_SORT");
        case pb::CARD_RARITY:
            return LocalizationManager::GetLocalString("UI_XIYOUDU");
        case pb::CARD_ABLITY:
            return LocalizationManager::GetLocalString("UI_Ability");
        case pb::CARD_SUIT:
            return LocalizationManager::GetLocalString("UI_COMMON_SUIT");
        case pb::CARD_SORT_LIKING:
            return LocalizationManager::GetLocalString("UI_SORT_LIKING");
        // The level key has no case of its own and gets its name here, as does every type that is
        // not listed.
        default:
            return LocalizationManager::GetLocalString("UI_COMMON_LEVEL");
    }
}

void SortButton::Show(SortKeys keys, CompareStruct order, std::function<void(CompareStruct)> changed) {
    keys_ = std::move(keys);
    order_ = order;
    changed_ = std::move(changed);
    // Only the key falls back to the first one; the direction stays, and the callback is not told.
    // Without keys the order is kept as given.
    if (!keys_.empty() && std::ranges::count(keys_, order_.Compare, &SortKey::compare) == 0)
        order_.Compare = keys_.front().compare;
    ShowOrder();
}

void SortButton::SetCaption(std::string textKey, bool stays) {
    caption_ = std::move(textKey);
    captionStays_ = stays;
    ShowOrder();
}

void SortButton::Choose(CompareType compare) {
    if (!captionStays_) caption_.clear();
    // The direction belongs to the button, not to a key. Choosing rank while sorted by rank turns
    // Reverse from false to true, and choosing level after that keeps it true.
    order_ = {compare, compare == order_.Compare ? !order_.Reverse : order_.Reverse};
    ShowOrder();
    if (const auto changed = changed_) changed(order_); // a copy, since it may call Show
}

void SortButton::ShowOpen(bool open) { Img_Triangle->SetLocalScale({1, open ? 1.f : -1.f, 1}); }

void SortButton::OnCreate() {
    Tap(Owner(), [this] { OpenSortPanel(*this); });
    ShowOpen(false);
}

void SortButton::ShowOrder() {
    // Finds nothing when there are no keys, hence the test against end() before the key is read.
    const auto key = std::ranges::find(keys_, order_.Compare, &SortKey::compare);
    if (!caption_.empty())
        Txt_Sort->SetText(LocalizationManager::GetLocalString(caption_));
    else
        Txt_Sort->SetText(key == keys_.end() ? "" : SortKeyName(key->type));
    Img_Sort->SetLocalScale({1, order_.Reverse ? -1.f : 1.f, 1});
}

} // namespace game

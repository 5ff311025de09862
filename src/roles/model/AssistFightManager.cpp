/*
 * Turns the stored offer into sorted cards and looks for gaps in the lent ones.
 */
#include "roles/model/AssistFightManager.h"

#include "framework/util/SortByKey.h"

namespace game {

std::vector<std::shared_ptr<AssistCard>> AssistFightManager::OfferedCards() const {
    std::vector<std::shared_ptr<AssistCard>> cards;
    for (const auto& offer : mAssisFightBriefList)
        if (auto card = AssistCard::From(offer)) cards.push_back(std::move(card));
    SortByKey(cards, &AssistCard::Power, std::greater());
    return cards;
}

bool AssistFightManager::IsNoneAssist() const {
    // A short list counts as having empty slots: five uids give true, and so do six with a 0 among
    // them.
    return std::ssize(cardIdList) < kSlots || std::ranges::count(cardIdList, 0) > 0;
}

} // namespace game

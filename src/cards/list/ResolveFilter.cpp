#include "cards/list/ResolveFilter.h"

namespace game {

CardUids ResolveFilter::Select(const CardList& cards) const {
    std::set<int> maxedKinds;
    for (const auto& card : cards)
        if (card->IsNormal() && card->IsMaxFetterLv()) maxedKinds.insert(card->DefId);

    const auto passes = [](const std::set<int>& ticked, int value) { return ticked.empty() || ticked.contains(value); };
    const auto spare = [&](const Card& card) {
        return !card.IsNormal() || (maxedKinds.contains(card.DefId) ? !card.IsMaxFetterLv() : notMaxFetter);
    };
    CardUids selected;
    for (const auto& card : cards)
        if (!card->Lock && passes(types, card->CardType) && passes(ranks, card->Config()->Rank) && spare(*card))
            selected.insert(card->Uid);
    return selected;
}

} // namespace game

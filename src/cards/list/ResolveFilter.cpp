/*
 * Turns the ticked types and ranks into conditions and collects the uids of the unlocked cards
 * that pass both groups and can be spared.
 */
#include "cards/list/ResolveFilter.h"

namespace game {
namespace {

/// A group in which nothing is ticked lets all cards pass.
bool Passes(const std::vector<ICardCondition>& ticked, const Card& card) {
    // any_of is false for an empty list, so the empty group needs its own test.
    return ticked.empty() || std::ranges::any_of(ticked, [&card](const auto& condition) { return condition(card); });
}

} // namespace

CardUids ResolveFilter::Select(const CardList& cards) const {
    std::vector<ICardCondition> ofTypes, ofRanks;
    for (const int type : types) ofTypes.push_back(CardTypeCondition(static_cast<pb::CardType>(type)));
    for (const int rank : ranks) ofRanks.push_back(CardRankCondition(static_cast<pb::Quality>(rank)));

    const ICardCondition canRise = CardMaxFetterCondition();
    std::set<int> maxedKinds;
    // This pass must finish before selecting, because a copy may stand in the list ahead of the
    // maxed one. Locked copies count here too.
    for (const auto& card : cards)
        if (card->IsNormal() && !canRise(*card)) maxedKinds.insert(card->DefId);
    const auto spare = [&](const Card& card) {
        return !card.IsNormal() || (maxedKinds.contains(card.DefId) ? canRise(card) : notMaxFetter);
    };

    CardUids selected;
    for (const auto& card : cards)
        if (!card->Lock && Passes(ofTypes, *card) && Passes(ofRanks, *card) && spare(*card)) selected.insert(card->Uid);
    return selected;
}

} // namespace game

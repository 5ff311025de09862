#pragma once
#include "cards/model/Card.h"

/// The rules of strengthening a card by feeding other cards to it.
namespace game::Feeding {

/// What some cards give when they are fed, and what that costs.
struct Yield {
    int exp = 0, gold = 0;
    /// False when the tables lack one of the cards, which is logged and counts nothing.
    bool complete = true;
};
Yield YieldOf(const CardList& fodder);

/// Whether so much more experience takes the card to the highest level, or is more than its cap lets it use.
bool HasEnough(const Card& card, int exp);

/// Returns the experience cards that fill up the fodder, in the order of the candidates. The last one may be too much.
CardList AutoSelect(const Card& card, const CardList& candidates, const CardList& fodder);

/// The key of the one warning that the player gets before the cards are used up; empty when there is none.
std::string WarningKey(const Card& card, const CardList& fodder);

/// The way from one level to the next.
struct Progress {
    std::int64_t gathered = 0, needed = 0;
};
/// Where a total of experience stands at that level. At the highest level it is measured against the last step.
Progress ProgressAt(const Card& card, int level, std::int64_t totalExp);

/// The fodder, followed by empty slots: there are at least six, and the last one is always empty.
CardList Slots(CardList fodder);

} // namespace game::Feeding

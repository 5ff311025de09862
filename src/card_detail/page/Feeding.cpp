/*
 * Works out what feeding cards to a card brings, when it is enough and what the player should be
 * warned of. The functions keep no state; they read the level tables and leave the limits of a
 * card to CardManager. YieldOf supplies the sums that the other rules are applied to.
 */
#include "card_detail/page/Feeding.h"

#include "cards/model/CardManager.h"
#include "roles/model/GroupManager.h"
#include "tables/cards/CardGrowth.h"

namespace game::Feeding {
namespace {

/// 0 for a level that doesn't exist.
int TotalExpAt(const Card& card, int level) {
    const auto* row = CardLevelExpCSVData::Instance().Lookup(level);
    return row ? CardManager::needExp(*row, card.Config()->Rank) : 0;
}

// Reaching the total of the highest level exactly doesn't count as too much. The sum is made in 64
// bits so that it can't overflow.
bool Overflows(const Card& card, int exp) { return std::int64_t{card.Exp} + exp > TotalExpAt(card, Card::GetMax()); }

} // namespace

Yield YieldOf(const CardList& fodder) {
    Yield sum;
    for (const auto& card : fodder) {
        // The yield depends on both the kind and the level of the fed card, so the two together
        // form the key.
        if (const auto* row = CardLevelAttributeCSVData::Instance().Lookup(CompositeKey(card->DefId, card->Level))) {
            sum.exp += row->Exp;
            sum.gold += row->Money;
        } else {
            log::Error("CardLevelAttributeCSVDataInfo not exsit, id={},level={}", card->DefId, card->Level);
            sum.complete = false;
        }
    }
    return sum;
}

bool HasEnough(const Card& card, int exp) {
    const int reached = CardManager::CanLevelUp(card, exp);
    // The second part finds a card that is held back by its break-through. If the cap is 20 and
    // the experience would reach 22 without it, 22 > 20 and more is of no use. If both come to 18,
    // there is room left.
    return reached >= Card::GetMax() || CardManager::CanLevelUpWithoutBreakLimit(card, exp) > reached;
}

CardList AutoSelect(const Card& card, const CardList& candidates, const CardList& fodder) {
    CardList added;
    int exp = YieldOf(fodder).exp;
    for (const auto& candidate : candidates) {
        if (candidate->CardType != pb::CARD_TYPE_EXP || std::ranges::count(fodder, candidate->Uid, &Card::Uid) > 0)
            continue;
        // Checked before a card is added, so the last one may overshoot. If 500 are needed and
        // each card gives 200, cards are added at 0, 200 and 400, and the loop ends at 600.
        if (HasEnough(card, exp) || Overflows(card, exp)) break;
        exp += YieldOf({candidate}).exp;
        added.push_back(candidate);
    }
    return added;
}

std::string WarningKey(const Card& card, const CardList& fodder) {
    const auto any = [&fodder](const ICardCondition& holds) {
        return std::ranges::any_of(fodder, [&holds](const CardPtr& fed) { return holds(*fed); });
    };
    // The order of the checks is the order of importance, as only the first warning that applies
    // is returned.
    if (any([](const Card& fed) { return CardManager::UpperQuality(*fed.Config()); }))
        return "SELECT_UPEER_QUALITY_CARD_TIPS";
    if (any(CardManager::Train)) return "SELECT_TRAIN_CARD_TIPS";
    if (any([](const Card& fed) { return GroupManager::Instance().InTeam(fed.Uid); })) return "SELECT_TEAM_CARD_TIPS";
    return Overflows(card, YieldOf(fodder).exp) ? "CARD_EXP_IS_FULL_SURE_STRENGTHEN" : "";
}

Progress ProgressAt(const Card& card, int level, std::int64_t totalExp) {
    // The goal is the next level, but never beyond the highest. With a highest level of 60, level
    // 10 is measured from 10 to 11, and level 60 from 59 to 60.
    const int goal = std::min(level, Card::GetMax() - 1) + 1;
    const int start = TotalExpAt(card, goal - 1);
    return {totalExp - start, TotalExpAt(card, goal) - start};
}

CardList Slots(CardList fodder) {
    constexpr size_t kFewestSlots = 6;
    // The added slots are null cards. Five cards make max(6, 6) = 6 slots, and six make 7.
    fodder.resize(std::max(fodder.size() + 1, kFewestSlots));
    return fodder;
}

} // namespace game::Feeding

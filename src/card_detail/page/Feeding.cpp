#include "card_detail/page/Feeding.h"

#include "cards/model/CardManager.h"
#include "tables/cards/CardGrowth.h"

namespace game::Feeding {
namespace {

/// 0 for a level that doesn't exist.
int TotalExpAt(const Card& card, int level) {
    const auto* row = CardLevelExpCSVData::Instance().Lookup(level);
    return row ? CardManager::needExp(*row, card.Config()->Rank) : 0;
}

bool Overflows(const Card& card, int exp) { return std::int64_t{card.Exp} + exp > TotalExpAt(card, Card::GetMax()); }

} // namespace

Yield YieldOf(const CardList& fodder) {
    Yield sum;
    for (const auto& card : fodder) {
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
    return reached >= Card::GetMax() || CardManager::CanLevelUpWithoutBreakLimit(card, exp) > reached;
}

CardList AutoSelect(const Card& card, const CardList& candidates, CardList fodder) {
    CardList added;
    for (const auto& candidate : candidates) {
        if (candidate->CardType != pb::CARD_TYPE_EXP || std::ranges::count(fodder, candidate->Uid, &Card::Uid) > 0)
            continue;
        const int exp = YieldOf(fodder).exp;
        if (HasEnough(card, exp) || Overflows(card, exp)) break;
        fodder.push_back(candidate);
        added.push_back(candidate);
    }
    return added;
}

std::string WarningKey(const Card& card, const CardList& fodder) {
    std::string warning = CardManager::UseUpWarning(fodder);
    if (warning.empty() && Overflows(card, YieldOf(fodder).exp)) warning = "CARD_EXP_IS_FULL_SURE_STRENGTHEN";
    return warning;
}

Progress ProgressAt(const Card& card, int level, std::int64_t totalExp) {
    const int goal = std::min(level + 1, Card::GetMax());
    const int start = TotalExpAt(card, goal - 1);
    return {totalExp - start, TotalExpAt(card, goal) - start};
}

CardList Slots(CardList fodder) {
    constexpr size_t kFewestSlots = 6;
    fodder.resize(std::max(fodder.size() + 1, kFewestSlots));
    return fodder;
}

} // namespace game::Feeding

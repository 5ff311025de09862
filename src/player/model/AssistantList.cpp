/*
 * Puts roles and card likings into one list and sorts it by a key of five numbers. The chosen
 * criterion leads the key and the others settle ties in turn, ending with the unit's id.
 */
#include "player/model/AssistantList.h"

#include "cards/model/CardManager.h"
#include "roles/model/RoleManager.h"
#include "tables/cards/Card.h"

namespace game {
namespace {

/// The smaller key comes first. None for a choice that does not apply to assistants.
std::optional<std::array<std::int64_t, 5>> AssistantKey(const ILiking& unit, CompareType first) {
    // Roles are not looked up, so a role whose id is also a card's doesn't take on that card's
    // rank.
    const auto* card = unit.Type == pb::UNIT_TYPE_ROLE ? nullptr : CardCSVData::Instance().Lookup(unit.UnitId);
    constexpr auto kBeforeAllCards = std::numeric_limits<std::int64_t>::min();
    const std::int64_t rank = card ? card->Rank : kBeforeAllCards;
    const std::int64_t element = card ? -std::int64_t{card->AtkElement()} : kBeforeAllCards;
    // Negated values put the greater first: likings 3 and 5 become -3 and -5, so 5 leads. The time
    // stays positive, so the earliest comes first.
    const std::int64_t liking = -std::int64_t{unit.LikingLv}, id = -std::int64_t{unit.UnitId}, time = unit.CreateTime;
    switch (first) {
        case CompareType::CARD_LIKING_COMPARE:
            return std::array{liking, rank, element, time, id};
        case CompareType::CARD_RANK_COMPARE:
            return std::array{rank, liking, element, time, id};
        case CompareType::CARD_ATTR_COMPARE:
            return std::array{element, liking, rank, time, id};
        case CompareType::CARD_GETTIME_COMPARE:
            return std::array{time, liking, rank, element, id};
        default:
            return {};
    }
}

} // namespace

std::vector<ILiking> AssistantList::GetAssistant(CompareStruct order) {
    std::vector<ILiking> units;
    for (const auto& role : RoleManager::Instance().AllRoles()) units.push_back(*role);
    for (const auto& [cardId, liking] : CardManager::Instance().CardLikings()) units.push_back(liking);
    AssistantListSort(units, order);
    return units;
}

void AssistantList::AssistantListSort(std::vector<ILiking>& units, CompareStruct order) {
    // Empty keys are equal to each other, so for an unsupported choice the stable sort moves
    // nothing.
    std::ranges::stable_sort(units, {}, [&](const ILiking& unit) { return AssistantKey(unit, order.Compare); });
    // Units without a card lead by rank or element, and this turn puts them last.
    if (order.Reverse) std::ranges::reverse(units);
}

} // namespace game

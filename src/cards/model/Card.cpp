/*
 * Answers what a card's state allows: its power, its caps, whether it can be raised now, and where
 * it sorts. The red point checks ask first whether the feature is open, then whether a next step
 * exists, and last whether the player can pay. Sorting goes through one key per card, which
 * CompareTo and SortCards share. The power is cached against a counter that all cards share, so a
 * change to what it depends on must be announced with PowersChanged.
 */
#include "cards/model/Card.h"

#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "framework/util/SortByKey.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/GroupManager.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardGrowth.h"
#include "tables/fights/Skill.h"

namespace game {
namespace {

/// A card's attack counts for a sixth in its power.
constexpr float kCardApDivisor = 6;

bool FeatureIsOpen(pb::ModelType feature) { return ModelManager::Instance().Check(feature, false); }

/// The card with the smaller key comes first.
using CardSortKey = std::array<std::int64_t, 8>;

// The fields after the chosen one break ties in a fixed order. With levels 10 and 20 the keys are
// -10 and -20, so 20 comes first; reversed they become 9 and 19, and 10 comes first.
CardSortKey SortKeyOf(const Card& card, CompareStruct compare) {
    const auto* row = card.Config();
    // Widening to 64 bits before the sign change keeps even the smallest int from overflowing.
    const auto higherFirst = [](int value) { return -std::int64_t{value}; };
    const auto element = higherFirst(row ? row->AtkElement() : pb::NONE), rank = higherFirst(row ? row->Rank : 0);
    // The power is asked for whatever the chosen order is, which is why GetPower has to be cheap
    // when it is called again.
    const auto level = higherFirst(card.Level), power = higherFirst(card.GetPower());

    std::int64_t first = 0;
    switch (compare.Compare) {
        case CompareType::CARD_ATTR_COMPARE:
            first = element;
            break;
        case CompareType::CARD_RANK_COMPARE:
            first = rank;
            break;
        case CompareType::CARD_LEVEL_COMPARE:
            first = level;
            break;
        case CompareType::CARD_GETTIME_COMPARE:
            first = card.CreateTime;
            break;
        case CompareType::CARD_POWER_COMPARE:
            first = power;
            break;
        case CompareType::CARD_STRENGTHEN_COMPARE:
            break; // it goes by the card's type, as all orders do before anything
        default:
            // The other fields become 0, so cards of one type tie and keep their order.
            return {card.CardType};
    }
    // The complement turns the order round and, unlike the negative, exists for every number.
    return {card.CardType,  compare.Reverse ? ~first : first, rank, level, higherFirst(card.DefId), power, element,
            card.CreateTime};
}

} // namespace

// A skill is at its cap when the table has no row for the next level, which also holds for an
// unknown skill.
bool CardSkill::IsMaxLv() const { return !SkillLvCSVData::Instance().Lookup(CompositeKey(SkillId, SkillLv + 1)); }

const CardSkill* Card::FindSkill(int skillId) const {
    const auto found = std::ranges::find(cardSkills, skillId, &CardSkill::SkillId);
    return found == cardSkills.end() ? nullptr : &*found;
}

// Empty slots and unknown uids are skipped, so the index in the result is not the slot.
std::vector<GPBrief> Card::GPS() const {
    std::vector<GPBrief> briefs;
    for (const std::int64_t uid : Gps)
        if (const auto print = uid != 0 ? BackpackManager::Instance().GetGrainPrint(uid) : nullptr)
            briefs.push_back({print->DefId, print->Level, print->Star});
    return briefs;
}

int Card::GetPower() const {
    // The exchange compares and marks in one step. With 3 stored and the counter at 4, it works
    // out the power and stores 4; the next call finds 4 and returns the kept value. The counter
    // starts at 0 and the mark at -1, so a new card's first call works it out.
    if (std::exchange(powerAsOf_, changes_) != changes_)
        power_ = ProUtil::Power(Pro(), SkillPower(cardSkills), kCardApDivisor);
    return power_;
}

int Card::PowerCalc(const Card& card, const CardProBox& box) {
    return ProUtil::Power(box, card.TeamSkillPower(), kCardApDivisor);
}

// Each pair of skill and level has its own row, whose Power is the whole figure for that level.
// Pairs without a row add nothing.
int Card::SkillPower(const std::vector<CardSkill>& skills) {
    int sum = 0;
    for (const auto& [id, level] : skills)
        if (const auto* row = SkillCSVData::Instance().getInfoByID(CompositeKey(id, level))) sum += row->Power;
    return sum;
}

bool Card::IsMaxLv() const {
    // A card without level rows counts as being at its cap.
    return std::ranges::none_of(CardLevelAttributeCSVData::Instance().OfCard(DefId),
                                [this](const auto* row) { return row->Level > Level; });
}

int Card::GetMax() {
    const auto levels = CardLevelExpCSVData::Instance().mDataInfoList();
    // This relies on the table being in ascending order of level.
    return levels.empty() ? 0 : levels.back().Level;
}

bool Card::IsMaxFetterLv() const {
    const auto levels = CardFettersLevelCSVData::Instance().mDataInfoList();
    // With an empty table every card counts as maxed, so CanFetter and the resolve filter treat
    // none as able to rise.
    return levels.empty() || FetterLv >= levels.back().Level;
}

std::span<const CardBreakCSVDataInfo* const> Card::BreakConfigs() const {
    const auto* row = Config();
    if (!row) return {};
    return CardBreakCSVData::Instance().OfElementAndRank(row->AtkElement(), row->Rank);
}

const CardBreakCSVDataInfo* Card::BreakConfig() const {
    const auto breaks = BreakConfigs();
    // The level must match exactly: with caps at 20 and 40, level 20 finds the first row and level
    // 21 finds none.
    const auto found = std::ranges::find(breaks, Level, &CardBreakCSVDataInfo::MaxLevel);
    return found == breaks.end() ? nullptr : *found;
}

bool Card::CanBreak() const {
    if (!FeatureIsOpen(pb::EQUIP_STRENGTHEN_MODEL) || !CardManager::needBreak(*this)) return false;
    const auto& player = PlayerDataManager::Instance();
    const auto* cost = BreakConfig();
    return player.CheckEnough(pb::SPECIAL_GOLD, cost->Gold) && player.CheckEnough(cost->Consumes());
}

bool Card::CanSkillUpgrade() const {
    if (!FeatureIsOpen(pb::CARD_SKILL_MODEL) || !GroupManager::Instance().InTeam(Uid)) return false;
    return std::ranges::any_of(cardSkills, [](const CardSkill& skill) {
        const auto& table = SkillLvCSVData::Instance();
        // The number of rows serves as the highest level: a skill with 10 rows stops at 10.
        if (skill.SkillLv >= std::ssize(table.SkillLvs(skill.SkillId))) return false;
        // The price is read from the row of the present level, whereas CanFetter reads the row of
        // the level to be reached.
        const auto* cost = table.getInfoByID(CompositeKey(skill.SkillId, skill.SkillLv));
        return cost && PlayerDataManager::Instance().CheckEnough(cost->Consumes());
    });
}

bool Card::CanFetter() const {
    const auto& cards = CardManager::Instance();
    if (!FeatureIsOpen(pb::CARD_WAKE_MODEL) || !IsNormal() || IsMaxFetterLv()) return false;
    const auto* next = CardFettersLevelCSVData::Instance().Lookup(FetterLv + 1);
    if (!next) return false;
    // The gold list has one entry per rank, counted from 0, so rank 3 takes the entry at index 2.
    const int gold = GetValueByIndex(next->GoldConsumesIntParsers(), Config()->Rank - 1);
    return PlayerDataManager::Instance().CheckEnough(pb::SPECIAL_GOLD, gold) &&
           cards.SpareCopiesOf(*this) >= next->CardConsumeNum && cards.IsMaxFetterCard(*this);
}

bool Card::CanGrainPrint() const {
    const auto* row = Config();
    // Slots count from 0 in Gps, but the bag wants positions from 1.
    for (int slot = 0; row && slot < kGrainPrintSlots; ++slot)
        if (Gps[slot] == 0 && !BackpackManager::Instance().FindGrainPrintCanInlay(slot + 1, row->AtkElement()).empty())
            return true;
    return false;
}

bool Card::RedDotInCardList() const { return IsNormal() && (CanBreak() || CanSkillUpgrade() || CanFetter()); }

int Card::CompareTo(const Card& other, CompareStruct compare) const {
    const auto order = SortKeyOf(*this, compare) <=> SortKeyOf(other, compare);
    // Reduces the ordering to -1, 0 or 1.
    return (order > 0) - (order < 0);
}

void SortCards(CardList& cards, CompareStruct compare) {
    SortByKey(cards, [compare](const CardPtr& card) { return SortKeyOf(*card, compare); });
}

ICardCondition CardTypeCondition(pb::CardType cardType) {
    return [cardType](const Card& card) { return card.CardType == cardType; };
}

ICardCondition CardRankCondition(pb::Quality quality) {
    // A card without a row has no rank and never passes.
    return [quality](const Card& card) { return card.Config() && card.Config()->Rank == quality; };
}

ICardCondition CardMaxFetterCondition() {
    return [](const Card& card) { return !card.IsMaxFetterLv(); };
}

} // namespace game

// The rules of CardManager that tell how far a card can grow.
#include "battle/BattleTypes.h"
#include "cards/model/CardManager.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/cards/SkillRaise.h"
#include "tables/fights/Skill.h"

namespace game {
namespace {

/// All skills above it are boosted variants.
constexpr int kLastPlainSkill = 20'000'000;

// Says which break caps stop LevelReached. All heeds the cap at the present level too,
// AboveItsLevel only those met after a rise, and None leaves just the experience and the end of
// the table.
enum class Caps { All, AboveItsLevel, None };

// A card without a break row has no cap. A row with BreakLevel 2 holds a card of BreakLv 1 but not
// one of BreakLv 2.
bool StandsAtCap(const Card& card) {
    const auto* cap = card.BreakConfig();
    return cap && card.BreakLv < cap->BreakLevel;
}

/// Raises a copy of the card level by level.
int LevelReached(Card card, std::int64_t totalExp, Caps caps) {
    const auto& levels = CardLevelExpCSVData::Instance();
    if (card.Level >= levels.RowCount()) return levels.RowCount();
    const auto* row = card.Config();
    // Without its row the card has no rank to look up the experience by, so its level stays.
    if (!row || (caps == Caps::All && StandsAtCap(card))) return card.Level;
    // The experience is a running total and is not reduced by a rise. If levels 2 and 3 need 100
    // and 250, a card of level 1 with 260 reaches level 3.
    while (card.Level < levels.RowCount()) {
        const auto* next = levels.getInfoByID(card.Level + 1);
        if (!next || totalExp < CardManager::needExp(*next, row->Rank)) break;
        ++card.Level;
        // Tested after the rise, so a card can arrive at the capped level but not pass it.
        if (caps != Caps::None && StandsAtCap(card)) break;
    }
    return card.Level;
}

// Only the first buff gives the chance. A TriggerRate of 2500 becomes 25, which TriggerText shows
// as a percentage, and a SkillP of 1.5 becomes 150. A missing row gives the default result.
CardManager::SkillEffect EffectOfSkill(int skillId, int level) {
    CardManager::SkillEffect result;
    const auto* skill = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, level));
    if (!skill) return result;
    if (!skill->Buffs().empty())
        if (const auto* buff = BuffCSVData::Instance().getInfoByID(skill->Buffs().front()))
            result.triggerRate = buff->TriggerRate / 100;
    if (skill->CalcuProcess == kHeals) result.effect = skill->SkillP * 100;
    if (skill->CalcuProcess == kDealsDamage) result.effect = skill->MultiDmg * 100;
    return result;
}

// Scales its values just as EffectOfSkill does, so the two can be added.
CardManager::SkillEffect FetterEffect(const Card& card, size_t slot, bool boosted) {
    if (card.FetterLv == 0) return {};
    const auto* row = CardFettersUpCSVData::Instance().getInfoByID(CompositeKey(card.DefId, card.FetterLv));
    if (!row) return {};
    const auto [effect, chance] = RaiseOf(*row, slot, boosted);
    return {effect * 100, chance / 100};
}

} // namespace

// Ranks run from 1 to 5; any other makes at() throw.
int CardManager::needExp(const CardLevelExpCSVDataInfo& config, int rank) {
    return std::array{config.Rank1, config.Rank2, config.Rank3, config.Rank4, config.Rank5}.at(rank - 1);
}

// Returns the level reached, not whether there is a rise. The sum is made in 64 bits so that it
// cannot overflow an int.
int CardManager::CanLevelUp(const Card& card, int exp) {
    return LevelReached(card, std::int64_t{card.Exp} + exp, Caps::All);
}

int CardManager::CanLevelUpWithoutBreakLimit(const Card& card, int exp) {
    return LevelReached(card, std::int64_t{card.Exp} + exp, Caps::None);
}

// Starts again from level 1, which works because nowExp is a total. The climb stops at the first
// cap that breakLv does not lift.
int CardManager::CanLevelUp(int cardId, int nowExp, int exp, int breakLv) {
    Card card;
    card.DefId = cardId;
    card.Level = 1;
    card.Exp = nowExp;
    card.BreakLv = breakLv;
    return CanLevelUp(card, exp);
}

// Adds no experience: it tells how far the amount already held carries the card once the present
// cap no longer stops it.
int CardManager::BreakUpLevel(const Card& card) { return LevelReached(card, card.Exp, Caps::AboveItsLevel); }

bool CardManager::needBreak(const Card& card) { return StandsAtCap(card) && !MaxBreakLv(card); }

// The rows count from break level 0, so with five rows 4 is the highest. The signed size turns an
// empty list into -1, which makes the answer true.
bool CardManager::MaxBreakLv(const Card& card) { return card.BreakLv >= std::ssize(card.BreakConfigs()) - 1; }

// Levels start at 0 here, so with six rows the last is 5. As with cards, the experience is a total
// that is compared with each next level and never reduced.
int CardManager::CanLikingLevelUp(int cardId, int liking) const {
    const auto& levels = CardLikingLevelExpCSVData::Instance();
    const CardLiking now = GetCardLiking(cardId);
    int level = now.LikingLv;
    if (level >= levels.RowCount() - 1) return level;
    while (const auto* next = levels.Lookup(level + 1)) {
        if (std::int64_t{now.LikingExp} + liking < next->Exp) break;
        ++level;
    }
    return level;
}

bool CardManager::UpperQuality(const CardCSVDataInfo& cardConf) {
    return cardConf.CardType == pb::CARD_TYPE_NOMARL && cardConf.Rank >= pb::QUALITY_PURPLE;
}

bool CardManager::Train(const Card& card) {
    return card.Exp != 0 || card.Level != 1 || card.FetterLv != 0 ||
           std::ranges::any_of(card.cardSkills, [](const CardSkill& skill) { return skill.SkillLv != 1; });
}

std::string CardManager::SkillEffect::EffectText() const { return Format("{0:0.##}%", effect); }

std::string CardManager::SkillEffect::TriggerText() const { return Format("{0}%", triggerRate); }

CardManager::SkillEffect CardManager::GetCardSkillEffect(const Card* card, int skillId) {
    if (!card) return EffectOfSkill(skillId, 1);
    // A boosted variant has its own effect row, but the card lists only the plain skill. The level
    // therefore comes from the plain id and the effect from the id that was asked for.
    const bool boosted = skillId > kLastPlainSkill;
    const int plainId = boosted ? skillId - kBoostedOffset : skillId;
    const auto* skill = card->FindSkill(plainId);
    const auto* row = card->Config();
    if (!skill || !row) {
        log::Error("Card {} has no skill {}", card->DefId, plainId);
        return {};
    }
    // The place in the row of the card, not in its own skill list, chooses the raise of the fetter
    // level.
    const size_t slot = std::ranges::find(row->SkillIds(), plainId) - row->SkillIds().begin();
    const SkillEffect own = EffectOfSkill(skillId, skill->SkillLv), bonus = FetterEffect(*card, slot, boosted);
    return {own.effect + bonus.effect, own.triggerRate + bonus.triggerRate};
}

} // namespace game

/*
 * Turns what behaviour trees decide into lists of skills in UseSkills. The constructors offer
 * methods to trees by name, so a changed name cuts off the trees that use it. An enemy picks from
 * the usable part of its own skill list. The player's agent plans on copies of points and health:
 * BeginStart fills them, the Add steps book costs and healing there so that the next step sees
 * what is left, and CombineSkill joins the priority list to the rest.
 */
#include "battle/agents/Agents.h"

#include "battle/BattleManager.h"
#include "battle/skills/DamageFormula.h"
#include "battle/skills/SkillPlayer.h"
#include "engine/base/Numbers.h"

namespace game {
namespace {

/// Trees are data, and no enemy plays more than this in one turn.
constexpr int kMostSkillsInATurn = 16;

// Turn 7 with value 3 gives 1, and with value 0 it stays 7 instead of dividing by zero. The 64-bit
// division keeps the lowest int with -1 from overflowing.
int Modulo(int number, int value) { return value == 0 ? number : static_cast<int>(std::int64_t{number} % value); }

int ProcessOf(const SkillDataEx* skill) { return skill->SkillData.CalcuProcess; }

float AttackOf(const SkillDataEx& skill) { return std::ceil(skill.CurEntity.GetData(BattleProperty::AP)); }

// Estimates damage over all targets. A TargetCount below 1, or not below the number of enemies,
// means all of them: MultiDmg 1.5 and attack 100 against 3 enemies give 300 for a TargetCount of 2
// and 450 for 0. With no enemy on the field kPositions stands in, so that skills can still be
// compared.
RatedSkill Rated(SkillDataEx* skill) {
    if (!skill || !skill->CheckCanUse()) return {};
    const int enemies = static_cast<int>(Battle().EnemyData.size()), count = skill->SkillData.TargetCount;
    const int targets = count >= 1 && count < enemies ? count : enemies;
    return {skill, skill->SkillData.MultiDmg * AttackOf(*skill) * static_cast<float>(targets ? targets : kPositions)};
}

/// Of two kinds only one comes into question: damage before healing, and healing before all else.
SkillPairInfo PairOf(const CardDataEx& card) {
    SkillDataEx *up = card.GetSkill(true), *down = card.GetSkill(false);
    // The kinds are compared before anything asks whether a skill can be used. A card whose damage
    // skill can't be used is therefore left out, and doesn't fall back on healing.
    if (up && down && ProcessOf(up) != ProcessOf(down)) {
        const bool keepsUp =
            ProcessOf(up) == kDealsDamage || (ProcessOf(down) != kDealsDamage && ProcessOf(up) == kHeals);
        (keepsUp ? down : up) = nullptr;
    }
    return {Rated(up), Rated(down)};
}

// Damage beats every other kind. Within one kind the higher value wins, then the lower cost: of
// two skills worth 300 the one for 2 points beats the one for 3. A full tie keeps the one found
// first.
bool IsBetter(const RatedSkill& one, const RatedSkill& best) {
    if (ProcessOf(one.skill) != ProcessOf(best.skill)) return ProcessOf(best.skill) != kDealsDamage;
    return one.value > best.value || (one.value == best.value && one.skill->CurAP < best.skill->CurAP);
}

/// Takes the pair that offers it out of the list.
std::optional<RatedSkill> TakeBest(std::vector<SkillPairInfo>& pairs, int ap) {
    std::optional<RatedSkill> best;
    for (const SkillPairInfo& pair : pairs) {
        const auto offered = pair.CheckCanUse(ap, Battle().EnemyData.size() > 1);
        if (offered && (!best || IsBetter(*offered, *best))) best = offered;
    }
    // The whole pair goes, so the card's other skill isn't offered again and loops over this
    // function come to an end. The result is a copy, which the erasing doesn't touch.
    if (best) std::erase_if(pairs, [&](const SkillPairInfo& pair) { return &pair.Card() == &best->skill->CurEntity; });
    return best;
}

} // namespace

// --- BaseAgent -------------------------------------------------------------------------------------------------------

BaseAgent::BaseAgent() {
    Offer("Entity", &BaseAgent::EntityValue);
    Offer("UseSkills", &BaseAgent::UseSkillsValue);
    Offer("UseSkills[]", &BaseAgent::UseSkillValue);
}

int BaseAgent::EntityValue() const { return Entity ? Entity->ID : 0; }

int BaseAgent::UseSkillValue(int index) const {
    return index >= 0 && index < std::ssize(UseSkills) ? UseSkills[index]->SkillData.ID : 0;
}

// --- MonsterAgent ----------------------------------------------------------------------------------------------------

MonsterAgent::MonsterAgent() {
    Offer("CheckIsRush", &MonsterAgent::CheckIsRush);
    Offer("CheckSkillInCD", &MonsterAgent::CheckSkillInCD);
    Offer("CheckTurn", &MonsterAgent::CheckTurn);
    Offer("CheckWellen", &MonsterAgent::CheckWellen);
    Offer("SelectSkill", &MonsterAgent::SelectSkill);
    Offer("SelectSkills", &MonsterAgent::SelectSkills);
}

bool MonsterAgent::CheckIsRush() const { return Entity->IsRush; }

bool MonsterAgent::CheckSkillInCD(int skillIndex) const {
    const auto& skills = Entity->SkillOrderList();
    return skillIndex < 0 || skillIndex >= std::ssize(skills) || !skills[skillIndex] || skills[skillIndex]->CD != 0;
}

int MonsterAgent::CheckTurn(int value, int) const { return Modulo(Board().Turn, value); }

int MonsterAgent::CheckWellen(int value, int) const { return Modulo(Board().CurWellenIndex, value); }

void MonsterAgent::SelectSkill(int beginIndex, int endIndex) {
    auto skills = UsableSkills(beginIndex, endIndex);
    // Of equal priorities the first in the list wins: with 3, 1, 1 it is the second skill.
    if (!skills.empty()) skills = {std::ranges::min(skills, {}, [](auto* skill) { return skill->SkillData.Priority; })};
    Use(std::move(skills));
}

void MonsterAgent::SelectSkills(int beginIndex, int endIndex, int skillCount) {
    auto skills = UsableSkills(beginIndex, endIndex);
    if (const size_t usable = skills.size(); usable > 0 && skillCount >= 1) {
        // The number of usable skills is kept from before the resize, because the new places are
        // null until the loop fills them. Skills A and B with a count of 5 become A B A B A; three
        // skills with a count of 2 lose the third.
        skills.resize(std::min(skillCount, kMostSkillsInATurn));
        for (size_t i = usable; i < skills.size(); ++i) skills[i] = skills[i % usable];
    }
    Use(std::move(skills));
}

std::vector<SkillDataEx*> MonsterAgent::UsableSkills(int beginIndex, int endIndex) const {
    const auto& all = Entity->SkillOrderList();
    const int count = static_cast<int>(all.size());
    std::vector<SkillDataEx*> usable;
    for (int i = std::max(beginIndex, 0); i < (endIndex < 1 ? count : std::min(endIndex, count)); ++i)
        if (all[i] && all[i]->CheckCanUse()) usable.push_back(all[i]);
    return usable;
}

void MonsterAgent::Use(std::vector<SkillDataEx*> skills) {
    UseSkills = std::move(skills);
    // UseSkills is replaced, not extended, so the last selection of a tree counts.
    if (UseSkills.empty()) Entity->SetSkillState(SkillPlayState::OVER);
}

// --- PlayerAgent -----------------------------------------------------------------------------------------------------

std::span<const std::pair<std::string_view, HpTag>> EnumNames(HpTag) {
    static constexpr std::pair<std::string_view, HpTag> kNames[] = {{"NONE", HpTag::NONE},
                                                                    {"HP_TAG_30", HpTag::HP_TAG_30}};
    return kNames;
}

PlayerAgent::PlayerAgent() {
    Offer("BeginStart", &PlayerAgent::BeginStart);
    Offer("GetHpTag", &PlayerAgent::GetHpTag);
    Offer("AddRoleSKill", &PlayerAgent::AddRoleSKill);
    Offer("AddCardHealSkill", &PlayerAgent::AddCardHealSkill);
    Offer("AddCardSkill", &PlayerAgent::AddCardSkill);
    Offer("CombineSkill", &PlayerAgent::CombineSkill);
}

void PlayerAgent::BeginStart() {
    prioritySkills_.clear();
    planned_.clear();
    apValue_ = Battle().SkillPlayer().FreeAp();
    hpValue_ = Board().CurTotalHP;
}

HpTag PlayerAgent::GetHpTag() const {
    // Uses the planned health, so healing that is already chosen counts. Of 1000, 299 is low and
    // 300 is not. Without the casts the division would be one of whole numbers and give 0 below
    // full health.
    return static_cast<float>(hpValue_) / static_cast<float>(Board().MaxHP) < 0.3f ? HpTag::HP_TAG_30 : HpTag::NONE;
}

void PlayerAgent::AddRoleSKill() {
    SkillDataEx* skill = Battle().RoleData ? Battle().RoleData->ActiveSkill : nullptr;
    if (!skill || !skill->CheckCanUse() || std::ranges::count(prioritySkills_, skill) > 0) return;
    if (ProcessOf(skill) == kHeals) {
        // With a SkillP of 0.25 and a maximum of 1000 the limit is 750: at 800 the heal is left
        // out, at 700 it is added. Only the share of the maximum counts here, not the part that
        // comes from attack.
        const float worthwhileUpTo = (1 - skill->SkillData.SkillP) * static_cast<float>(Board().MaxHP);
        if (worthwhileUpTo < static_cast<float>(Board().CurTotalHP)) return;
        hpValue_ = ClampedSum(hpValue_, Cut(GetSkillHeal(skill)));
    }
    // Doesn't go through Plan, so the role takes nothing from the points planned for the cards.
    prioritySkills_.push_back(skill);
}

void PlayerAgent::AddCardHealSkill() {
    const auto rated = [this](SkillDataEx* skill) {
        const float value = GetSkillHeal(skill);
        return RatedSkill{value > 0 ? skill : nullptr, value};
    };
    std::vector<SkillPairInfo> pairs;
    for (auto* card : Battle().CardData) {
        if (!IsFree(*card)) continue;
        const SkillPairInfo pair{rated(card->GetSkill(true)), rated(card->GetSkill(false))};
        if (pair.up.skill || pair.down.skill) pairs.push_back(pair);
    }
    // Healing is booked after each pick. With a maximum of 1000, a planned health of 200 and heals
    // of 60, it takes two and stops at 320.
    while (GetHpTag() == HpTag::HP_TAG_30) {
        const auto best = TakeBest(pairs, apValue_);
        if (!best) return;
        hpValue_ = ClampedSum(hpValue_, Cut(best->value));
        Plan(*best->skill, prioritySkills_);
    }
}

void PlayerAgent::AddCardSkill() {
    std::vector<SkillPairInfo> pairs;
    for (const auto* card : Battle().CardData) {
        if (!IsFree(*card)) continue;
        if (const auto pair = PairOf(*card); pair.up.skill || pair.down.skill) pairs.push_back(pair);
    }
    while (const auto best = TakeBest(pairs, apValue_)) {
        // The list is played from its end, so what is picked first here plays after what is picked
        // later.
        Plan(*best->skill, UseSkills);
        // One that spends all points is played after the others have been paid.
        if (best->skill->CurEntity.IsApSuper) std::ranges::rotate(UseSkills, UseSkills.end() - 1);
    }
}

void PlayerAgent::CombineSkill() {
    // Inserted backwards because of that order of play: A, B with the priorities R, H becomes A,
    // B, H, R, and R plays first.
    UseSkills.insert(UseSkills.end(), prioritySkills_.rbegin(), prioritySkills_.rend());
    prioritySkills_.clear();
}

float PlayerAgent::GetSkillHeal(const SkillDataEx* skill) const {
    if (!skill || ProcessOf(skill) != kHeals || apValue_ < skill->CurAP || !skill->CheckCanUse()) return -1;
    const Floats shares = skill->SkillData.MultiDamage();
    float sum = 0;
    for (int hit = 0; hit < HitsOf(*skill); ++hit) {
        // Hits beyond the listed shares still heal by SkillP. With SkillP 0.1, maximum 1000,
        // attack 200, one share of 0.5 and two hits, the sum is 200 + 100 = 300.
        const float share = hit < std::ssize(shares) ? shares[hit] : 0;
        sum += skill->SkillData.SkillP * static_cast<float>(Board().MaxHP) + share * AttackOf(*skill);
    }
    return sum;
}

bool PlayerAgent::IsFree(const CardDataEx& card) const {
    return !card.IsStun && card.RealSkillPlayState() == SkillPlayState::NONE &&
           std::ranges::count(planned_, &card) == 0;
}

void PlayerAgent::Plan(SkillDataEx& skill, std::vector<SkillDataEx*>& list) {
    // The cost is asked for with the points that are left, as it can depend on them. Noting the
    // card in planned_ keeps both card steps from giving it a second skill.
    apValue_ = ClampedSum(apValue_, -std::int64_t{skill.CostOf(apValue_)});
    planned_.push_back(&skill.CurEntity);
    list.push_back(&skill);
}

} // namespace game

#pragma once
#include "battle/agents/SkillPairInfo.h"
#include "engine/behavior/BehaviorAgent.h"

/// What behaviour trees may ask and do. A tree leaves its choice in UseSkills.
namespace game {

class BaseAgent : public BehaviorAgent {
public:
    BaseAgent();

    /// The unit that it chooses for. Null for the player's side.
    EntityTemplateEx* Entity = nullptr;
    std::vector<SkillDataEx*> UseSkills;

private:
    // What trees read of the two: the row id of the unit, how many skills are chosen, and the row id of one of them.
    // Each is 0 for what is not there.
    int EntityValue() const;
    int UseSkillsValue() const { return static_cast<int>(UseSkills.size()); }
    int UseSkillValue(int index) const;
};

/// Chooses for one enemy. Indexes are places in its SkillOrderList; an end below 1 is that of the list.
class MonsterAgent final : public BaseAgent {
public:
    MonsterAgent();

    bool CheckIsRush() const;
    /// Returns true for a skill that cools down, and when there is no such skill.
    bool CheckSkillInCD(int skillIndex) const;
    // These return the turn and the wave, modulo the value unless that is 0. The type means nothing.
    int CheckTurn(int value, int type) const;
    int CheckWellen(int value, int type) const;

    // These two set the enemy to OVER when it can use no skill.
    /// Chooses the skill with the lowest Priority.
    void SelectSkill(int beginIndex, int endIndex);
    /// Chooses so many skills, and begins again at the first when there are fewer. With a count below 1 it takes each
    /// once.
    void SelectSkills(int beginIndex, int endIndex, int skillCount);

private:
    std::vector<SkillDataEx*> UsableSkills(int beginIndex, int endIndex) const;
    void Use(std::vector<SkillDataEx*> skills);
};

enum class HpTag { NONE, HP_TAG_30 };
std::span<const std::pair<std::string_view, HpTag>> EnumNames(HpTag);

/// Chooses for the player. A tree calls BeginStart first and CombineSkill last; UseSkills is played from its end.
class PlayerAgent final : public BaseAgent {
public:
    PlayerAgent();

    /// Plans with the action points and the health that the side has now.
    void BeginStart();
    HpTag GetHpTag() const;
    /// Adds the skill of the role when it can be used. One that heals is added only when none of it is wasted.
    void AddRoleSKill();
    /// Adds the best healing skills, until the planned health is no longer low.
    void AddCardHealSkill();
    /// Adds a skill for each card that has none yet, the best first, while points last.
    void AddCardSkill();
    /// Has the role and the healers play before all others.
    void CombineSkill();

private:
    /// Returns how much the skill heals, or a negative number when it doesn't heal or can't be used.
    float GetSkillHeal(const SkillDataEx* skill) const;
    bool IsFree(const CardDataEx& card) const;
    void Plan(SkillDataEx& skill, std::vector<SkillDataEx*>& list);

    std::vector<SkillDataEx*> prioritySkills_;
    std::vector<const EntityTemplateEx*> planned_;
    int hpValue_ = 0, apValue_ = 0;
};

/// Neither of these two offers an operation to a tree, and BehaviorTreeManager hands out neither.
class BehaviorTreeAgent final : public BehaviorAgent {
public:
    EntityTemplateEx* Entity = nullptr;
    SkillDataEx* UseSkill = nullptr;
};
class CardAgent final : public BehaviorAgent {};

} // namespace game

#pragma once
#include "battle/agents/SkillPairInfo.h"
#include "engine/behavior/BehaviorAgent.h"

/// What behaviour trees may ask and do. A tree leaves its choice in UseSkills.
namespace game {

class BaseAgent : public BehaviorAgent {
public:
    std::vector<SkillDataEx*> UseSkills;
};

/// Chooses for one enemy. Indexes are places in its SkillOrderList; an end below 1 is that of the list.
class MonsterAgent final : public BaseAgent {
public:
    MonsterAgent();

    EntityTemplateEx* Entity = nullptr;

    bool CheckIsRush() const;
    /// Also true when there is no such skill.
    bool CheckSkillInCD(int skillIndex) const;
    // The turn or the wave, modulo the value unless that is 0. The type means nothing.
    int CheckTurn(int value, int type) const;
    int CheckWellen(int value, int type) const;

    // Both set the enemy to OVER when it can use none.
    /// The one with the lowest Priority.
    void SelectSkill(int beginIndex, int endIndex);
    /// So many, going round again when there are fewer; with a count below 1 each once.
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
    /// Whenever it can be used; one that heals only when none of it is wasted.
    void AddRoleSKill();
    /// The best ones, until the planned health is no longer low.
    void AddCardHealSkill();
    /// One for each card that has none yet, the best first, while points last.
    void AddCardSkill();
    /// Has the role and the healers play before all others.
    void CombineSkill();

private:
    /// Negative for what is no healing, or can't be used.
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

#include "battle/agents/BehaviorTreeManager.h"

#include "battle/units/Units.h"
#include "framework/util/StringUtil.h"
#include "tables/fights/Enemy.h"

namespace game {

std::vector<SkillDataEx*> BehaviorTreeManager::ChooseEnemySkills(EnemyDataEx& enemy) {
    const std::string& named = enemy.EnemyInfo.BehaviorTree;
    const std::string tree = StringUtil::IsEmpty(named) ? "Monst" : named;
    auto& monster = monsters_[tree];
    monster.agent.Entity = &enemy;
    return monster.Choose(tree);
}

std::vector<SkillDataEx*> BehaviorTreeManager::ChoosePlayerSkills() {
    player_.agent.BeginStart(); // so that a tree that forgets it finds nothing of the turn before
    auto skills = player_.Choose("Player");
    std::ranges::reverse(skills);
    return skills;
}

template <class Agent>
std::vector<SkillDataEx*> BehaviorTreeManager::Loaded<Agent>::Choose(std::string_view tree) {
    hasTree = hasTree || agent.LoadTree(tree);
    agent.Execute();
    return std::exchange(agent.UseSkills, {});
}

} // namespace game

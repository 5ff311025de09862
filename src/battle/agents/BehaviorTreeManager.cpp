#include "battle/agents/BehaviorTreeManager.h"

#include <fmt/format.h>

#include "battle/units/Units.h"
#include "framework/assets/AssetFolders.h"
#include "framework/util/StringUtil.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

/// A tree that this run has downloaded may lie in the temporary folder.
files::Path FolderOf(std::string_view tree) {
    const auto file = fmt::format("BehaviorTree/{}.xml", tree);
    const auto found = AssetBundleLoadManager::CheckUseAssetsTemp(file);
    return found.value_or(SharedGlobalConstants::AssetLoadPath() / file).parent_path();
}

} // namespace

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
    hasTree = hasTree || agent.LoadTree(tree, FolderOf(tree));
    agent.Execute();
    return std::exchange(agent.UseSkills, {});
}

} // namespace game

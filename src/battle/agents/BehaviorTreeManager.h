#pragma once
#include <map>

#include "battle/agents/Agents.h"
#include "framework/base/Singleton.h"

namespace game {

/// Lets behaviour trees choose skills. Each tree is loaded once; one that can't be chooses nothing, and is tried again
/// the next time.
class BehaviorTreeManager final : public Singleton<BehaviorTreeManager> {
public:
    // These two return the skills in the order in which they are to be played.
    std::vector<SkillDataEx*> ChooseEnemySkills(EnemyDataEx& enemy);
    std::vector<SkillDataEx*> ChoosePlayerSkills();
    /// Forgets the trees, so that they are read anew. Not during a choice.
    static void Release() { Forget(); }

private:
    template <class Agent>
    struct Loaded {
        Agent agent;
        bool hasTree = false;

        std::vector<SkillDataEx*> Choose(std::string_view tree);
    };

    std::map<std::string, Loaded<MonsterAgent>, std::less<>> monsters_;
    Loaded<PlayerAgent> player_;
};

} // namespace game

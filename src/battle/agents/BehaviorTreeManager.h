#pragma once
#include "battle/BattleTypes.h"
#include "framework/base/Singleton.h"

namespace game {

/// Lets behaviour trees choose skills. Each tree is loaded once; one that can't be chooses nothing, and is tried again
/// the next time. Units for which a tree finds nothing may be set to OVER meanwhile.
class BehaviorTreeManager final : public TSingleton<BehaviorTreeManager> {
public:
    // Both in the order in which they are to be played.
    std::vector<SkillDataEx*> ChooseEnemySkills(EnemyDataEx& enemy);
    std::vector<SkillDataEx*> ChoosePlayerSkills();
};

} // namespace game

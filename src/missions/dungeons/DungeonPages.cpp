/*
 * Names the mission that is being fought repeatedly, by asking two singletons of the battle.
 */
#include "missions/dungeons/DungeonPages.h"

#include "battle_ui/model/BattleContinuousfighting.h"

namespace game {

std::optional<int> RepeatedMissionId() {
    // MissionId is used only while the repetition runs; otherwise the result is empty.
    if (!BattleContinuousfighting::Instance().IsFighting()) return {};
    return BattleGlobalCacheManager::Instance().MissionId;
}

} // namespace game

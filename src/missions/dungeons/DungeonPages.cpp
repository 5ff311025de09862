#include "missions/dungeons/DungeonPages.h"

#include "battle_ui/model/BattleContinuousfighting.h"

namespace game {

std::optional<int> RepeatedMissionId() {
    if (!BattleContinuousfighting::Instance().IsFighting()) return {};
    return BattleGlobalCacheManager::Instance().MissionId;
}

ResourceItems DropsOfDungeon(const MissionRewardColumns& row) {
    ResourceItems drops;
    Resource::AddToViewListItem(row.First(), drops, true);
    Resource::AddToViewListItem(row.View(), drops);
    return drops;
}

} // namespace game

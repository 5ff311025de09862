#include "missions/dungeons/DungeonPages.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "tables/fights/Stage.h"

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

void ShowStage(StageBackdrop& backdrop, int stageId) {
    const auto* stage = StageCSVData::Instance().getInfoByID(stageId);
    stage ? backdrop.Show(stage->StageRes) : backdrop.Clear();
}

} // namespace game

/*
 * Works out how many runs the player can pay and how the cost splits into stamina and stones. For
 * takes a snapshot of his means, so it has to be called again after they change.
 */
#include "missions/map/Sweeping.h"

#include "missions/widgets/Com_MissionPanel.h"
#include "player/model/PlayerDataManager.h"
#include "tables/items/Item.h"
#include "tables/system/Discrete.h"

namespace game {

SweepMeans SweepMeans::For(const ImssionConf& mission) {
    const auto& player = PlayerDataManager::Instance();
    const int stoneId = GetValueByIndex(*DiscreteCSVData::Instance().BUY_PHSCIAL_ITEM, 0);
    const auto* stone = ItemCSVData::Instance().getInfoByID(stoneId);
    return {.perRun = StaminaIn(mission.consume),
            .stamina = player.CurPhysical(),
            .stones = player.GetResourceNum(pb::RESOURCE_ITEM, stoneId),
            .staminaPerStone = stone ? GetValueByIndex(stone->UseEffects(), 0) : 0};
}

int SweepMeans::MaxRuns(bool useStones) const {
    // Also keeps the division below from dividing by zero.
    if (perRun <= 0) return 0;
    const std::int64_t fromStones = useStones ? std::int64_t{stones} * std::max(staminaPerStone, 0) : 0;
    return static_cast<int>(std::clamp<std::int64_t>(stamina + fromStones, 0, std::numeric_limits<int>::max()) /
                            perRun);
}

SweepPlan SweepMeans::Plan(int wanted, bool useStones) const {
    const int most = MaxRuns(useStones);
    if (most == 0) return {};
    const int count = std::clamp(wanted, 1, most);
    const int missing = ClampedSum(count * perRun, -std::int64_t{stamina});
    if (missing <= 0) return {count, count * perRun, 0, true};
    // Stamina pays for whole runs only. With 30 stamina, 12 per run and 10 per stone, 4 runs cost
    // 48: 18 are missing, so the plan shows 24 stamina and 2 stones. Stamina can only be missing
    // here if stones raised the limit, so staminaPerStone is above 0.
    return {count, stamina / perRun * perRun, (missing - 1) / staminaPerStone + 1, true};
}

int StillNeeded(const ResourceItem& target) {
    return ClampedSum(target.Num, -std::int64_t{PlayerDataManager::Instance().GetResourceNum(target.Type, target.Id)});
}

} // namespace game

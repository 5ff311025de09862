#include "tables/missions/MissionColumns.h"

#include "engine/base/Log.h"
#include "framework/util/MiscUtil.h"

namespace game {
namespace {

/// Entries of kind, id and count that do not depend on each other, so a wrong one need not cost the rest.
struct SeparateRewards {
    ResourceItems items;
};

void ReadCell(const CellText& cell, SeparateRewards& rewards) {
    for (const auto& entry : MiscUtil::ToArray(cell.text, ";")) {
        try {
            std::ranges::copy(MiscUtil::ParseOrderResource(entry), std::back_inserter(rewards.items));
        } catch (const std::invalid_argument& error) {
            log::Error("{}", error.what());
        }
    }
}

} // namespace

std::map<int, ResourceItems> MissionStarColumns::GetStarReward() const {
    std::map<int, ResourceItems> rewards;
    int index = 0;
    for (const auto& reward : Star()) Resource::AddToViewListItem(reward, rewards[index++], false, true);
    return rewards;
}

const ResourceItems& AreaColumns::StarRewardList() const {
    return starRewards_.Get([this] { return StarReward.As<SeparateRewards>().items; });
}

} // namespace game

#include "tables/missions/MissionColumns.h"

#include "engine/base/Log.h"
#include "framework/util/MiscUtil.h"

namespace game {
namespace {

/// Entries of kind, id and count. A malformed one is logged and stays empty, so that the others keep their places.
struct SeparateRewards {
    ResourceItems items;
};

void ReadCell(const CellText& cell, SeparateRewards& rewards) {
    if (StringUtil::IsEmpty(cell.text)) return;
    for (const auto& entry : MiscUtil::ToArray(cell.text, ";")) {
        auto& reward = rewards.items.emplace_back();
        try {
            if (const auto items = MiscUtil::ParseOrderResource(entry); !items.empty()) reward = items.front();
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

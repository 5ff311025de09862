/*
 * Brings the different forms of a reward down to one list of items, and shows it through a hook so
 * that no page is included here.
 */
#include "common/model/CommonRewardManager.h"

#include "common/model/Screens.h"
#include "proto/system.pb.h"

namespace game {

void CommonRewardManager::Reward(ResourceItems items) {
    // The list was passed by value, so erasing from it leaves the caller's own list alone.
    std::erase_if(items, [](const ResourceItem& item) { return item.Type == pb::RESOURCE_EXPERIENCE; });
    if (items.empty()) return;
    screens::openReward(items);
    EventManager::Instance().PostNotification(SharedEventMsg::Close_Common_Reward);
}

// An empty optional shows nothing and posts no event.
void CommonRewardManager::Reward(const std::optional<Resource>& reward) {
    if (reward) Reward(reward->ToItem());
}

void CommonRewardManager::Reward(const pb::MsgReward& reward) { Reward(Resource().Merge(reward)); }

void CommonRewardManager::S2CNotifyCommonReward_handler(const pb::S2CNotifyCommonReward& data) {
    Reward(Resource::Parse(data.reward(), data.card_split()));
}

void RewardTipsManager::tips(const ResourceItem& item) {
    screens::openRewardTips();
    EventManager::Instance().PostNotification(SharedEventMsg::RewardTipsPost, item);
}

} // namespace game

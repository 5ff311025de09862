#pragma once
#include <optional>

#include "framework/base/Singleton.h"
#include "tables/rewards/Resource.h"

namespace ProtoNetWorkMessage {
class S2CNotifyCommonReward;
}

namespace game {

/// Shows what the player was given in the reward window. A second reward takes the place of the first.
class CommonRewardManager final : public Singleton<CommonRewardManager> {
public:
    /// Dormitory experiences are never listed, and a reward with nothing else opens nothing. Close_Common_Reward is
    /// posted when the window opens, and by the window when it closes.
    void Reward(ResourceItems items);
    void Reward(const std::optional<Resource>& reward);
    void Reward(const pb::MsgReward& reward);

    void S2CNotifyCommonReward_handler(const pb::S2CNotifyCommonReward& data);
};

/// Shows one thing as a small tip that rises and goes by itself. The tips wait for each other.
class RewardTipsManager final : public Singleton<RewardTipsManager> {
public:
    /// Opens the page of the tips, and posts RewardTipsPost with the ResourceItem.
    void tips(const ResourceItem& item);
};

} // namespace game

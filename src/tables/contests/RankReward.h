#pragma once
#include "tables/Descriptions.h"

namespace game {

/// The two columns that every table of rewards by rank has.
struct RankRewardColumns {
    std::string RankRange; // "1", or "4;10" with both ends
    RewardCell Rewards;

    const std::string& range() const { return RankRange; }
    const std::optional<Resource>& ImmediateRewards() const { return *Rewards; }
    operator IRank() const { return {ImmediateRewards(), range()}; }
};

} // namespace game

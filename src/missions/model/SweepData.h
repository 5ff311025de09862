#pragma once
#include "tables/Descriptions.h"

namespace game {

/// What the last sweep was started for, so that its reward page can offer another one. The player's model keeps it.
struct SweepData {
    /// What the player is collecting, with the count that is needed. It is empty when the sweep has no such goal.
    std::optional<ResourceItem> SweepTarget;
    /// The id that the request carries.
    int SweepSourceID = 0;
    /// The mission. Its `consume` is the cost of one run.
    ImssionConf SweepConf;

    static SweepData Create(std::optional<ResourceItem> target, int sourceId, ImssionConf conf) {
        return {std::move(target), sourceId, std::move(conf)};
    }
};

/// Tells whether this version of the game has sweeps at all.
bool SweepsAreOffered();
/// Notes the sweep and sends the request. A toast tells the player when the card box or the bag is full. The caller has
/// checked that he can pay for so many runs.
void StartSweep(const SweepData& sweep, int count);

} // namespace game

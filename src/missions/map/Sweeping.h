#pragma once
#include "missions/model/SweepData.h"

/// The rules of a sweep, which settles a mission that the player has won again, without a fight.
namespace game {

/// What some runs cost.
struct SweepPlan {
    /// At least 1, even when that one cannot be paid.
    int count = 1;
    int stamina = 0, stones = 0;
    bool affordable = false;
    bool operator==(const SweepPlan&) const = default;
};

/// What one run costs, and what the player can pay with. Stamina stones make up for missing stamina.
struct SweepMeans {
    int perRun = 0;
    int stamina = 0, stones = 0;
    int staminaPerStone = 0;

    /// Those of the player now.
    static SweepMeans For(const ImssionConf& mission);

    /// 0 for a mission that costs nothing.
    int MaxRuns(bool useStones) const;
    /// For as many of the wanted runs as can be paid.
    SweepPlan Plan(int wanted, bool useStones) const;
};

/// How many the player lacks of what he collects; 0 or less when he has enough.
int StillNeeded(const ResourceItem& target);

} // namespace game

#pragma once
#include "missions/model/SweepData.h"

/// The rules of a sweep, which settles a mission that the player has won again, without a fight.
namespace game {

/// What some runs cost.
struct SweepPlan {
    /// How many runs there are: at least 1, even when the player can't pay for it.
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

    /// Returns what the player can pay with now.
    static SweepMeans For(const ImssionConf& mission);

    /// Returns how many runs the player can pay, or 0 for a mission that costs nothing.
    int MaxRuns(bool useStones) const;
    /// Works out the cost of the wanted runs, or of as many as the player can pay.
    SweepPlan Plan(int wanted, bool useStones) const;
};

/// Returns how many the player still lacks of what he collects. It is 0 or less when he has enough.
int StillNeeded(const ResourceItem& target);

} // namespace game

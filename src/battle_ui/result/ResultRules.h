#pragma once
#include "proto/battle.pb.h"
#include "tables/rewards/Resource.h"

/// What the result page lists and offers. The checks speak of the fight that has just ended, and show no toast.
namespace game::resultRules {

/// The reward icons in their order: those of the first win, those of new stars, then the rest. Experience is left out,
/// since bars show it. `starRewards` has an entry for each condition of the mission.
ResourceItems RewardRows(const pb::S2CNotifyBalance& balance, std::span<const std::optional<Resource>> starRewards);

/// Some fights count the damage that was dealt, and can't be lost.
bool CanBeLost(pb::ModelType source);

/// Whether the same fight may be entered again, by the rule for ordinary missions.
bool CheckTryAgain();
/// Whether the same fight may be entered again, by the rule of the feature that the fight came from. Event bosses and
/// guild fights have their own.
bool CheckTryAgainBySource();
/// Whether a run of repeated fights may begin.
bool CheckContinueFight();
/// The mission of the chapter map that was fought, if it can be swept from now on. These missions have sweeps in place
/// of runs.
std::optional<ImssionConf> SweepableMission();

} // namespace game::resultRules

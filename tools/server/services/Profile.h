#pragma once
#include "proto/player.pb.h"
#include "server/Player.h"

/// The player's currencies and level. Each change is pushed.
namespace server {

inline pb::S2CNotifyPlayerInit& Profile(Player& player) { return player.Get<pb::S2CNotifyPlayerInit>(); }
inline int Level(Player& player) { return Profile(player).level(); }

int Amount(Player& player, pb::SpecialID currency);
/// Experience raises the level, which brings its reward and opens features.
void SetAmount(Player& player, pb::SpecialID currency, int amount);
int ActivityAmount(Player& player, int currencyId);
void SetActivityAmount(Player& player, int currencyId, int amount);

/// Gives the experience that this level takes. A level is never lowered.
void RaiseToLevel(Player& player, int level);
/// Adds the stamina that has come back by now.
void RecoverStamina(Player& player);

/// Marks every guide of the tutorial as done. The client learns of it at its next log-in.
void FinishTutorial(Player& player);
bool HasFinishedTutorial(Player& player);

} // namespace server

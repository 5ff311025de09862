#pragma once
#include "proto/battle.pb.h"
#include "server/services/People.h"

/// Fights between two line-ups of three lanes, which the server computes: those of the arena, the forts and the
/// islands.

namespace server {

inline constexpr int kDuelLanes = 3, kDuelSlots = 6;
inline constexpr int kDuelHealth = 10000; ///< That of a fresh card.

/// The player's line-up of the arena, without its empty slots.
pb::MsgSFightFormation ArenaLanes(Player& player);
/// The team of a made-up player, with reserves behind it: the higher the level, the more.
pb::MsgSFightFormation LanesOf(const Person& person);
int PowerOf(const pb::MsgSFightFormation& lanes);

/// In each turn the front cards of a lane strike each other at once, and each takes a part of the other's health that
/// grows with its share of their power. The side that fells more cards wins. On a tie, the side with more cards left
/// wins, and after that the stronger line-up. Where sides come with less than their full health, each of their cards
/// does.
pb::S2CNotifySinglePvpBattle Duel(const pb::MsgSFightFormation& atker, const pb::MsgSFightFormation& defer,
                                  pb::SPType type, int atkerHealth = kDuelHealth, int deferHealth = kDuelHealth);

} // namespace server

#pragma once

/// The ways into the guild, its fort and the float island.
namespace game {

/// Opens the hall of the player's guild, or the list of guilds for a player who has none.
void OpenGuild();
void OpenFort();
void OpenFloatIsland();
void OpenFloatIslandHelp();

} // namespace game

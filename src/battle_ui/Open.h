#pragma once

/// The ways into the arena.
namespace game {

void OpenArena();
/// Opens the line-up of three lanes, with which the player also fights in forts and on islands.
void OpenArenaTeam();

/// Lets a guest of the tutorial join the running fight, by its row of CardConstruction. Posts MsgGuideShow when it has
/// arrived, or when its model can't be loaded.
void AddConstructCard(int constructionId);

} // namespace game

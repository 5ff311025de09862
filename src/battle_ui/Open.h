#pragma once

/// The ways into the arena.
namespace game {

void OpenArena();

} // namespace game

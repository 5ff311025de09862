#pragma once

namespace game {

/// Gives fights their scene, and answers what else the floors below ask of it.
void ConnectBattleUI();

} // namespace game

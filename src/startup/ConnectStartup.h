#pragma once

namespace game {

/// Sets the ports of lower floors that start-up serves. Once for each engine, before the first scene.
void ConnectStartup();

} // namespace game

#pragma once

namespace game {

/// Answers what the floors below ask of start-up. Once for each engine, before the first scene.
void ConnectStartup();

} // namespace game

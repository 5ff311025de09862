#pragma once

namespace game {

/// Answers what is asked of this floor, and lets its dispatcher join the registration. Once for each engine, at start.
void ConnectBattle();

} // namespace game

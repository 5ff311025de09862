#pragma once

namespace game {

/// Sets the ports of lower floors that this floor serves, and lets its dispatcher join the registration. Once for each
/// engine, at start.
void ConnectBattle();

} // namespace game

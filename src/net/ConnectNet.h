#pragma once

namespace game {

/// Sets the ports of lower floors that this floor serves, and lets its dispatchers join the registration. Once for each
/// engine, at start.
void ConnectNet();

} // namespace game

#pragma once

namespace game {

/// Answers what is asked of this floor, and lets its dispatchers join the registration. Once for each engine, at start.
void ConnectNet();

} // namespace game

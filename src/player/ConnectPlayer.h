#pragma once

namespace game {

/// Answers the ports of the floors below that concern the log-in and the city. Once at start, after theirs.
void ConnectPlayer();

} // namespace game

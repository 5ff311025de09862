#pragma once

namespace app {

/// Lets each floor answer what those below it ask. Once for each engine.
void ConnectClient();
/// Does what ConnectClient does, and then loads the first scene. Throws when the package has no such scene.
void StartClient();

} // namespace app

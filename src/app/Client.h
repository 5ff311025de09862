#pragma once

namespace app {

/// Lets each floor answer what those below it ask, and loads the first scene. Once for each engine. Throws when the
/// package has no such scene.
void StartClient();

} // namespace app

#pragma once
#include "engine/files/Files.h"

/// Repairs stored bundles that turn out to be damaged when they are read. The update itself compares only sizes, since
/// checking every digest at each start would take too long.
namespace game::DamagedFiles {

/// Removes the file if it isn't the one that the list names, so that the next update fetches it again. Before the
/// log-in the game restarts for that at once, because even the dialog may be what is damaged; later the player is
/// asked.
void Repair(const files::Path& file);

} // namespace game::DamagedFiles

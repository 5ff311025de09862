#pragma once
#include <cstdint>

#include "activities/model/ActivityModule.h"

namespace game {

struct Activity;
struct ActivitySandTable;

/// Tells whether an event map can be entered. The answers rest on the groups of ActivityModule::InitModule.
namespace ActivityModle_SandTable {

/// Makes the map's instance the current one of ActivityModule.
void OpenActivity(ActivityModuleType module);
/// Returns the activity that fills the map, open or not; null when it is not held. Also makes a map with activities
/// current.
const Activity* GetParentActivity(ActivityModuleType module);
/// Tells whether that activity is held and open.
bool IsOpenSandTable(ActivityModuleType module);
/// Tells whether the map is open or announced. `time` is set to the `LeftTime` of an announced one, and otherwise to 0.
bool IsShowSandTable(ActivityModuleType module, std::int64_t& time);

/// Returns the player's progress on the map of this feature. Null when the feature is locked, which `showLockTip` tells
/// the player, or when the map has no open activity.
ActivitySandTable* CheckActivityOpen(pb::ModelType feature, bool showLockTip = true);

} // namespace ActivityModle_SandTable
} // namespace game

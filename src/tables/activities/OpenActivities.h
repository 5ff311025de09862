#pragma once
#include "framework/base/Port.h"

namespace game {

/// Whether the server has told of this activity, and it is open. Set by the manager of the activities.
inline Port<bool(int activityId)> isActivityOpen;

} // namespace game

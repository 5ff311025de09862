#pragma once
#include "framework/base/Port.h"

namespace game {

/// Whether the server has told of this activity, and it is open. The manager of the activities answers.
inline Port<bool(int activityId)> isActivityOpen;

} // namespace game

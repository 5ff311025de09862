#pragma once
#include "engine/motion/Routine.h"
#include "framework/Namespace.h"

namespace game {

/// Starts a routine that belongs to the application as a whole, so that it goes on through every switch of scenes.
RoutineHandle StartAppRoutine(Routine routine);

} // namespace game

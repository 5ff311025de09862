/*
 * Starts routines on a global singleton component that has no other task than to own them.
 */
#include "framework/base/AppRoutine.h"

#include "framework/base/MonoSingleton.h"

namespace game {
namespace {

class AppRoutines final : public GlobalMonoSingleton<AppRoutines> {};

} // namespace

RoutineHandle StartAppRoutine(Routine routine) { return AppRoutines::Instance().StartRoutine(std::move(routine)); }

} // namespace game

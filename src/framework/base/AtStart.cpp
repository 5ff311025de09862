/*
 * Links AtStart objects into a list as they are constructed, which RunAll walks from the newest
 * back.
 */
#include "framework/base/AtStart.h"

#include <utility>

namespace game {
namespace {

// Constant initialization makes this null before any constructor can add a step.
constinit const AtStart* newestStep = nullptr;

} // namespace

AtStart::AtStart(void (*step)()) : step_(step), previous_(std::exchange(newestStep, this)) {}

void AtStart::RunAll() {
    for (const auto* at = newestStep; at; at = at->previous_) at->step_();
}

} // namespace game

#pragma once
#include "engine/draw/Camera.h"
#include "framework/base/Port.h"

/// What starting and switching scenes needs of the floors above. The headings name who sets each port.
namespace game::startupPorts {

// --- The manager of the pages ----------------------------------------------------------------------------------------

/// Makes the root of all pages, unless it is there.
inline Port<void()> initPages;
/// Returns the canvas of the pages and its camera for effects. Both are absent before the pages were made.
inline Port<Ref<Node>()> canvasRoot;
inline Port<Ref<Camera>()> effectCamera;

// --- The features ----------------------------------------------------------------------------------------------------

/// The stories read their script.
inline Port<void()> loadStories;
/// The controller of repeated fights lets go of all it has.
inline Port<void()> releaseRepeatBattle;
/// The log-in opens its page.
inline Port<void()> openLoginPage;

} // namespace game::startupPorts

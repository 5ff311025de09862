#pragma once
#include "framework/base/Port.h"

/// The two ways out of a running game, each with the order in which the services end.
namespace game::GameUtil {

/// Leaves the game for the login scene. Does nothing unless the player has entered it.
void BackLoginScene();
/// Fades to black from the next frame on, and begins again with the first scene.
void Restart();
/// What Restart does once the screen is black. The pages go a frame later, so the mask stays until the scene is there.
void RestartFinal();

namespace ports {

/// The model of the player answers: the next access finds an empty one.
inline Port<void()> releasePlayer;
/// The manager of the pages answers: it opens the black mask and lets it fade in.
inline Port<void(float seconds, Action done)> fadeToBlack;
/// The same one closes all pages, empties its cache, and lets the gate forget which were opened.
inline Port<void()> forgetPages;

} // namespace ports
} // namespace game::GameUtil

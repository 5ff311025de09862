#pragma once
#include "framework/base/Port.h"

/// The two ways out of a running game, each with the order in which the services end.
namespace game::GameUtil {

/// Leaves the server, and the game for the login scene when the player has entered it.
void BackLoginScene();
/// Fades to black from the next frame on, and begins again with the first scene.
void Restart();
/// Restarts the game. Restart calls it once the screen is black. The pages go a frame later, so the mask stays until
/// the scene is there.
void RestartFinal();

namespace ports {

/// Empties the model of the player, which sets this port.
inline Port<void()> releasePlayer;
/// Opens the black mask and lets it fade in. Set by the manager of the pages.
inline Port<void(float seconds, Action done)> fadeToBlack;
/// Closes all pages, empties their cache, and lets the gate forget which were opened. Set by the same manager.
inline Port<void()> forgetPages;

} // namespace ports
} // namespace game::GameUtil

#pragma once
#include "framework/Namespace.h"

/// Dims the screen while nobody plays.
namespace game::BrightnessUtil {

inline constexpr int BRIGHTNESS_SCALE = 255;

/// Returns what the player has set on the phone, from 0 to BRIGHTNESS_SCALE.
int GetBrightness();
/// Overrides that for the game; a negative value takes the override back.
void SetBrightness(int brightness);

/// Makes the screen as dim as it can be without being off.
void ReduceBrightness();
/// Gives the screen the brightness of the phone's settings again, if it was reduced.
void RecoverBrightness();

} // namespace game::BrightnessUtil

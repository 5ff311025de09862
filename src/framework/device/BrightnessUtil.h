#pragma once
#include "framework/Namespace.h"

/// Dims the screen while nobody plays.
namespace game::BrightnessUtil {

inline constexpr int BRIGHTNESS_SCALE = 255;

/// What the player has set on the phone, from 0 to BRIGHTNESS_SCALE.
int GetBrightness();
/// Overrides that for the game; a negative value takes the override back.
void SetBrightness(int brightness);

/// As dim as it can be without being off.
void ReduceBrightness();
/// As the phone is set again, if it was reduced.
void RecoverBrightness();

} // namespace game::BrightnessUtil

#pragma once
#include <string_view>

#include "battle_ui/units/AnimationController.h"

/// The focus: the units of a skill are drawn before all others while it is staged.
namespace game::BattleLayerUtil {

inline constexpr std::string_view kHighLayer = "HightRole";

/// Notes a unit for ChangeLayer; with `clear` in the place of all others.
void AddController(Ref<AnimationController> role, bool clear);
/// Raises those that were noted.
void ChangeLayer();
/// Raises one more at once.
void Append(Ref<AnimationController> role);
/// Each goes back to the layer that it came from, and is forgotten.
void ResetLayer();

} // namespace game::BattleLayerUtil

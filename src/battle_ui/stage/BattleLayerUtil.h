#pragma once
#include <string_view>

#include "battle_ui/units/AnimationController.h"

/// The focus: the units of a skill are drawn before all others while it is staged.
namespace game::BattleLayerUtil {

inline constexpr std::string_view kHighLayer = "HightRole";

/// Notes a unit for ChangeLayer. With `clear` it takes the place of all that were noted before.
void AddController(Ref<AnimationController> role, bool clear);
/// Raises the noted units above the others.
void ChangeLayer();
/// Notes one more unit and raises it at once.
void Append(Ref<AnimationController> role);
/// Puts each raised unit back on the layer that it came from, and forgets it.
void ResetLayer();

} // namespace game::BattleLayerUtil

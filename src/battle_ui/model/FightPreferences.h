#pragma once
#include <string_view>

#include "framework/Namespace.h"

/// The keys under which MiscUtil remembers how each player likes to fight.
namespace game::FightPreferences {

/// Which speed the button for it shows, from 0 on.
inline constexpr std::string_view kSpeedStep = "BATTLE_SPEED_FLAG";
/// An eBattleOperation.
inline constexpr std::string_view kOperation = "BATTLE_AUTO";
/// A speed that is only written. Fights go by the step.
inline constexpr std::string_view kSpeed = "BATTLE_SPEED";

} // namespace game::FightPreferences

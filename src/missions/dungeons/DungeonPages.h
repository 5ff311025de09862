#pragma once
#include "missions/widgets/Com_MissionPanel.h"

/// What the mission pages of the three dungeons share.
namespace game {

/// Tells whether the player has won a mission. `mission` is null while it is locked.
bool IsCleared(const auto* mission) { return mission && mission->Status == pb::MISSION_STATUS_FINISH; }

/// The colours of the names in the lists of missions.
namespace dungeon_colors {
inline constexpr Color kSelected = kWhite;
inline constexpr Color kReached{166 / 255.f, 166 / 255.f, 204 / 255.f, 1};
inline constexpr Color kLocked{151 / 255.f, 151 / 255.f, 152 / 255.f, 1};
} // namespace dungeon_colors

} // namespace game

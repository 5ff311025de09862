#pragma once

namespace game {

/// The places that the player can be in.
enum class eGameSceneType { Login = 0, MainCity = 1, Dormitory = 2, Battle = 3, PvpBattle = 4 };

} // namespace game

#pragma once
#include <array>
#include <string_view>

namespace game {

/// The places that the player can be in.
enum class eGameSceneType { Login = 0, MainCity = 1, Dormitory = 2, Battle = 3, PvpBattle = 4 };

/// Returns the name of a place, for the log.
inline std::string_view NameOf(eGameSceneType type) {
    constexpr std::array kNames{"Login", "MainCity", "Dormitory", "Battle", "PvpBattle"};
    return kNames.at(static_cast<size_t>(type));
}

} // namespace game

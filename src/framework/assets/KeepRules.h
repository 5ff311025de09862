#pragma once
#include <span>
#include <string_view>

#include "framework/base/Port.h"

/// Which bundles outlive a switch of scenes, and which are closed as soon as they have served.
namespace game {

/// Whether a card in one of the player's teams needs the bundle. Set to GroupPreLoad::Check.
inline Port<bool(std::string_view bundle)> teamNeedsBundle;

namespace AssetPreLoadUtil {

/// What nearly every scene needs. Loaded with the login scene, and kept.
std::span<const std::string_view> NotSwitchSceneDestory();

/// Whether the bundle is kept: always, or for now because the teams or the battle need it.
bool CheckBundleKeep(std::string_view bundle);
/// Whether it is one of a family that is kept, told by the beginning of its name.
bool CheckKeepGroup(std::string_view bundle);
/// Whether it is closed after each use.
bool CheckDestoryUseEnd(std::string_view bundle);

} // namespace AssetPreLoadUtil
} // namespace game

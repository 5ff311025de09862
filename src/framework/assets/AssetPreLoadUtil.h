#pragma once
#include <functional>
#include <string_view>

#include "framework/assets/AssetInfo.h"
#include "framework/assets/KeepRules.h"

namespace game {

/// What the coming scene will need, loaded while the loading screen is shown. For the main thread only.
namespace AssetPreLoadUtil {

// The four lists, in the order in which they are loaded. None takes an entry twice.

/// The bundle is opened.
void AddPreLoad(std::string_view bundle);
/// Has all sprites of the bundle cached.
void AddPreLoadSprite(std::string_view bundle);
/// Has one instance of the template made and parked in the pool.
void AddPreLoadTemplate(const AssetInfo& asset);
/// The asset is cached.
void AddPreLoadAsset(const AssetInfo& asset);

/// Loads what is listed now, five entries in each frame and the first five inside this call; what is added meanwhile
/// waits for the next call. Tells the progress after each five. It ends with exactly 1, also when entries fail.
void Load(std::function<void(float)> actionProgress);

} // namespace AssetPreLoadUtil

/// The bundles of the current battle, which are kept until a battle comes that doesn't need them. Who sets a battle up
/// calls BeginBattleBundles, AddBundle for each, and EndBattleBundles.
namespace DynamicAssetPreLoadUtil {

void BeginBattleBundles();
void AddBundle(std::string_view bundle);
/// Lets go of what only the battle before needed, keeps what was added, and lists it for the next preload.
void EndBattleBundles();

/// Whether the current battle needs it.
bool Check(std::string_view bundle);

} // namespace DynamicAssetPreLoadUtil
} // namespace game

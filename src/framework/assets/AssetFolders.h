#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/files/Files.h"
#include "engine/motion/Routine.h"
#include "framework/base/Port.h"

/// Where the files of the bundles lie. For the main thread only.
namespace game {

/// The name under which the updater stored a bundle. Set to FileListUtil::GetActualFilePath; until then it is the name
/// of the bundle itself.
inline Port<std::string(std::string_view bundle)> storedFileOfBundle;
/// Called for a stored bundle that can't be opened or holds damaged bytes. Set by start-up, which repairs it.
inline Port<void(const files::Path& file)> storedFileLooksDamaged;

namespace SharedGlobalConstants {

/// The asset folder, and the one that takes downloads while bundles are in use.
inline files::Path AssetLoadPath() { return files::Persistent("Assets"); }
inline files::Path AssetLoadPathTemp() { return files::Persistent("AssetsTemp"); }

} // namespace SharedGlobalConstants

namespace AssetBundleLoadManager {

/// Sends downloads to the temporary folder and makes the loaders prefer its files. The next run of the program begins
/// without it.
bool UseAssetsTemp();
void SetUseAssetsTemp(bool use);
files::Path GetAssetDownloadPath();

/// Returns where a stored file lies, or none when it is missing or its name could lead out of the folders. Names come
/// from downloaded lists, tables and stories, and all of them pass through here.
std::optional<files::Path> CheckUseAssetsTemp(std::string_view file);
/// Returns where the file of a bundle lies, by the name of the bundle.
std::optional<files::Path> FindBundleFile(std::string_view bundle);

/// Moves what an earlier run left in the temporary folder into the asset folder, a file in each frame; nothing while
/// that folder is in use. Always completes: a file that can't be moved is logged and stays for the next run.
Routine CheckCombineAssetLoadPathTemp(std::function<void(int done, int total)> aProgress, Action aComplete);

} // namespace AssetBundleLoadManager
} // namespace game

#pragma once
#include <string>
#include <string_view>

#include "engine/files/Files.h"
#include "framework/assets/AssetFolders.h"

/// The folders of the client as texts. All but dataPath end in "/", so that a file name can be appended.
namespace game::ResourcesPath {

inline constexpr std::string_view PlatformKey = "Android";

/// The folder that came with the program.
inline std::string dataPath() { return files::Packaged().generic_string(); }
/// The folder of what updates have downloaded.
inline std::string streamingAssetsPath() { return (SharedGlobalConstants::AssetLoadPath() / "").generic_string(); }
/// The folder of what the client keeps between its runs.
inline std::string LocalBasePath() { return (files::Persistent() / "").generic_string(); }
inline std::string WritePath() { return LocalBasePath(); }
inline std::string LocalDataPath() { return LocalBasePath() + "Data/"; }
/// The folder of what may be gone at the next run.
inline std::string LocalTempPath() { return (files::Temporary() / "").generic_string(); }

} // namespace game::ResourcesPath

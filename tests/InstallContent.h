#pragma once
#include "engine/files/Files.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/files/IOUtil.h"

namespace game {

/// Stores the bundles that the build has packed as an update would, and initialises the pool as start-up does.
inline void InstallContent() {
    const auto packed = files::Packaged("Assets");
    for (const auto& file : files::List(packed)) {
        // Without a file list, bundles are found under their own names.
        const auto stored = SharedGlobalConstants::AssetLoadPath() / file.lexically_relative(packed);
        if (file.extension() == ".DA" || files::Exists(stored)) continue;
        const bool bundle = file.extension() == ".bundle" || !file.has_extension();
        bundle ? IOUtil::CopyCustomFile(file, stored) : IOUtil::CopyFile(file, stored);
    }
    AssetPoolManager::Instance().Init(false);
}

} // namespace game

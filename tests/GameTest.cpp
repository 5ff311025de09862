#include "GameTest.h"

#include <sstream>

#include "engine/assets/BundleFile.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/files/IOUtil.h"

namespace game {

GameTest::GameTest(const Engine::Options& options) : engine_(options) {
    files::SetPackaged({}); // what the build has packed
}

std::string GameTest::TakeLog() {
    const auto all = log_.Text();
    return all.substr(std::exchange(taken_, all.size()));
}

void GameTest::InstallContent() {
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

void GameTest::StoreBundle(const std::string& name, const std::vector<StoredAsset>& assets) {
    BundleWriter writer(name);
    for (const auto& asset : assets) writer.Add(asset.kind, asset.name, asset.bytes);
    std::ostringstream bytes;
    writer.Write(bytes);
    IOUtil::WriteCustomFile(SharedGlobalConstants::AssetLoadPath() / name, bytes.view());
}

} // namespace game

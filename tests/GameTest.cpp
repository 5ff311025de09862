#include "GameTest.h"

#include <sstream>

#include "InstallContent.h"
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

void GameTest::InstallContent() { game::InstallContent(); }

void GameTest::StoreBundle(const std::string& name, const std::vector<StoredAsset>& assets) {
    BundleWriter writer(name);
    for (const auto& asset : assets) writer.Add(asset.kind, asset.name, asset.bytes);
    std::ostringstream bytes;
    writer.Write(bytes);
    IOUtil::WriteCustomFile(SharedGlobalConstants::AssetLoadPath() / name, bytes.view());
}

} // namespace game

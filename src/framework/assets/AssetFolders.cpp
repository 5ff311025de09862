/*
 * Turns stored names into paths and moves downloads into the asset folder. One shared flag steers
 * it all: while it is set, downloads go to the temporary folder and lookups try that folder before
 * the asset folder. The move at the end does its work in a run where the flag is off.
 */
#include "framework/assets/AssetFolders.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "framework/base/Singleton.h"
#include "framework/files/IOUtil.h"

namespace game::AssetBundleLoadManager {
namespace {

using SharedGlobalConstants::AssetLoadPath;
using SharedGlobalConstants::AssetLoadPathTemp;

struct FolderMode {
    bool useTemp = false;
};

/// Plain names with "/" between them, so each file has one name only. A ":" would end the name where an asset uses it.
bool IsSoundName(std::string_view name) {
    if (name.find(':') == name.npos && std::ranges::all_of(Split(name, "/"), files::IsPlainName)) return true;
    log::Error("refused bundle name \"{}\"", name);
    return false;
}

} // namespace

bool UseAssetsTemp() { return Singleton<FolderMode>::Instance().useTemp; }

void SetUseAssetsTemp(bool use) { Singleton<FolderMode>::Instance().useTemp = use; }

files::Path GetAssetDownloadPath() { return UseAssetsTemp() ? AssetLoadPathTemp() : AssetLoadPath(); }

std::optional<files::Path> CheckUseAssetsTemp(std::string_view file) {
    if (!IsSoundName(file)) return {};
    // With the flag off both entries are the asset folder, so a missing file is looked for there
    // twice before none is returned.
    for (const auto& folder : {GetAssetDownloadPath(), AssetLoadPath()})
        if (files::Exists(folder / file)) return folder / file;
    return {};
}

std::optional<files::Path> FindBundleFile(std::string_view bundle) {
    return storedFileOfBundle ? CheckUseAssetsTemp(storedFileOfBundle(bundle)) : CheckUseAssetsTemp(bundle);
}

Routine CheckCombineAssetLoadPathTemp(std::function<void(int, int)> aProgress, Action aComplete) {
    constexpr std::string_view kWhere = "moving downloaded files";
    const files::Path from = AssetLoadPathTemp(), to = AssetLoadPath();
    std::vector<files::Path> waiting;
    // While the flag is set this is false and nothing is listed, so the loop is skipped and the
    // folder survives the end.
    bool allMoved = !UseAssetsTemp() && Fenced(kWhere, [&] { waiting = files::List(from); });

    const int total = static_cast<int>(waiting.size());
    for (int done = 0; const auto& file : waiting) {
        if (aProgress) aProgress(done++, total);
        allMoved &= Fenced(kWhere, [&] {
            // Copied before the removal, so a failed copy leaves the download in place.
            // AssetsTemp/art/a.bundle goes to Assets/art/a.bundle.
            IOUtil::CopyFile(file, to / file.lexically_relative(from));
            std::filesystem::remove(file);
        });
        co_await NextFrame();
    }
    if (aProgress && total > 0) aProgress(total, total);
    if (allMoved) Fenced(kWhere, [&] { IOUtil::DeleteFolder(from); });
    if (aComplete) aComplete();
}

} // namespace game::AssetBundleLoadManager

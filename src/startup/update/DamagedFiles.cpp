#include "startup/update/DamagedFiles.h"

#include "engine/base/Log.h"
#include "framework/assets/AssetFolders.h"
#include "framework/base/Prompts.h"
#include "net/login/LoginDataManager.h"
#include "startup/GameUtil.h"
#include "startup/update/LocalTextAsset.h"
#include "startup/update/StoredFiles.h"

namespace game::DamagedFiles {
namespace {

struct Repairs {
    /// Each file restarts the game by itself only once, in case its source is damaged as well.
    std::set<files::Path> removed;
    bool restartDue = false;
};

bool IsDamaged(const files::Path& file) {
    const auto list = FileListUtil::LocalParser();
    return list && std::ranges::any_of(list->FileInfos(), [&](const AssetFileInfo& row) {
               return file.native().ends_with(row.md5File) &&
                      AssetBundleLoadManager::CheckUseAssetsTemp(row.md5File) == file &&
                      !StoredFiles::IsIntact(row, file);
           });
}

} // namespace

void Repair(const files::Path& file) {
    if (!IsDamaged(file)) return;
    log::Error("{} is damaged and will be fetched again", file.string());
    if (!Fenced("removing a damaged file", [&] { std::filesystem::remove(file); })) return;

    auto& repairs = Singleton<Repairs>::Instance();
    const bool firstTime = repairs.removed.insert(file).second;
    if (!firstTime || LoginDataManager::Instance().EnterGame())
        return prompts::messageBox(EarlyText("UI_CHECK_ASSET_DAMAGED"), GameUtil::Restart, {});

    // Several files may be found in one frame, and one restart mends them all.
    if (std::exchange(repairs.restartDue, true)) return;
    SchedulerManager::PostTask([] {
        Singleton<Repairs>::Instance().restartDue = false;
        GameUtil::RestartFinal();
    });
}

} // namespace game::DamagedFiles

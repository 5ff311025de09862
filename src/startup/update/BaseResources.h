#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Worker.h"
#include "engine/files/Files.h"
#include "engine/motion/Routine.h"
#include "startup/update/FileList.h"

namespace game {

/// Puts the device in order before an update: takes over what the last run downloaded while bundles were in use, copies
/// the resources of the package where they are wanted, and finds the baseline, the list of what is there.
///
/// It never fails. What can't be read or copied is logged and is missing from the baseline, so the update fetches it.
class BaseResources {
public:
    using List = std::shared_ptr<FileListParser>;
    /// Called with the share that is done, from 0 to 1.
    using Progress = std::function<void(float fraction)>;

    /// Its routines run on the host, and it must last as long as they do.
    BaseResources(Component& host, Progress progress, std::function<void(List baseline)> done)
        : host_(host), progress_(std::move(progress)), done_(std::move(done)) {}
    BaseResources(const BaseResources&) = delete;
    BaseResources& operator=(const BaseResources&) = delete;

    void Start();

    /// The files in and below the folder, lists aside. When they can't be counted they are taken to be enough.
    static int CountLandedAssets(const files::Path& folder);

private:
    /// The two lists of one place. Each may be missing.
    struct Lists {
        List full, newComer;
        const List& Chosen(bool useNewComer) const { return useNewComer ? newComer : full; }
    };

    Routine LoadFileList();
    Routine LoadStreamFileList();
    void LoadPersistentFileList();

    /// The two ways to a baseline: after the archive of all resources was installed, and without.
    Routine ContinueFromArchive();
    Routine ContinueFromPackage();
    static bool NeedsExtraction(const FileListParser& packaged, const FileListParser* persistent);

    Routine Extract(std::vector<AssetFileInfo> rows);
    /// Copies the rows, then the lists. Runs on the worker. Returns the rows at which it failed.
    static std::vector<AssetFileInfo> ExtractAndroid(const std::vector<AssetFileInfo>& rows, const Lists& lists,
                                                     Worker& worker);
    void UpdateProgress() const;

    Component& host_;
    Progress progress_;
    std::function<void(List)> done_;
    Lists packaged_, persistent_;
    List baseline_;
    /// What was written and what there is to write: in files while they are moved, in bytes while they are copied.
    std::int64_t writeCount_ = 0, totalCount_ = 0;
};

} // namespace game

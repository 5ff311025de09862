#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Routine.h"
#include "startup/update/FileList.h"

namespace game {

/// Brings the device from its baseline to a version: fetches the list of that version from the resource host, asks the
/// player, downloads what differs file by file, and stores the list. What an earlier run got is not fetched again.
class ResourceUpdate {
public:
    using List = std::shared_ptr<FileListParser>;

    /// Shows how the update gets on and asks the player. The update waits until the action that it has passed is run.
    class Screen {
    public:
        virtual void ShowChecking() = 0;
        virtual void AskToDownload(std::int64_t totalSize, Action begin) = 0;
        /// Called before the folder is chosen: if bundles are in use after this, the files go to the temporary one.
        virtual void ShowDownload(std::int64_t totalSize) = 0;
        virtual void ShowProgress(std::int64_t doneSize, std::int64_t totalSize) = 0;
        /// The key is that of an early text, with a place for the code. Without `retry` the game can only be left.
        virtual void ShowFailure(std::string_view key, int code, Action retry) = 0;
        /// Called when all files of this list are on the device.
        virtual void OnUpdateEnd(List reached) = 0;

    protected:
        ~Screen() = default;
    };

    /// Failures have the status of the host's answer as their code, 0 when there was none, or one of these.
    static constexpr int kUnreadableList = -1, kOtherVersion = -2;
    /// How often in a row a file may fail before the player is asked.
    static constexpr int kTries = 11;

    /// Its routines run on the host, and it must last as long as they do.
    ResourceUpdate(Component& host, Screen& screen) : host_(host), screen_(screen) {}
    ResourceUpdate(const ResourceUpdate&) = delete;
    ResourceUpdate& operator=(const ResourceUpdate&) = delete;

    void Start(std::string version, List baseline);

private:
    Routine StartUpdate();
    /// The version to reach, which is never below the one that is there.
    std::string Target() const;
    std::vector<AssetFileInfo> Changed() const;

    Action OnBeginUpdate(std::vector<AssetFileInfo> rows, std::int64_t totalSize);
    Routine BeginUpdate(std::vector<AssetFileInfo> rows, std::int64_t totalSize);
    /// Goes on until the file is in its place.
    Routine Download(AssetFileInfo row, std::int64_t doneSize, std::int64_t totalSize, Action landed);
    void WriteLists() const;
    void OnUpdateEnd();

    void OnClickOK() { host_.StartRoutine(StartUpdate()); }
    void OnClickRetryUpdate() { waitsForPlayer_ = false; }

    Component& host_;
    Screen& screen_;
    std::string version_, updateUrl_;
    List local_, remote_;
    bool waitsForPlayer_ = false;
};

} // namespace game

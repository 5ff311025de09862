#pragma once
#include <gtest/gtest.h>
#include <optional>

#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"
#include "server/LocalServer.h"
#include "startup/update/DiskWatch.h"
#include "startup/update/ResourceUpdate.h"

namespace game {

/// A device, a package and a resource host, which outlast any number of starts of a client without widgets.
class UpdateTest : public testing::Test, private ResourceUpdate::Screen {
protected:
    /// The bytes of resources by their names. A name that ends with ".xml" is also the stored one.
    using Resources = std::map<std::string, std::string>;
    static std::string StoredName(const std::string& name, const std::string& bytes);
    /// The stored files and their list.
    static Disk Edition(const std::string& version, const Resources& resources, const char* list = "filelist.DA");

    static void Package(const Disk& edition);
    /// This is the version that the next start is to reach.
    void Host(const std::string& version, const Resources& resources);
    /// Serves an archive with these entries, and its two companions.
    void HostArchive(const Disk& edition);
    files::Path ArchiveFolder() const { return hosted_ / "vetk/res/1.0.0"; }

    /// Ends the client that runs, if any, and begins a fresh one.
    void Restart();
    /// Lets frames pass.
    void Until(const std::function<bool()>& condition);
    bool Fetch();
    /// A start, from the archive to the end of the update. Tells what the player saw: "asked for 3, reached 1.0.2".
    /// Whenever a version is reached, each of its files must be there with the right bytes.
    std::string Launch();

    /// The requests that the host has had for paths which end like this.
    int Requests(const std::string& ending);
    static Disk Device() { return ReadDisk(files::Persistent()); }
    bool Logged(std::string_view text) const { return log_.Text().find(text) != std::string::npos; }

    /// Whether the player tries again after a failure.
    std::function<bool()> retries_;
    /// The download goes on beside a game that has bundles open.
    bool miniGame_ = false;

    TestFolder folder_;
    log::Capture log_;
    const files::Path hosted_ = folder_.Path() / "hosted";
    server::LocalServer server_{{.resources = hosted_}};
    std::optional<Engine> engine_;

private:
    void ShowChecking() override {}
    void AskToDownload(std::int64_t totalSize, Action begin) override;
    void ShowDownload(std::int64_t totalSize) override;
    void ShowProgress(std::int64_t, std::int64_t) override {}
    void ShowFailure(std::string_view key, int code, Action retry) override;
    void OnUpdateEnd(ResourceUpdate::List reached) override;

    std::string version_;
    std::map<std::string, Resources> published_;
    std::string seen_;
    bool over_ = false;
};

} // namespace game

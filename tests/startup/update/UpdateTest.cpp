/*
 * Builds packages and hosted versions from plain maps of names and bytes, and plays whole client
 * starts against them without widgets. Launch begins a new engine, tries the archive, lets
 * BaseResources find the baseline and passes it to ResourceUpdate. The update talks back through
 * the Screen methods, which write what the player would see into seen_ and set over_ when the
 * start has ended. The disk and the server stay between starts, the engine does not.
 */
#include "startup/update/UpdateTest.h"

#include <thread>
#include <zlib.h>

#include "engine/files/Zip.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/files/CustomFileStream.h"
#include "framework/files/IOUtil.h"
#include "net/http/NetWorkConfig.h"
#include "startup/update/BaseResources.h"
#include "startup/update/ResZipFetcher.h"

namespace game {
namespace {

using namespace std::chrono_literals;

uLong Crc32(std::string_view bytes) { return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()); }

} // namespace

// For "changed" with "CC" this is "changed/" and the digest of "CC", so new bytes get a new path
// beside the old one. An .xml name has one path, which new bytes overwrite.
std::string UpdateTest::StoredName(const std::string& name, const std::string& bytes) {
    return name.ends_with(".xml") ? name : name + "/" + IOUtil::Md5FromBytes(bytes);
}

Disk UpdateTest::Edition(const std::string& version, const Resources& resources, const char* list) {
    Disk edition;
    // The head names the count of files and the version; one line for each resource follows. Only
    // the list is encrypted, the resources are stored as given.
    auto text = FileListParser::MakeHeadInfo(static_cast<int>(resources.size()), version, true) + "\n";
    for (const auto& [name, bytes] : resources) {
        const auto stored = StoredName(name, bytes);
        text += FileListParser::MakeMD5FileInfo(IOUtil::Md5FromBytes(bytes), std::ssize(bytes), stored, name) + "\n";
        edition[stored] = bytes;
    }
    edition[list] = CustomFileStream::Encrypt(text);
    return edition;
}

void UpdateTest::Package(const Disk& edition) { WriteDisk(files::Packaged("Assets"), edition); }

void UpdateTest::Host(const std::string& version, const Resources& resources) {
    WriteDisk(hosted_ / version / "Assets", Edition(version, resources));
    // Older versions stay in the map, because a client may end at one that is no longer hosted.
    published_[version_ = version] = resources;
}

void UpdateTest::HostArchive(const Disk& edition) {
    const auto archive = ArchiveFolder() / "res.zip";
    ZipWriter writer(archive, 0);
    std::string list;
    for (const auto& [name, bytes] : edition) {
        writer.Add("assets/Assets/" + name, bytes);
        list += fmt::format("{}\t{:x}\r\n", name, Crc32(bytes));
    }
    // The archive has to be complete before its checksum and length are taken below.
    writer.Finish();
    files::Write(ArchiveFolder() / "res.lst", list);
    // The real line comes after a remark, an empty line and one without numbers, which a reader
    // must pass over. Its checksum is in capitals, those in res.lst are in small letters.
    files::Write(ArchiveFolder() / "res.zip.crc",
                 fmt::format("# 1\t2\n\nno\tline\n{:X}\t{}\n", Crc32(files::Read(archive)), files::Length(archive)));
}

void UpdateTest::Restart() {
    engine_.reset();
    engine_.emplace(Engine::Options{.draw = false});
    NetWorkConfig::SetAssetUpdateServer(server_.Web().Url());
}

void UpdateTest::Until(const std::function<bool()>& condition) {
    // Long frames, so that the pauses between tries pass quickly.
    for (const auto end = std::chrono::steady_clock::now() + 60s; !condition(); engine_->Step(0.3)) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("waited in vain\n" + log_.Text());
        std::this_thread::sleep_for(100us);
    }
}

bool UpdateTest::Fetch() {
    const Arrival<bool> fetched;
    ResZipHost::Instance().StartRoutine(ResZipFetcher::Instance().Fetch(fetched));
    Until([&] { return static_cast<bool>(fetched); });
    return *fetched;
}

std::string UpdateTest::Launch() {
    Restart();
    seen_.clear();
    over_ = false;
    // The result is ignored: without an archive the update goes on with single files.
    Fetch();

    auto& host = ResZipHost::Instance();
    ResourceUpdate update(host, *this);
    BaseResources base(
        host, [](float) {}, [&](BaseResources::List baseline) { update.Start(version_, std::move(baseline)); });
    base.Start();
    Until([this] { return over_; });
    // The engine ends while base and update still exist, and a test then changes the device with
    // no client running.
    engine_.reset();
    return seen_;
}

int UpdateTest::Requests(const std::string& ending) {
    // The server outlives the starts, so this counts over the whole test; compare with an earlier
    // count to see what is new.
    return static_cast<int>(std::ranges::count_if(server_.Web().Received(), [&](const server::WebRequest& request) {
        return request.method == "GET" && request.path.ends_with(ending);
    }));
}

void UpdateTest::AskToDownload(std::int64_t totalSize, Action begin) {
    seen_ += fmt::format("asked for {}, ", totalSize);
    // This player always agrees, so the download begins at once.
    begin();
}

void UpdateTest::ShowDownload(std::int64_t) {
    if (miniGame_) AssetPoolManager::Instance().Init(true);
}

void UpdateTest::ShowFailure(std::string_view key, int code, Action retry) {
    seen_ += fmt::format("{} failed with {}, ", key == "UI_CHECK_ASSET_ERROR" ? "list" : "file", code);
    // The order matters: retries_ may change the host, so it is called only if there is a retry to
    // follow. When it agrees, over_ stays false and the start goes on.
    if (retry && retries_ && retries_()) return retry();
    seen_ += "gave up";
    over_ = true;
}

void UpdateTest::OnUpdateEnd(ResourceUpdate::List reached) {
    seen_ += "reached " + reached->Version();
    over_ = true;
    // Has to come before the loop, which resolves the names through this list.
    FileListUtil::SetLocalParser(reached);
    for (const auto& [name, bytes] : published_.at(reached->Version())) {
        const auto file = AssetBundleLoadManager::CheckUseAssetsTemp(FileListUtil::GetActualFilePath(name));
        EXPECT_TRUE(file && files::Read(*file) == bytes) << name;
    }
}

} // namespace game

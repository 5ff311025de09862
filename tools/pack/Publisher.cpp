/*
 * Writes the packed resources twice: those of the package into its own Assets folder, and all of
 * them into a folder of the host that is named by their version, with an archive for the client's
 * version. Publish feeds the resources to two editions, which name the stored files and gather the
 * rows of the list. Whether anything changed is decided by making the list once more for the
 * version that the host has and comparing it with the one stored there.
 */
#include "pack/Publisher.h"

#include <algorithm>
#include <chrono>
#include <fmt/format.h>
#include <map>
#include <zlib.h>

#include "engine/device/Device.h"
#include "engine/files/Zip.h"
#include "framework/files/CustomFileStream.h"
#include "framework/files/IOUtil.h"
#include "startup/update/FileList.h"
#include "startup/update/ResZipFetcher.h"

namespace pack {
namespace {

namespace files = engine::files;
using game::FileListParser;
using game::ResZipFetcher;

/// The bytes of files by their paths in a folder.
using Files = std::map<std::string, std::string>;

constexpr auto kVersionFile = "version.txt";
/// Of stored bundles and of the list.
constexpr auto kStoredEnding = ".DA";
const std::string kList(game::FileListUtil::FILE_LIST);

/// Resources as they are stored, and their list.
class Edition {
public:
    // The sum and the length are taken after Encrypt, so they describe the file as stored. A
    // bundle is named by its sum, so changed content gets a new name, and two bundles with equal
    // bytes share one file but keep a row each.
    void Add(const Resource& resource, std::string bytes) {
        if (resource.bundle) game::CustomFileStream::Encrypt(bytes);
        const auto md5 = game::IOUtil::Md5FromBytes(bytes);
        const auto stored = resource.bundle ? md5 + kStoredEnding : resource.name;
        rows_ += FileListParser::MakeMD5FileInfo(md5, std::ssize(bytes), stored, resource.name) + "\n";
        ++count_;
        files_[stored] = std::move(bytes);
    }
    std::string List(std::string_view version) const {
        auto list = FileListParser::MakeHeadInfo(count_, version, true) + "\n" + rows_;
        return game::CustomFileStream::Encrypt(list);
    }
    // Moves the files out, so this comes last for an edition. List can be called before it without
    // changing anything.
    Files TakeWithList(std::string_view version) {
        files_[kList] = List(version);
        return std::move(files_);
    }

private:
    int count_ = 0;
    std::string rows_;
    Files files_;
};

uLong Crc32(std::string_view bytes) { return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()); }

bool Holds(const files::Path& file, std::string_view bytes) {
    return files::Length(file) == std::ssize(bytes) && files::Read(file) == bytes;
}

void WriteChanged(const files::Path& folder, const Files& all) {
    for (const auto& [name, bytes] : all)
        if (!Holds(folder / name, bytes)) files::Write(folder / name, bytes);
}

/// The revision is the time, so that it rises even when the build folder was emptied: a client never goes back.
int NextRevision(std::string_view before) {
    using namespace std::chrono;
    const auto now = duration_cast<seconds>(system_clock::now() - sys_days(2025y / 1 / 1)).count();
    // If the clock gives 300 and the last revision was 500, the result is 501. It is at least 1,
    // above the 0 that Publish gives the package.
    return std::max({static_cast<int>(now), FileListParser::ParseVersion(before)[2] + 1, 1});
}

void WriteArchive(const files::Path& folder, const Files& all) {
    const auto archive = folder / ResZipFetcher::ZIP_NAME;
    engine::ZipWriter writer(archive, 1);
    std::string list;
    for (const auto& [name, bytes] : all) {
        writer.Add(fmt::format("{}{}", ResZipFetcher::ZIP_PREFIX, name), bytes);
        if (name != kList) list += fmt::format("{}\t{:08x}\n", name, Crc32(bytes));
    }
    writer.Finish();
    const auto bytes = files::Read(archive, INT64_MAX);
    files::Write(folder / ResZipFetcher::LIST_FILE, list);
    files::Write(folder / ResZipFetcher::CRC_FILE, fmt::format("{:08x}\t{}\n", Crc32(bytes), bytes.size()));
}

void WritePackage(const files::Path& assets, const Files& base) {
    WriteChanged(assets, base);
    // Old bundles are known by their ending and looked for directly in this folder only, so packed
    // files without that ending stay.
    for (const auto& file : files::List(assets))
        if (file.parent_path() == assets && file.extension() == kStoredEnding && !base.contains(file.filename()))
            std::filesystem::remove(file);
}

} // namespace

std::string Publish(const std::vector<Resource>& resources, const files::Path& out, const files::Path& host) {
    Edition base, whole;
    for (const auto& resource : resources) {
        auto bytes = files::Read(out / "Assets" / resource.name);
        if (resource.base) base.Add(resource, bytes);
        whole.Add(resource, std::move(bytes));
    }
    const auto client = engine::Device::Get().Version();
    const auto [x, y, ignored] = FileListParser::ParseVersion(client);
    WritePackage(out / "Assets", base.TakeWithList(FileListParser::MakeVersion(x, y, 0)));

    const auto archiveFolder = host / "vetk/res" / client;
    std::string before = files::Exists(host / kVersionFile) ? files::Read(host / kVersionFile) : "";
    // An empty text would make host / before the host folder itself, so only a valid version goes
    // on to DeleteFolder.
    if (FileListParser::CheckVersionValid(before)) {
        // The list has the sum of each resource, so an equal list means equal resources. If the
        // client's version has no CRC_FILE yet, everything is written anew all the same.
        if (files::Exists(archiveFolder / ResZipFetcher::CRC_FILE) &&
            Holds(host / before / "Assets" / kList, whole.List(before)))
            return before;
        game::IOUtil::DeleteFolder(host / before);
    }

    const auto version = FileListParser::MakeVersion(x, y, NextRevision(before));
    const auto all = whole.TakeWithList(version);
    WriteChanged(host / version / "Assets", all);
    WriteArchive(archiveFolder, all);
    // Last, so that a run that was cut is done again.
    files::Write(host / kVersionFile, version);
    return version;
}

} // namespace pack

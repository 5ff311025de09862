/*
 * Puts resources and file lists in their places and checks what is already there. A new resource
 * waits in the file of Incoming(); Land() checks its size and renames it to the place that
 * Target() permits. Lists are read by ReadList(), stored encrypted by WriteList() and thinned out
 * by DropMissing(). All callers share the one incoming file, so only one resource can be under way
 * at a time.
 */
#include "startup/update/StoredFiles.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/base/Text.h"
#include "framework/assets/AssetFolders.h"
#include "framework/files/CustomFileStream.h"
#include "framework/files/IOUtil.h"

namespace game::StoredFiles {

namespace fs = std::filesystem;

files::Path Target(const files::Path& folder, std::string_view name) {
    auto target = files::Inside(folder, name);
    // Both paths are resolved before they are compared, so links and ".." count by where they
    // lead. A name like "../a" yields a relative path that begins with "..", and one that leads to
    // the folder itself yields ".".
    const auto below = fs::weakly_canonical(target).lexically_relative(fs::weakly_canonical(folder));
    if (below.empty() || below == "." || *below.begin() == "..")
        throw std::invalid_argument(fmt::format("refused file name \"{}\"", name));
    return target;
}

bool HasDigest(const AssetFileInfo& row) {
    return row.MD5.size() == 32 && row.MD5.find_first_not_of("0123456789abcdefABCDEF") == row.MD5.npos;
}

bool IsIntact(const AssetFileInfo& row, const files::Path& file) {
    // The size is compared first, so a file of another length is never hashed.
    if (files::Length(file) != row.Size) return false;
    try {
        return !HasDigest(row) || EqualIgnoringCase(IOUtil::Md5FromFile(file), row.MD5);
    } catch (const std::exception&) {
        return false;
    }
}

files::Path Incoming() { return files::Persistent("incoming.part"); }

void Land(const AssetFileInfo& row, const files::Path& folder) {
    try {
        if (files::Length(Incoming()) != row.Size)
            throw std::runtime_error(row.md5File + " has another size than listed");
        const auto target = Target(folder, row.md5File);
        IOUtil::CreateFolder(target);
        fs::rename(Incoming(), target);
    } catch (const std::exception&) {
        // Removing a file that is already gone is no error, so the first exception is the one that
        // reaches the caller.
        fs::remove(Incoming());
        throw;
    }
}

std::shared_ptr<FileListParser> ReadList(const files::Path& file) {
    return files::Exists(file) ? FileListParser::FromStored(files::Read(file)) : nullptr;
}

void WriteList(const FileListParser& list, const files::Path& file) {
    auto stored = list.Buffer();
    CustomFileStream::Encrypt(stored);
    // The comparison is between encrypted bytes, and the file is read only when its length already
    // matches.
    if (files::Length(file) != std::ssize(stored) || files::Read(file) != stored) files::Write(file, stored);
}

void DropMissing(FileListParser& list) {
    const auto folder = SharedGlobalConstants::AssetLoadPath();
    list.Drop([&](const AssetFileInfo& row) { return files::Length(folder / row.md5File) != row.Size; });
}

bool IsListName(std::string_view name) {
    using namespace FileListUtil;
    return std::ranges::any_of(std::array{FILE_LIST, FILE_LIST_BACKUP, NC_FILE_LIST, NC_FILE_LIST_BACKUP},
                               [&](std::string_view list) { return EqualIgnoringCase(name, list); });
}

} // namespace game::StoredFiles

/*
 * Handles files by their paths, cuts paths apart and turns failed checks into exceptions. Both
 * deletions first take a complete list from FilesIn, so nothing is removed while the folder is
 * still being walked. Subfolders never get into that list and therefore stay.
 */
#include "framework/util/GeneralUtil.h"

#include "engine/base/Text.h"
#include "framework/assets/AssetFolders.h"

namespace game::GeneralUtil {
namespace {

std::vector<files::Path> FilesIn(const files::Path& folder) {
    std::vector<files::Path> found;
    // The iterator would throw for a missing folder; this way there is just nothing to delete.
    if (!std::filesystem::is_directory(folder)) return found;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (!entry.is_directory()) found.push_back(entry.path());
    return found;
}

} // namespace

bool IsStringEqual(std::string_view a, std::string_view b) { return !a.empty() && EqualIgnoringCase(a, b); }

void Assert(bool expression, const std::string& message) {
    if (!expression) throw std::logic_error(message);
}

std::string AssetBundleRootName() { return SharedGlobalConstants::AssetLoadPath() / ""; }

void Write(const files::Path& file, std::string_view content, files::Writer::Start mode) {
    files::Writer writer(file, mode);
    writer.Write(fmt::format("{}\n", content));
    writer.Close();
}

std::string ReadText(const files::Path& file) { return std::string(WithoutByteOrderMark(files::Read(file))); }

void DeleteFiles(const files::Path& folder) {
    for (const auto& file : FilesIn(folder)) std::filesystem::remove(file);
}

void DeleteFiles(const files::Path& folder, std::string_view file) {
    const auto all = FilesIn(folder);
    // The listed paths begin with `folder` as the caller wrote it, so `file` must begin the same
    // way: for the folder "data", "data/A.txt" finds "data/a.txt", but "a.txt" finds nothing.
    const auto found = std::ranges::find_if(all, [&](const auto& path) { return IsStringEqual(path.native(), file); });
    if (found != all.end()) std::filesystem::remove(*found);
}

void CreateDirectory(const files::Path& folder) {
    if (!folder.empty()) std::filesystem::create_directories(folder);
}

std::string GetDirectoryFromFileName(std::string_view path) { return files::Path(Trimmed(path)).parent_path(); }

std::string GetFileName(std::string_view path) { return files::Path(Trimmed(path)).filename(); }

// Meant for a bare name: "a.tar.gz" becomes "a". Without a dot, find gives npos and the whole name
// stays.
std::string RemoveFileNameExtension(std::string_view name) { return std::string(name.substr(0, name.find('.'))); }

} // namespace game::GeneralUtil

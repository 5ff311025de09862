/*
 * Moves, copies, hashes and finds files, partly with std::filesystem and partly through files and
 * IOUtil. MoveDirectoryFile hands folders to CopyDirectory, and both list the source before they
 * change anything on the disk.
 */
#include "framework/files/FileTool.h"

#include "framework/files/IOUtil.h"

namespace game::FileTool {

namespace fs = std::filesystem;

void MoveDirectoryFile(const files::Path& source, const files::Path& target) {
    const std::vector<fs::directory_entry> entries(fs::directory_iterator(source), {});
    // Made after the listing, so a new target inside the source isn't among the entries to be
    // moved.
    fs::create_directories(target);
    for (const auto& entry : entries) {
        if (entry.is_directory())
            CopyDirectory(entry, target);
        else
            fs::rename(entry, target / entry.path().filename());
    }
}

void CopyDirectory(const files::Path& source, const files::Path& target) {
    // Listed first, since the target may lie inside the source.
    const std::vector<fs::directory_entry> entries(fs::recursive_directory_iterator(source), {});
    // The appended "" ends the path in a slash, which parent_path takes off again. So "a/b" and
    // "a/b/" both give "b", while the filename of "a/b/" alone would be empty.
    const auto copy = target / (source / "").parent_path().filename();
    fs::create_directories(copy);
    for (const auto& entry : entries) {
        // With source "a/b", the entry "a/b/c/d.txt" goes to "b/c/d.txt" in the target. The walk
        // lists a folder before its content, so the place exists by then.
        const auto place = copy / entry.path().lexically_relative(source);
        if (entry.is_directory())
            fs::create_directories(place);
        else
            fs::copy_file(entry, place, fs::copy_options::overwrite_existing);
    }
}

void DeleteDirAllFile(const files::Path& folder) { IOUtil::DeleteFolder(folder); }

std::string MD5File(const files::Path& file) {
    try {
        return LowerCase(IOUtil::Md5FromFile(file));
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("GetMD5HashFromFile() fail,error: {}", error.what()));
    }
}

std::vector<std::string> TraverFilePath(const files::Path& folder, std::string_view ending) {
    std::vector<std::string> found;
    for (const auto& file : files::List(folder))
        if (file.native().ends_with(ending)) found.push_back(file.native().substr(folder.native().size()));
    return found;
}

std::string GetRootPathFilePath(const files::Path& root, std::string_view name) {
    for (const auto& entry : fs::directory_iterator(root))
        if (entry.path().filename() == name) return entry.path();
    return {};
}

// The parameters are values because the routine still needs them after its first pause, when the
// caller's own may be gone.
Routine CreatFile(files::Path file, std::string bytes) {
    files::Write(file, {});
    co_await NextFrame();
    files::Write(file, bytes);
}

} // namespace game::FileTool

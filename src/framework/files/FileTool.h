#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Files.h"
#include "engine/motion/Routine.h"
#include "framework/Namespace.h"

/// Copying, moving, hashing and listing of files. What fails throws; files in the way are replaced.
namespace game::FileTool {

/// Moves the files that lie directly in the source. Its folders are copied, and stay.
void MoveDirectoryFile(const files::Path& source, const files::Path& target);
/// The copy lies inside the target, under the name of the source.
void CopyDirectory(const files::Path& source, const files::Path& target);
/// The folder too.
void DeleteDirAllFile(const files::Path& folder);

/// 32 hexadecimal digits, in small letters.
std::string MD5File(const files::Path& file);
inline bool CompareDownFileMD5(const files::Path& file, std::string_view code) { return MD5File(file) == code; }

/// Returns all files below the folder that have this ending, each as the part of its path behind the folder's.
std::vector<std::string> TraverFilePath(const files::Path& folder, std::string_view ending);
/// The path of the file or folder of this name that lies directly in the root; empty when there is none.
std::string GetRootPathFilePath(const files::Path& root, std::string_view name);
inline bool CheckFileExist(const files::Path& file) { return files::Exists(file); }

/// Makes the file empty, with its folder, and writes the bytes one frame later.
Routine CreatFile(files::Path file, std::string bytes);

} // namespace game::FileTool

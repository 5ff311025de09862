#pragma once
#include <functional>
#include <istream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Files.h"
#include "framework/Namespace.h"

/// Files and folders into archives and out of them. Levels go from 0, stored, to 9, smallest. What fails throws. An
/// entry whose name leads out of the target folder is skipped.
namespace game {

/// Called with the share that is done, from 0 to 1, and the path or entry that was the last.
using ZipProgress = std::function<void(float fraction, const std::string& name)>;

namespace ZipHelper {

void ZipFile(const files::Path& file, std::string_view nameInZip, const files::Path& archive, int level);
/// Under the name of the file.
void ZipFile(const files::Path& file, const files::Path& archive);
/// Packs all files below the folder, named from there, except those with ".meta" or ".zip" anywhere in the path.
void ZipFileDirectory(const files::Path& folder, const files::Path& archive);

/// An empty folder name means the working folder, an empty password none.
void UnZip(const files::Path& archive, const files::Path& folder, const std::string& password, bool overWrite);
void UnZipBytes(std::string archive, const files::Path& folder, const std::string& password, bool overWrite);

} // namespace ZipHelper

namespace Zip {

/// The files of the folder, then the lists of its folders. An empty folder is listed itself, with "/" at its end.
std::vector<std::string> GetFileList(const files::Path& folder);

void ZipFile(const files::Path& file, const files::Path& archive, int level);
/// Packs all files of GetFileList, named from the folder above, except those with an extension that occurs in the
/// filter: ".txt.png".
void ZipDerctory(const files::Path& folder, const files::Path& archive, const ZipProgress& progress,
                 std::string_view filter, int level);
/// Packs each file under its path without the root before it.
void ZipFiles(const std::vector<std::string>& paths, std::string_view sourceRoot, const files::Path& archive,
              int level);

/// Drops the folders of the entries: each file goes to the prefix with its name right behind.
void UnZipFile(const files::Path& archive, const std::string& prefix);
void UnZipDirectory(const files::Path& archive, const files::Path& folder, const ZipProgress& progress = {});
void UnZipDirectory(std::istream& archive, const files::Path& folder, const ZipProgress& progress = {});

} // namespace Zip

/// These do the same on a thread of their own. All callbacks come on the main thread, in later frames. A failure is
/// logged and told to `failed`, in the place of the last call of the callback.
namespace ZipUtil {

using Failed = std::function<void(const std::string& message)>;

/// A file or a folder. When the source is neither, the callback comes without an archive.
void StartZip(files::Path source, files::Path target, Action callBack = {}, Failed failed = {});
/// Unpacks like UnZipFile with `file`, and else like UnZipDirectory. At the end the callback gets 1 and an empty name.
void StartUnZip(files::Path archive, std::string target, bool file, ZipProgress callBack = {}, Failed failed = {});

} // namespace ZipUtil
} // namespace game

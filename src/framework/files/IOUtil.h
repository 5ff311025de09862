#pragma once
#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>

#include "engine/files/Files.h"
#include "framework/Namespace.h"

/// Folders, copies, digests and compression. What fails throws. Callable from any thread.
namespace game::IOUtil {

using files::Exists;

/// Deletes the folder with all that is in it. Does nothing when it is missing.
void DeleteFolder(const files::Path& folder);
/// Afterwards the folder is there, and empty.
void ClearFolder(const files::Path& folder);
/// Makes the folder in which this file would lie.
void CreateFolder(const files::Path& path);
/// Copies all files in and below one folder to the same places in the other. A missing source is fine.
void CombineFolder(const files::Path& fromFolder, const files::Path& toFolder, bool deleteFromFolder);

// Each of these makes the folder of the target, replaces the target whole or not at all, and returns how many bytes it
// wrote. The "Custom" ones write what CustomFileStream reads.
std::int64_t CopyFile(const files::Path& source, const files::Path& target);
std::int64_t CopyCustomFile(const files::Path& source, const files::Path& target);
std::int64_t WriteFile(const files::Path& target, std::string_view data);
std::int64_t WriteCustomFile(const files::Path& target, std::string_view data);

/// 32 hexadecimal digits in upper case.
std::string Md5FromBytes(std::string_view bytes);
std::string Md5FromFile(const files::Path& file);
inline std::string Md5FromString(std::string_view content) { return Md5FromBytes(content); }

/// Writes the rest of the source as one zlib stream.
void ZipStream(std::istream& sourceStream, std::ostream& targetStream);
/// The way back. Throws, and writes nothing, when the stream is damaged or holds more bytes than the limit.
void UnZipStream(std::istream& sourceStream, std::ostream& targetStream, std::int64_t limit = 64 << 20);

} // namespace game::IOUtil

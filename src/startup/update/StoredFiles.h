#pragma once
#include <memory>
#include <string_view>

#include "engine/files/Files.h"
#include "startup/update/FileList.h"

/// How resources and lists get onto the device. The client may be killed at any moment, so a file gets its name only
/// once it is whole, and a list is written after the files that it names. What fails throws. Callable from any thread.
namespace game::StoredFiles {

/// Returns where a stored name leads in a folder. Throws when that is outside, even by way of a link.
files::Path Target(const files::Path& folder, std::string_view name);

/// Whether the hash of the row is an MD5 digest, and not just a text that changes with the file.
bool HasDigest(const AssetFileInfo& row);
/// Whether the file has the size of the row, and its digest where it has one. One that can't be read is not.
bool IsIntact(const AssetFileInfo& row, const files::Path& file);

/// The one file into which a resource is written first. It lies outside of the asset folders.
files::Path Incoming();
/// Moves that file to its place in the folder if it has the size of the row. It is gone in any case.
void Land(const AssetFileInfo& row, const files::Path& folder);

/// Reads a file list with its rows. Returns null when the file is missing.
std::shared_ptr<FileListParser> ReadList(const files::Path& file);
/// Leaves a file alone that holds this list already.
void WriteList(const FileListParser& list, const files::Path& file);
/// Drops the rows whose file is not in the asset folder with its size, so that a comparison finds them wanting.
void DropMissing(FileListParser& list);

/// Whether it is the name of one of the four lists, in any case and without a folder.
bool IsListName(std::string_view name);

} // namespace game::StoredFiles

#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

/// Where the client keeps its files, and the few operations on whole files that the standard library lacks. What fails
/// throws an exception that names the file. Callable from any thread.
namespace engine::files {

using Path = std::filesystem::path;

/// Paths of files by their names, with "/" between folders: Persistent("Assets/ab/cd.bundle"). Without a name, the
/// folder itself. A name that would lead out of the folder throws, so names that come from outside are safe here.
Path Persistent(std::string_view name = {}); ///< what the client keeps between its runs
Path Temporary(std::string_view name = {});  ///< what may be gone at the next run
Path Packaged(std::string_view name = {});   ///< what came with the program; read only

/// Checks a name in the same way for any other folder.
Path Inside(const Path& folder, std::string_view name);
/// Whether Inside would accept the name: not empty, not absolute, no "..", no backslash or control character.
bool StaysInside(std::string_view name);
/// Whether it is the name of one file, without any folder.
bool IsPlainName(std::string_view name);

/// Moves the three folders, for tests and for the command line. An empty path brings the usual one back.
void SetPersistent(Path folder);
void SetTemporary(Path folder);
void SetPackaged(Path folder);

/// Whether there is such a file; a folder is none.
bool Exists(const Path& file);
/// Returns the length in bytes, or -1 when there is no such file.
std::int64_t Length(const Path& file);
/// Returns all files in the folder and below it, sorted by path. A missing folder has none, nor has one that the user
/// may not enter.
std::vector<Path> List(const Path& folder);

/// The whole file. One that is larger than the limit throws before anything is read.
std::string Read(const Path& file, std::int64_t limit = 1 << 28);
/// Writes the whole file, and its folder when that is missing. Others see the old file or the new one, never a part.
void Write(const Path& file, std::string_view bytes);

/// Writes a file piece by piece, for what is too large to be held. Nobody else writes it meanwhile: a second writer
/// throws.
class Writer {
public:
    enum class Start {
        Empty, ///< the bytes go to a neighbour, which takes the file's place in Close; without Close all stays as it
               ///< was
        AtEnd  ///< the bytes are added to the file
    };
    explicit Writer(Path file, Start start = Start::Empty);
    ~Writer();
    Writer(const Writer&) = delete;
    Writer& operator=(const Writer&) = delete;

    void Write(std::string_view bytes);
    void Close();

private:
    Path file_, written_;
    int handle_;
};

} // namespace engine::files

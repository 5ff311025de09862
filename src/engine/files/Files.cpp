/*
 * Finds the client's three folders and reads, lists and writes files in them or elsewhere. Names
 * pass through StaysInside before they are joined to a folder, and the folders are shared between
 * threads under one mutex. Writing goes through Writer, which opens, locks, and only then empties
 * its file; Close renames the finished neighbour over the old file.
 */
#include "engine/files/Files.h"

#include <SDL.h>
#include <algorithm>
#include <array>
#include <cerrno>
#include <fcntl.h>
#include <fmt/format.h>
#include <fstream>
#include <mutex>
#include <stdexcept>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace engine::files {
namespace {

enum Place { kPersistent, kTemporary, kPackaged };

std::mutex mutex;

// Indexed by Place. An empty path means that the usual folder is still to be looked up.
std::array<Path, 3>& Folders() {
    static std::array<Path, 3> folders;
    return folders;
}

// Takes over the text from SDL and frees it; null becomes the current folder.
Path FromSdl(char* text) {
    const Path path = text ? text : ".";
    SDL_free(text);
    return path;
}

Path UsualFolder(Place place) {
    if (place == kPackaged) return FromSdl(SDL_GetBasePath()) / "packaged";
    // The temporary one lies with the others: in a folder open to all users, somebody else could prepare it.
    const Path own = FromSdl(SDL_GetPrefPath("", "card-client"));
    return own / (place == kPersistent ? "files" : "temporary");
}

// The folder is copied under the lock, as SetFolder may replace it from another thread right
// after. An empty name is answered here because Inside would refuse it.
Path Find(Place place, std::string_view name) {
    Path folder;
    {
        std::lock_guard lock(mutex);
        auto& known = Folders()[place];
        if (known.empty()) known = UsualFolder(place);
        folder = known;
    }
    return name.empty() ? folder : Inside(folder, name);
}

void SetFolder(Place place, Path folder) {
    std::lock_guard lock(mutex);
    Folders()[place] = std::move(folder);
}

// The default argument reads errno at the call, before formatting the message can change it.
[[noreturn]] void Fail(const char* what, const Path& file, int code = errno) {
    throw std::system_error(code, std::generic_category(), fmt::format("{} {}", what, file.string()));
}

/// Locks the open file. Fails also when the path leads elsewhere by now: then another writer was just done with it.
bool IsOurs(int handle, const Path& file) {
    if (flock(handle, LOCK_EX | LOCK_NB) != 0) return false;
    struct stat opened{}, named{};
    // Differing inodes set no errno, so the code that the constructor reports is laid down
    // beforehand.
    errno = EBUSY;
    return fstat(handle, &opened) == 0 && stat(file.c_str(), &named) == 0 && opened.st_ino == named.st_ino;
}

} // namespace

Path Persistent(std::string_view name) { return Find(kPersistent, name); }
Path Temporary(std::string_view name) { return Find(kTemporary, name); }
Path Packaged(std::string_view name) { return Find(kPackaged, name); }
void SetPersistent(Path folder) { SetFolder(kPersistent, std::move(folder)); }
void SetTemporary(Path folder) { SetFolder(kTemporary, std::move(folder)); }
void SetPackaged(Path folder) { SetFolder(kPackaged, std::move(folder)); }

bool StaysInside(std::string_view name) {
    if (name.empty() || name.front() == '/') return false;
    // Unsigned, or the bytes of UTF-8 letters from 0x80 on could count as negative and be refused
    // as control characters.
    if (std::ranges::any_of(name, [](unsigned char c) { return c < 0x20 || c == 0x7F || c == '\\'; })) return false;
    // Compares whole parts: "a..b" passes, "a/../b" is refused although it would end inside.
    return std::ranges::none_of(Path(name), [](const Path& part) { return part == ".."; });
}

// "." has no slash and passes StaysInside, but it names the folder itself.
bool IsPlainName(std::string_view name) { return StaysInside(name) && name.find('/') == name.npos && name != "."; }

Path Inside(const Path& folder, std::string_view name) {
    if (!StaysInside(name)) throw std::invalid_argument(fmt::format("refused file name \"{}\"", name));
    return folder / name;
}

bool Exists(const Path& file) {
    std::error_code ignored;
    return std::filesystem::is_regular_file(file, ignored);
}

std::int64_t Length(const Path& file) {
    std::error_code error;
    const auto length = std::filesystem::file_size(file, error);
    return error ? -1 : static_cast<std::int64_t>(length);
}

std::vector<Path> List(const Path& folder) {
    std::vector<Path> files;
    std::error_code ignored;
    if (!is_directory(folder, ignored)) return files;
    constexpr auto kSkipClosed = std::filesystem::directory_options::skip_permission_denied;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, kSkipClosed))
        if (Exists(entry.path())) files.push_back(entry.path());
    // The iterator promises no order.
    std::ranges::sort(files);
    return files;
}

std::string Read(const Path& file, std::int64_t limit) {
    std::ifstream stream(file, std::ios::binary);
    const auto length = Length(file);
    if (!stream || length < 0) Fail("can't read", file, ENOENT);
    if (length > limit) Fail("too large:", file, EFBIG);
    std::string bytes(static_cast<size_t>(length), '\0');
    stream.read(bytes.data(), length);
    // Fewer bytes come when the file shrank after its length was taken.
    if (stream.gcount() != length) Fail("can't read", file, EIO);
    return bytes;
}

// If a step throws, the destructor of the writer removes the neighbour and the old file stays.
void Write(const Path& file, std::string_view bytes) {
    Writer writer(file);
    writer.Write(bytes);
    writer.Close();
}

// For "a.json" the bytes go to "a.json.new". With AtEnd both paths are equal, which is how the
// destructor and Close tell the two modes apart.
Writer::Writer(Path file, Start start) : file_(std::move(file)), written_(file_) {
    if (start == Start::Empty) written_ += ".new";
    if (file_.has_parent_path()) std::filesystem::create_directories(file_.parent_path());
    // No O_TRUNC here: until the lock is held, the file may belong to another writer, whose bytes
    // would be lost. It is emptied by ftruncate after IsOurs.
    handle_ = open(written_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_APPEND, 0644);
    if (handle_ < 0) Fail("can't write", file_);
    if (IsOurs(handle_, written_) && (start == Start::AtEnd || ftruncate(handle_, 0) == 0)) return;
    // Saved because close may change errno. The destructor doesn't run after a throwing
    // constructor, so the handle is closed here; the neighbour stays, as it may be another
    // writer's.
    const int code = errno;
    close(handle_);
    Fail("can't write", file_, code);
}

Writer::~Writer() {
    if (handle_ < 0) return;
    // Removed before the handle closes, while the lock still keeps other writers away from this
    // name. After Close the handle is -1 and nothing is left to do.
    if (written_ != file_) unlink(written_.c_str());
    close(handle_);
}

// The system may take fewer bytes than offered or be interrupted by a signal, so the loop goes on
// with the rest.
void Writer::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const auto written = write(handle_, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) Fail("can't write", file_);
        bytes.remove_prefix(static_cast<size_t>(written));
    }
}

// A second call does nothing. If the rename throws, the handle is still set and the destructor
// cleans up.
void Writer::Close() {
    if (handle_ < 0) return;
    // Renamed while it is still locked, so no other writer gets hold of the neighbour.
    if (written_ != file_) std::filesystem::rename(written_, file_);
    // The handle is given up first, so the destructor doesn't close it again when this fails.
    if (close(std::exchange(handle_, -1)) != 0) Fail("can't write", file_);
}

} // namespace engine::files

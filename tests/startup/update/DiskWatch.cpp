/*
 * Replaces the C library's write, rename and remove for the whole program, so that a step can run
 * before changes in one folder. A DiskWatch sets the folder, the step and the flag under a mutex,
 * and the three functions hold the same mutex while they call the step and make the change. The
 * step must therefore not write, rename or remove anything itself, or it would wait for itself.
 */
#include "startup/update/DiskWatch.h"

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <mutex>
#include <sys/syscall.h>
#include <unistd.h>

namespace game {
namespace {

namespace fs = std::filesystem;

std::atomic<bool> watching;
std::mutex changing;
std::string watchedFolder;
DiskWatch::Step watcher;

bool IsWatched(const fs::path& file) {
    std::error_code ignored;
    return watcher && fs::weakly_canonical(file, ignored).native().starts_with(watchedFolder);
}

int Change(const char* file, const std::function<int()>& change) {
    const std::lock_guard lock(changing);
    if (IsWatched(file)) watcher();
    return change();
}

ssize_t Write(int handle, const char* bytes, size_t count) {
    // Calling write here would end in this function again, so the system call is made directly.
    if (!watching) return syscall(SYS_write, handle, bytes, count);
    const std::lock_guard lock(changing);
    // This link leads to the open file, which gives a path for a bare handle.
    if (!IsWatched("/proc/self/fd/" + std::to_string(handle))) return syscall(SYS_write, handle, bytes, count);

    ssize_t written = 0;
    // Of 5 bytes 3 go first, then 2. A refusal in between returns 3, a short write.
    for (const size_t half : {count - count / 2, count / 2}) {
        if (!watcher()) {
            errno = ENOSPC;
            return written > 0 ? written : -1;
        }
        written += syscall(SYS_write, handle, bytes + written, half);
    }
    return written;
}

} // namespace

Disk ReadDisk(const fs::path& folder) {
    Disk disk;
    for (const auto& file : engine::files::List(folder))
        disk[file.lexically_relative(folder)] = engine::files::Read(file);
    return disk;
}

void WriteDisk(const fs::path& folder, const Disk& disk) {
    fs::remove_all(folder);
    for (const auto& [name, bytes] : disk) engine::files::Write(folder / name, bytes);
}

DiskWatch::DiskWatch(const fs::path& folder, Step step) {
    const std::lock_guard lock(changing);
    watchedFolder = fs::weakly_canonical(folder);
    watcher = std::move(step);
    watching = true;
}

DiskWatch::~DiskWatch() {
    const std::lock_guard lock(changing);
    watching = false;
    watcher = {};
}

} // namespace game

extern "C" ssize_t write(int handle, const void* bytes, size_t count) {
    return game::Write(handle, static_cast<const char*>(bytes), count);
}

extern "C" int rename(const char* from, const char* to) noexcept {
    return game::Change(to, [=] { return renameat(AT_FDCWD, from, AT_FDCWD, to); });
}

extern "C" int remove(const char* file) noexcept {
    return game::Change(file, [=] { return unlink(file) == 0 ? 0 : errno == EISDIR ? rmdir(file) : -1; });
}

#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/files/Files.h"

namespace game {

/// The bytes of files by their paths in a folder.
using Disk = std::map<std::string, std::string>;
Disk ReadDisk(const engine::files::Path& folder);
void WriteDisk(const engine::files::Path& folder, const Disk& disk);

/// While it lives, it sees every change of a folder, whichever thread makes it: the test program has its own write,
/// rename and remove in place of the system's. So no step can be forgotten, and the client needs no marks for tests.
class DiskWatch {
public:
    /// Called before each change and in the middle of each write, while no other change goes on. With false, a write
    /// fails as on a full disk.
    using Step = std::function<bool()>;
    DiskWatch(const engine::files::Path& folder, Step step);
    ~DiskWatch();
    DiskWatch(const DiskWatch&) = delete;
    DiskWatch& operator=(const DiskWatch&) = delete;
};

} // namespace game

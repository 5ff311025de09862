/*
 * Makes a folder of its own under the system's temporary one and points the global paths of files
 * into it until it is destroyed. As those paths are shared by the process, two at a time would
 * take them from each other.
 */
#pragma once
#include <stdexcept>
#include <stdlib.h>

#include "engine/files/Files.h"

namespace engine {

/// A fresh folder that holds persistent, temporary and packaged files during a test.
class TestFolder {
public:
    TestFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "engine-test-XXXXXX").string();
        // mkdtemp writes the final name over the X's, so the string has to be writable.
        if (!mkdtemp(name.data())) throw std::runtime_error("no folder for tests");
        path_ = name;
        files::SetPersistent(path_ / "persistent");
        files::SetTemporary(path_ / "temporary");
        files::SetPackaged(path_ / "packaged");
    }
    ~TestFolder() {
        files::SetPersistent({});
        files::SetTemporary({});
        files::SetPackaged({});
        // A destructor mustn't throw, so an error while removing is dropped.
        std::error_code ignored;
        std::filesystem::remove_all(path_, ignored);
    }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    const files::Path& Path() const { return path_; }

private:
    files::Path path_;
};

} // namespace engine

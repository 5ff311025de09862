#pragma once
#include <string>

#include "engine/files/Files.h"

namespace game {

/// The access to the files of behaviour trees. Both operations pass on to the files of the engine.
struct CustomFileManager {
    /// Returns the bytes of a file, which is named by its path and its extension. Throws when it can't be read.
    static std::string FileOpen(const std::string& filePath, const std::string& ext) {
        return files::Read(filePath + ext);
    }
    /// Lets go of the bytes that FileOpen has returned.
    static void FileClose(const std::string& /*filePath*/, const std::string& /*ext*/, std::string& fileHandle) {
        fileHandle = {};
    }
};

} // namespace game

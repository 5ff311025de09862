#pragma once
#include <memory>
#include <string>

namespace engine {

/// A file that came with the program, read in the background like an answer from the web. Keep it and look again in
/// later frames.
struct PackagedFile {
    bool done = false;
    /// Empty when all went well. A missing file is an error.
    std::string error;
    std::string bytes;

    /// By its name in the packaged folder: Read("Assets/filelist.DA"). Never done in the frame of the call.
    static std::shared_ptr<const PackagedFile> Read(std::string name);
};

} // namespace engine

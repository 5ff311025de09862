#pragma once
#include <functional>
#include <string>

namespace engine {

/// A file that came with the program, answered like one from the web: later, and with an error when it is missing.
struct PackagedFile {
    std::string bytes;
    /// The reason of a failure. It is empty when all went well.
    std::string error;
};

/// Reads a file in the background by its name in the packaged folder: "Assets/filelist.DA". `done` is called once, in a
/// later frame.
void ReadPackaged(std::string name, std::function<void(PackagedFile)> done);

} // namespace engine

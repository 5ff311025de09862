#include "engine/assets/PackagedFile.h"

#include "engine/assets/LoadQueue.h"
#include "engine/files/Files.h"

namespace engine {

std::shared_ptr<const PackagedFile> PackagedFile::Read(std::string name) {
    const auto file = std::make_shared<PackagedFile>();
    LoadQueue::Get().Add(
        [file, name = std::move(name)] {
            try {
                file->bytes = files::Read(files::Packaged(name));
            } catch (const std::exception& error) {
                file->error = error.what();
            }
        },
        [file] { file->done = true; });
    return file;
}

} // namespace engine

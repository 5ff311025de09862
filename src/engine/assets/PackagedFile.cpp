/*
 * Reads a packaged file on the thread of the LoadQueue and hands its bytes or the error text to
 * `done` on the main thread.
 */
#include "engine/assets/PackagedFile.h"

#include "engine/assets/LoadQueue.h"
#include "engine/files/Files.h"

namespace engine {

void ReadPackaged(std::string name, std::function<void(PackagedFile)> done) {
    // Both functions share this object; the queue runs the second after the first, so it needs no
    // lock of its own.
    const auto file = std::make_shared<PackagedFile>();
    LoadQueue::Get().Add(
        [file, name = std::move(name)] {
            try {
                file->bytes = files::Read(files::Packaged(name));
            } catch (const std::exception& error) {
                file->error = error.what();
            }
        },
        [file, done = std::move(done)] { done(std::move(*file)); });
}

} // namespace engine

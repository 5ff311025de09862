#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/Engine.h"

namespace engine {

/// Runs loads that would take too long for one frame: `work` on a thread of its own, then `whenDone` on the main
/// thread, in the order of the requests and never in the frame of the request.
///
/// Without a window each frame waits for what earlier frames asked for, so that tests see the same frames every time.
class LoadQueue final : public System {
public:
    LoadQueue();
    ~LoadQueue() override;
    static LoadQueue& Get() { return Engine::Get().Part<LoadQueue>(); }

    /// Adds work for the thread and what follows it on the main thread. Either may be empty. Both are destroyed on the
    /// main thread, with all that they hold.
    void Add(std::function<void()> work, std::function<void()> whenDone);

private:
    struct Task {
        std::function<void()> work, whenDone;
        std::int64_t frame;
        bool finished = false;
    };
    void Work();
    void Deliver();
    /// The oldest task, when it is time for it.
    std::unique_ptr<Task> TakeFinished();

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<std::unique_ptr<Task>> tasks_;
    /// How many pieces of work, counted from the first, the thread has taken.
    size_t taken_ = 0;
    bool ending_ = false;
    std::thread thread_;
};

} // namespace engine

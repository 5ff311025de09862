#pragma once
#include <atomic>
#include <cstdint>
#include <exception>
#include <functional>
#include <thread>

namespace engine {

/// Long work on a thread of its own, watched from the main thread once per frame:
///
///     Worker worker([files](Worker& self) {
///         for (const auto& file : files) {
///             if (self.Stopping()) return;
///             Copy(file);
///             self.AddProgress(1);
///         }
///     });
///     while (!worker.Done()) co_await NextFrame();
///     worker.Finish();
class Worker {
public:
    explicit Worker(std::function<void(Worker&)> work);
    /// Asks the work to stop and waits for it, so work that may be long looks at Stopping now and then.
    ~Worker();
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    bool Done() const { return done_; }
    /// Waits until the work is done, and throws on this thread what the work threw.
    void Finish();

    std::int64_t Progress() const { return progress_; }
    void AddProgress(std::int64_t more) { progress_ += more; }

    void Stop() { stopping_ = true; }
    bool Stopping() const { return stopping_; }

private:
    std::atomic<bool> done_ = false, stopping_ = false;
    std::atomic<std::int64_t> progress_ = 0;
    std::exception_ptr error_;
    std::thread thread_;
};

} // namespace engine

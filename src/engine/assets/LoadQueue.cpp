/*
 * Passes tasks from the main thread to one worker and back through a single deque. The worker
 * takes them by index and leaves them in place; Deliver removes finished ones from the front, so a
 * slow task holds back those behind it. mutex_ guards the deque, taken_, ending_ and the finished
 * flags, but is free while work or whenDone runs.
 */
#include "engine/assets/LoadQueue.h"

#include "engine/base/Log.h"

namespace engine {

LoadQueue::LoadQueue() {
    Engine::Get().During(Phase::Arrivals, [this] { Deliver(); });
}

LoadQueue::~LoadQueue() {
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    changed_.notify_all();
    if (thread_.joinable()) thread_.join();
}

void LoadQueue::Add(std::function<void()> work, std::function<void()> whenDone) {
    auto task = std::make_unique<Task>(std::move(work), std::move(whenDone), Engine::Get().FrameCount());
    {
        const std::lock_guard lock(mutex_);
        tasks_.push_back(std::move(task));
    }
    changed_.notify_all();
    if (!thread_.joinable()) thread_ = std::thread([this] { Work(); });
}

void LoadQueue::Work() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return ending_ || taken_ < tasks_.size(); });
        if (ending_) return;
        // The reference stays good without the lock, since the deque holds pointers and a task is
        // not removed before finished is set.
        Task& task = *tasks_[taken_++];
        lock.unlock();
        if (task.work) Fenced("load", task.work);
        lock.lock();
        task.finished = true;
        changed_.notify_all();
    }
}

std::unique_ptr<LoadQueue::Task> LoadQueue::TakeFinished() {
    std::unique_lock lock(mutex_);
    // Tasks added by a whenDone bear the current frame, so the loop in Deliver stops at them.
    if (tasks_.empty() || tasks_.front()->frame == Engine::Get().FrameCount()) return nullptr;
    const Task& oldest = *tasks_.front();
    if (!Engine::Get().GetOptions().window) changed_.wait(lock, [&] { return oldest.finished; });
    if (!oldest.finished) return nullptr;
    auto task = std::move(tasks_.front());
    tasks_.pop_front();
    // With three tasks taken, removing the front one moves the next untaken one from index 3 to 2.
    --taken_;
    return task;
}

void LoadQueue::Deliver() {
    while (const auto task = TakeFinished())
        if (task->whenDone) Fenced("loaded", task->whenDone);
}

} // namespace engine

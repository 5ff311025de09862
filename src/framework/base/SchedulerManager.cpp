#include "framework/base/SchedulerManager.h"

#include "engine/base/Log.h"

namespace game {
namespace {

/// The queue of the scheduler while there is one. Only the main thread may make it, and it can't be destroyed while
/// another thread posts.
std::mutex postingMutex;
NextFrameNotifier* postingTo = nullptr;

} // namespace

void NextFrameNotifier::WaitNextFrame(Action action) {
    if (!action) return log::Error("NextFrameNotifier Null");
    const std::lock_guard lock(mutex_);
    waiting_.push_back(std::move(action));
}

void NextFrameNotifier::Update() {
    {
        const std::lock_guard lock(mutex_);
        running_.swap(waiting_);
    }
    while (!running_.empty()) {
        // Taken out first, since it may remove all.
        const Action action = std::move(running_.front());
        running_.pop_front();
        Fenced("next-frame action", action);
    }
}

void NextFrameNotifier::RemoveAll() {
    // They end outside the lock: what they hold may post while it goes.
    std::deque<Action> dropped;
    {
        const std::lock_guard lock(mutex_);
        dropped.swap(waiting_);
    }
    running_.clear();
}

struct TimeNotifier::Record {
    const int index;
    const float triggerTime, intervalTime;
    const int repeatTime;
    const bool unscale;

    /// Is null once it has ended. Shared, since a task may end or reset its own timer.
    std::shared_ptr<const Action> task = nullptr;
    double secondsLeft = 0;
    int firesLeft = 0;
    bool listed = false;
};

TimeNotifier::Timer::operator bool() const { return record_ && record_->task; }

int TimeNotifier::Timer::Index() const { return record_ ? record_->index : 0; }

Timer TimeNotifier::WaitTime(float triggerTime, float intervalTime, int repeatTime, bool unscale, Action task) {
    Timer timer;
    timer.record_ = std::make_shared<Record>(Record{++count_, triggerTime, intervalTime, repeatTime, unscale});
    ResetTimer(timer, std::move(task));
    return timer;
}

void TimeNotifier::RemoveTimer(const Timer& timer) {
    if (timer) timer.record_->task.reset();
}

void TimeNotifier::ResetTimer(const Timer& timer, Action task) {
    const auto record = timer.record_;
    if (!record) return;
    record->secondsLeft = record->triggerTime;
    record->firesLeft = record->repeatTime;
    if (!std::exchange(record->listed, true)) timers_.push_back(record);
    record->task = std::make_shared<const Action>(std::move(task));
}

void TimeNotifier::RemoveAll() {
    for (const auto& timer : std::vector(timers_)) timer->task.reset();
}

void TimeNotifier::Update() {
    // A timer that a task starts is counted down in this frame too, but not those that it starts in turn: a short timer
    // that always starts its successor would hold the frame for ever.
    size_t next = 0;
    for (int round = 0; round < 2; ++round)
        for (const size_t end = timers_.size(); next < end; ++next) Step(*timers_[next]);

    for (const auto& timer : timers_) timer->listed = timer->task != nullptr;
    std::erase_if(timers_, [](const auto& timer) { return !timer->listed; });
}

void TimeNotifier::Step(Record& timer) {
    if (!timer.task) return;
    timer.secondsLeft -= timer.unscale ? Engine::Get().UnscaledDeltaTime() : Engine::Get().DeltaTime();
    if (!(timer.secondsLeft <= kTimeRounding)) return;

    const auto task = timer.task;
    if (*task) Fenced("timer", *task);
    if (timer.task != task) return;
    timer.secondsLeft = timer.intervalTime;
    if (timer.repeatTime > 0 && --timer.firesLeft < 1) timer.task.reset();
}

/// Gives the scheduler its place in the frame, once for each engine.
struct SchedulerManager::InFrame final : System {
    InFrame() {
        Engine::Get().During(Phase::Frame, [] {
            Instance().nextFrame_.Update();
            Instance().timers_.Update();
        });
    }
};

SchedulerManager::SchedulerManager() {
    Engine::Get().Part<InFrame>();
    const std::lock_guard lock(postingMutex);
    postingTo = &nextFrame_;
}

SchedulerManager::~SchedulerManager() {
    const std::lock_guard lock(postingMutex);
    postingTo = nullptr;
}

void SchedulerManager::PostTask(Action action) {
    const std::lock_guard lock(postingMutex);
    if (postingTo) return postingTo->WaitNextFrame(std::move(action));
    Engine::Post([action] { Instance().nextFrame_.WaitNextFrame(action); });
}

void SchedulerManager::StopAll() {
    nextFrame_.RemoveAll();
    timers_.RemoveAll();
}

} // namespace game

#pragma once
#include <deque>
#include <memory>
#include <mutex>
#include <vector>

#include "framework/base/Singleton.h"

namespace game {

/// Actions that wait for the next frame. What one throws is logged, and the others run.
class NextFrameNotifier {
public:
    /// Callable from any thread.
    void WaitNextFrame(Action action);
    /// Runs all that were waiting, in their order. What they add waits for the next call.
    void Update();
    /// Removes all actions, also those that are still to run in this frame.
    void RemoveAll();

private:
    std::mutex mutex_;
    std::deque<Action> waiting_, running_;
};

/// Timers that count the times of the frames. Each fires at most once in a frame and never catches up.
class TimeNotifier {
    struct Record;

public:
    /// Ends all timers, so that a task that holds the handle of its own timer goes too.
    ~TimeNotifier() { RemoveAll(); }

    /// Leads to one timer and never to another, however long it is kept. Reads as false once the timer has ended.
    class Timer {
    public:
        explicit operator bool() const;
        /// Counts the timers from 1; 0 when it leads to none.
        int Index() const;

    private:
        friend TimeNotifier;
        std::shared_ptr<Record> record_;
    };

    /// Fires after `triggerTime` seconds and then every `intervalTime`, `repeatTime` times in all, or without end when
    /// that is 0 or less. What the task throws is logged, and the timer goes on.
    Timer WaitTime(float triggerTime, float intervalTime, int repeatTime, bool unscale, Action task);
    /// Ends the timer. Does nothing when it has ended.
    void RemoveTimer(const Timer& timer);
    /// Starts it from the beginning with another task, also when it has ended.
    void ResetTimer(const Timer& timer, Action task);
    void RemoveAll();
    void Update();

private:
    static void Step(Record& timer);

    /// The timers in the order of their start. Ended ones stay until the end of the next Update.
    std::vector<std::shared_ptr<Record>> timers_;
    int count_ = 0;
};
using Timer = TimeNotifier::Timer;

/// Runs actions of other threads on the main thread, and the timers of the game. Runs before the OnFrame of all
/// components: first what waited for this frame, then the timers. What is posted before its first use may be overtaken.
class SchedulerManager final : public TSingleton<SchedulerManager> {
public:
    SchedulerManager();
    ~SchedulerManager() override;

    /// These two run the action on the main thread in the next frame. They are the only operations for other threads,
    /// and static because the engine may be ending meanwhile: then the action is dropped.
    static void PostTask(Action action);
    static void WaitNextFrame(Action action) { PostTask(std::move(action)); }

    /// See TimeNotifier.
    Timer WaitTime(float triggerTime, float intervalTime, int repeatTime, bool unscale, Action task) {
        return timers_.WaitTime(triggerTime, intervalTime, repeatTime, unscale, std::move(task));
    }
    void RemoveTimer(const Timer& timer) { timers_.RemoveTimer(timer); }
    void ResetTimer(const Timer& timer, Action task) { timers_.ResetTimer(timer, std::move(task)); }

    /// Drops all actions and timers.
    void StopAll();

private:
    struct InFrame;

    NextFrameNotifier nextFrame_;
    TimeNotifier timers_;
};

} // namespace game

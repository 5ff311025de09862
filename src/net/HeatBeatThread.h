#pragma once
#include <cstdint>

#include "framework/base/Port.h"
#include "framework/base/SchedulerManager.h"
#include "tables/Protocol.h"

namespace ProtoNetWorkMessage {
class S2CNotifyHeatBeat;
}

namespace game {

/// Sets the clock that `serverTime` reads. Set by the player's model.
inline Port<void(std::int64_t milliseconds)> setServerTime;

/// Asks every eleven seconds whether the server is still there, and treats the connection as lost when no answer comes
/// before the next time. Also keeps the server's clock running. No thread, but a timer of the scheduler.
class HeatBeatThread {
public:
    static constexpr int TIME_COUNT = 10;

    HeatBeatThread() = default;
    ~HeatBeatThread();
    HeatBeatThread(const HeatBeatThread&) = delete;
    HeatBeatThread& operator=(const HeatBeatThread&) = delete;

    /// Ticks once a second from now on, for as long as this object lives.
    void Start();
    /// Does one tick.
    void Run();
    /// Stops the questions. Only the clock goes on.
    void Pause() { stop_ = true; }
    void Resume();
    /// The handler of the server's push calls this.
    void RecevWearHeatBeatResult(const pb::S2CNotifyHeatBeat& data);

private:
    Timer timer_;
    int timeCount_ = 0;
    bool waitRecFlag_ = false, stop_ = false;
    /// Tells on which connection the answer is awaited.
    int askedAt_ = 0;
};

} // namespace game

#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/base/Signal.h"
#include "framework/base/MonoSingleton.h"

namespace game::Tarnex {

/// How often a meter calls back.
enum class eTimeUnitType {
    MS,  ///< every frame
    S,   ///< every second
    M,   ///< never: it only counts seconds and minutes
    H,   ///< the same as M
    HMS, ///< every tenth of a second
};

namespace UtilityTools {

/// Counts periods. It takes at most one for each tick, so after a long frame it catches up over the next ones.
class TimeMeter {
public:
    TimeMeter(int id, eTimeUnitType type, Action onTick);

    int ID() const { return id_; }
    eTimeUnitType TimeType() const { return type_; }
    /// M and H count both up to 59. S counts only seconds, from 255 on to 0.
    std::uint8_t CounterS() const { return seconds_; }
    std::uint8_t CounterM() const { return minutes_; }

    void Tick(float deltaTime);
    void Pause() { pausing_ = true; }
    void Resume() { pausing_ = false; }
    bool IsPausing() const { return pausing_; }

    // The callbacks; these two are callable from any thread.
    Token AddOnTick(Action onTick);
    void RemoveOnTick(Token token);
    /// Calls them. What one throws is logged.
    void OnTick() const;
    /// Drops them all.
    void Dispose();

private:
    /// Takes one period off the time gathered, when there is more than that.
    bool Passed(double period);

    int id_;
    eTimeUnitType type_;
    bool pausing_ = false;
    float gathered_ = 0;
    std::uint8_t seconds_ = 0, minutes_ = 0;
    mutable std::recursive_mutex mutex_;
    Signal<> onTick_;
};

/// Ticks numbered meters with the time of the game, in the order of their start. They end with the scene.
class TimeMeterMgr final : public SingletonComponent<TimeMeterMgr> {
public:
    /// Gives the id of the new meter: from 1 on, and none twice.
    int Startup(eTimeUnitType type, Action onTick);

    // Stops a meter. Does nothing when it doesn't run. When a meter stops itself from its callback, the one behind it
    // misses that frame.
    void Stop(int id) { Stop(Find(id)); }
    void Stop(std::shared_ptr<TimeMeter> meter);
    void Stop(eTimeUnitType type);

    /// Pauses the meters that run now.
    void Pause();
    /// Lets all meters go on after Pause, also those that were paused one by one.
    void Resume();
    bool IsPausing() const { return pausing_; }
    void Pause(int id);
    void Resume(int id);

    /// Switches the component off when no meter runs.
    void Disable();
    const std::vector<std::shared_ptr<TimeMeter>>& Meters() const { return meters_; }

    void OnFrame() override;

private:
    std::shared_ptr<TimeMeter> Find(int id) const;

    std::vector<std::shared_ptr<TimeMeter>> meters_;
    int lastId_ = 0;
    bool pausing_ = false;
};

} // namespace UtilityTools
} // namespace game::Tarnex

#pragma once
#include <set>

#include "framework/base/Singleton.h"

namespace game {

/// The only owner of the engine's time scale during a fight. The scale is the speed times the slow factor, and 0 while
/// anybody holds a pause.
class BattleClock final : public Singleton<BattleClock> {
public:
    /// Each holder begins and ends a pause of its own, whatever the others do meanwhile.
    enum class Holder { PauseMenu, RepeatDialog, Tutorial };

    float Speed() const { return speed_; }
    void SetSpeed(float speed);
    /// Slows the fight down during a skill. A factor of 1 ends that.
    void SetSlowFactor(float factor);
    void Pause(Holder holder);
    void Resume(Holder holder);
    /// Returns to normal time and ends all pauses. Called when a fight is released.
    void Reset();

private:
    void Apply() const;

    float speed_ = 1, slowFactor_ = 1;
    std::set<Holder> holders_;
};

} // namespace game

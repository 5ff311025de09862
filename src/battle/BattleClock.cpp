/*
 * Stores each change of speed, slow factor or pause, and works out one time scale from all of
 * them. What is set during a pause takes effect when the last holder resumes: speed 2 and factor
 * 0.5 then give 1.
 */
#include "battle/BattleClock.h"

#include "engine/Engine.h"

namespace game {

void BattleClock::SetSpeed(float speed) {
    speed_ = speed;
    Apply();
}

void BattleClock::SetSlowFactor(float factor) {
    slowFactor_ = factor;
    Apply();
}

void BattleClock::Pause(Holder holder) {
    // Holders form a set, so a second pause by the same one still needs only one Resume.
    holders_.insert(holder);
    Apply();
}

void BattleClock::Resume(Holder holder) {
    if (holders_.erase(holder) > 0) Apply();
}

void BattleClock::Reset() {
    speed_ = slowFactor_ = 1;
    holders_.clear();
    Apply();
}

void BattleClock::Apply() const { Engine::Get().SetTimeScale(holders_.empty() ? speed_ * slowFactor_ : 0); }

} // namespace game

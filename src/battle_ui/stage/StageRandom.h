#pragma once
#include <random>

#include "framework/base/Singleton.h"

namespace game {

/// A random number for what is only seen, from `min` up to `max`. It has a generator of its own, so that pictures never
/// change the course of a fight.
inline float StageRandom(float min, float max) {
    struct Dice : Singleton<Dice> {
        std::minstd_rand generator;
    };
    return std::uniform_real_distribution(min, max)(Dice::Instance().generator);
}

} // namespace game

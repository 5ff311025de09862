#pragma once
#include <cstdint>
#include <random>

namespace engine {

/// A source of chance. The same seed gives the same numbers on every device, which the distributions of the standard
/// library don't promise.
class Random {
public:
    /// Differs from run to run.
    Random() : Random((std::uint64_t{std::random_device{}()} << 32) | std::random_device{}()) {}
    explicit Random(std::uint64_t seed) : engine_(seed) {}

    /// Returns a number from min up to, but not including, max. Returns min when there is nothing between them.
    int Int(int min, int max) {
        if (max <= min) return min;
        const auto range = static_cast<std::uint64_t>(std::int64_t{max} - min);
        return static_cast<int>(min + static_cast<std::int64_t>(engine_() % range));
    }
    /// Returns a number from 0 up to, but not including, 1.
    float Float() { return static_cast<float>(engine_() >> 40) * 0x1p-24f; }

private:
    std::mt19937_64 engine_;
};

} // namespace engine

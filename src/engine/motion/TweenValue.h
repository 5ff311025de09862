#pragma once
#include <algorithm>
#include <cmath>
#include <type_traits>
#include <utility>

#include "engine/motion/Movement.h"
#include "engine/scene/Fields.h"

namespace engine {

/// A rotation in degrees. Its tweens go the short way, unless they are told to make full turns.
struct Turn : Vec3 {
    /// Returns the same rotation, written so that it is at most half a turn away from the other one.
    Turn Near(const Turn& other) const {
        const auto nearer = [](float from, float to) { return from + 360 * std::round((to - from) / 360); };
        return {{nearer(x, other.x), nearer(y, other.y), nearer(z, other.z)}};
    }
};

template <class T, class From, class Set>
class ValueMovement final : public Movement {
public:
    ValueMovement(From from, T to, float seconds, Set set)
        : read_(std::move(from)), to_(std::move(to)), length_(std::max(0.f, Finite(seconds))), set_(std::move(set)) {}

    double Length() const override { return length_; }

private:
    void Begin() override {
        if constexpr (std::is_invocable_v<From>)
            from_ = static_cast<T>(read_());
        else
            from_ = static_cast<T>(read_);
        if (relative) to_ = Combine(from_, to_, [](auto a, auto b) { return a + b; });
        if constexpr (std::is_same_v<T, Turn>)
            if (!fullTurns) from_ = from_.Near(to_);
    }

    void Show(double part, int round) override {
        if (loop == Loop::Onward) part += round;
        if (part == 1) return set_(to_); // free of rounding
        set_(Combine(from_, to_, [part](auto a, auto b) { return static_cast<decltype(a)>(a + (b - a) * part); }));
    }

    /// Number by number.
    template <class Operation>
    static T Combine(T a, T b, Operation operation) {
        if constexpr (std::is_arithmetic_v<T>) {
            return operation(a, b);
        } else {
            std::ranges::transform(Numbers(a), Numbers(b), Numbers(a).begin(), operation);
            return a;
        }
    }

    From read_;
    T from_{}, to_;
    double length_;
    Set set_;
};

template <class From, class To, class Set>
std::unique_ptr<Movement> MakeValueMovement(From from, To to, float seconds, Set set) {
    // Numbers keep all their digits, so that a large count ends exactly.
    using T = std::conditional_t<std::is_arithmetic_v<To>, double, To>;
    return std::make_unique<ValueMovement<T, From, Set>>(std::move(from), static_cast<T>(to), seconds, std::move(set));
}

/// Moves any value: a number, Vec2, Vec3, Vec4 or Color. It starts from `from`, which may also be a function that reads
/// the value when the tween begins. It ends silently with the target.
///
///     TweenValue(*this, 0.f, 90.f, 1, [=, this](float angle) { Turn(angle); });
template <class From, class To, class Set>
Tween TweenValue(Ref<Object> target, From from, To to, float seconds, Set set) {
    auto movement = MakeValueMovement(std::move(from), std::move(to), seconds, std::move(set));
    movement->target = target;
    return Start(std::move(movement));
}

} // namespace engine

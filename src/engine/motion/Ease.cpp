/*
 * Turns a part of the time into a part of the way. Eased settles the ends and the two eases
 * without a shape, then splits the others into shape and direction by their place in the enum; In
 * computes the curve that the directions share.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

// Has to keep the order of the threes in Ease, since Eased casts a number to it.
enum class Shape { Sine, Quad, Cubic, Quart, Quint, Back };

/// The slow beginning; the other two ways are made of it.
float In(Shape shape, float t) {
    constexpr float kOvershoot = 1.70158f;
    switch (shape) {
        case Shape::Sine:
            return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
        case Shape::Quad:
            return t * t;
        case Shape::Cubic:
            return t * t * t;
        case Shape::Quart:
            return t * t * t * t;
        case Shape::Quint:
            return t * t * t * t * t;
        case Shape::Back:
            // Below 0 until t is about 0.63: at 0.5 it gives about -0.088.
            return t * t * ((kOvershoot + 1) * t - kOvershoot);
    }
    return t;
}

} // namespace

float Eased(Ease ease, float time) {
    // Written as a negation so that NaN gives 0 too.
    if (!(time > 0)) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    if (ease == Ease::Hold) return 0;
    // The eases stand in threes: in, out, both.
    const int index = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    // OutCubic has index 7: 7 / 3 is 2, Cubic, and 7 % 3 is 1, out.
    const auto shape = static_cast<Shape>(index / 3);
    if (index % 3 == 0) return In(shape, time);
    if (index % 3 == 1) return 1 - In(shape, 1 - time);
    // Two beginnings at half size, the second turned round: InOutQuad gives 0.125 at 0.25 and
    // 0.875 at 0.75.
    return time < 0.5f ? In(shape, 2 * time) / 2 : 1 - In(shape, 2 - 2 * time) / 2;
}

std::span<const std::pair<std::string_view, Ease>> EnumNames(Ease) {
    static constexpr std::pair<std::string_view, Ease> kNames[] = {
        {"linear", Ease::Linear},         {"hold", Ease::Hold},
        {"inSine", Ease::InSine},         {"outSine", Ease::OutSine},
        {"inOutSine", Ease::InOutSine},   {"inQuad", Ease::InQuad},
        {"outQuad", Ease::OutQuad},       {"inOutQuad", Ease::InOutQuad},
        {"inCubic", Ease::InCubic},       {"outCubic", Ease::OutCubic},
        {"inOutCubic", Ease::InOutCubic}, {"inQuart", Ease::InQuart},
        {"outQuart", Ease::OutQuart},     {"inOutQuart", Ease::InOutQuart},
        {"inQuint", Ease::InQuint},       {"outQuint", Ease::OutQuint},
        {"inOutQuint", Ease::InOutQuint}, {"inBack", Ease::InBack},
        {"outBack", Ease::OutBack},       {"inOutBack", Ease::InOutBack}};
    return kNames;
}

} // namespace engine

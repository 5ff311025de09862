/*
 * Samples Eased at a quarter, half and three quarters of the way and compares eleven curves with a
 * table of rounded values. A second test walks the names of the enum and demands exact ends, also
 * for input outside 0 to 1.
 */
#include <gtest/gtest.h>

#include "engine/base/Math.h"
#include "engine/motion/Ease.h"

namespace engine {
namespace {

TEST(Ease, FollowsItsCurve) {
    struct Case {
        Ease ease;
        float quarter, half, threeQuarters;
    };
    const Case cases[] = {
        {Ease::Linear, 0.25f, 0.5f, 0.75f},         {Ease::Hold, 0, 0, 0},
        {Ease::InSine, 0.0761f, 0.2929f, 0.6173f},  {Ease::OutSine, 0.3827f, 0.7071f, 0.9239f},
        {Ease::InQuad, 0.0625f, 0.25f, 0.5625f},    {Ease::OutQuad, 0.4375f, 0.75f, 0.9375f},
        {Ease::InOutQuad, 0.125f, 0.5f, 0.875f},    {Ease::OutCubic, 0.5781f, 0.875f, 0.9844f},
        {Ease::InQuart, 0.0039f, 0.0625f, 0.3164f}, {Ease::OutQuint, 0.7627f, 0.9688f, 0.9990f},
        {Ease::OutBack, 0.8174f, 1.0877f, 1.0641f},
    };
    for (const auto& [ease, quarter, half, threeQuarters] : cases) {
        // The table is rounded to four decimals, hence the tolerance: InQuart gives 0.25^4 =
        // 0.00390625 against 0.0039.
        EXPECT_NEAR(Eased(ease, 0.25f), quarter, 1e-4) << static_cast<int>(ease);
        EXPECT_NEAR(Eased(ease, 0.5f), half, 1e-4) << static_cast<int>(ease);
        EXPECT_NEAR(Eased(ease, 0.75f), threeQuarters, 1e-4) << static_cast<int>(ease);
    }
}

TEST(Ease, BeginsAndEndsExactly) {
    for (const auto& [name, ease] : EnumNames(Ease{})) {
        EXPECT_EQ(Eased(ease, 0), 0) << name;
        EXPECT_EQ(Eased(ease, -1), 0) << name;
        // Hold is still 0 at 0.75, so its whole jump happens on reaching 1.
        EXPECT_EQ(Eased(ease, 1), 1) << name;
        EXPECT_EQ(Eased(ease, 2), 1) << name;
    }
}

} // namespace
} // namespace engine

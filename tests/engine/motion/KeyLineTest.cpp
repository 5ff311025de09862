/*
 * Samples a KeyLine densely to check that its slope changes gradually and its values stay between
 * those of the keys, then looks at the slope on both sides of the seam of a closed line.
 */
#include <gtest/gtest.h>

#include "engine/motion/KeyLine.h"

namespace engine {
namespace {

TEST(KeyLine, IsSmoothAndNeverOvershoots) {
    const KeyLine<float> line({{0, 0}, {1, 10}, {2, 30}, {3, 30}, {4, 0}}, 4);
    float before = line.At(0), step = 0;
    for (int i = 1; i <= 400; ++i) {
        const float now = line.At(static_cast<float>(i) / 100);
        // As step begins at 0, the line must also set out from rest.
        EXPECT_LE(std::abs(now - before - step), 0.02f) << "a jolt at " << i;
        step = now - before;
        before = now;
        EXPECT_TRUE(now >= -1e-4f && now <= 30.0001f);
    }
    EXPECT_FLOAT_EQ(line.At(1), 10);
    EXPECT_FLOAT_EQ(line.At(-1), 0);
    EXPECT_FLOAT_EQ(line.At(9), 0);
}

TEST(KeyLine, GoesRoundWithoutAStop) {
    const KeyLine<float> round({{0, 0}, {1, 10}, {3, -10}, {4, 0}}, 4);
    EXPECT_GT(round.At(0.01f) - round.At(0), 0.05f) << "it passes the seam at full speed";
    EXPECT_GT(round.At(4) - round.At(3.99f), 0.05f);
}

} // namespace
} // namespace engine

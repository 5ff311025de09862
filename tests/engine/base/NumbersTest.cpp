/*
 * Checks the conversions from floating point to whole numbers, the parsing of numbers and the
 * random generator. Conversions bring what doesn't fit to the nearest end of the target type,
 * whereas parsing refuses it with an empty result.
 */
#include <gtest/gtest.h>

#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

namespace engine {
namespace {

TEST(NumbersTest, EachRoundingGoesItsWay) {
    const struct {
        double value;
        int up, cut;
    } cases[]{
        {1.2, 2, 1}, {-1.2, -1, -1}, {NAN, 0, 0}, {3e9, INT_MAX, INT_MAX}, {-INFINITY, INT_MIN, INT_MIN},
    };
    // For -1.2 both give -1, one by rounding up and the other by dropping the fraction; 1.2 tells
    // them apart with 2 and 1.
    for (const auto& [value, up, cut] : cases) {
        EXPECT_EQ(RoundUp(value), up) << value;
        EXPECT_EQ(Cut(value), cut) << value;
        EXPECT_EQ(RoundUp(static_cast<float>(value)), up) << value;
    }
    // The largest int is no float: the next one must not overflow.
    EXPECT_EQ(Cut(2147483648.f), INT_MAX);
    EXPECT_EQ(Cut<std::int64_t>(1e30f), INT64_MAX);
    EXPECT_EQ(Cut<std::uint8_t>(-3.0), 0);
}

TEST(NumbersTest, SinglePrecisionIsKeptThroughAProduct) {
    // Being volatile, the factor can't be folded at compile time. In floats 1.2f * 100 lands just
    // above 120 and that times 7 just above 840, hence 841.
    volatile float multiplier = 1.2f; // the exact product is 840, that of floats a little more
    EXPECT_EQ(RoundUp(multiplier * 100.f * 7.f), 841);
}

TEST(NumbersTest, TextsThatAreNoNumberGiveNone) {
    EXPECT_EQ(ParseNumber<int>(" +12 "), 12);
    EXPECT_EQ(ParseNumber<int>("-7"), -7);
    EXPECT_EQ(ParseNumber<std::uint32_t>("352441C2", 16), 0x352441C2u);
    for (const char* text : {"", " ", "x", "1x", "1.5", "+-1", "2147483648", "1 2"})
        EXPECT_FALSE(ParseNumber<int>(text)) << text;
    EXPECT_EQ(ParseNumber<float>("-1.5e2"), -150.f);
    EXPECT_EQ(ParseNumber<double>("1,234.5"), 1234.5);
    for (const char* text : {"", "1.5x", "nan", "inf", "1e999"}) EXPECT_FALSE(ParseNumber<float>(text)) << text;
}

TEST(NumbersTest, ChanceStaysInItsBoundsAndRepeatsWithItsSeed) {
    Random random(7), same(7);
    bool low = false, high = false;
    for (int i = 0; i < 1000; ++i) {
        const int value = random.Int(-1, 3);
        ASSERT_TRUE(value >= -1 && value < 3);
        low |= value == -1, high |= value == 2;
        ASSERT_EQ(same.Int(-1, 3), value);
        const float part = random.Float();
        ASSERT_TRUE(part >= 0 && part < 1);
        // Both generators must make the same draws, or the next Int of the two would differ.
        same.Float();
    }
    EXPECT_TRUE(low && high);
    EXPECT_EQ(random.Int(5, 5), 5);
    // An empty or reversed range gives its lower bound.
    EXPECT_EQ(random.Int(5, 1), 5);
    // The width of this range, 4294967295, doesn't fit in an int.
    EXPECT_LT(random.Int(INT_MIN, INT_MAX), INT_MAX);
}

} // namespace
} // namespace engine

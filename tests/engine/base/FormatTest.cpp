/*
 * Checks how values are put into patterns, first one value per style, then patterns that are odd
 * or broken. A placeholder names a value by its position and may add a style after a colon; what
 * cannot be read as a placeholder stays in the text as it is.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"

namespace engine {
namespace {

TEST(FormatTest, NumbersInEveryStyle) {
    // Halves round away from zero, so 7.5 gives 08, and a negative that rounds to zero loses its
    // sign. D counts digits without the sign: -5 gives -05. A # drops a digit that is not needed,
    // and the percent sign is plain text that multiplies nothing. An unknown style falls back to
    // the plain form.
    const struct {
        std::string_view pattern;
        FormatValue value;
        std::string_view text;
    } cases[]{
        {"{0}", 6.f, "6"},
        {"{0}", 0.99f, "0.99"},
        {"{0}", -0.f, "0"},
        {"{0}", 16777216.f, "16777216"},
        {"{0}", 1.2, "1.2"},
        {"{0}", INT64_MIN, "-9223372036854775808"},
        {"{0}", UINT64_MAX, "18446744073709551615"},
        {"{0:D2}", 5, "05"},
        {"{0:D2}", -5, "-05"},
        {"{0:D2}", 123, "123"},
        {"{0:00}", 7, "07"},
        {"{0:00}", 7.5f, "08"},
        {"{0:x8}", 0x352441C2u, "352441c2"},
        {"{0:X8}", 0xABCu, "00000ABC"},
        {"{0:X2}", static_cast<unsigned char>(9), "09"},
        {"{0:X}", -1, "FFFFFFFF"},
        {"{0:F1}", 12.5, "12.5"},
        {"{0:F0}", 0.5f, "1"},
        {"{0:F2}", 1.005, "1.01"}, // as it reads, whatever the bits behind it say
        {"{0:F1}", 9.99f, "10.0"},
        {"{0:F2}", 0.004f, "0.00"},
        {"{0:F2}", -0.004f, "0.00"},
        {"{0:F2}", 0.006f, "0.01"},
        {"{0:0.##}", 6.f, "6"},
        {"{0:0.##}", 2.5f, "2.5"},
        {"{0:0.##}", 0.129f, "0.13"},
        {"{0:0.00}", 3, "3.00"},
        {"{0:#.##}", 0.25f, ".25"},
        {"{0:#,##0}", 1234567, "1,234,567"},
        {"{0:#,##0}", 999.5, "1,000"},
        {"{0:#,##0}", 0, "0"},
        {"{0:#,##0.0 %}", -1234.56, "-1,234.6 %"},
        {"{0:N1}", 98765.43, "98,765.4"},
        {"{0:0.0}", 1e-300, "0.0"},
        {"{0:?}", 1.25f, "1.25"},
        {"{0:F1}", "text", "text"},
        {"{0}", true, "True"},
        {"{0}", 'x', "x"},
    };
    for (const auto& [pattern, value, text] : cases) EXPECT_EQ(FormatWith(pattern, {&value, 1}), text) << pattern;
}

TEST(FormatTest, NothingInThePatternThrows) {
    EXPECT_EQ(Format("{1}-{0}-{1}", "a", 2), "2-a-2");
    // A placeholder without a value stays visible.
    EXPECT_EQ(Format("{0} of {1}", 3), "3 of {1}");
    EXPECT_EQ(Format("plain", 3, "spare"), "plain");
    EXPECT_EQ(Format("{{0}} {0", 3), "{0} {0");
    EXPECT_EQ(Format("{} {x} } {-1} {0x} {", 3), "{} {x} } {-1} {0x} {");
    // The index is too large for an integer and must not wrap around to a valid one.
    EXPECT_EQ(Format("{99999999999999999999}", 3), "{99999999999999999999}");
    // The width is capped at 99, so a pattern cannot ask for endless zeros.
    EXPECT_EQ(Format("{0:D999999999}", 3).size(), 99u);
    EXPECT_EQ(Format("水{0}火", "土"), "水土火");
    EXPECT_EQ(Format("{0:F1} {0:0}", std::nan("")), "nan nan");
    EXPECT_EQ(ToText(5, "D2"), "05");
}

} // namespace
} // namespace engine

#include <gtest/gtest.h>

#include "engine/base/Text.h"

namespace engine {
namespace {

TEST(TextTest, CodePointsSurviveBothWays) {
    const std::u32string all = U"a\u00e9\u6c34\U0001F30A\U0010FFFF";
    const std::string bytes = "a\xC3\xA9\xE6\xB0\xB4\xF0\x9F\x8C\x8A\xF4\x8F\xBF\xBF";
    EXPECT_EQ(utf8::Encode(all), bytes);
    EXPECT_EQ(utf8::Decode(bytes), all);
    EXPECT_EQ(utf8::Encode(std::u32string{0xD800, 0x110000}), "\xEF\xBF\xBD\xEF\xBF\xBD");
}

TEST(TextTest, EachBrokenPieceCountsOnce) {
    const std::pair<std::string, int> cases[]{
        {"\x80", 1},             // a byte that only continues
        {"\xE6\xB0", 1},         // cut at the end
        {"\xE6\xB0x", 2},        // cut by a letter, which stays
        {"\xC0\xAF", 2},         // a slash in disguise
        {"\xE0\x80\xAF", 3},     // a longer one
        {"\xED\xA0\x80", 3},     // half of a pair
        {"\xF4\x90\x80\x80", 4}, // past the last code point
        {"\xFF\xFE", 2},
    };
    for (const auto& [bytes, count] : cases) {
        EXPECT_EQ(utf8::Count(bytes), count) << testing::PrintToString(bytes);
        EXPECT_EQ(utf8::Decode(bytes).front(), utf8::kReplacement);
    }
}

TEST(TextTest, CutsNeverSplitACharacter) {
    const std::string text = "水a火b";
    EXPECT_EQ(utf8::First(text, 3), "水a火");
    EXPECT_EQ(utf8::First(text, 9), text);
    EXPECT_EQ(utf8::First(text, -1), "");
    EXPECT_EQ(utf8::Part(text, 1, 2), "a火");
    EXPECT_EQ(utf8::Part(text, 2, INT_MAX), "火b");
    EXPECT_EQ(utf8::Part(text, -1, 2), "水");
    EXPECT_EQ(utf8::Part(text, 5, 1), "");
}

TEST(TextTest, TrimsAndComparesPlainLetters) {
    EXPECT_EQ(Trimmed(" \r\n 0 x\t"), "0 x");
    EXPECT_EQ(Trimmed(" \n"), "");
    EXPECT_TRUE(EqualIgnoringCase("FileList.DA", "filelist.da"));
    EXPECT_FALSE(EqualIgnoringCase("a", "ab"));
    EXPECT_FALSE(EqualIgnoringCase("@", "`"));
}

} // namespace
} // namespace engine

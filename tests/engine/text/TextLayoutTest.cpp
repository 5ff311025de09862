/*
 * Checks how text is broken into lines and measured, without drawing anything. Lines lays a text
 * out and cuts its source into the pieces that fell on each line, while Width asks Measure for the
 * room it takes without a limit. Both use kStyle unless told otherwise, so a Chinese character
 * counts 10 and many of the expected widths can be added up by hand. The tables pair a text with
 * its lines or with a plain text of the same width.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

/// Chinese characters are as wide as the size, so widths can be written down. A Latin one is measured.
constexpr TextStyle kStyle{.size = 10, .lineHeight = 12};

// A limit of 0 means none, so the text is broken at line feeds alone and the widest line counts.
float Width(std::string_view text, TextStyle style = kStyle) { return Measure(style, 0, text).width; }

/// The source of each line, with "|" between.
std::string Lines(std::string_view text, float width, TextStyle style = kStyle) {
    TextLayout layout;
    layout.Set(style, width, text);
    std::string lines;
    for (size_t i = 0; i < layout.Lines().size(); ++i) {
        if (i) lines += '|';
        // Cutting by the number of characters works because each code point of the source has one,
        // those of tags included; EveryCodePointHasItsCharacter checks that.
        lines += utf8::Part(text, layout.Lines()[i].first, static_cast<int>(layout.Line(i).size()));
    }
    return lines;
}

TEST(TextLayoutTest, WrapsWhereTheScriptAllows) {
    struct Case {
        std::string_view text;
        float width;
        std::string_view lines;
    };
    const float word = Width("word");
    // Spaces at the end of a line may hang over, so "word word" in the width of one word gives
    // "word |word". A word is split when it is too wide for a line of its own, and a line takes at
    // least one character, even in a width of 5. In a width of 30 "一二三，四" has room for three
    // characters, but the comma can't begin a line, so 三 goes down with it.
    for (const auto& [text, width, lines] : std::vector<Case>{
             {"", 50, ""},
             {"word word", 0, "word word"},
             {"word word", word, "word |word"},
             {"word   word", word, "word   |word"},
             {"a word", word, "a |word"},
             {"wordword", word, "word|word"},
             {"a wordword", word, "a |word|word"},
             {"word\nword\n", 500, "word\n|word\n|"},
             {"word \nword", word, "word \n|word"},
             {"<b></b>word <b></b>", word, "<b></b>word <b></b>"},
             {"word <i></i>word", word, "word |<i></i>word"},
             {"\n\n", 50, "\n|\n|"},
             {"一二三四五", 30, "一二三|四五"},
             {"一二 三四", 25, "一二 |三四"},
             {"一二word三", 20 + word, "一二word|三"},
             {"一二word三", 15 + word, "一二|word三"},
             // Closing marks stay with what they close, opening ones with what they open.
             {"一二三，四", 30, "一二|三，四"},
             {"一二（三）", 30, "一二|（三）"},
             {"一", 5, "一"},
             {"一二", 5, "一|二"},
             // Tags take no room and begin the line of what they change.
             {"一二<b>三</b>四", 20, "一二|<b>三</b>四"},
             {"word <color=#ff0000>word</color>", word, "word |<color=#ff0000>word</color>"},
             {"一<quad size=20>二", 30, "一<quad size=20>|二"},
         })
        EXPECT_EQ(Lines(text, width), lines) << text << " in " << width;
    EXPECT_EQ(Lines("一二三", 10, {.size = 10, .wrap = false}), "一二三");
}

// Taking a parent's width off and adding it again loses low bits: near 1e5 a float has steps of
// 1/128, so the width can come back some thousandths too small. The layout has to bear that and
// not wrap the last word.
TEST(TextLayoutTest, AWidthThatWasMeasuredIsEnough) {
    for (float size = 11; size < 60; size += 1.7f) {
        const TextStyle style{.size = size};
        const std::string_view text = "The quick brown fox, 敏捷的棕色狐狸 jumps.";
        const float width = Measure(style, 0, text).width;
        for (const float parent : {333.3f, 2342.f, 1e5f})
            EXPECT_EQ(Measure(style, width - parent + parent, text).lines, 1) << size;
    }
}

TEST(TextLayoutTest, SizesAreSumsOfAdvancesAndLineHeights) {
    EXPECT_EQ(Width("一二三"), 30);
    EXPECT_EQ(Width("一\n一二三\n一二"), 30);
    EXPECT_FLOAT_EQ(Width("Wa l"), Width("W") + Width("a") + Width(" ") + Width("l"));
    EXPECT_EQ(Measure(kStyle, 30, "一二三四五 ").width, 30);
    const TextStyle style{.size = 24, .lineHeight = 29};
    for (const int lines : {1, 2, 7, 1000}) {
        // One line feed less than lines: for 1 the text is empty and still has a line with its
        // height.
        const auto size = Measure(style, 0, std::string(lines - 1, '\n'));
        EXPECT_EQ(size.lines, lines);
        EXPECT_EQ(size.height, static_cast<float>(lines) * 29);
    }
    // A larger piece doesn't move the lines apart.
    EXPECT_EQ(Measure(style, 0, "a<size=90>b</size>").height, 29);
    EXPECT_GT(Width("word", {.size = 10, .bold = true}), Width("word"));
}

TEST(TextLayoutTest, TagsChangeLooksAndTakeNoRoom) {
    struct Case {
        std::string_view text;
        std::string_view sameWidthAs;
    };
    // With a size of 10 the sums are counted in characters. The nested sizes give 20 + 30 + 20 +
    // 10 = 80, as wide as eight, since a closing tag returns to the size before it. A quad is its
    // size times its width: 20 * 1.5 = 30. Closing tags that close nothing take no room.
    for (const auto& [text, same] : std::vector<Case>{
             {"<color=#ff0000>一</color>", "一"},
             {"<COLOR=#ff000080>一</Color>", "一"},
             {"<color=#>一</color>", "一"},
             {"<material=2>一</material>", "一"},
             {"<i>一</i>", "一"},
             {"<size=20>一</size>二", "一二三"},
             {"<Size=20>一<size=30>二</size>三</SIZE>四", "一二三四五六七八"},
             {"一</size></b></color>二", "一二"},
             {"<quad path=a;b align=1 size=40>一", "一二三四五"},
             {"<quad path=a;b align=1 size=20 width=1.5>", "一二三"},
         })
        EXPECT_FLOAT_EQ(Width(text), Width(same)) << text;
    // What is no tag stays text.
    for (const std::string_view text : {"<u>一</u>", "<一", "a < b > c", "<b", "<size 20>", "<bold>", "</quad>", "<>"})
        EXPECT_EQ(Width(text), Width(text, {.size = 10, .tags = false})) << text;
    EXPECT_GT(Width("<b>word</b>"), Width("word"));
}

TEST(TextLayoutTest, EveryCodePointHasItsCharacter) {
    const std::string_view text = "<b>一</b> <quad path=图;b size=40>\xff\r\n<color=#00ff0080>𠮷";
    TextLayout layout;
    layout.Set(kStyle, 0, text);
    EXPECT_EQ(layout.Characters().size(), static_cast<size_t>(utf8::Count(text)));
    const auto& last = layout.Characters().back();
    EXPECT_EQ(last.code, U'𠮷');
    EXPECT_EQ(last.x, 0);
    EXPECT_EQ(layout.RunOf(last).color, (Color{0, 1, 0, 128 / 255.f}));
    // The tag's opening bracket, at index 9, stands for the whole quad and has its advance.
    const auto& quad = layout.Characters()[utf8::Count("<b>一</b> ")];
    EXPECT_EQ(quad.kind, TextCharacter::Kind::Quad);
    EXPECT_EQ(quad.advance, 40);
}

// A NaN would fail here too, as it is not less than or equal to anything.
TEST(TextLayoutTest, MischievousSizesStaySmall) {
    for (const std::string_view text :
         {"<size=1e30>一</size>", "<size=-5>一</size>", "<size=nan>一</size>", "<quad size=1e9 width=1e9>"})
        EXPECT_LE(Width(text), 1000) << text;
    EXPECT_EQ(Measure({.size = NAN}, 100, "word").width, 0);
}

} // namespace
} // namespace engine

/*
 * Checks, for the normal and the bold font, that sample characters of several scripts don't come
 * out as the shape of a missing one.
 */
#include <gtest/gtest.h>
#include <string_view>

#include "engine/text/Font.h"

namespace engine {
namespace {

TEST(FontTest, LatinChineseAndSymbolsAllHaveTheirShapes) {
    for (const bool bold : {false, true}) {
        const Font& font = Font::Get(bold);
        const auto missing = font.Draw(0x378, 32, 0).coverage; // will never be a character
        for (const char32_t character : std::u32string_view(U"Añ9中国，。…★①♥→✔♪"))
            EXPECT_NE(font.Draw(character, 32, 0).coverage, missing) << std::uint32_t{character};
        // Advances are in parts of the font size, so 1 is a full square.
        EXPECT_EQ(font.Advance(U'中'), 1);
        EXPECT_LT(font.Advance(U'’'), 0.5f); // as in "don’t"
    }
}

} // namespace
} // namespace engine

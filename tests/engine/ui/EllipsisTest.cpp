/*
 * Checks where Shortened cuts a text and puts the dots, with the room taken from Measure so that
 * no font widths are written down here.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/ui/Ellipsis.h"

namespace engine {
namespace {

TEST(Ellipsis, TakesThePlaceOfWhatHasNoRoom) {
    const Engine engine({.draw = false});
    const TextStyle line{.wrap = false}, lines{.lineHeight = 40};
    const auto widthOf = [&](std::string_view text) { return Measure(line, TextLayout::kEndless, text).width; };

    EXPECT_EQ(Shortened(line, {widthOf("Lämplighter"), 10}, "Lämplighter"), "Lämplighter");
    EXPECT_EQ(Shortened(line, {widthOf("Lämp...") + 1, 40}, "Lämplighter"), "Lämp...");
    EXPECT_EQ(Shortened(line, {1, 40}, "Lämplighter"), "...");
    // Two lines of 40 fit into 80, so the third word gives way to the dots.
    EXPECT_EQ(Shortened(lines, {widthOf("tide...") + 1, 80}, "tide tide tide"), "tide tide...");
    EXPECT_EQ(Shortened(lines, {500, 40}, "one\ntwo"), "one...");
}

} // namespace
} // namespace engine

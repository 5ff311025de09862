/*
 * Packs many plain pictures into shared pages and compares them row by row with what the pages
 * hold at the places given for them.
 */
#include "engine/base/Random.h"
#include "pack/Atlas.h"

namespace pack {
namespace {

TEST(Atlas, HoldsEveryPictureWholeAndApart) {
    // A fixed seed keeps the test repeatable. The pictures of random size differ in red, so that
    // an overlap or a swap shows up.
    engine::Random random(7);
    std::vector<engine::Pixels> pictures(5, engine::Pixels(Atlas::kLargest, Atlas::kLargest, engine::kWhite));
    for (int i = 0; i < 120; ++i)
        pictures.emplace_back(random.Int(1, 200), random.Int(1, 200), engine::Color{float(i) / 255, 0, 1, 1});

    const auto atlas = Atlas::Of(pictures);
    ASSERT_EQ(atlas.places.size(), pictures.size());
    EXPECT_GT(atlas.pages.size(), 1u);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const auto& [pageIndex, x, y] = atlas.places[i];
        const auto &page = atlas.pages[pageIndex], &picture = pictures[i];
        const auto row = [](const engine::Pixels& pixels, int left, int top) {
            // A pixel takes four bytes: column 2 of row 3 in a picture 10 wide starts at (3 * 10 +
            // 2) * 4 = 128.
            return pixels.rgba.begin() + (std::ptrdiff_t{top} * pixels.width + left) * 4;
        };
        for (int line = 0; line < picture.height; ++line)
            ASSERT_TRUE(std::equal(row(picture, 0, line), row(picture, 0, line + 1), row(page, x, y + line))) << i;
    }
    EXPECT_TRUE(Atlas::Of({}).pages.empty());
}

} // namespace
} // namespace pack

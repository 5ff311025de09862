/*
 * Draws images and compares the colors seen at chosen places, counted in units from the middle
 * with y upwards. Paint makes small textures whose pixels can be told apart, AddImage puts a
 * sprite into the middle of the page, and ExpectSeen checks a list of places against their colors.
 * Where the place of an edge matters, samples lie close to it on both sides.
 */
#include "engine/draw/PictureTest.h"
#include "engine/ui/RawImage.h"

namespace engine {
namespace {

/// A texture of so many pixels, given row by row from the top.
std::shared_ptr<const Texture> Paint(int width, const std::vector<Color>& colors) {
    // The height follows from the number of colors, which has to be a multiple of the width: four
    // colors at width 2 make two rows, and i = 3 lands at (1, 1).
    Pixels pixels(width, static_cast<int>(colors.size()) / width);
    for (int i = 0; i < static_cast<int>(colors.size()); ++i)
        pixels.Set(i % width, i / width, colors[static_cast<size_t>(i)]);
    return std::make_shared<Texture>(std::move(pixels));
}

class ImageTest : public PictureTest {
protected:
    Ref<Image> AddImage(const std::shared_ptr<const Sprite>& sprite, Vec2 size) {
        const auto image = PictureTest::AddImage(page, {}, size);
        image->SetSprite(sprite);
        return image;
    }
};

TEST_F(ImageTest, StandsUprightUnlessItIsTurned) {
    const auto image = AddImage(std::make_shared<Sprite>(Paint(2, {kRed, kGreen, kBlue, kWhite})), {400, 400});
    ExpectSeen({{{-190, 190}, kRed}, {{190, 190}, kGreen}, {{-190, -190}, kBlue}, {{190, -190}, kWhite}});
    image->Owner().SetLocalRotation({0, 180, 0});
    ExpectSeen({{{-190, 190}, kGreen}, {{190, 190}, kRed}, {{-190, -190}, kWhite}, {{190, -190}, kBlue}});
    // Green moves from the top right to the top left, and red from there to the bottom left.
    image->Owner().SetLocalRotation({0, 0, 90}); // against the clock
    ExpectSeen({{{-190, 190}, kGreen}, {{190, 190}, kWhite}, {{-190, -190}, kRed}, {{190, -190}, kBlue}});
    image->Owner().SetLocalRotation({});
    image->Owner().SetLocalScale({1, -1, 1});
    ExpectSeen({{{-190, 190}, kBlue}, {{190, -190}, kGreen}});
}

TEST_F(ImageTest, TheBorderOfASlicedOneKeepsItsSize) {
    // Red corners, green edges, a blue middle, each 10 pixels wide.
    Pixels pixels(30, 30, kBlue);
    for (int y = 0; y < 30; ++y)
        for (int x = 0; x < 30; ++x) {
            // Counts the directions in which a pixel lies at the rim: (5, 5) gives 2, a corner,
            // (15, 5) gives 1, an edge, and (15, 15) gives 0.
            const int edges = (x < 10 || x >= 20) + (y < 10 || y >= 20);
            if (edges > 0) pixels.Set(x, y, edges == 2 ? kRed : kGreen);
        }
    const auto texture = std::make_shared<Texture>(std::move(pixels));
    const auto image = AddImage(
        std::make_shared<Sprite>(texture, Rect{{0, 0}, {30, 30}}, Vec2{0.5f, 0.5f}, Vec4{10, 10, 10, 10}), {400, 200});
    image->SetKind(Image::Kind::Sliced);
    // Plain stretching would make the corners 400 / 30 * 10 = 133 units wide, so green at 50 units
    // from the left shows that they stayed small.
    ExpectSeen({{{-195, 95}, kRed},
                {{195, -95}, kRed},
                {{-150, 95}, kGreen},
                {{195, 50}, kGreen},
                {{-150, 50}, kBlue},
                {{150, -50}, kBlue}});
    image->Owner().SetSizeDelta({10, 200}); // too narrow: the border shrinks to half its width
    ExpectSeen({{{-3, 97}, kRed}, {{3, 97}, kRed}, {{-3, 0}, kGreen}, {{-7, 0}, kBlack}});
}

TEST_F(ImageTest, AFilledOneShowsAPart) {
    const auto image = AddImage(Sprite::White(), {400, 400});
    image->SetKind(Image::Kind::Filled);
    struct Case {
        Image::Way way;
        float fill;
        bool backwards;
        std::vector<Vec2> seen, hidden;
    };
    using enum Image::Way;
    // A quarter of 400 units ends at -100, between the samples at -110 and -90. Radial filling
    // starts at the top and runs with the clock: 0.8 is 288 degrees, which takes in {-190, 10} at
    // about 273 but not {-100, 190} at about 332. NAN counts as empty and 7 as full.
    const std::vector<Case> cases{
        {Horizontal, 0.25f, false, {{-190, 0}, {-110, 0}}, {{-90, 0}, {190, 0}}},
        {Horizontal, 0.25f, true, {{190, 0}, {110, 0}}, {{90, 0}, {-190, 0}}},
        {Vertical, 0.5f, false, {{0, -190}, {0, -10}}, {{0, 10}}},
        {Vertical, 0.5f, true, {{0, 190}, {0, 10}}, {{0, -10}}},
        {Radial, 0.25f, false, {{10, 190}, {190, 190}, {190, 10}}, {{-10, 190}, {190, -10}, {-10, -10}}},
        {Radial, 0.25f, true, {{-10, 190}, {-190, 10}}, {{10, 190}, {-190, -10}}},
        {Radial, 0.8f, false, {{190, -190}, {-190, -190}, {-190, 10}}, {{-100, 190}, {-10, 190}}},
        {Radial, NAN, false, {}, {{0, 0}, {10, 10}}},
        {Radial, 7, false, {{-10, 10}, {190, 190}}, {}},
    };
    for (const auto& [way, fill, backwards, seen, hidden] : cases) {
        SCOPED_TRACE(fmt::format("way {}, fill {}, backwards {}", static_cast<int>(way), fill, backwards));
        image->SetFillWay(way);
        image->SetFill(fill);
        image->SetFillsBackwards(backwards);
        std::vector<Seen> places;
        for (const Vec2 place : seen) places.push_back({place, kWhite});
        for (const Vec2 place : hidden) places.push_back({place, kBlack});
        ExpectSeen(places);
    }
}

TEST_F(ImageTest, ColorsMultiplyAndFade) {
    PictureTest::AddImage(page, {}, {1000, 200}, kBlue);
    const auto image = AddImage(std::make_shared<Sprite>(Paint(1, {{1, 0.5f, 0, 1}})), {800, 100});
    // At half alpha, half of {1, 0.5, 0} and half of the blue behind it make {0.5, 0.25, 0.5}.
    const std::vector<std::pair<Color, Color>> cases{
        {{0.5f, 1, 1, 1}, {0.5f, 0.5f, 0, 1}},
        {{1, 1, 1, 0.5f}, {0.5f, 0.25f, 0.5f, 1}},
        {{0.5f, 2, -1, 255}, {0.5f, 0.5f, 0, 1}}, // counts as 0..1, reads back as written
        {{1, 1, 1, 0}, kBlue},
    };
    for (const auto& [color, seen] : cases) {
        image->SetColor(color);
        EXPECT_EQ(image->GetColor(), color);
        ExpectSeen({{{}, seen}});
    }
    image->SetSprite(nullptr);
    // The last case left the color invisible; with white it can only be the missing sprite that
    // keeps the blue in sight.
    image->SetColor(kWhite);
    ExpectSeen({{{}, kBlue}});
}

TEST_F(ImageTest, ARawOneRepeatsItsTexture) {
    const auto raw = AddNode(page, {}, {400, 400})->Add<RawImage>();
    raw->SetTexture(Paint(2, {kRed, kGreen, kBlue, kWhite}));
    // Two copies across 400 units make each pixel of the texture 100 wide, with centers at -150,
    // -50, 50 and 150.
    raw->SetUV({{0, 0}, {2, 1}});
    ExpectSeen(
        {{{-150, 190}, kRed}, {{-50, 190}, kGreen}, {{50, 190}, kRed}, {{150, 190}, kGreen}, {{150, -190}, kWhite}});
}

} // namespace
} // namespace engine

/*
 * Checks what materials do to the colours and the placement of pictures, by drawing them and
 * comparing points of the result. The tests cover the combination of modes, additive drawing,
 * sharing and copying of materials, the colours that stand for something locked, and shifted or
 * repeated sprites.
 */
#include "engine/draw/PictureTest.h"

namespace engine {
namespace {

class MaterialTest : public PictureTest {
protected:
    static std::shared_ptr<Material> Make(const Material::Values& values) {
        auto material = std::make_shared<Material>();
        material->Set(values);
        return material;
    }
};

TEST_F(MaterialTest, ModesGoTogether) {
    struct Case {
        const char* name;
        Material::Values values;
        Color tint, seen;
    };
    // Colours multiply, and the over colour is added afterwards: 0.25 + 0.5 gives 0.75. Grey
    // weighs the channels by about 0.3, 0.59 and 0.11, so pure red becomes 0.3, and 0.15 at half
    // alpha on black. At half alpha the over colour counts half as well.
    const std::vector<Case> cases{
        {"grey", {.grey = true}, {1, 1, 0.5f, 1}, {0.943f, 0.943f, 0.943f, 1}},
        {"grey keeps the alpha", {.grey = true}, {1, 0, 0, 0.5f}, {0.15f, 0.15f, 0.15f, 1}},
        {"color", {.color = {0.5f, 1, 1, 1}}, kWhite, {0.5f, 1, 1, 1}},
        {"both colors", {.color = {0.5f, 1, 1, 1}, .tint = {0.5f, 1, 0, 1}}, kWhite, {0.25f, 1, 0, 1}},
        {"over", {.over = {0.5f, 0.25f, 0, 1}}, {0.25f, 0, 0.25f, 1}, {0.75f, 0.25f, 0.25f, 1}},
        {"over fades with the picture", {.over = {1, 1, 0, 1}}, {0, 0, 0, 0.5f}, {0.5f, 0.5f, 0, 1}},
        {"over on grey", {.grey = true, .over = {0, 0, 0.5f, 1}}, {1, 0, 0, 1}, {0.3f, 0.3f, 0.8f, 1}},
    };
    const auto image = AddImage(page, {}, {100, 100});
    for (const auto& [name, values, tint, seen] : cases) {
        SCOPED_TRACE(name);
        image->SetMaterial(Make(values));
        image->SetColor(tint);
        ExpectSeen({{{}, seen}});
    }
}

TEST_F(MaterialTest, AnAdditiveOneBrightens) {
    AddImage(page, {}, {200, 200}, {0.25f, 0.25f, 0, 1});
    // The red is weighted by its alpha, 0.5 * 0.5 = 0.25, and added to the 0.25 beneath; the green
    // below stays as it was.
    AddImage(page, {}, {100, 100}, {0.5f, 0, 0, 0.5f})->SetMaterial(Make({.additive = true}));
    ExpectSeen({{{}, {0.5f, 0.25f, 0, 1}}});
}

TEST_F(MaterialTest, WhatIsSetForOneShowsOnNoOther) {
    const auto shared = Make({.color = kRed});
    const auto left = AddImage(page, {-200, 0}, {100, 100}), right = AddImage(page, {200, 0}, {100, 100});
    left->SetMaterial(shared);
    right->SetMaterial(shared);
    ExpectSeen({{{-200, 0}, kRed}, {{200, 0}, kRed}});

    // Gives the left image a material of its own before the change, so the right one keeps the
    // shared red. Red plus blue shows as magenta.
    left->OwnMaterial().SetColor("_OverColor", kBlue);
    const auto copy = Clone(left->Owner())->Get<Image>();
    copy->Owner().SetParent(page, Node::Keep::Local);
    copy->Owner().SetAnchoredPosition({0, 0});
    ExpectSeen({{{-200, 0}, {1, 0, 1, 1}}, {{0, 0}, {1, 0, 1, 1}}, {{200, 0}, kRed}});

    // The clone must stay magenta: it took over the values but doesn't share the left image's
    // material.
    left->OwnMaterial().SetColor("_OverColor", kClear); // with the canvas unchanged
    ExpectSeen({{{-200, 0}, kRed}, {{0, 0}, {1, 0, 1, 1}}, {{200, 0}, kRed}});
}

TEST_F(MaterialTest, TheColorsOfWhatIsLockedMeanGreyAndDark) {
    const auto image = AddImage(page, {}, {100, 100});
    // In the colours spelled out here green is at least 1 and blue is 0, while red varies; a white
    // picture then shows as 0.6 grey.
    for (const Color color : {kDimmed, Color{1, 1, 0, 1}, Color{0, 1, 0, 1}, Color{-1, 3, 0, 1}}) {
        image->SetColor(color);
        ExpectSeen({{{}, {0.6f, 0.6f, 0.6f, 1}}});
    }
    // Near misses, with blue present or green at 0.9, are drawn as ordinary colours.
    for (const Color color : {Color{1, 0, 1, 1}, Color{0, 0.9f, 0, 1}}) {
        image->SetColor(color);
        ExpectSeen({{{}, color}});
    }
}

TEST_F(MaterialTest, AShiftedPictureRepeatsItselfAndNotItsNeighbours) {
    // An atlas: the sprite is its left half, red above green; the right half is blue.
    Pixels pixels(16, 8, kBlue);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) pixels.Set(x, y, y < 4 ? kRed : kGreen);
    const auto atlas = std::make_shared<Texture>(std::move(pixels));
    const auto image = AddImage(page, {}, {160, 160});
    // The 8 pixels of the sprite cover 160 units, so each is 20 units wide.
    image->SetSprite(std::make_shared<Sprite>(atlas, Rect{{0, 0}, {8, 8}}, Vec2{0.5f, 0.5f}, Vec4{}));
    ExpectSeen({{{0, 60}, kRed}, {{0, -60}, kGreen}});
    image->SetMaterial(Make({.offset = {0.25f, 0.5f}}));
    // Half a height swaps red and green. At x = 70 the quarter shift leads past the sprite's right
    // edge, where blue would show if it didn't wrap within its own rectangle.
    ExpectSeen({{{0, 60}, kGreen}, {{70, 60}, kGreen}, {{0, -60}, kRed}, {{-70, -60}, kRed}});
    image->SetMaterial(Make({.tiling = {1, 2}}));
    // Two repeats in 160 units make four bands of 40, and each point lies in the middle of one.
    ExpectSeen({{{0, 60}, kRed}, {{0, 20}, kGreen}, {{0, -20}, kRed}, {{0, -60}, kGreen}});
}

} // namespace
} // namespace engine

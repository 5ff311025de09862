/*
 * Packs textures and one asset into a bundle in memory, opens it again and checks the sprite or
 * material that comes out. The tests go through Pack, whose JSON describes the asset "it", and
 * then load "it" by name. The asynchronous load gets one engine step to finish in before its
 * results are checked.
 */
#include <gtest/gtest.h>
#include <sstream>

#include "engine/Engine.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"

namespace engine {
namespace {

class PictureAssetsTest : public testing::Test {
protected:
    std::shared_ptr<Bundle> Pack(AssetKind kind, std::string_view json) {
        const std::string picture = Pixels(40, 20).ToPng();
        BundleWriter writer("atlas.bundle");
        writer.Add(AssetKind::Texture, "page0", picture);
        // These 30 bytes hold the PNG signature but end inside the header chunk, which runs to
        // byte 33, so there are no pixels to decode.
        writer.Add(AssetKind::Texture, "broken", picture.substr(0, 30));
        writer.Add(AssetKind::Texture, "drawing", R"(<svg width="40" height="20"/>)");
        // page0 is listed as needed whatever texture the JSON names.
        writer.Add(kind, "it", json, {{AssetKind::Texture, "page0"}});
        auto stream = std::make_unique<std::stringstream>();
        writer.Write(*stream);
        return Bundle::Open(std::move(stream));
    }

    Engine engine_{{.draw = false}};
};

TEST_F(PictureAssetsTest, SpritesArePiecesOfSharedTextures) {
    const auto bundle = Pack(AssetKind::Sprite, R"({"texture": "page0", "area": [10, 0, 20, 10], "pivot": [0, 1],
                                                    "border": [1, 2, 3, 4], "pixelsPerUnit": 2})");
    const auto sprite = bundle->Load<Sprite>("it");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->GetTexture(), bundle->Load<Texture>("page0"));
    // The area is 20 by 10 pixels, and 2 pixels per unit make it 10 by 5.
    EXPECT_EQ(sprite->Size(), (Vec2{10, 5}));
    // The area counts y from the top, UV from the bottom: rows 0 to 10 of 20 become 0.5 to 1,
    // columns 10 to 30 of 40 become 0.25 to 0.75.
    EXPECT_EQ(sprite->UV(), (Rect{{0.25f, 0.5f}, {0.75f, 1}}));
    EXPECT_EQ(sprite->Pivot(), (Vec2{0, 1}));
    EXPECT_EQ(sprite->Border(), (Vec4{1, 2, 3, 4}));
}

TEST_F(PictureAssetsTest, ADamagedPictureIsOneLine) {
    for (const std::string texture : {"broken", "drawing"}) {
        const log::Capture lines;
        EXPECT_FALSE(Pack(AssetKind::Sprite, R"({"texture": ")" + texture + "\"}")->Load<Sprite>("it"));
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << lines.Text();
        EXPECT_TRUE(lines.Text().starts_with("error: atlas.bundle:" + texture + " is damaged: ")) << lines.Text();
    }
}

TEST_F(PictureAssetsTest, WhatASpriteNeedsIsLoadedBehindTheFrames) {
    const auto bundle = Pack(AssetKind::Sprite, R"({"texture": "page0"})");
    std::shared_ptr<Sprite> sprite;
    const auto count = bundle->LoadAsync<Sprite>("it", [&](auto loaded) { sprite = loaded; });
    // The sprite itself and page0, which Pack lists for it.
    EXPECT_EQ(count->wanted, 2);
    engine_.Step(0.01);
    EXPECT_EQ(count->there, 2);
    EXPECT_EQ(sprite->Size(), (Vec2{40, 20}));
}

TEST_F(PictureAssetsTest, MaterialsNameWhatDiffers) {
    const auto values =
        Pack(AssetKind::Material, R"({"grey": true, "tint": "#ff000080"})")->Load<Material>("it")->Get();
    // What the JSON leaves out keeps its default, here additive and color.
    EXPECT_TRUE(values.grey);
    EXPECT_FALSE(values.additive);
    EXPECT_EQ(values.tint.r, 1);
    EXPECT_EQ(values.tint.g, 0);
    EXPECT_EQ(values.color, kWhite);
}

} // namespace
} // namespace engine

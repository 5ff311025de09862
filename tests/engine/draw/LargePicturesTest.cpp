/*
 * Checks that large pictures from a bundle are there in the first frame drawn. The fixture packs
 * PNG bytes into a bundle in memory, loads the texture from it and places it on the page for the
 * tests to look at.
 */
#include <sstream>

#include "engine/assets/Bundle.h"
#include "engine/base/Log.h"
#include "engine/draw/PictureTest.h"
#include "engine/ui/RawImage.h"

namespace engine {
namespace {

/// Large pictures are decoded while their page opens.
class LargePicturesTest : public PictureTest {
protected:
    /// Shows a stored picture in the middle of the page.
    void Show(std::string_view bytes) {
        BundleWriter writer("backdrops");
        writer.Add(AssetKind::Texture, "harbour", bytes);
        auto stored = std::make_unique<std::stringstream>();
        writer.Write(*stored);
        const auto texture = Bundle::Open(std::move(stored))->Load<Texture>("harbour");
        ASSERT_TRUE(texture);
        // Holds for the damaged picture too, so the size has to be known without decoding all of
        // it.
        EXPECT_EQ(texture->Width(), 600);
        AddNode(page, {}, {600, 400})->Add<RawImage>()->SetTexture(texture);
    }

    const std::string picture_ = Pixels(600, 400, kGreen).ToPng();
};

TEST_F(LargePicturesTest, TheFirstFrameHasThem) {
    Show(picture_);
    // Centred, the picture reaches 300 to each side and 200 up and down: x = 290 is inside, 310
    // outside.
    ExpectSeen({{{0, 0}, kGreen}, {{290, 190}, kGreen}, {{310, 0}, kBlack}});
}

TEST_F(LargePicturesTest, ADamagedOneIsClearAndOneLine) {
    const log::Capture lines;
    Show(picture_.substr(0, picture_.size() / 2));
    ExpectSeen({{{0, 0}, kBlack}});
    // A second frame, to show that the error isn't logged again.
    ExpectSeen({{{0, 0}, kBlack}});
    const auto text = lines.Text();
    EXPECT_EQ(std::ranges::count(text, '\n'), 1) << text;
    EXPECT_TRUE(text.starts_with("error: the picture harbour is damaged: ")) << text;
}

} // namespace
} // namespace engine

/*
 * Loads one sample scene with drawing switched on and judges it mostly by the pixels of the
 * finished picture. The fixture loads the scene anew for each test and lets two frames pass.
 * Look() cuts the rectangle of one thing out of the current picture, and the tests compare two
 * such cuts taken at different moments, or check the colours within one.
 */
#include "GameTest.h"
#include "engine/draw/Camera.h"
#include "framework/assets/AssetLoadManager.h"

namespace game {
namespace {

/// A scene with one of everything, from its file through the packer and a bundle to the pixels.
class SampleSceneTest : public GameTest {
protected:
    SampleSceneTest() : GameTest({.draw = true}) {
        InstallContent();
        AssetLoadManager::LoadScene("scenes/sample.bundle", "Sample", false);
        player_.Frames(2);
    }

    /// The pixels that a thing covers, top row first.
    std::vector<Color> Look(const Thing& thing) {
        const Pixels picture = player_.Picture();
        // Corners 0 and 2 lie opposite each other and so span the whole rectangle. The first match
        // of the name is the one that counts.
        const auto corners = thing.Find().front()->WorldCorners();
        const auto camera = FindActive("UICamera")->Get<Camera>();
        const Vec3 from = camera->GetProjection().ToScreen(corners[0]),
                   to = camera->GetProjection().ToScreen(corners[2]);
        std::vector<Color> seen;
        // Screen heights count from the bottom and picture rows from the top, so the upper edge
        // gives the first row. In a picture 720 high, a thing from 100 to 150 covers the rows 570
        // to 619.
        for (int y = picture.height - int(to.y); y < picture.height - int(from.y); ++y)
            for (int x = int(from.x); x < int(to.x); ++x) seen.push_back(picture.At(x, y));
        return seen;
    }
    static bool IsGrey(const Color& color) {
        // Neighbouring channels may differ by two steps of 1/255, but not by three.
        constexpr float kRounding = 2.5f / 255;
        return std::abs(color.r - color.g) < kRounding && std::abs(color.g - color.b) < kRounding;
    }
};

TEST_F(SampleSceneTest, NothingIsMissing) {
    EXPECT_EQ(log_.Text(), "");
    EXPECT_EQ(player_.Text("Txt_Title"), "Good evening 晚上好");
}

TEST_F(SampleSceneTest, TheHeroBreathes) {
    const auto before = Look("Hero");
    player_.Wait(0.5);
    EXPECT_NE(Look("Hero"), before);
}

TEST_F(SampleSceneTest, WhatCannotBeUsedIsGrey) {
    const auto isGrey = [&](const char* icon) { return std::ranges::all_of(Look(icon), IsGrey); };
    EXPECT_TRUE(isGrey("Btn_Arena/Img_Icon"));
    // The counterpart shows that the grey belongs to the one button and not to the whole picture.
    EXPECT_FALSE(isGrey("Btn_Go/Img_Icon"));
}

TEST_F(SampleSceneTest, TheListScrollsInItsFrame) {
    const auto title = Look("Panel/Txt_Title"), list = Look("List_Heroes");
    player_.Drag("List_Heroes", {0, 150});
    EXPECT_NE(Look("List_Heroes"), list);
    // Rows that were drawn beyond the frame of the list would change the title's pixels.
    EXPECT_EQ(Look("Panel/Txt_Title"), title);
    player_.WaitFor("Row7");
}

} // namespace
} // namespace game

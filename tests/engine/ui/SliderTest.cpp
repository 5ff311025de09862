/*
 * Plays touches and direct calls on sliders and scroll bars, then compares the told changes, the
 * value and the place of the handle. Make puts the control on the shared way and writes each told
 * value into told_, which Told hands over as text. Pass plays one whole touch in pixels, so a test
 * reads as places in and values out.
 */
#include <limits>

#include "engine/ui/PageTest.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Slider.h"

namespace engine {
namespace {

/// A way of 400 units, which are 200 pixels, with a handle of 40.
class SliderTest : public PageTest {
protected:
    void SetUp() override { handle_->SetSize({40, 40}); }
    template <class T>
    Ref<T> Make() {
        const auto track = way_->Add<T>();
        track->SetHandle(handle_);
        track->changed.Add([this](float value) { told_ += fmt::format("{:.2f} ", value); });
        return track;
    }
    /// A finger comes down so many pixels from the left, passes the other places and goes up.
    std::string Pass(std::initializer_list<float> places) {
        const Vec2 left = Vec2{1171, 540} / 2 - Vec2{100, 0};
        bool down = false;
        for (const float place : places) {
            const Vec2 at = left + Vec2{place, 0};
            // The first place is the touch itself and later ones are moves: exchange returns the
            // old flag while setting the new.
            std::exchange(down, true) ? player_.Move(at) : player_.Down(at);
            player_.Frames();
        }
        player_.Up();
        player_.Frames();
        return Told();
    }

    Ref<Node> way_ = PageTest::Make("way", {400, 40}), handle_ = Node::Create("handle", way_);
};

TEST_F(SliderTest, OnlyRealChangesAreTold) {
    const auto slider = Make<Slider>();
    const auto fill = Node::Create("fill", way_);
    fill->FillParent();
    slider->SetFill(fill);
    const struct {
        float set, value;
        std::string_view told;
    } cases[] = {{0.25f, 0.25f, "0.25 "}, {0.25f, 0.25f, ""},
                 {7, 1, "1.00 "},         {1.5f, 1, ""},
                 {-1, 0, "0.00 "},        {std::numeric_limits<float>::quiet_NaN(), 0, ""},
                 {0.5f, 0.5f, "0.50 "},   {std::numeric_limits<float>::infinity(), 0, "0.00 "}};
    // The cases run on one slider, so each expects only the change against the one before: 7 is
    // limited to 1, and 1.5 then tells nothing. Infinity gives 0, not 1.
    for (const auto& [set, value, told] : cases) {
        slider->SetValue(set);
        EXPECT_EQ(Told(), told) << set;
        EXPECT_EQ(slider->Value(), value);
        EXPECT_EQ(handle_->LocalPosition().x, value * 400 - 200);
        EXPECT_EQ(fill->Width(), value * 400);
    }
}

TEST_F(SliderTest, AFingerSetsTheValue) {
    const auto slider = Make<Slider>();
    EXPECT_EQ(Pass({50}), "0.25 ");
    EXPECT_EQ(Pass({55}), "");                                       // held by its edge, the handle stays
    // The handle's centre is at 50 pixels and it is caught at 55, so 105 means 100 of 200, or
    // 0.50.
    EXPECT_EQ(Pass({55, 105, 155, 300, 0}), "0.50 0.75 1.00 0.00 "); // and keeps its distance
    slider->SetEnabled(false);
    EXPECT_EQ(Pass({50, 150}), "");
}

TEST_F(SliderTest, TheHandleOfABarIsAsLongAsThePartInView) {
    const auto bar = Make<ScrollBar>();
    bar->SetVertical(false);
    EXPECT_EQ(Pass({50, 150}), ""); // all is in view
    handle_->SetSizeDelta({0, 40});
    bar->SetSize(0.25f);
    EXPECT_EQ(handle_->Width(), 100);
    // A handle of 100 units leaves 300 to travel, or 150 pixels. Centred on 100 pixels it begins
    // at 75, which is 0.50.
    EXPECT_EQ(Pass({100, 137.5f}), "0.50 0.75 ");
    EXPECT_EQ(handle_->LocalPosition().x, 75);
    EXPECT_EQ(Pass({200}), "1.00 ");
    bar->SetSize(3);
    EXPECT_EQ(bar->Size(), 1);
}

} // namespace
} // namespace engine

/*
 * Checks that a screen label is drawn above a canvas of high order, stays where its rect says
 * although its owner is moved, and vanishes with the owner.
 */
#include "engine/draw/PictureTest.h"
#include "engine/ui/ScreenLabel.h"

namespace engine {
namespace {

using ScreenLabelTest = PictureTest;

TEST_F(ScreenLabelTest, LiesOverEverythingElse) {
    const auto owner = Node::Create("owner");
    owner->SetLocalPosition({70, 30});
    const auto label = AddScreenLabel(owner, {{0, 0}, {200, 200}});
    label->SetAlign(Align::Center);
    label->SetSize(200);
    label->SetText("■");
    AddImage(page, {}, {3000, 2000}, kBlue);
    page->Get<Canvas>()->SetOrder(30000);

    // The label's rect counts from a corner of the screen, ExpectSeen from the middle.
    const Vec2 middle = Vec2{100, 100} - Screen::Get().CanvasSize() * 0.5f;
    ExpectSeen({{middle, kWhite}, {middle + Vec2{130, 0}, kBlue}});
    owner->SetActive(false);
    ExpectSeen({{middle, kBlue}});
}

} // namespace
} // namespace engine

/*
 * Compares the colours of drawn figures at chosen points, for two on a page and one in a scene
 * before a camera. The scene is scaled so that both kinds share the coordinates of the page: a
 * figure 2 units to the right is expected at 200.
 */
#include "../draw/PictureTest.h"
#include "Figure.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonGraphic.h"

namespace engine {
namespace {

TEST_F(PictureTest, FiguresOnPagesAndInScenes) {
    const auto onPage = AddNode(page, {-200, 0}, {10, 10})->Add<SkeletonGraphic>();
    onPage->SetData(ReadFigure(kDoll));
    onPage->SetColor(kBlue);
    const auto dimmed = AddNode(page, {0, 0}, {10, 10})->Add<SkeletonGraphic>();
    dimmed->SetData(ReadFigure(kDoll));
    dimmed->SetColor(kDimmed);

    // A camera that shows 10.8 world units from top to bottom: a unit of the page for a hundredth.
    Node::Create("camera")->Add<Camera>()->SetSize(5.4f);
    const auto inScene = Node::Create("figure");
    inScene->SetLocalPosition({2, 0});
    inScene->Add<SkeletonAnimation>()->SetData(ReadFigure(kDoll));
    const auto renderer = inScene->Add<SkeletonRenderer>();
    renderer->SetColor(kRed);

    // The body covers heights 80 to 120 and the arm's picture has its centre at (30, 80), so 50
    // below the body is empty.
    ExpectSeen({{{-200, 100}, kBlue},
                {{-170, 80}, kBlue},
                {{-200, 50}, kBlack},
                {{0, 100}, {0.6f, 0.6f, 0.6f, 1}},
                {{200, 100}, kRed},
                {{230, 80}, kRed}});

    // Flipping mirrors the arm from 230 to 170 about the figure's 200. The figure must still be
    // drawn when its animation is disabled.
    inScene->Get<SkeletonAnimation>()->SetFlipped(true);
    inScene->Get<SkeletonAnimation>()->SetEnabled(false);
    renderer->OwnMaterial().SetColor("_Color", kGreen);
    // White leaves the colour to the material.
    renderer->SetColor(kWhite);
    ExpectSeen({{{200, 100}, kGreen}, {{170, 80}, kGreen}, {{230, 80}, kBlack}});
}

} // namespace
} // namespace engine

/*
 * Checks where a caption in the world is seen, and how it follows colour, scale, rectangle and
 * alignment.
 */
#include "engine/draw/PictureTest.h"
#include "engine/text/SceneText.h"

namespace engine {
namespace {

using SceneTextTest = PictureTest;

TEST_F(SceneTextTest, StandsInTheWorld) {
    Node::Create("Main Camera")->Add<Camera>();
    const auto node = Node::Create("caption");
    node->SetPosition({3, 2});
    const auto text = node->Add<SceneText>();
    text->SetStyle({.size = 100});
    text->SetText("■");
    ExpectSeen({{{300, 200}, kWhite}, {{330, 230}, kWhite}, {{360, 200}, kBlack}, {{300, 260}, kBlack}});

    text->SetColor(kRed);
    node->SetLocalScale(2);
    ExpectSeen({{{360, 260}, kRed}});

    // In a rectangle of its own it is aligned to that.
    node->SetLocalScale(1);
    // Six by four world units around {300, 200} reach from {0, 0} to {600, 400} in the picture, so
    // the text moves to the upper left corner.
    node->SetSizeDelta({6, 4});
    text->SetAlign(Align::TopLeft);
    ExpectSeen({{{50, 340}, kRed}, {{300, 200}, kBlack}});
}

} // namespace
} // namespace engine

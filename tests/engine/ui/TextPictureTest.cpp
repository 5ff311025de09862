/*
 * Draws texts and looks at the finished pixels: whether letters stay equally sharp at broken
 * positions, whether a picture inside a text follows it without delay, and whether a text in the
 * world is seen by a camera. PicturePlacer takes part in the building of the mesh and moves
 * another node from there.
 */
#include "engine/draw/PictureTest.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

using TextPictureTest = PictureTest;

TEST_F(TextPictureTest, LettersAreSharpWhereverTheTextLies) {
    const auto node = AddNode(page, {}, {200, 100});
    node->Add<Text>()->SetText("Hill 田");
    const auto look = [&](Vec2 place) {
        node->SetAnchoredPosition(place);
        engine.Step(1 / 60.0);
        const Pixels picture = Screen::Get().Picture();
        std::map<std::uint8_t, int> shades;
        // Four bytes make a pixel and the first is counted by its value. Equal counts mean equal
        // edges: a blurred letter would add grey shades, while a mere shift changes nothing.
        for (size_t i = 0; i < picture.rgba.size(); i += 4) ++shades[picture.rgba[i]];
        return shades;
    };
    const auto shades = look({});
    for (const Vec2 place : {Vec2{1, 0}, Vec2{0, 1}, Vec2{0.4f, 0.7f}, Vec2{300, -201.3f}})
        EXPECT_EQ(look(place), shades) << place.x << " " << place.y;
}

/// Lays a picture on the place that the first character of the text keeps for it.
class PicturePlacer final : public MeshEffect {
public:
    Ref<Node> picture;
    void Change(Mesh&) override {
        const auto& corners = Owner().Get<Text>()->Generated().vertices;
        // Corners 1 and 3 lie opposite each other, so their mean is the middle of the quad.
        picture->SetLocalPosition((corners[1] + corners[3]) * 0.5f);
    }
};

TEST_F(TextPictureTest, PicturesFindTheirPlaceInTheSameFrame) {
    const auto text = AddNode(page, {}, {400, 100})->Add<Text>();
    text->SetAlign(Align::Left);
    const auto picture = AddImage(text->Owner(), {}, {60, 60}, kRed);
    text->Owner().Add<PicturePlacer>()->picture = picture->Owner();
    text->SetText("<quad size=60>");
    // The quad of 60 begins at -200, the left edge, so its middle is at -170.
    ExpectSeen({{{-170, 10}, kRed}, {{0, 0}, kBlack}});
    text->SetAlign(Align::Right);
    ExpectSeen({{{170, 10}, kRed}, {{-170, 10}, kBlack}});
}

TEST_F(TextPictureTest, AnyCameraShowsTextsOfTheWorld) {
    Node::Create("camera")->Add<Camera>(); // not the main one, by which a world canvas is measured otherwise
    const auto sign = Node::Create("sign");
    sign->SetPosition({3, 2});
    sign->SetLocalScale(0.01f);
    sign->Add<Canvas>()->SetSpace(Canvas::Space::World);
    const auto text = AddNode(sign, {}, {300, 200})->Add<Text>();
    text->SetAlign(Align::Center);
    text->SetSize(100);
    text->SetText("■");
    // At a scale of 0.01 the sign stands at 3 and 2 in the world, which the picture shows at 300
    // and 200.
    ExpectSeen({{{300, 200}, kWhite}, {{0, 0}, kBlack}});
}

} // namespace
} // namespace engine

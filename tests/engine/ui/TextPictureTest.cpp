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
        for (size_t i = 0; i < picture.rgba.size(); i += 4) ++shades[picture.rgba[i]];
        return shades;
    };
    const auto shades = look({});
    for (const Vec2 place : {Vec2{1, 0}, Vec2{0, 1}, Vec2{0.4f, 0.7f}, Vec2{300, -201.3f}})
        EXPECT_EQ(look(place), shades) << place.x << " " << place.y;
}

} // namespace
} // namespace engine

/*
 * Checks the layout of a text by numbers, with an engine that draws nothing. Make builds a text of
 * size 50 on a canvas, GetMesh lays it out, and Generated then gives the corners, four for each
 * character of the source. The later tests turn to the glyph atlas, which all texts share: what
 * happens when it is full, and who holds on to its old texture. Generated lags behind the text
 * until GetMesh is called again, so the order of these calls matters in nearly every test.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

/// Chinese characters are as wide as the size and lines 60 high, so places can be written down.
class TextWidgetTest : public testing::Test {
protected:
    Ref<Text> Make(std::string content, Vec2 size = {400, 300}) {
        const auto node = Node::Create("text", canvas_);
        node->SetSizeDelta(size);
        const auto text = node->Add<Text>();
        text->SetStyle({.size = 50, .lineHeight = 60});
        text->SetText(std::move(content));
        return text;
    }
    /// What a character covers.
    static Rect Box(const Text& text, int character) {
        const auto* corners = &text.Generated().vertices.at(character * 4);
        // Corner 3 is the bottom left and corner 1 the top right, which a Rect takes as its least
        // and greatest point.
        return {corners[3], corners[1]};
    }
    /// How many characters can be seen.
    static int Visible(Text& text) {
        int count = 0;
        const auto vertices = text.GetMesh().Vertices();
        // A quad whose opposite corners share one place in the texture shows nothing, as with
        // tags, blanks and characters not yet typed.
        for (size_t i = 0; i < vertices.size(); i += 4) count += vertices[i].uv0 != vertices[i + 2].uv0;
        return count;
    }

    // Declared before the canvas, so that the engine exists when the nodes are created and
    // outlives them.
    Engine engine_{{.draw = false}};
    Ref<Node> canvas_ = [] {
        const auto node = Node::Create("canvas");
        node->Add<Canvas>();
        return node;
    }();
};

TEST_F(TextWidgetTest, StandsWhereItIsAligned) {
    struct Case {
        Align align;
        Vec2 middleOfFirst;
    };
    const auto text = Make("国国\n国");
    // In a box of 400 by 300 the first character of 50 by 60 has its middle at -200 + 25 and 150 -
    // 30. Centred, the line of two begins at -50 and the two lines at a height of 60, which gives
    // -25 and 30.
    for (const auto& [align, middle] : std::vector<Case>{
             {Align::TopLeft, {-175, 120}},
             {Align::Top, {-25, 120}},
             {Align::TopRight, {125, 120}},
             {Align::Left, {-175, 30}},
             {Align::Center, {-25, 30}},
             {Align::Right, {125, 30}},
             {Align::BottomLeft, {-175, -60}},
             {Align::Bottom, {-25, -60}},
             {Align::BottomRight, {125, -60}},
         }) {
        text->SetAlign(align);
        text->GetMesh();
        const Vec2 found = Box(*text, 0).Center();
        EXPECT_NEAR(found.x, middle.x, 3) << static_cast<int>(align);
        EXPECT_NEAR(found.y, middle.y, 3) << static_cast<int>(align);
    }
}

TEST_F(TextWidgetTest, EveryCharacterOfTheSourceHasItsQuad) {
    const std::string source = "<b>国</b> 国\n<quad path=a;b align=1 size=40>国";
    const auto text = Make(source);
    EXPECT_EQ(text->GetMesh().QuadCount(), utf8::Count(source));
    EXPECT_EQ(text->Generated().CharacterCount(), utf8::Count(source));
    // Lines are given by the index of their first character: ten characters and the break come
    // before the second.
    EXPECT_EQ(text->Generated().lines, (std::vector{0, 11}));
    // The three letters count; the place kept for the picture has a quad with a size but nothing
    // to show.
    EXPECT_EQ(Visible(*text), 3);

    // The picture stands on the baseline, below the pen.
    const Rect quad = Box(*text, 11);
    EXPECT_EQ(quad.Size(), (Vec2{40, 40}));
    EXPECT_EQ(quad.min.x, -200);
    // The picture takes 40 from -200 on, and half a character of 50 follows: -135.
    EXPECT_NEAR(Box(*text, 42).Center().x, -135, 3);
    // Tags, blanks and breaks have empty ones.
    for (const int empty : {0, 1, 4, 8, 10, 12, 41}) EXPECT_EQ(Box(*text, empty).Size(), Vec2()) << empty;
}

TEST_F(TextWidgetTest, GeneratedDataAreThoseOfTheLastMesh) {
    const auto text = Make("国国");
    EXPECT_EQ(text->Generated().CharacterCount(), 0);
    text->GetMesh();
    text->SetText("国国国国国国国国国");
    EXPECT_EQ(text->Generated().CharacterCount(), 2);
    EXPECT_EQ(text->PreferredWidth(), 450); // but measuring knows the new text
    EXPECT_EQ(text->PreferredHeight(), 120);
    text->GetMesh();
    // Eight characters of 50 fill the width of 400, so the ninth begins a new line. At 250 five
    // fit, still two lines; at 200 four fit, which makes three.
    EXPECT_EQ(text->Generated().lines, (std::vector{0, 8}));
    text->Owner().SetWidth(250);
    EXPECT_EQ(text->PreferredHeight(), 120);
    text->Owner().SetWidth(200);
    EXPECT_EQ(text->PreferredHeight(), 180);
}

TEST_F(TextWidgetTest, TypingShowsMoreAndMoreOfAFinishedLayout) {
    const auto text = Make("<color=#ff0000>国国</color>国\n国");
    text->SetAlign(Align::Center);
    text->GetMesh();
    const auto whole = text->Generated().vertices;
    // Five characters are typed, the line break among them.
    for (const auto& [part, visible] : {std::pair{0.f, 0}, {0.19f, 0}, {0.21f, 1}, {0.5f, 2}, {0.99f, 3}, {1.f, 4}}) {
        text->SetTypedPart(part);
        EXPECT_EQ(Visible(*text), visible) << part;
        // Hidden characters keep their corners, so a centred line does not wander while it is
        // typed.
        EXPECT_EQ(text->Generated().vertices, whole) << part;
    }
    // 0.45 and 0.55 of five are 2.25 and 2.75, both two whole characters.
    text->SetTypedPart(0.45f);
    text->GetMesh();
    const int version = text->MeshVersion();
    text->SetTypedPart(0.55f); // between two characters there is nothing to build
    text->GetMesh();
    EXPECT_EQ(text->MeshVersion(), version);
    // Setting a text, even the same one, ends the typing and shows all of it.
    text->SetText(text->GetText());
    EXPECT_EQ(Visible(*text), 4);
}

TEST_F(TextWidgetTest, ColoursOfTagsFadeWithTheText) {
    const auto text = Make("国<color=#ff000080>国</color>");
    text->SetColor({0, 1, 1, 0.5f});
    const auto vertices = text->GetMesh().Vertices();
    EXPECT_EQ(vertices.front().color, (Color{0, 1, 1, 0.5f})); // which would dim an image
    // The tag of 17 characters puts the second letter at 18. Its colour replaces that of the text,
    // but the alphas are multiplied: 128 of 255 by 0.5 gives 64.
    EXPECT_EQ(vertices[18 * 4].color, (Color{1, 0, 0, 64 / 255.f}));
}

TEST_F(TextWidgetTest, StaysAsLargeOnEveryScreen) {
    const auto text = Make("The quick brown fox 敏捷的棕色狐狸 jumps over the lazy dog");
    text->GetMesh();
    // A copy, since the next GetMesh writes new data.
    const auto before = text->Generated();
    const float height = text->PreferredHeight();
    Screen::Get().Resize(2342, 1080);
    engine_.Step(0.1);
    text->GetMesh();
    EXPECT_EQ(text->PreferredHeight(), height);
    EXPECT_EQ(text->Generated().lines, before.lines);
    for (size_t i = 0; i < before.vertices.size(); ++i)
        EXPECT_NEAR((text->Generated().vertices[i] - before.vertices[i]).Length(), 0, 6) << i;
}

TEST_F(TextWidgetTest, ATextAtAnInfinitePlaceCostsNoOtherItsLetters) {
    auto& atlas = GlyphAtlas::Get();
    // Neither value may reach the place of a glyph in the atlas; both find the one for a shift of
    // 0.
    for (const float shift : {std::numeric_limits<float>::quiet_NaN(), std::numeric_limits<float>::infinity()})
        EXPECT_EQ(atlas.Find(U'q', false, 32, shift).uv, atlas.Find(U'q', false, 32, 0).uv);
}

TEST_F(TextWidgetTest, AFullAtlasStartsAnewWithoutSpoilingWhatIsShown) {
    const auto text = Make("国");
    text->GetMesh();
    auto& atlas = GlyphAtlas::Get();
    const auto first = atlas.GetTexture();
    // Ever new characters are asked for until the atlas has no room and changes its texture.
    for (char32_t c = U'一'; atlas.GetTexture() == first; ++c) atlas.Find(c, false, 64, 0);
    EXPECT_GT(atlas.GetTexture()->Width(), first->Width());
    text->GetMesh();
    // Within the frame the text stays with the texture its corners were made for; only after a
    // step does it move to the new one.
    EXPECT_EQ(text->GetTexture(), first);
    engine_.Step(0.1);
    text->GetMesh();
    EXPECT_EQ(text->GetTexture(), atlas.GetTexture());

    // A text for which the atlas starts anew has all its glyphs in the new texture.
    std::string many;
    for (char32_t c = U'一'; c < U'一' + 5000; ++c) utf8::Append(many, c);
    const auto large = Make(many);
    large->SetSize(100);
    large->GetMesh();
    EXPECT_EQ(large->GetTexture(), atlas.GetTexture());
    // A glyph left behind in an older texture would make its letter vanish or show another, so one
    // texture must serve all 5000.
    EXPECT_EQ(Visible(*large), 5000);
}

TEST_F(TextWidgetTest, AHiddenTextKeepsNoOldAtlas) {
    const auto text = Make("国");
    text->GetMesh();
    // Held weakly, or the test itself would keep the texture alive.
    const std::weak_ptr old = GlyphAtlas::Get().GetTexture();
    text->Owner().SetActive(false);
    Screen::Get().Resize(1280, 720);
    engine_.Step(0.1);
    EXPECT_TRUE(old.expired());
}

} // namespace
} // namespace engine

/*
 * Checks the effects that change the mesh of a widget, swap its sprite or put a picture into a
 * text. The geometry tests compare the mesh after the effects with the vertices that the text
 * itself generated, and Moved gives the distance between the two. Vertices lie four to a character
 * and the characters of a tag count as well, so a test finds a letter by its place in the raw
 * string. Tests of animation and inline pictures let frames pass through player_ before they look.
 */
#include "engine/draw/Screen.h"
#include "engine/ui/Ellipsis.h"
#include "framework/assets/AssetLoadManager.h"
#include "ui/WidgetTest.h"
#include "ui/effects/GradientImg.h"
#include "ui/effects/LetterSpacing.h"
#include "ui/effects/SpriteFrame.h"
#include "ui/effects/TextEffects.h"
#include "ui/effects/TextTagHook.h"

namespace game {
namespace {

class EffectsTest : public WidgetTest {
protected:
    Ref<Text> MakeText(std::string content, Align align = Align::Left, float width = 900) {
        const auto text = Make<Text>("Text", {width, 200});
        text->SetSize(30);
        text->SetAlign(align);
        text->SetText(std::move(content));
        return text;
    }

    /// How far the effects have moved a vertex.
    static Vec2 Moved(Ref<Text> text, int vertex) {
        // Both lists are read with the same index, so this holds only for effects that keep the
        // number and order of the vertices.
        const Vec2 now = text->GetMesh().Vertices()[vertex].position.XY();
        return now - text->Generated().vertices[vertex];
    }
};

TEST_F(EffectsTest, LettersSpreadAwayFromTheSideThatTheyAreAlignedTo) {
    struct Case {
        const char* text;
        Align align;
        float width;
        /// By character.
        std::map<int, float> shifts;
    };
    // At size 30 a spacing of 10 makes steps of 3, so "abc" shifts by 0, 3, 6 from the left, by
    // -3, 0, 3 around the middle and by -6, -3, 0 from the right. Tags take up indices but no
    // steps: the 15 characters of the opening tag put "b" at 1 + 15 = 16, and the 8 of the closing
    // one put "c" at 25.
    for (const auto& [content, align, width, shifts] : std::vector<Case>{
             {"abc", Align::Left, 900, {{0, 0}, {1, 3}, {2, 6}}},
             {"abc", Align::Top, 900, {{0, -3}, {1, 0}, {2, 3}}},
             {"abc", Align::BottomRight, 900, {{0, -6}, {1, -3}, {2, 0}}},
             {"a<color=#ff0000>b</color>c", Align::Center, 900, {{0, -3}, {16, 0}, {25, 3}}},
             {"金币\n\nabc", Align::Right, 900, {{0, -3}, {1, 0}, {4, -6}, {6, 0}}},
             {"mmm mm", Align::Right, 100, {{0, -6}, {2, 0}, {4, -3}, {5, 0}}},
             {"mmmmm", Align::Left, 100, {{2, 6}, {3, 0}, {4, 3}}},                        // broken inside the word
             {"a\nb\nc\nd\ne\nf", Align::Right, 900, {{0, 0}, {8, -9}, {9, -6}, {11, 0}}}, // "e..." is the last line
         }) {
        const auto text = MakeText(content, align, width);
        // This matters for the case of six lines: its fifth line becomes "e...", and of these four
        // characters the first lies three steps from the right edge, at -9.
        text->Owner().Add<Ellipsis>();
        text->Owner().Add<TextSpacing>()->SetSpacing(10);
        for (const auto& [index, shift] : shifts) EXPECT_NEAR(Moved(text, 4 * index).x, shift, 1e-3) << content;
    }
}

TEST_F(EffectsTest, TagsAreSpacedOnlyWhereTheyAreShown) {
    // With tags the longest line shows "abc", which has 2 steps. With tags switched off
    // "<b>ab</b>c" counts as 10 characters, hence 9.
    const auto text = MakeText("a\n<b>ab</b>c\n<b></b>");
    EXPECT_EQ(MostLetterSteps(*text), 2);
    text->SetTags(false);
    EXPECT_EQ(MostLetterSteps(*text), 9);
}

TEST_F(EffectsTest, SpacingNeedsAText) {
    const auto image = Make<Image>("Image");
    image->Owner().Add<TextSpacing>();
    // Asking for the mesh makes the effect run. The log is compared whole, so a second complaint
    // would fail too.
    image->GetMesh();
    EXPECT_EQ(TakeLog(), "error: Missing Text component\n");
}

TEST_F(EffectsTest, TheOutlineScalesWithTheScreenAndLeavesBlanksAlone) {
    // At half of 2342 by 1080 the outline widens a letter by 0.5 on a side. Vertex 4 is the first
    // corner of the blank at index 1, which must stay where it is.
    Screen::Get().Resize(2342 / 2, 1080 / 2);
    const auto text = MakeText("a b");
    const auto outline = text->Owner().Add<OutlineEx>();
    outline->SetSpacing(0);
    EXPECT_NEAR(Moved(text, 0).x, -0.5, 1e-3);
    EXPECT_NEAR(Moved(text, 2).y, -0.5, 1e-3);
    EXPECT_EQ(Moved(text, 4), Vec2());

    outline->SetOutlineColor({1, 0, 0, 1});
    // The colour of the outline travels in the normals of the vertices, red as (1, 0, 0).
    EXPECT_EQ(text->GetMesh().Vertices()[0].normal, Vec3(1, 0, 0));
    outline->SetEnabled(false);
    EXPECT_EQ(Moved(text, 0), Vec2());
}

TEST_F(EffectsTest, TheSlantMovesTheTopOfALetter) {
    const auto text = MakeText("a");
    text->Owner().Add<FontItalic>();
    // Corners 0 and 1 are the upper ones and move by 2, while the lower ones stay, which slants
    // the letter.
    for (int corner = 0; corner < 4; ++corner) EXPECT_NEAR(Moved(text, corner).x, corner < 2 ? 2 : 0, 1e-3);
}

TEST_F(EffectsTest, TheGradientSplitsAtThreeQuartersWhereverPivotAndSpriteLie) {
    InstallContent();
    const auto image = Make<Image>("Image");
    // This pivot puts the top edge at y = 0 and the bottom at -100, so the split at three quarters
    // of the height falls on -25.
    image->Owner().SetPivot({0, 1});
    image->SetSprite(AssetLoadManager::LoadAsset<Sprite>("art/icons.bundle", "coin"));
    image->Owner().Add<GradientImg>()->SetTopColor(kBlack);

    const Rect uv = image->GetSprite()->UV();
    ASSERT_EQ(image->GetMesh().QuadCount(), 2);
    for (const Vertex& vertex : image->GetMesh().Vertices()) {
        const float y = vertex.position.y;
        EXPECT_TRUE(y == 0 || y == -25 || y == -100) << y;
        // The top colour holds down to the split, and the fade to white happens in the lower quad
        // alone.
        EXPECT_EQ(vertex.color, y == -100 ? kWhite : kBlack);
        EXPECT_NEAR(vertex.uv0.y, uv.max.y + uv.Height() * y / 100, 1e-5);
    }
}

TEST_F(EffectsTest, AFlipBookPlaysOnceOrInALoopAndTellsOfItsFirstPass) {
    const auto image = Make<Image>("Flash");
    const auto book = image->Owner().Add<SpriteFrame>();
    int passes = 0;
    book->Run([&] { ++passes; });
    player_.Wait(2);
    EXPECT_EQ(passes, 0) << "it has no frames";

    SpriteFrame::Frames frames;
    // The sprites share a texture but are separate objects, so the search in watch can tell them
    // apart.
    for (int i = 0; i < 4; ++i) frames.push_back(std::make_shared<Sprite>(Sprite::White()->GetTexture()));
    book->SetFrames(frames);
    // Writes down a digit whenever the picture changes, so "1234" means four pictures however long
    // each one stood. A sprite that is not in the list would show as "5".
    const auto watch = [&](int steps) {
        std::string seen;
        for (int i = 0; i < steps; ++i, player_.Frames()) {
            const char shown =
                static_cast<char>('1' + (std::ranges::find(frames, image->GetSprite()) - frames.begin()));
            if (!seen.ends_with(shown)) seen += shown;
        }
        return seen;
    };
    book->Run([&] { ++passes; });
    EXPECT_EQ(watch(130), "1234123412");
    // Two whole passes were seen, yet the callback came with the first only.
    EXPECT_EQ(passes, 1);

    book->SetLoop(false);
    book->Run([&] { ++passes; }, true);
    // Run backwards without a loop, the book stops on its first picture and stays there for the
    // rest of the 130 frames.
    EXPECT_EQ(watch(130), "4321");
    EXPECT_EQ(passes, 2);
}

TEST_F(EffectsTest, APictureStandsInThePlaceOfItsTag) {
    InstallContent();
    const auto text = MakeText("", Align::Center);
    TextTagHookManager::ReplaceTextTag(text, "<b>金币</b> <quad path=coin;art/icons.bundle align=4 size=40 width=2>!");
    player_.Frames();
    const auto icon = text->Owner().Find("imgIcon");
    ASSERT_TRUE(player_.Sees(icon));
    // The quad tag starts at index 10, after "<b>", two characters, "</b>" and a blank. Corner 3
    // of that character is where the picture has to stand.
    const auto place = [&] { return text->Generated().vertices[4 * 10 + 3]; };
    EXPECT_NEAR((icon->LocalPosition().XY() - place()).Length(), 0, 1e-3);
    // A size of 40 times a width of 2 gives 80, measured with the scale of the node.
    EXPECT_FLOAT_EQ(icon->Width() * icon->LocalScale().x, 80);
    EXPECT_EQ(icon->Pivot(), (Vec2{0, 0.3f}));

    text->SetAlign(Align::TopLeft);
    player_.Frames();
    EXPECT_NEAR((icon->LocalPosition().XY() - place()).Length(), 0, 1e-3);

    // The picture is hidden but its node stays, so the next tag uses it again and the text still
    // has one child.
    TextTagHookManager::ReplaceTextTag(text, "for free");
    EXPECT_FALSE(player_.Sees(icon));
    TextTagHookManager::ReplaceTextTag(text, "<quad path=gem;art/icons.bundle align=1 size=40>");
    EXPECT_EQ(text->Owner().ChildCount(), 1);
    EXPECT_EQ(icon->Get<Image>()->GetSprite()->Name(), "gem");
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(EffectsTest, AWrongTagShowsNoPictureAndIsLoggedOnce) {
    InstallContent();
    const std::string good = "<quad path=coin;art/icons.bundle align=1 size=40>";
    const auto text = MakeText("");
    for (const auto& [content, complaint] : std::vector<std::pair<std::string, std::string>>{
             {"<quad path=coin align=1 size=40>", "图片路径配置错误"},
             {good + " or " + good, "图片路径配置错误"},
             {"<quad path=coin;art/icons.bundle align=1 size=40%>", "size=40%"},
             {"<quad path=coin;art/icons.bundle align=1 size=40 width=5%>", "width=5%"},
         }) {
        // A good tag goes first so that there is a picture to take away. The wrong text is then
        // set twice, and the second time must leave the log empty.
        TextTagHookManager::ReplaceTextTag(text, good);
        TextTagHookManager::ReplaceTextTag(text, content);
        EXPECT_NE(TakeLog().find(complaint), std::string::npos) << content;
        TextTagHookManager::ReplaceTextTag(text, content);
        player_.Frames();
        EXPECT_EQ(TakeLog(), "");
        EXPECT_FALSE(player_.Sees("imgIcon")) << content;
    }
}

} // namespace
} // namespace game

/*
 * Types into input fields through the simulated keyboard and checks the text, the caret and what
 * is told. Type and Press feed the Keyboard and run one frame, while Focus and the setters are
 * called directly and act without one. The handlers for changed and ended both write to told_, so
 * that string also shows the order of the calls.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"

namespace engine {
namespace {

class InputFieldTest : public testing::Test {
protected:
    InputFieldTest() {
        canvas_->Add<Canvas>();
        field_->changed.Add([this](const std::string& text) { told_ += "changed " + text + ";"; });
        field_->ended.Add([this](const std::string& text) { told_ += "ended " + text + ";"; });
    }

    Ref<InputField> Make(const char* name) {
        const auto node = Node::Create(name, canvas_);
        node->SetSizeDelta({300, 80});
        return node->Add<InputField>();
    }
    /// What the player does arrives with the next frame.
    void Type(std::string_view text) {
        Keyboard::Get().Type(text);
        engine_.Step(0.01);
    }
    void Press(std::initializer_list<Key> keys) {
        for (const Key key : keys) Keyboard::Get().Press(key);
        engine_.Step(0.01);
    }
    std::string Told() { return std::exchange(told_, {}); }

    // Members are built from top to bottom, so the canvas is there when Make hangs the field under
    // it.
    Engine engine_{{.draw = false}};
    Ref<Node> canvas_ = Node::Create("canvas");
    Ref<InputField> field_ = Make("field");
    std::string told_;
};

TEST_F(InputFieldTest, WritesWhereTheCaretStands) {
    // Without focus the input is lost, and it doesn't turn up later either: the first change below
    // is 国ac alone.
    Type("lost");
    EXPECT_EQ(field_->GetText(), "");
    field_->Focus();
    Type("国ac");
    Press({Key::Left});
    Type("b");
    EXPECT_EQ(Told(), "changed 国ac;changed 国abc;");
    // Backspace does nothing at the start, so only Delete takes a character, the 国. The next keys
    // mirror this at the end, where only Backspace takes one, the c.
    Press({Key::Home, Key::Backspace, Key::Delete});
    EXPECT_EQ(Told(), "changed abc;");
    Press({Key::End, Key::Delete, Key::Backspace, Key::Right});
    EXPECT_EQ(Told(), "changed ab;");
    Press({Key::Enter});
    EXPECT_EQ(Told(), "ended ab;");
    EXPECT_FALSE(field_->Focused());
    Type("x");
    EXPECT_EQ(field_->GetText(), "ab");
}

TEST_F(InputFieldTest, CodeTellsNobody) {
    field_->Focus();
    field_->SetText("word");
    field_->SetLimit(2);
    EXPECT_EQ(field_->GetText(), "wo");
    EXPECT_EQ(field_->Label()->GetText(), "wo");
    EXPECT_EQ(Told(), "");
}

TEST_F(InputFieldTest, LimitsCountCodePoints) {
    field_->SetLimit(4);
    field_->Focus();
    Type("一二三四五六");
    EXPECT_EQ(Told(), "changed 一二三四;");
    Type("七");
    EXPECT_EQ(Told(), "");
    Press({Key::Home, Key::Delete});
    // Three characters are left, so only one of the two fits. 𠮷 takes four bytes in UTF-8 and a
    // pair in UTF-16, so a count of either would stop too early.
    Type("𠮷𠮷");
    EXPECT_EQ(field_->GetText(), "𠮷二三四");
}

TEST_F(InputFieldTest, TheFilterDecidesOnEachCharacter) {
    // Returning 0 drops the character, and returning another one replaces it. The caret stands at
    // the end here, so the index equals the number of code points written so far.
    field_->SetFilter([](const std::string& text, int index, char32_t added) -> char32_t {
        EXPECT_EQ(index, utf8::Count(text));
        return added == ' ' ? 0 : added == 'a' ? 'A' : added;
    });
    field_->Focus();
    // The filter wouldn't drop the tab or the line break, yet a field of one line takes neither.
    Type("a b\tc\n");
    EXPECT_EQ(field_->GetText(), "Abc");
    Type("  ");
    EXPECT_EQ(Told(), "changed Abc;");
}

TEST_F(InputFieldTest, HandlersMaySetAnotherText) {
    // SetText tells nobody, so this handler doesn't set itself off again. The caret has to come
    // back with the shortened text, or Backspace would not take the d.
    field_->changed.Add([this](const std::string& text) { field_->SetText(utf8::First(text, 4)); });
    field_->Focus();
    Type("abcdef");
    EXPECT_EQ(field_->GetText(), "abcd");
    Press({Key::Backspace});
    EXPECT_EQ(field_->GetText(), "abc");
    field_->ended.Add([this](const std::string&) { Destroy(Ref<Node>(field_->Owner())); });
    Press({Key::Enter});
    EXPECT_FALSE(field_);
}

TEST_F(InputFieldTest, EnterBeginsALineWhereThereAreSeveral) {
    field_->SetMultiLine(true);
    field_->Focus();
    Type("a");
    Press({Key::Enter});
    Type("b\nc");
    EXPECT_EQ(field_->GetText(), "a\nb\nc");
    EXPECT_TRUE(field_->Focused());
}

TEST_F(InputFieldTest, ReadOnlyOnesTakeNoFocus) {
    field_->SetReadOnly(true);
    field_->Focus();
    EXPECT_FALSE(field_->Focused());
    field_->SetReadOnly(false);
    field_->Focus();
    field_->SetReadOnly(true);
    // Becoming read-only ends the writing at once, with no frame in between; the refused focus
    // before it told nothing.
    EXPECT_EQ(Told(), "ended ;");
    Type("x");
    EXPECT_EQ(field_->GetText(), "");
}

TEST_F(InputFieldTest, AnotherFieldEndsTheWritingFirst) {
    const auto other = Make("other");
    // The field has already let go of the focus when it tells the end.
    field_->ended.Add([&](const std::string&) { EXPECT_FALSE(field_->Focused()); });
    field_->Focus();
    Type("a");
    other->Focus();
    EXPECT_EQ(Told(), "changed a;ended a;");
    field_->Owner().SetActive(false);
    other->Owner().SetActive(false);
    engine_.Step(0.01);
    EXPECT_FALSE(other->Focused());
}

TEST_F(InputFieldTest, TagsAreShownAsTheyAreWritten) {
    field_->SetText("<b>国</b>");
    EXPECT_EQ(field_->Label()->PreferredWidth(), Measure({.tags = false}, 0, "<b>国</b>").width);
}

TEST_F(InputFieldTest, TheCaretStaysInSight) {
    field_->Focus();
    const Node& label = field_->Label()->Owner();
    for (const std::string_view text : {"国", "国国国国国国国国国国国国国国国国"}) {
        Type(text);
        for (const Key key : {Key::Home, Key::Right, Key::Right, Key::End, Key::Left, Key::Backspace}) {
            Press({key});
            const auto caret = label.Find("Caret");
            ASSERT_TRUE(caret);
            const Rect area = label.LocalRect();
            EXPECT_GE(caret->LocalPosition().x, area.min.x - 1);
            EXPECT_LE(caret->LocalPosition().x, area.max.x + 1);
        }
    }
    // Only whole characters that have room are drawn.
    const auto vertices = field_->Label()->GetMesh().Vertices();
    // Four vertices make the quad of one character, with i and i + 2 at opposite corners; a
    // character without room has no width and is skipped.
    for (size_t i = 0; i < vertices.size(); i += 4) {
        const float left = vertices[i].position.x, right = vertices[i + 2].position.x;
        if (left == right) continue;
        EXPECT_GT(left, -label.Width() / 2 - 5);
        EXPECT_LT(right, label.Width() / 2 + 5);
    }
    Press({Key::Enter});
    EXPECT_FALSE(label.Find("Caret"));
}

TEST_F(InputFieldTest, ASmallScreenShowsTheFirstLetterToo) {
    Screen::Get().Resize(480, 270);
    field_->SetText("veteran");
    engine_.Step(0.01);
    const auto vertices = field_->Label()->GetMesh().Vertices();
    // A letter without room would have no width, so each quad has to run from left to right.
    for (size_t i = 0; i < vertices.size(); i += 4) EXPECT_LT(vertices[i].position.x, vertices[i + 2].position.x) << i;
}

} // namespace
} // namespace engine

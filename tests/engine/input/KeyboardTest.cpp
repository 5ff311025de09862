/*
 * Checks who gets typed text and keys and when the focus ends. A Typist writes down each call that
 * reaches it. After Type and Press the tests step the engine before they look, whereas a focus
 * lost through OnPressed is seen at once.
 */
#include <gtest/gtest.h>

#include "engine/input/Keyboard.h"

namespace engine {
namespace {

class Typist final : public Component, public TakesKeys {
public:
    std::string got;
    void OnText(std::string_view text) override { got += fmt::format("'{}' ", text); }
    void OnKey(Key key) override { got += fmt::format("key {} ", static_cast<int>(key)); }
    void OnFocusLost() override { got += "lost "; }
};

class KeyboardTest : public testing::Test {
protected:
    static Ref<Typist> Make() { return Node::Create("typist")->Add<Typist>(); }

    Engine engine_{{.draw = false}};
    Keyboard& keyboard_ = Keyboard::Get();
};

TEST_F(KeyboardTest, WhatIsTypedGoesToTheFocus) {
    const auto one = Make(), other = Make();
    keyboard_.Focus(*one);
    // Focusing the same one again changes nothing: no loss is told before the text.
    keyboard_.Focus(*one);
    keyboard_.Type("你好");
    keyboard_.Press(Key::Delete);
    engine_.Step(0.1);
    keyboard_.Focus(*other);
    keyboard_.Type("b");
    engine_.Step(0.1);
    EXPECT_EQ(one->got, "'你好' key 1 lost ");
    EXPECT_EQ(other->got, "'b' ");
    EXPECT_EQ(keyboard_.Focused(), other);
}

TEST_F(KeyboardTest, WhatIsSwitchedOffLosesTheFocus) {
    const auto typist = Make();
    keyboard_.Focus(*typist);
    typist->Owner().SetActive(false);
    // A component that is off gets no text, only the word that the focus is gone.
    keyboard_.Type("a");
    engine_.Step(0.1);
    EXPECT_EQ(typist->got, "lost ");
    keyboard_.Focus(*typist);
    Destroy(typist);
    keyboard_.Type("a");
    engine_.Step(0.1);
    EXPECT_FALSE(keyboard_.Focused());
}

TEST_F(KeyboardTest, APressElsewhereTakesTheFocus) {
    const auto typist = Make();
    // This node lies below the typist's own, so a press on it counts as one on the typist.
    const auto inside = Node::Create("text", typist->Owner()), outside = Node::Create("button");
    keyboard_.Focus(*typist);
    keyboard_.OnPressed(inside);
    EXPECT_EQ(typist->got, "");
    keyboard_.OnPressed(outside);
    EXPECT_EQ(typist->got, "lost ");
}

TEST_F(KeyboardTest, KeysOfTestersGoDownForOneFrame) {
    keyboard_.Down('Q');
    // The key is seen in the frame of the next Step and gone in the one after.
    engine_.Step(0.1);
    EXPECT_TRUE(keyboard_.WentDown('Q'));
    EXPECT_FALSE(keyboard_.WentDown('1'));
    engine_.Step(0.1);
    EXPECT_FALSE(keyboard_.WentDown('Q'));
}

} // namespace
} // namespace engine

/*
 * Taps toggles by name and compares the changes they tell, in their order, alone and in a radio
 * group. Make adds a toggle to the page and lets it write its name and state into told_. Each call
 * of Told takes what was written since the last one.
 */
#include "engine/ui/PageTest.h"
#include "engine/ui/Toggle.h"

namespace engine {
namespace {

class ToggleTest : public PageTest {
protected:
    Ref<Toggle> Make(const char* name, Ref<RadioGroup> group = {}) {
        // Each new toggle stands 200 further right than the last, so those of 100 do not overlap
        // and a tap meets one.
        const auto node = PageTest::Make(name, {100, 100}, {200.f * static_cast<float>(page_->ChildCount()), 0});
        const auto toggle = node->Add<Toggle>();
        toggle->SetGroup(group);
        toggle->changed.Add([this, name](bool on) { told_ += fmt::format("{} {}; ", name, on ? "on" : "off"); });
        return toggle;
    }
};

TEST_F(ToggleTest, TapsAndCodeTellRealChanges) {
    const auto toggle = Make("sound");
    const auto check = Node::Create("check", toggle->Owner())->Add<Image>();
    toggle->SetCheck(check);
    // The check mark follows the state from the moment it is set, here to off.
    EXPECT_FALSE(check->Enabled());
    player_.Tap("sound");
    EXPECT_EQ(Told(), "sound on; ");
    EXPECT_TRUE(check->Enabled());
    toggle->SetOn(true);
    EXPECT_EQ(Told(), "");
    toggle->SetOn(false);
    EXPECT_EQ(Told(), "sound off; ");
    EXPECT_FALSE(check->Enabled());
}

TEST_F(ToggleTest, AGroupKeepsOneOn) {
    const auto group = page_->Add<RadioGroup>();
    const auto first = Make("first", group), second = Make("second", group), third = Make("third", group);
    player_.Tap("second");
    EXPECT_EQ(Told(), "second on; ");
    player_.Tap("second"); // one has to stay on
    EXPECT_EQ(Told(), "");
    player_.Tap("first");
    // The old one tells that it is off before the new one tells that it is on.
    EXPECT_EQ(Told(), "second off; first on; ");
    first->Owner().SetActive(false); // hidden ones belong to it all the same
    third->SetOn(true);
    EXPECT_EQ(Told(), "first off; third on; ");
    EXPECT_EQ(group->FirstOn(), third);

    // Code may turn all off even while a tap may not.
    group->TurnAllOff();
    EXPECT_EQ(Told(), "third off; ");
    EXPECT_FALSE(group->FirstOn());
    group->SetAllOffAllowed(true);
    player_.Tap("second");
    player_.Tap("second");
    EXPECT_EQ(Told(), "second on; second off; ");

    Destroy(second);
    third->SetGroup({});
    // Destroyed and departed toggles leave the list, while the hidden first one stays in it.
    EXPECT_EQ(group->Members(), std::vector{first});
}

TEST_F(ToggleTest, WhoJoinsWhileOnTurnsTheOthersOff) {
    const auto group = page_->Add<RadioGroup>();
    const auto first = Make("first", group), second = Make("second");
    first->SetOn(true);
    second->SetOn(true);
    second->SetGroup(group);
    // The newcomer stays on without telling it again; only the one that gives way tells a change.
    EXPECT_EQ(Told(), "first on; second on; first off; ");
}

} // namespace
} // namespace engine

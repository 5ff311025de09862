/*
 * Checks the watch that looks for flaws in the layout of open pages. Each test plants widgets from
 * a piece of JSON into Page_Planted, opens it and gives it time, while the reported flaws gather
 * in flaws_. A table covers flaws that must be found and look-alikes that must pass. The tests
 * after it deal with movement, with logged errors that fail a test at its end, and with the
 * outline of the screen.
 */
#include <gtest/gtest-spi.h>

#include "UITest.h"
#include "engine/testing/Flaws.h"
#include "engine/testing/Meant.h"
#include "engine/ui/Text.h"

namespace game {
namespace {

/// Takes taps on each widget that is named "Btn".
class Page_Planted final : public UIBase {
    void OnCreate() override {
        // A Meant excuses flaws in whatever lies below it, so one on the root could hide what a
        // case has planted. Those on child nodes stay, as the case "Meant" needs.
        Destroy(Ref<Component>(Owner().Get<Meant>()));
        // The buttons are collected first, so that no Tap is set up while the tree is being
        // walked.
        std::vector<Ref<Node>> buttons;
        Owner().Visit([&](Node& node) {
            if (node.Name() == "Btn") buttons.emplace_back(node);
            return true;
        });
        for (const auto& button : buttons) Tap(button, [] {});
    }
};
ENGINE_COMPONENT(Page_Planted);

class PageWatchTest : public UITest {
protected:
    PageWatchTest() {
        // Every report adds a line, so a comparison with the whole string also shows that a flaw
        // was told only once.
        watch_.onFlaw = [this](const std::string& flaw) { flaws_ += flaw + "\n"; };
    }
    /// In the children, WHITE stands for an image with a picture.
    Ref<Node> Plant(std::string_view children) {
        // The children come without the brackets of a list, which are added here. The template
        // must be in place before Open builds the page from it.
        AddTemplate<Page_Planted>(
            "[" + Replaced(std::string(children), "WHITE", R"({"type": "Image", "sprite": "white"})") + "]");
        return Open<Page_Planted>()->Owner();
    }

    std::string flaws_;
};

struct Planted {
    // The flaw is a part of the expected message. If it is empty, the page must pass without any
    // report.
    const char *name, *children, *flaw;
};
class PlantedFlawTest : public PageWatchTest, public testing::WithParamInterface<Planted> {};

// A planted flaw may bring others with it, so only its own message is looked for. Where none is
// expected, the list must be empty.
TEST_P(PlantedFlawTest, IsFoundOrLetPass) {
    Plant(GetParam().children);
    Rest();
    if (*GetParam().flaw)
        EXPECT_NE(flaws_.find(GetParam().flaw), flaws_.npos) << flaws_;
    else
        EXPECT_EQ(flaws_, "");
}

// The flawed layouts come first, then those that must pass. In "ClippedRows" the mask ends 500
// below its middle: the first button spans 490 to 590 and shows a strip of 10, the second starts
// at 590 and is cut off, and neither is a flaw of the page. In "TextOverTheEdgeOfAMask" the
// clipped text starts 60 below the middle of a mask that ends at 50, so nothing of it is left to
// lie on the text below. In "TextOnAPictureOverTheEndOfAText" the picture in between covers the
// words under the number.
const Planted kPlanted[] = {
    {"TooManyLines",
     R"({"name": "Txt", "rect": {"delta": [100, 40]}, "components": [{"type": "Text", "text": "one two three"}]})",
     "Page_Planted/Txt is too low"},
    {"TooLongALine",
     R"({"rect": {"delta": [100, 40]}, "components": [{"type": "Text", "text": "one two three", "wrap": false}]})",
     "is too narrow"},
    {"MissingKey", R"({"rect": {"delta": [900, 40]}, "components": [{"type": "Text", "text": "#1: #UI_NO#"}]})",
     "shows #UI_NO#"},
    {"NoPicture", R"({"rect": {"delta": [100, 100]}, "components": [{"type": "Image"}]})", "has no picture"},
    {"Small", R"({"name": "Btn", "rect": {"delta": [200, 40]}, "components": [WHITE]})", "200 by 40"},
    {"Offscreen", R"({"name": "Btn", "rect": {"delta": [100, 100], "at": [1170, 0]}, "components": [WHITE]})",
     "beyond the edge"},
    {"Covered", R"({"name": "Btn", "rect": {"delta": [100, 100]}, "components": [WHITE]},
                   {"name": "Lid", "rect": {"delta": [120, 120]}, "components": [WHITE]})",
     "is covered by Page_Planted/Lid"},
    {"TextOnText",
     R"({"name": "Low", "rect": {"delta": [400, 60]}, "components": [{"type": "Text", "text": "one two"}]},
                      {"name": "Top", "rect": {"delta": [400, 60], "at": [20, 10]},
                       "components": [{"type": "Text", "text": "three"}]})",
     "Page_Planted/Low lies under Page_Planted/Top"},
    {"Deaf", R"({"name": "Btn", "rect": {"delta": [100, 100]},
                 "components": [{"type": "Image", "sprite": "white", "takesHits": false}]})",
     "nothing on it takes hits"},

    {"Meant", R"({"components": [{"type": "Meant", "flaws": ["small"]}],
                  "children": [{"name": "Btn", "rect": {"delta": [40, 40]}, "components": [WHITE]}]})",
     ""},
    {"Hidden", R"({"name": "Btn", "active": false, "rect": {"delta": [40, 40]}, "components": [WHITE]})", ""},
    {"UnderTheShadeOfAPanel", R"({"name": "Btn", "rect": {"delta": [100, 100]}, "components": [WHITE]},
                                 {"rect": {"min": [0, 0], "max": [1, 1]}, "components": [WHITE]})",
     ""},
    {"TextsThatShareOnlyTheirRectangles",
     R"({"rect": {"delta": [600, 60]}, "components": [{"type": "Text", "text": "left"}]},
        {"rect": {"delta": [600, 60]}, "components": [{"type": "Text", "text": "right", "align": "right"}]})",
     ""},
    {"TextWithItsShadow", R"({"rect": {"delta": [400, 60]}, "components": [{"type": "Text", "text": "one two"}]},
                             {"rect": {"delta": [400, 60], "at": [3, -3]},
                              "components": [{"type": "Text", "text": "one two"}]})",
     ""},
    {"TextOnAPictureOverTheEndOfAText",
     R"({"rect": {"delta": [400, 60]}, "components": [{"type": "Text", "text": "one two three four"}]},
        {"rect": {"delta": [80, 60], "at": [100, 0]}, "components": [WHITE]},
        {"rect": {"delta": [60, 60], "at": [100, 0]}, "components": [{"type": "Text", "text": "5"}]})",
     ""},
    {"TextOverTheEdgeOfAMask", R"({"rect": {"delta": [400, 100]}, "components": [{"type": "RectMask"}], "children": [
            {"rect": {"delta": [400, 60], "at": [0, -90]}, "components": [{"type": "Text", "text": "clipped"}]}]},
        {"rect": {"delta": [400, 60], "at": [0, -90]}, "components": [{"type": "Text", "text": "below"}]})",
     ""},
    {"ClippedRows", R"({"rect": {"delta": [400, 1000]}, "components": [{"type": "RectMask"}], "children": [
                          {"name": "Btn", "rect": {"delta": [400, 100], "at": [0, -540]}, "components": [WHITE]},
                          {"name": "Btn", "rect": {"delta": [400, 100], "at": [0, -640]}, "components": [WHITE]}]})",
     ""},
};
// The name of a case becomes part of the test's name, so it must be unique and made of letters and
// digits.
INSTANTIATE_TEST_SUITE_P(, PlantedFlawTest, testing::ValuesIn(kPlanted),
                         [](const auto& test) { return test.param.name; });

TEST_F(PageWatchTest, AWidgetMayWaitBeyondTheEdgeBeforeItSlidesIn) {
    const auto page =
        Plant(R"({"name": "Btn", "rect": {"delta": [100, 100], "at": [2000, 0]}, "components": [WHITE]})");
    // The button stands still outside the screen for 0.8 seconds and arrives after 1.1. That pause
    // must not be taken for its final place, and the rest of the 4 seconds leaves time for a late
    // report.
    MoveAnchoredTo(page->Find("Btn"), {}, 0.3f).Delay(0.8f);
    player_.Wait(4);
    EXPECT_EQ(flaws_, "");
}

TEST_F(PageWatchTest, SomethingThatMovesForEverHidesNoFlaw) {
    const auto page = Plant(R"({"name": "Btn", "rect": {"delta": [40, 40]}, "components": [WHITE]})");
    // This movement has no end, so a watch that waited for rest would stay silent. It has to
    // report anyway, and just once in 4 seconds.
    MoveAnchoredTo(page->Find("Btn"), {0, 50}, 0.5f).Loops(kEndless, Loop::BackAndForth);
    player_.Wait(4);
    EXPECT_EQ(flaws_, "Page_Planted/Btn is too small to tap: 40 by 40 (small)\n");
}

TEST_F(PageWatchTest, AnErrorFailsTheTestUnlessItIsExpected) {
    log::Error("this one is expected");
    ExpectError("is expected");
    // TearDown is called by hand to see its verdict. The expected error passes, and that
    // expectation does not cover the next one. The framework calls TearDown again after the test,
    // so it must bear being repeated.
    TearDown();
    log::Error("this one is not");
    EXPECT_NONFATAL_FAILURE(TearDown(), "this one is not");
}

TEST_F(PageWatchTest, TheOutlineNamesTheWaitMask) {
    Plant(R"({"name": "Btn", "rect": {"delta": [100, 100]}, "components": [WHITE]})");
    // Looking before the mask is up shows that the line found later comes from the mask.
    EXPECT_EQ(sight::Outline().find("blocked"), std::string::npos);
    pages_.NetWorkMaskUI(true);
    player_.Frames();
    EXPECT_NE(sight::Outline().find("All touches are blocked by Page_NetMask"), std::string::npos);
}

} // namespace
} // namespace game

/*
 * Plays small pages of buttons through a Driver and checks what reached them. MakePage and
 * MakeButton set up the nodes, player_ finds them by name, path or shown text and makes the moves,
 * and a Button writes the events it notes into got, in the order of their arrival. Where a move is
 * to fail, WhyNot catches the MoveFailed and hands back its reason alone. Moves and waits let
 * engine_ run frames, so the expected times and frame counts are its own.
 */
#include <gtest/gtest.h>

#include "engine/input/EventSystem.h"
#include "engine/input/Pointer.h"
#include "engine/testing/Driver.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ShowsText.h"

namespace engine {
namespace {

// Notes its events as words, so that one string shows which came and in what order: a tap leaves
// "press after 0.0 s click ", with the release before the click.
class Button final : public Component, public PointerHandler, public ShowsText {
public:
    std::string got;
    bool Handles(PointerKind) const override { return true; }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override {
        if (kind == PointerKind::Press) got += "press ";
        if (kind == PointerKind::Click) got += event->dragging ? "" : "click ";
        if (kind == PointerKind::EndDrag) {
            const Vec2 way = event->position - event->pressPosition;
            got += fmt::format("dragged {},{} ", std::round(way.x), std::round(way.y));
        }
        if (kind == PointerKind::Release)
            got += fmt::format("after {:.1f} s ", Engine::Get().RealTime() - event->pressTime);
    }
    std::string ShownText() const override { return "text of " + Owner().Name(); }
};

class DriverTest : public testing::Test {
protected:
    void SetUp() override { Node::Create("events")->Add<EventSystem>(); }

    static Ref<Node> MakePage(const char* name) {
        const auto page = Node::Create(name);
        page->Add<Canvas>();
        page->Add<RayCaster>();
        return page;
    }
    static Ref<Button> MakeButton(const char* name, Ref<Node> parent, Vec2 at, Vec2 size = {100, 100}) {
        const auto node = Node::Create(name, parent);
        node->SetAnchoredPosition(at);
        node->SetSize(size);
        node->Add<Image>();
        return node->Add<Button>();
    }
    /// Why the move can't be made, without file and line and without the screen.
    template <class Move>
    static std::string WhyNot(Move&& move) {
        try {
            move();
        } catch (const MoveFailed& failure) {
            const std::string_view what = failure.what();
            EXPECT_EQ(what.substr(0, 15), "DriverTest.cpp:");
            // The colon behind the file name has no space after it, so the first colon with one
            // ends the place of the failure, and the reason begins two characters on.
            const size_t from = what.find(": ") + 2;
            return std::string(what.substr(from, what.find(". On the screen:\n") - from));
        }
        return "done";
    }

    // Stands before player_, so it is made first and destroyed last.
    Engine engine_{{.draw = false}};
    Driver player_;
};

TEST_F(DriverTest, MovesReachWhatTheyName) {
    const auto button = MakeButton("ok", MakePage("page"), {300, 200});
    player_.Tap("ok");
    EXPECT_EQ(std::exchange(button->got, {}), "press after 0.0 s click ");
    player_.Hold("page/ok", 0.5);
    EXPECT_EQ(std::exchange(button->got, {}), "press after 0.5 s click ");
    player_.Drag("ok", {100, -50});
    EXPECT_EQ(std::exchange(button->got, {}), "press after 0.3 s dragged 100,-50 ");
    // The buttons are 600 canvas units apart and the pointer moves by 300, so a canvas unit is
    // half a unit of the pointer here. Drag above takes its way in units of the pointer.
    MakeButton("target", button->Owner().Parent(), {-300, 200});
    player_.DragOnto("ok", "target");
    EXPECT_EQ(std::exchange(button->got, {}), "press after 0.3 s dragged -300,0 ");
    EXPECT_EQ(player_.Text("page"), "text of ok");
}

TEST_F(DriverTest, AFingerTouchesWhereTheThingIsSeen) {
    const auto page = MakePage("page");
    const auto button = MakeButton("ok", page, {0, 0});
    // It lies on ok from -60 to 40 and leaves the strip from 40 to 50, so a tap at the middle of
    // ok would hit the cover.
    const auto cover = MakeButton("cover", page, {-10, 0});
    player_.Tap("ok"); // a strip at its right is free
    EXPECT_EQ(button->got, "press after 0.0 s click ");
    cover->Owner().SetAnchoredPosition({0, 0});
    player_.patience = 0.1;

    struct Case {
        const char* expected;
        std::function<void()> change;
    };
    // Nothing is undone between the cases, so they also show which reason is named first: when ok
    // is moved off the screen its image still takes no hits, and when it is hidden it still stands
    // at 5000.
    const Case cases[] = {
        {"ok is covered by page/cover", [] {}},
        {"done", [&] { Destroy(cover->Owner().Parent()->Find("cover")); }},
        {"ok takes no touches", [&] { button->Owner().Get<Image>()->SetTakesHits(false); }},
        {"ok is not on the screen", [&] { button->Owner().SetAnchoredPosition({5000, 0}); }},
        {"ok is hidden", [&] { button->Owner().SetActive(false); }},
        {"ok is hidden with page", [&] { button->Owner().SetActive(true), page->SetActive(false); }},
        {"ok is not there", [&] { Destroy(page); }},
    };
    for (const auto& [expected, change] : cases) {
        change();
        EXPECT_EQ(WhyNot([&] { player_.Tap("ok"); }), expected);
    }
}

TEST_F(DriverTest, OfTheSameNamesTheOneThatCanBeTouchedCounts) {
    // Both buttons fill the same place and the page made later lies on top. The bare name fits
    // both, while the path lower/close leaves just the covered one.
    const auto lower = MakeButton("close", MakePage("lower"), {0, 0});
    const auto upper = MakeButton("close", MakePage("upper"), {0, 0});
    player_.Tap("close");
    EXPECT_EQ(upper->got, "press after 0.0 s click ");
    player_.patience = 0.1;
    EXPECT_EQ(WhyNot([&] { player_.Tap("lower/close"); }), "lower/close is covered by upper/close");
    EXPECT_EQ(lower->got, "");
}

TEST_F(DriverTest, WaitsHaveALimit) {
    const auto page = MakePage("page");
    int frames = 0;
    // The condition is asked before a frame is run: ten answers are false and the eleventh is
    // true, which makes ten frames.
    player_.WaitUntil("ten frames", [&] { return ++frames > 10; });
    EXPECT_EQ(engine_.FrameCount(), 10);
    player_.patience = 0.5;
    EXPECT_EQ(WhyNot([&] { player_.WaitFor("late"); }), "late did not come within 0.5 s");
    // Half a second of waiting took 30 frames, so a frame is a sixtieth of a second.
    EXPECT_EQ(engine_.FrameCount(), 40);
    const auto late = MakeButton("late", page, {0, 0});
    EXPECT_EQ(player_.WaitFor("late")->Get<Button>(), late);
    EXPECT_EQ(WhyNot([&] { player_.WaitUntilGone("late"); }), "late did not go within 0.5 s");
}

TEST_F(DriverTest, ItWaitsForWhatIsStillComing) {
    const auto page = MakePage("page");
    const auto button = MakeButton("ok", page, {0, 0});
    const auto cover = MakeButton("cover", page, {0, 0});
    int frames = 0;
    engine_.During(Phase::Frame, [&] {
        // Comparing for equality makes this happen once; in later frames the cover is gone and
        // must not be reached through.
        if (++frames == 20) Destroy(cover->Owner().Parent()->Find("cover"));
    });
    player_.Tap("ok");
    EXPECT_EQ(engine_.FrameCount(), 22);
    EXPECT_EQ(button->got, "press after 0.0 s click ");
}

TEST_F(DriverTest, ATapIsForTheThingItselfAndNotForAButtonOnIt) {
    // The row reaches from -200 to 200 and buy, as its child, lies on it from -100 to 100. A tap
    // meant for the row has to land beside buy.
    const auto row = MakeButton("row", MakePage("page"), {0, 0}, {400, 100});
    const auto button = MakeButton("buy", row->Owner(), {0, 0}, {200, 100});
    player_.Tap("row");
    EXPECT_EQ(row->got, "press after 0.0 s click ");
    player_.Tap(Saying("text of buy"));
    EXPECT_EQ(std::exchange(button->got, {}), "press after 0.0 s click ");
    player_.Drag("row", {0, 50}); // which may begin anywhere
    EXPECT_EQ(button->got, "press after 0.3 s dragged 0,50 ");
    EXPECT_EQ(player_.Texts("row"), (std::vector<std::string>{"text of row", "text of buy"}));
}

TEST_F(DriverTest, WhatIsAlmostScrolledOutCanStillBeTouched) {
    const auto frame = Node::Create("frame", MakePage("page"));
    frame->SetSize({200, 200});
    frame->Add<RectMask>();
    // Its lower edge is at 146 - 50 = 96 and the mask ends at 100.
    const auto button = MakeButton("ok", frame, {0, 146}); // four units are left of it
    player_.Tap("ok");
    EXPECT_EQ(button->got, "press after 0.0 s click ");
}

TEST_F(DriverTest, OnlyWhatIsDrawnIsSeen) {
    const auto page = MakePage("page"), frame = Node::Create("frame", page);
    frame->SetSize({200, 200});
    const auto mask = frame->Add<RectMask>();
    const auto fade = frame->Add<FadeGroup>();
    const auto button = MakeButton("ok", frame, {0, 0});
    Node& node = button->Owner();
    const auto image = node.Get<Image>();
    // The changes add up. The button stays at 151, where its lower edge of 101 is just past the
    // end of the mask at 100, and is seen again once the mask is off. A child with a picture makes
    // it count as seen though its own image is clear, and so does having no picture at all.
    const struct {
        const char* what;
        std::function<void()> change;
        bool seen;
    } cases[] = {
        {"as it is", [] {}, true},
        {"scrolled out", [&] { node.SetAnchoredPosition({0, 151}); }, false},
        {"not cut off", [&] { mask->SetEnabled(false); }, true},
        {"faded away", [&] { fade->SetAlpha(0); }, false},
        {"back again", [&] { fade->SetAlpha(0.1f); }, true},
        {"a picture switched off", [&] { image->SetEnabled(false); }, false},
        {"a clear one", [&] { image->SetEnabled(true), image->SetAlpha(0); }, false},
        {"with something on it", [&] { MakeButton("more", node, {0, 0}); }, true},
        {"scaled to nothing", [&] { node.SetLocalScale(0); }, false},
        {"without any picture", [&] { Destroy(image), Destroy(node.Find("more")), node.SetLocalScale(1); }, true},
        {"the page not drawn", [&] { page->Get<Canvas>()->SetEnabled(false); }, false},
    };
    for (const auto& [what, change, seen] : cases) {
        change();
        EXPECT_EQ(player_.Sees("ok"), seen) << what;
    }
}

TEST_F(DriverTest, AFailureTellsWhatIsOnTheScreen) {
    // Nodes that show nothing and lead to a single one are joined to a path, as in
    // Page_Mail/List/mask. The button far away and the hidden one are left out.
    const auto page = MakePage("Page_Mail"), list = Node::Create("mask", Node::Create("List", page));
    for (const char* name : {"0", "1"}) MakeButton("Btn_Get", MakeButton(name, list, {0, 0})->Owner(), {0, 0});
    MakeButton("far away", list, {9999, 0});
    MakeButton("hidden", page, {0, 0})->Owner().SetActive(false);
    try {
        player_.Text("Txt_Title");
        FAIL();
    } catch (const MoveFailed& failure) {
        const std::string_view what = failure.what();
        EXPECT_EQ(what.substr(what.find(": ") + 2), R"(Txt_Title is not there. On the screen:
Page_Mail/List/mask
  0 "text of 0"
    Btn_Get "text of Btn_Get"
  1 "text of 1"
    Btn_Get "text of Btn_Get"
)");
    }
}

} // namespace
} // namespace engine

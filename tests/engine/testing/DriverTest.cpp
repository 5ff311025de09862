#include <gtest/gtest.h>

#include "engine/input/EventSystem.h"
#include "engine/input/Pointer.h"
#include "engine/testing/Driver.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ShowsText.h"

namespace engine {
namespace {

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
    /// Why the move can't be made, without file and line.
    template <class Move>
    static std::string WhyNot(Move&& move) {
        try {
            move();
        } catch (const MoveFailed& failure) {
            const std::string_view what = failure.what();
            EXPECT_EQ(what.substr(0, 15), "DriverTest.cpp:");
            return std::string(what.substr(what.find(": ") + 2));
        }
        return "done";
    }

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
    MakeButton("target", button->Owner().Parent(), {-300, 200});
    player_.DragOnto("ok", "target");
    EXPECT_EQ(std::exchange(button->got, {}), "press after 0.3 s dragged -300,0 ");
    EXPECT_EQ(player_.Text("page"), "text of ok");
}

TEST_F(DriverTest, AFingerTouchesWhereTheThingIsSeen) {
    const auto page = MakePage("page");
    const auto button = MakeButton("ok", page, {0, 0});
    const auto cover = MakeButton("cover", page, {-10, 0});
    player_.Tap("ok"); // a strip at its right is free
    EXPECT_EQ(button->got, "press after 0.0 s click ");
    cover->Owner().SetAnchoredPosition({0, 0});

    struct Case {
        const char* expected;
        std::function<void()> change;
    };
    const Case cases[] = {
        {"ok is covered by page/cover", [] {}},
        {"done", [&] { Destroy(cover->Owner().Parent()->Find("cover")); }},
        {"ok takes no touches", [&] { button->Owner().Get<Image>()->SetTakesHits(false); }},
        {"ok is not on the screen",
         [&] {
             button->Owner().SetAnchoredPosition({5000, 0});
         }},
        {"ok is not there", [&] { button->Owner().SetActive(false); }},
    };
    for (const auto& [expected, change] : cases) {
        change();
        EXPECT_EQ(WhyNot([&] { player_.Tap("ok"); }), expected);
    }
}

TEST_F(DriverTest, OfTheSameNamesTheOneThatCanBeTouchedCounts) {
    const auto lower = MakeButton("close", MakePage("lower"), {0, 0});
    const auto upper = MakeButton("close", MakePage("upper"), {0, 0});
    player_.Tap("close");
    EXPECT_EQ(upper->got, "press after 0.0 s click ");
    EXPECT_EQ(WhyNot([&] { player_.Tap("lower/close"); }), "lower/close is covered by upper/close");
    EXPECT_EQ(lower->got, "");
}

TEST_F(DriverTest, WaitsHaveALimit) {
    const auto page = MakePage("page");
    int frames = 0;
    player_.WaitUntil("ten frames", [&] { return ++frames > 10; });
    EXPECT_EQ(engine_.FrameCount(), 10);
    EXPECT_EQ(WhyNot([&] { player_.WaitFor("late", 0.5); }), "late did not come within 0.5 s");
    EXPECT_EQ(engine_.FrameCount(), 40);
    const auto late = MakeButton("late", page, {0, 0});
    EXPECT_EQ(player_.WaitFor("late")->Get<Button>(), late);
    EXPECT_EQ(WhyNot([&] { player_.WaitUntilGone("late", 0.5); }), "late did not go within 0.5 s");
}

} // namespace
} // namespace engine

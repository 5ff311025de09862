/*
 * Drives touches through the engine frame by frame and compares the pointer events that arrive,
 * and their order, with a line of text. Each Scribe appends what it gets to the global told; Pass
 * plays the whole way of a finger and returns the text, with a bar before the events of the lift.
 * Touches are taken up by a Step, so a frame has to pass before told is read. The tests at the end
 * call RayCast directly to see which nodes lie under a point.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/input/EventSystem.h"
#include "engine/input/HitArea.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/input/Touches.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

// Name uses a PointerKind as an index here, so the order has to be that of the enum.
constexpr const char* kKinds[] = {"enter", "exit", "press", "release", "click", "potential", "begin", "drag", "end"};

std::string told;

/// Writes down the events that it takes, and does what the test wants inside them.
class Scribe final : public Component, public PointerHandler {
public:
    /// Names from kKinds.
    std::string takes;
    std::function<void(PointerKind, PointerEvent&)> inside;

    // A plain search in the text, which works because none of the names in kKinds is part of
    // another. An empty text handles nothing.
    bool Handles(PointerKind kind) const override { return takes.find(Name(kind)) != std::string::npos; }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override {
        // Written before inside runs, so an event whose handler throws or destroys the node is
        // still in the text.
        told += fmt::format("{}.{} ", Owner().Name(), Name(kind));
        if (inside) inside(kind, *event);
    }

private:
    static std::string_view Name(PointerKind kind) { return kKinds[static_cast<int>(kind)]; }
};

constexpr const char* kAll = "enter exit press release click potential begin drag end";
constexpr const char* kNoDrags = "enter exit press release click";
constexpr const char* kDrags = "potential begin drag end";

/// A page with a list: the viewport takes drags, its upper row takes taps, its lower one everything; between them is a
/// gap. Beside the list is a button. One pixel is two units.
class PointerTest : public testing::Test {
protected:
    void SetUp() override {
        told.clear();
        Node::Create("events")->Add<EventSystem>();
        page_ = Node::Create("page");
        page_->Add<Canvas>();
        page_->Add<RayCaster>();
        Make("view", page_, {{0, 0}, {200, 300}}, kDrags);
        Make("upper", Get("view"), {{0, 200}, {200, 300}}, kNoDrags);
        Make("lower", Get("view"), {{0, 0}, {200, 100}}, kAll);
        Make("button", page_, {{300, 0}, {400, 100}}, "press release click");
        engine_.Step(0.1);
    }

    /// The rectangle is in pixels of the screen.
    Ref<Scribe> Make(const char* name, Ref<Node> parent, Rect place, const char* takes) {
        const auto node = Node::Create(name, parent);
        node->SetAnchors({0, 0}, {0, 0});
        node->SetPivot({0, 0});
        // The corner is given on the screen but set from the corner of the parent, so the parent's
        // place is taken off. That is enough for children of the page and of nodes directly on it.
        // The upper row starts at 200 pixels, so at 400 units.
        const Vec2 origin = parent == page_ ? Vec2{} : parent->AnchoredPosition();
        node->SetAnchoredPosition(place.min * 2 - origin);
        node->SetSize(place.Size() * 2);
        node->Add<Image>();
        const auto scribe = node->Add<Scribe>();
        scribe->takes = takes;
        return scribe;
    }
    Ref<Node> Get(const char* name) { return page_->FindBelow(name); }
    Ref<Scribe> ScribeOf(const char* name) { return Get(name)->Get<Scribe>(); }

    void Frame() { engine_.Step(1 / 60.0); }
    // Hands over the text and empties it, so each check sees only what came since the last.
    static std::string Told() { return std::exchange(told, {}); }

    /// A finger comes down at the first point, passes the others, one in each frame, and goes up at the last.
    std::string Pass(const std::vector<Vec2>& way) {
        auto& touches = Touches::Get();
        // The way needs at least one point. With a single one the finger goes up where it came
        // down, a frame later.
        touches.Down(0, way.front());
        Frame();
        for (size_t i = 1; i < way.size(); ++i) {
            touches.Move(0, way[i]);
            Frame();
        }
        told += "| ";
        touches.Up(0, way.back());
        Frame();
        return Told();
    }

    Engine engine_{{.draw = false}};
    Ref<Node> page_;
};

TEST_F(PointerTest, EventsComeInTheirOrder) {
    struct Case {
        const char* what;
        std::vector<Vec2> way;
        const char* expected;
    };
    // The threshold is 27 pixels: a twentieth of 540.
    const Case cases[] = {
        {"a tap bubbles, each kind to its own handler",
         {{50, 250}},
         "upper.enter upper.press view.potential | upper.release upper.click upper.exit "},
        {"a wobble is no drag",
         {{50, 250}, {77, 250}},
         "upper.enter upper.press view.potential | upper.release upper.click upper.exit "},
        {"a drag takes the press from another node",
         {{50, 250}, {78, 250}, {78, 251}, {78, 251}},
         "upper.enter upper.press view.potential view.begin upper.release view.drag view.drag | view.end upper.exit "},
        {"who takes press and drag gets the click too, before the end of the drag",
         {{50, 50}, {80, 50}},
         "lower.enter lower.press lower.potential lower.begin lower.drag | lower.release lower.click lower.end "
         "lower.exit "},
        {"drags stay with their handler wherever the finger goes",
         {{50, 50}, {350, 50}, {700, 50}},
         "lower.enter lower.press lower.potential lower.begin lower.drag lower.exit lower.drag | lower.release "
         "lower.end "},
        {"a press that ends elsewhere is no click", {{350, 50}, {450, 50}}, "button.press | button.release "},
        {"a click needs the same handler at both ends, not the same way",
         {{350, 50}, {500, 50}, {350, 60}},
         "button.press | button.release button.click "},
        {"nothing is there", {{600, 400}, {50, 250}}, "upper.enter | upper.exit "},
    };
    // A way of 27 pixels, from 50 to 77, is not yet a drag; one of 28 is. The frame that begins it
    // also brings the first drag, and a frame without movement brings none, so the third way has
    // four points but two drags. There the upper row loses its press to the view and gets no
    // click, while the lower row handles both and keeps it.
    for (const auto& [what, way, expected] : cases) EXPECT_EQ(Pass(way), expected) << what;
}

TEST_F(PointerTest, SomeAreDraggedByTheFirstMovement) {
    // Set while the finger comes down, this drops the threshold: one pixel begins the drag. The
    // second frame has no movement and begins nothing.
    ScribeOf("view")->inside = [](PointerKind kind, PointerEvent& event) {
        if (kind == PointerKind::PotentialDrag) event.dragsAtOnce = true;
    };
    EXPECT_EQ(Pass({{50, 250}, {50, 250}, {51, 250}}),
              "upper.enter upper.press view.potential view.begin upper.release view.drag | view.end upper.exit ");
    EXPECT_EQ(Pass({{50, 250}}), "upper.enter upper.press view.potential | upper.release upper.click upper.exit ");
}

TEST_F(PointerTest, OnlyWhatIsNoLongerUnderTheFingerIsLeft) {
    // Enter goes to the node under the finger and to those above it in the tree that want it. From
    // the gap to a row the view is therefore not left; at the button both are, the inner one
    // first.
    ScribeOf("view")->takes = "enter exit";
    ScribeOf("upper")->takes = ScribeOf("lower")->takes = "enter exit";
    EXPECT_EQ(Pass({{50, 150}, {50, 50}, {50, 150}, {50, 250}, {350, 50}}),
              "view.enter lower.enter lower.exit upper.enter upper.exit view.exit | ");
}

TEST_F(PointerTest, ARowThatMovesWithTheFingerIsNotLeft) {
    ScribeOf("lower")->inside = [&](PointerKind kind, const PointerEvent& event) {
        const auto row = Get("lower");
        // The finger goes up by 40 pixels and the row follows by 80 units, so the row reaches from
        // 40 to 140 when the finger is at 130. What is under the finger has to be looked up after
        // the drag, or the row would be left.
        if (kind == PointerKind::Drag) row->SetAnchoredPosition(row->AnchoredPosition() + event.delta * 2);
    };
    EXPECT_EQ(Pass({{50, 90}, {50, 130}, {50, 170}}),
              "lower.enter lower.press lower.potential lower.begin lower.drag lower.drag | lower.release lower.click "
              "lower.end lower.exit ");
}

TEST_F(PointerTest, TheEndReachesWhatWasHiddenOrCovered) {
    Touches::Get().Down(0, {50, 50});
    Frame();
    Touches::Get().Move(0, {80, 50});
    Frame();
    Told();
    // A hidden handler gets no more drags, but what has begun is still brought to an end: the exit
    // in the next frame, release and end with the lift. There is no click.
    Get("lower")->SetActive(false);
    Touches::Get().Move(0, {90, 50});
    Frame();
    EXPECT_EQ(Told(), "lower.exit ");
    Touches::Get().Up(0, {80, 50});
    Frame();
    EXPECT_EQ(Told(), "lower.release lower.end ");

    Touches::Get().Down(0, {350, 50});
    Frame();
    // The cover handles nothing but lies on top, so the lift isn't over the button any more and
    // makes no click.
    Make("cover", page_, {{0, 0}, {1000, 500}}, "");
    Touches::Get().Up(0, {350, 50});
    Frame();
    EXPECT_EQ(Told(), "button.press button.release ");
}

TEST_F(PointerTest, TheRecordOfAPressCanBeReadLater) {
    PointerEventPtr kept;
    ScribeOf("button")->inside = [&](PointerKind, const PointerEvent& event) {
        told += fmt::format("{},{} from {},{} at {:.2f}; ", event.position.x, event.position.y, event.pressPosition.x,
                            event.pressPosition.y, event.pressTime);
    };
    Touches::Get().Down(3, {350, 50});
    Frame();
    Touches::Get().Move(3, {360, 55});
    Touches::Get().Up(3, {360, 55});
    Frame();
    // The 0.1 seconds of SetUp and a frame of 1/60 make 0.117, the time of the press. Only the
    // position moves on; place and time of the press stay.
    EXPECT_EQ(Told(),
              "button.press 350,50 from 350,50 at 0.12; button.release 360,55 from 350,50 at 0.12; button.click "
              "360,55 from 350,50 at 0.12; ");
}

TEST_F(PointerTest, EachFingerHasItsOwnPress) {
    auto& touches = Touches::Get();
    std::string counts;
    ScribeOf("button")->inside = [&](PointerKind, const PointerEvent& event) {
        // A finger that goes up still counts in its last frame, so there are two at the release as
        // well.
        counts += fmt::format("{} of {}; ", event.pointerId, touches.Count());
    };
    touches.Down(0, {50, 250});
    Frame();
    touches.Down(1, {350, 50});
    Frame();
    touches.Up(1, {350, 50});
    Frame();
    touches.Up(0, {50, 250});
    Frame();
    EXPECT_EQ(Told(),
              "upper.enter upper.press view.potential button.press button.release button.click upper.release "
              "upper.click upper.exit ");
    EXPECT_EQ(counts, "1 of 2; 1 of 2; 1 of 2; ");
}

TEST_F(PointerTest, WhatTheSystemTakesAwayIsNoClick) {
    Touches::Get().Down(0, {350, 50});
    Frame();
    Touches::Get().CancelAll();
    Frame();
    EXPECT_EQ(Told(), "button.press button.release ");
}

TEST_F(PointerTest, TheNewestEventSystemCounts) {
    const auto newer = Node::Create("newer")->Add<EventSystem>();
    // The way below is 100 pixels long: a drag by the usual threshold of 27, but not beyond this
    // one.
    newer->SetDragThreshold(100);
    EXPECT_EQ(EventSystem::Current(), newer);
    EXPECT_EQ(Pass({{50, 250}, {150, 250}}),
              "upper.enter upper.press view.potential | upper.release upper.click upper.exit ");

    // Without one there are no events, but a press that runs still gets its end.
    Touches::Get().Down(0, {350, 50});
    Frame();
    newer->Owner().SetActive(false);
    FindActive("events")->SetActive(false);
    Frame();
    EXPECT_EQ(Told(), "button.press button.release ");
    EXPECT_EQ(Pass({{350, 50}}), "| ");
}

TEST_F(PointerTest, HandlersMayEndAnything) {
    const log::Capture lines;
    Get("upper")->Add<Scribe>()->takes = "press click"; // all that handle it on one node get it
    EXPECT_EQ(Pass({{50, 250}}),
              "upper.enter upper.press upper.press view.potential | upper.release upper.click upper.click upper.exit ");
    ScribeOf("upper")->inside = [&](PointerKind kind, const PointerEvent&) {
        // The first Scribe destroys the view with both rows. The second one on the same node, the
        // drag and the lift then have nobody to go to.
        if (kind == PointerKind::Press) Destroy(Get("view"));
    };
    EXPECT_EQ(Pass({{50, 250}}), "upper.enter upper.press | ");
    // An exception becomes a line in the log and doesn't end the press: release and click still
    // come.
    ScribeOf("button")->inside = [](PointerKind kind, const PointerEvent&) {
        if (kind == PointerKind::Press) throw std::runtime_error("broken");
    };
    EXPECT_EQ(Pass({{350, 50}}), "button.press | button.release button.click ");
    EXPECT_EQ(lines.Text(), "exception: Scribe.OnPointer of button: broken\n");
}

TEST_F(PointerTest, CodeCanDeliverAnEventToOneNode) {
    const auto event = std::make_shared<PointerEvent>();
    // The answer tells whether a handler took the event. A kind it doesn't take, a disabled
    // handler or no node at all gives false.
    EXPECT_TRUE(Deliver(Get("button"), PointerKind::Click, event));
    EXPECT_FALSE(Deliver(Get("button"), PointerKind::Drag, event));
    ScribeOf("button")->SetEnabled(false);
    EXPECT_FALSE(Deliver(Get("button"), PointerKind::Click, event));
    EXPECT_FALSE(Deliver({}, PointerKind::Click, event));
    EXPECT_EQ(Told(), "button.click ");
}

TEST_F(PointerTest, TouchesGoOnWhileTheTimeOfTheGameStands) {
    engine_.SetTimeScale(0);
    EXPECT_EQ(Pass({{350, 50}}), "button.press | button.release button.click ");
}

TEST_F(PointerTest, ADoubleTapStaysOnThePageThatWasTapped) {
    Screen::Get().Resize(1171, 1080); // things are as large on it as on one of half the height
    const auto popup = Node::Create("popup");
    const auto canvas = popup->Add<Canvas>();
    canvas->SetOrder(100);
    popup->Add<RayCaster>();
    popup->Add<Image>();
    popup->Add<Scribe>()->takes = "press click";
    const auto show = [&](bool shown) { canvas->SetEnabled(shown); };
    // Here shown says whether the popup is up at the first tap, tapped is what the click of that
    // tap does, pause is the time before the second tap, and frame the length of the frame that
    // takes it. An empty expected means that the second tap is swallowed.
    struct Case {
        const char* what;
        bool shown;
        std::function<void()> tapped;
        Vec2 second;
        double pause;
        const char* expected;
        double frame = 1 / 60.0;
    };
    // The places are 50 and 60 pixels from the button's. A tenth of this screen's height would be
    // 108 and count both as near, so the size of the design must decide.
    const Vec2 button{350, 50}, near{350, 100}, far{350, 110}; // a tenth of the design is 54 pixels
    const Case cases[] = {
        {"on a page that has opened", false, [&] { show(true); }, near, 0.2, ""},
        {"on the page below one that has closed", true, [&] { show(false); }, button, 0.2, ""},
        {"on a page that closed and came back", true, [&] { show(false), show(true); }, button, 0.2, ""},
        {"on the same page", true, [] {}, button, 0.05, "popup.press popup.click "},
        {"elsewhere on the new page", false, [&] { show(true); }, far, 0.05, "popup.press popup.click "},
        {"later", false, [&] { show(true); }, button, 0.3, "popup.press popup.click "},
        {"during a long frame, such as one that opens a page", false, [&] { show(true); }, button, 0.1, "", 0.5},
    };
    for (const auto& [what, shown, tapped, second, pause, expected, frame] : cases) {
        show(shown);
        // Longer than the pauses of the cases, so the taps of one don't count for the next.
        engine_.Step(1);
        const auto first = shown ? popup->Get<Scribe>() : ScribeOf("button");
        first->inside = [&](PointerKind kind, const PointerEvent&) {
            if (kind == PointerKind::Click) tapped();
        };
        Pass({button});
        first->inside = {};
        engine_.Step(pause);
        Touches::Get().Down(0, second);
        // A pause of 0.2 seconds still swallows the tap and one of 0.3 doesn't. The long frame
        // adds 0.5 to a pause of 0.1 and yet must not make the tap late, since the finger came
        // down before that time passed.
        engine_.Step(frame);
        Touches::Get().Up(0, second);
        Frame();
        EXPECT_EQ(Told(), expected) << what;
    }
}

TEST_F(PointerTest, OneWhoTapsOnAndOnStaysOnThePageForALittleLonger) {
    const auto popup = Node::Create("popup");
    popup->Add<Canvas>()->SetOrder(100);
    popup->Add<RayCaster>();
    popup->Add<Image>();
    popup->Add<Scribe>()->takes = "click";
    popup->SetActive(false);
    ScribeOf("button")->inside = [&](PointerKind kind, const PointerEvent&) {
        if (kind == PointerKind::Click) popup->SetActive(true);
    };
    std::string taps;
    for (int tap = 0; tap < 4; ++tap) {
        // The taps follow each other by about 0.23 seconds. Each comes soon after the one before,
        // but the fourth is 0.7 after the first and counts, so tapping on can't keep the page deaf
        // for ever.
        taps += Pass({{350, 50}}) + "; ";
        engine_.Step(0.2);
    }
    EXPECT_EQ(taps, "button.press | button.release button.click ; | ; | ; | popup.click ; ");
}

TEST_F(PointerTest, ADoubleTapUsesNothingThatHasComeToItsPlaceOnTheSamePage) {
    const Vec2 edge{395, 50}, beside{405, 50};
    // This one lies in the place of the button and above it, but is off until the button's click
    // switches it on.
    auto& next = Make("next", page_, {{300, 0}, {400, 100}}, "click")->Owner();
    Make("neighbour", page_, {{400, 0}, {500, 100}}, "click");
    next.SetActive(false);
    ScribeOf("button")->takes = "click";
    Pass({edge});
    // The neighbour was there at the first tap already, so it gets its click though it is only 10
    // pixels away.
    EXPECT_EQ(Pass({beside}), "| neighbour.click ") << "who taps two neighbours means both";

    ScribeOf("button")->inside = [&](auto&&...) { next.SetActive(true); };
    Pass({edge});
    // What has appeared since the first tap gets nothing yet; after another 0.6 seconds it does.
    EXPECT_EQ(Pass({edge}), "| ");
    engine_.Step(0.6);
    EXPECT_EQ(Pass({edge}), "| next.click ");
}

TEST_F(PointerTest, AShadeThatTakesTheSecondTapAlsoKeepsOffTheThird) {
    const auto shade = Node::Create("shade");
    shade->Add<Canvas>()->SetOrder(100);
    shade->Add<RayCaster>();
    // There is no Scribe here: the shade catches taps without handling them.
    shade->Add<Image>();
    shade->SetActive(false);
    ScribeOf("button")->takes = "click";
    ScribeOf("button")->inside = [&](auto&&...) { shade->SetActive(true); };
    const Vec2 point{350, 50};
    EXPECT_EQ(Pass({point}), "| button.click ");
    EXPECT_EQ(Pass({point}), "| ");
    shade->SetActive(false);
    // The button is uncovered again, but the tap before this one fell on the shade and not on it.
    EXPECT_EQ(Pass({point}), "| ");
}

TEST_F(PointerTest, AFieldLosesTheFocusBeforeThePressElsewhere) {
    class Field final : public Component, public TakesKeys {
    public:
        void OnText(std::string_view) override {}
        void OnKey(Key) override {}
        void OnFocusLost() override { told += "end "; }
    };
    // The field is on the upper row, so a press there leaves the focus alone. The press on the
    // button ends it before the button hears of it.
    Keyboard::Get().Focus(*Get("upper")->Add<Field>());
    Keyboard::Get().Type("typed in the same frame");
    EXPECT_EQ(Pass({{50, 250}}), "upper.enter upper.press view.potential | upper.release upper.click upper.exit ");
    EXPECT_EQ(Pass({{350, 50}}), "end button.press | button.release button.click ");
}

// --- What lies under a finger ---------------------------------------------------------------------------------------
class RayCastTest : public PointerTest {
protected:
    static std::string Under(Vec2 screen) {
        std::string names;
        for (const auto& hit : RayCast(screen)) names += hit.node->Name() + (hit.ui ? " " : "! ");
        return names;
    }
};

TEST_F(RayCastTest, TopmostFirst) {
    EXPECT_EQ(Under({50, 250}), "upper view ");
    EXPECT_EQ(Under({50, 150}), "view ");
    // The page itself has no graphic, so its empty places aren't hit.
    EXPECT_EQ(Under({600, 500}), "");
    Make("cover", page_, {{0, 0}, {200, 300}}, "");
    EXPECT_EQ(Under({50, 250}), "cover upper view ");
    Get("view")->SetLastSibling();
    EXPECT_EQ(Under({50, 250}), "upper view cover ");
}

TEST_F(RayCastTest, WhatDecides) {
    struct Case {
        const char* what;
        std::function<void()> change;
        const char* expected;
    };
    const auto upper = Get("upper"), view = Get("view");
    const auto group = view->Add<FadeGroup>();
    const auto mask = view->Add<RectMask>();
    // The changes add up: each case starts from what the ones before have left. A view of 400
    // units ends at 200 pixels, below the point at 250, and its mask cuts off the upper row there.
    // Mirrored about its left edge the row would lie left of the screen, so it is also moved by
    // its width of 400 units.
    const Case cases[] = {
        {"looks don't matter", [&] { upper->Get<Image>()->SetColor(kClear), group->SetAlpha(0); }, "upper view "},
        {"the flag does", [&] { upper->Get<Image>()->SetTakesHits(false); }, "view "},
        {"and back", [&] { upper->Get<Image>()->SetTakesHits(true); }, "upper view "},
        {"a disabled graphic", [&] { upper->Get<Image>()->SetEnabled(false); }, "view "},
        {"enabled", [&] { upper->Get<Image>()->SetEnabled(true); }, "upper view "},
        {"an inactive node", [&] { upper->SetActive(false); }, "view "},
        {"active", [&] { upper->SetActive(true); }, "upper view "},
        {"a deaf group", [&] { group->SetBlocksHits(false); }, ""},
        {"hearing again", [&] { group->SetBlocksHits(true); }, "upper view "},
        {"outside the mask", [&] { view->SetSize({400, 400}); }, ""},
        {"without the mask", [&] { mask->SetEnabled(false); }, "upper "},
        {"scaled to nothing", [&] { upper->SetLocalScale(0); }, ""},
        {"mirrored", [&] { upper->SetLocalScale({-1, 1, 1}), upper->SetAnchoredPosition({400, 400}); }, "upper "},
        {"the page deaf", [&] { page_->Get<RayCaster>()->SetEnabled(false); }, ""},
        {"the page hearing", [&] { page_->Get<RayCaster>()->SetEnabled(true); }, "upper "},
        {"the page not drawn", [&] { page_->Get<Canvas>()->SetEnabled(false); }, ""},
    };
    for (const auto& [what, change, expected] : cases) {
        change();
        EXPECT_EQ(Under({50, 250}), expected) << what;
    }
}

TEST_F(RayCastTest, CanvasesByCameraAndOrder) {
    const auto addPage = [&](const char* name, int order, Ref<Camera> camera) {
        const auto page = Node::Create(name);
        const auto canvas = page->Add<Canvas>();
        canvas->SetOrder(order);
        canvas->SetCamera(camera);
        page->Add<RayCaster>();
        page->Add<Image>();
    };
    const auto addCamera = [](const char* name, float depth) {
        const auto camera = Node::Create(name)->Add<Camera>();
        camera->SetForUi(true);
        camera->SetDepth(depth);
        return camera;
    };
    const auto front = addCamera("front camera", 2), back = addCamera("back camera", 1);
    addPage("front", 0, front);
    addPage("popup", 200, back);
    addPage("below", 100, back);
    // The page without a camera comes first. Then the depth of the camera counts before the order:
    // front with order 0 lies above popup with 200.
    EXPECT_EQ(Under({50, 150}), "view front popup below ");
}

TEST_F(RayCastTest, ThingsOfTheSceneAreHitBelowTheInterface) {
    const auto camera = Node::Create("Main Camera")->Add<Camera>();
    const auto house = Node::Create("house"), door = Node::Create("door", house);
    house->SetSize({2, 2}); // world units; 100 are 50 pixels here
    house->Add<HitArea>();
    house->Add<Scribe>()->takes = "click";
    door->Add<HitArea>()->SetPolygon({{-0.5f, -1}, {0, 1}, {0.5f, -1}});
    const Vec2 middle = camera->WorldToScreen({0, 0}).XY();
    EXPECT_EQ(Under(middle), "door! house! ");
    // A unit is 50 pixels here, so this is 0.4 to the side and up. At that height the triangle
    // reaches only 0.15 to either side, while the house goes to 1.
    EXPECT_EQ(Under(middle + Vec2{20, 20}), "house! ");
    EXPECT_EQ(Under(middle + Vec2{60, 0}), "");
    // The door is hit first but handles nothing, so the click goes up to the house.
    EXPECT_EQ(Pass({middle}), "| house.click ");

    const auto overUi = [&](Vec2 point) {
        Touches::Get().Down(0, point);
        Frame();
        const bool over = PointerOverUi();
        Touches::Get().Up(0, point);
        Frame();
        Frame();
        return over;
    };
    EXPECT_FALSE(overUi(middle));
    Make("cover", page_, {{0, 0}, {1100, 500}}, "");
    EXPECT_EQ(Under(middle), "cover door! house! ");
    EXPECT_TRUE(overUi(middle));
    EXPECT_FALSE(PointerOverUi());
}

TEST_F(RayCastTest, AProbeFindsTheAreaDrawnLast) {
    const auto figure = Node::Create("figure", page_);
    const auto head = Node::Create("head", figure), hat = Node::Create("hat", figure);
    for (const auto& part : {head, hat}) {
        part->SetSize({100, 100});
        part->Add<HitArea>();
    }
    hat->SetAnchoredPosition({0, 50});
    // The head reaches from -50 to 50 and the hat from 0 to 100, so the middle of the head is on
    // both; -20 is on the head only and -60 on neither.
    EXPECT_EQ(HitArea::At(head->Position().XY()), hat->Get<HitArea>());
    EXPECT_EQ(HitArea::At(head->PointToWorld({0, -20}).XY()), head->Get<HitArea>());
    EXPECT_FALSE(HitArea::At(head->PointToWorld({0, -60}).XY()));
    hat->SetActive(false);
    EXPECT_EQ(HitArea::At(head->Position().XY()), head->Get<HitArea>());
    EXPECT_EQ(Under({585, 270}), ""); // inside the interface an area takes no events of its own
}

} // namespace
} // namespace engine

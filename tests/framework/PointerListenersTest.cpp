/*
 * Plays fingers on a page of boxes and checks which handlers of a listener run and in what order.
 * Handlers append words to one string, which each check takes and empties, so a comparison covers
 * presence, absence and order at once. The tests go from clicks and long presses through repeats
 * and drags to presses handed on to lower listeners, and end with drags handed to one of two
 * nested lists. Boxes made later under the same parent lie above earlier ones, which decides who
 * is hit.
 */
#include "GameTest.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Touches.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/base/EventManager.h"
#include "framework/input/DragRouting.h"
#include "framework/input/PassEventTriggerListener.h"

namespace game {
namespace {

class PointerListenersTest : public GameTest {
protected:
    // The page needs all three before a pointer can reach a box: the event system, the canvas and
    // the ray caster.
    PointerListenersTest() {
        page_->Add<EventSystem>();
        page_->Add<Canvas>();
        page_->Add<RayCaster>();
    }

    static Ref<Node> Box(std::string name, Ref<Node> parent, Vec2 size = {800, 800}) {
        const auto node = Node::Create(std::move(name), parent);
        node->SetSize(size);
        // The image gives the box something for a pointer to hit; a bare node would let it
        // through.
        node->Add<Image>()->SetSprite(Sprite::White());
        return node;
    }
    /// A list whose content is much larger than its frame; gives the view.
    static Ref<ScrollView> List(std::string name, Ref<Node> parent, bool horizontal) {
        const auto view = Box(std::move(name), parent)->Add<ScrollView>();
        view->SetContent(Node::Create("Content", view->Owner()));
        view->Content()->SetSize({4000, 4000});
        // Exactly one direction is open, so movement of the content shows which list took a drag.
        view->SetHorizontal(horizontal);
        view->SetVertical(!horizontal);
        return view;
    }
    void Note(auto& slot, std::string word) {
        // Takes the word by value because the handler outlives this call, and ends each word with
        // a space so that neighbours stay apart.
        slot.Add([this, word](auto...) { heard_ += word + " "; });
    }
    /// A button that notes its presses, releases and clicks.
    Ref<EventTriggerListener> Button(Ref<Node> parent) {
        const auto listener = EventTriggerListener::Get(Box("Button", parent));
        Note(listener->onDown, "down");
        Note(listener->onUp, "up");
        Note(listener->onClick, "click");
        return listener;
    }
    // Hands out the string and leaves it empty, so each check sees only what happened since the
    // one before.
    std::string Heard() { return std::exchange(heard_, {}); }

    Ref<Node> page_ = Node::Create("Page");
    std::string heard_;
};

TEST_F(PointerListenersTest, AShortPressIsAClickAndALongOneIsNoneAtAnySpeed) {
    const auto button = Button(page_);
    Note(button->onLongPress, "long");
    Note(button->onLongPressEnd, "end");
    button->onObjClick.Add([&](const PointerEventPtr&, Ref<Node> node) { heard_ += node->Name(); });
    // The limit for a long press lies between 0.3 and 0.5 seconds and must not shift when the game
    // runs faster or slower. The end handler runs after short presses too, but a click comes only
    // after those.
    for (const float speed : {1.f, 4.f, 0.5f}) {
        engine_.SetTimeScale(speed);
        player_.Hold("Button", 0.3);
        EXPECT_EQ(Heard(), "down up end click Button");
        player_.Hold("Button", 0.5);
        EXPECT_EQ(Heard(), "down long up end ");
    }
}

TEST_F(PointerListenersTest, ATapIsAClickHoweverSlowTheFramesAre) {
    Button(page_);
    // Press and release are both given before the first frame. Each frame then lasts 0.7 seconds,
    // longer than the wait for a long press, and still the result must be a click.
    player_.Down("Button");
    player_.Up();
    for (int frame = 0; frame < 3; ++frame) engine_.Step(0.7);
    EXPECT_EQ(Heard(), "down up click ");
}

TEST_F(PointerListenersTest, TheTutorialRefusesClicksButNotPresses) {
    Button(page_);
    // Only the click asks this hook; presses and releases are heard regardless.
    tutorialStopsTouch.Set([] { return true; });
    player_.Tap("Button");
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerListenersTest, ASecondFingerIsPostedButNeitherPressesNorClicks) {
    Button(page_);
    EventManager::Instance().RegisterEventMsg("MsgClickDown", this, [this](const Event&) { heard_ += "posted "; });
    // Finger 0 rests where it presses no button, which makes the finger on the button the second
    // one. Its press is only posted as a message, its release is heard, and no click follows.
    player_.Down(Vec2{5, 5}, 0);
    player_.Frames();
    player_.Down("Button", 1);
    player_.Frames();
    player_.Up(1);
    player_.Frames();
    EXPECT_EQ(Heard(), "posted up ");
}

TEST_F(PointerListenersTest, ALongPressRepeatsFasterAndFasterUntilItIsReleased) {
    const auto button = Button(page_);
    std::vector<double> times;
    // One list for the press, the long press and the repeats, so the gaps between neighbours are
    // the waits.
    const auto stamp = [&](auto...) { times.push_back(engine_.Time()); };
    button->onDown.Add(stamp);
    button->onLongPress.Add(stamp);
    button->onLongPressFrequence.Add(stamp);
    Note(button->onLongPressFrequenceEnd, "repeated");
    player_.Hold("Button", 2.8);

    // 0.4 seconds to the long press, then 0.45 to the first repeat and 0.05 less each time until
    // 0.05 remains. Together they make 2.75 seconds, just inside the hold of 2.8.
    const double waits[] = {0.4, 0.45, 0.4, 0.35, 0.3, 0.25, 0.2, 0.15, 0.1, 0.05, 0.05, 0.05};
    // Twelve waits need thirteen stamps; without this check the loop would read past the end.
    ASSERT_GT(times.size(), std::size(waits));
    for (size_t i = 0; i < std::size(waits); ++i) EXPECT_NEAR(times[i + 1] - times[i], waits[i], 0.02) << i;
    EXPECT_EQ(Heard(), "down up repeated ");
    times.clear();
    // A repeat that outlived the release would leave a stamp in this second.
    player_.Wait(1);
    EXPECT_TRUE(times.empty());
}

TEST_F(PointerListenersTest, APressInheritsNothingFromTheOneBefore) {
    const auto button = Button(page_);
    Note(button->onLongPress, "long");
    Note(button->onLongPressFrequence, "again");
    Note(button->onLongPressFrequenceEnd, "repeated");
    player_.Tap("Button");
    // One second has room for the long press at 0.4 and one repeat at 0.85; the next would be due
    // at 1.25. The tap after it must bring neither of them again.
    player_.Hold("Button", 1);
    player_.Tap("Button");
    EXPECT_EQ(Heard(), "down up click down long again up repeated down up click ");
}

TEST_F(PointerListenersTest, AHandlerMayHideDisableOrDestroyItsListener) {
    const std::function<void(Ref<EventTriggerListener>)> ends[] = {
        [](auto button) { button->Owner().SetActive(false); },
        [](auto button) { button->SetEnabled(false); },
        [](auto button) { Destroy(Ref<Node>(button->Owner())); },
    };
    // Tries each way of ending the listener from within its first handler and again from within
    // the long press.
    for (const auto slot : {&EventTriggerListener::onDown, &EventTriggerListener::onLongPress})
        for (const auto& end : ends) {
            const auto button = Button(page_);
            // Taken now, because the button may be gone by the time the node is cleaned up.
            const Ref<Node> node = button->Owner();
            (*button.*slot).Add([&](auto...) { end(button); });
            // Any repeat after the listener has ended itself is a failure; the hold of one second
            // would have time for one.
            button->onLongPressFrequence.Add([](auto...) { ADD_FAILURE(); });
            player_.Hold(node, 1);
            Destroy(node);
        }
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PointerListenersTest, ADragIsNoLongPressAndNoClickOnceItsBeginIsHeard) {
    const auto button = Button(page_);
    // Hearing the drag alone does not make the press a drag: it still ends in a click until a
    // begin handler is added.
    button->onObjDrag.Add([](auto...) {});
    Note(button->onLongPress, "long");
    player_.Drag("Button", {60, 0}, 0.2);
    EXPECT_EQ(Heard(), "down up click ");

    Note(button->onBeginDrag, "begin");
    Note(button->onEndDrag, "end");
    player_.Drag("Button", {60, 0}, 0.2);
    EXPECT_EQ(Heard(), "down begin up end ");
    // At 0.8 seconds this lasts longer than the wait for a long press, yet the drag has to
    // suppress it.
    player_.Drag("Button", {150, 0}, 0.8);
    EXPECT_EQ(Heard(), "down begin up end ");
    EXPECT_FALSE(button->IsDraging());
}

TEST_F(PointerListenersTest, AFingerThatSlidesAwayAndStaysDownIsNoLongPressThoughNobodyTakesDrags) {
    const auto button = Button(page_);
    Note(button->onLongPress, "long");
    Note(button->onLongPressFrequence, "again");
    player_.Down("Button");
    player_.Frames();
    // Nobody listens for drags here, so moving 100 away must by itself rule out the long press,
    // its repeats and the click.
    player_.Move(Touches::Get().Position() + Vec2{100, 0});
    player_.Wait(2);
    player_.Up();
    player_.Frames();
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerListenersTest, ARowThatIsOnlyTappedLetsItsListScroll) {
    const auto list = List("List", page_, false);
    Button(list->Content());
    // The button has no drag handlers, so the drag has to pass to the list; it then costs the
    // button its click.
    player_.Drag("Button", {0, 100});
    EXPECT_GT(list->Content()->AnchoredPosition().y, 50);
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerListenersTest, AMarkerHandsPressesToTheFirstListenerBelowIt) {
    Button(page_);
    Box("Picture", page_);
    const auto mask = EventTriggerListener::Get(Box("Mask", page_));
    Note(mask->onDown, "mask");
    const auto marker = PassEventTriggerListener::Get(Box("Marker", page_));
    // Names listeners to skip on the way down. Picture has none, so the first that is left is the
    // Button.
    marker->PassedObj = {mask->Owner()};
    Note(marker->onClick, "marker");

    marker->pass = false;
    // With pass off the lower boxes hear nothing and the marker gets its own click.
    player_.Tap("Marker");
    EXPECT_EQ(Heard(), "marker ");
    marker->pass = true;
    // A hold this long is no click for the button and none for the marker either.
    player_.Hold("Marker", 0.5);
    EXPECT_EQ(Heard(), "down up ");

    marker->PassedObj.clear(); // the target stays
    // Lets the marker click after a long hold, while the button below still counts it as a long
    // press.
    marker->ignoreLongPress = true;
    player_.Hold("Marker", 0.5);
    EXPECT_EQ(Heard(), "down up marker ");
    // Emptying the target forces a new search; with nothing left to skip, it now stops at the
    // mask.
    marker->Target = {};
    player_.Tap("Marker");
    EXPECT_EQ(Heard(), "mask marker ");
}

// A row that forwards drags and also follows them itself. It looks for its list among its parents
// whenever it is asked, so moving it to another list needs no further notice.
class CarouselRow final : public DragForwarder, public DragFollower {
public:
    Ref<ScrollView> GetScrollView() override { return Owner().GetInParents<ScrollView>(); }
    Ref<DragFollower> GetDragFollower() override { return Owner().Get<DragFollower>(); }
    void OnBeginDrag(const PointerEventPtr&) override { heard += "begin "; }
    void OnEndDrag(const PointerEventPtr&) override { heard += "end "; }
    void OnPointerUp(const PointerEventPtr&) override { heard += "up "; }
    std::string heard;
};

TEST_F(PointerListenersTest, ARowHandsItsDragsToTheListThatItIsInNow) {
    const auto row = Box("Row", page_)->Add<CarouselRow>();
    Util::SetDragScrollViewListener(row);
    // Not inside a list yet: the drag has nowhere to go and must not log an error.
    player_.Drag("Row", {0, 100});
    EXPECT_EQ(TakeLog(), "");

    const auto list = List("List", page_, false);
    row->Owner().SetParent(list->Content());
    row->heard.clear();
    // The second setup must not double the handlers: begin and up are heard once each, while end
    // comes twice in the expected order.
    Util::SetDragScrollViewListener(row); // as for a row that comes from the pool again
    player_.Drag("Row", {0, 100});
    EXPECT_GT(list->Content()->AnchoredPosition().y, 50);
    EXPECT_EQ(row->heard, "begin up end end ");
}

TEST_F(PointerListenersTest, OfTwoListsTheOuterOneGetsWhatGoesHalfAsFarInItsDirection) {
    // For VERTICAL, 60 up against 100 across is more than half and goes to the outer list, while
    // 40 stays with the inner one; HORIZONTAL mirrors this. With NONE even a way that is mostly
    // vertical stays inside.
    const struct {
        DragType type;
        Vec2 way;
        bool outer;
    } cases[] = {
        {DragType::VERTICAL, {100, 60}, true},   {DragType::VERTICAL, {100, 40}, false},
        {DragType::HORIZONTAL, {60, 100}, true}, {DragType::HORIZONTAL, {40, 100}, false},
        {DragType::NONE, {40, 100}, false},
    };
    for (const auto& [type, way, toOuter] : cases) {
        const auto outer = List("Outer", page_, type == DragType::HORIZONTAL);
        // Opened across the outer list, so the two compete for slanted drags.
        const auto inner = List("Inner", outer->Content(), type != DragType::HORIZONTAL);
        Util::SetDragListViewListener(Box("Row", inner->Content()), inner, outer, type);
        player_.Drag("Row", way);
        EXPECT_EQ(outer->Content()->AnchoredPosition() != Vec2(), toOuter) << way.x << " " << way.y;
        EXPECT_EQ(inner->Content()->AnchoredPosition() != Vec2(), !toOuter) << way.x << " " << way.y;
        // The next round uses the same names again, and Drag finds the row by its name.
        Destroy(Ref<Node>(outer->Owner()));
    }
}

} // namespace
} // namespace game

/*
 * Checks three lists that reuse their item views, LoopList, the carousel SuperLoopList and the
 * stepped CustomLoopList, and then the drags that DragScrollView passes on. A source stands on the
 * other side of each list: it makes, sizes and releases items, and records what it was asked and
 * told. Make puts a list on the content of a scroll view and joins it to the source, and Refresh
 * then loads and fills the items. Tests scroll or drag, run frames and compare the records, which
 * they clear between steps.
 */
#include "ui/lists/CustomLoopList.h"
#include "ui/lists/DragScrollView.h"
#include "ui/lists/ListTest.h"
#include "ui/lists/LoopList.h"
#include "ui/lists/SuperLoopList.h"

namespace game {
namespace {

/// A source of items of 100 by 100 that writes down what it is asked and told.
template <class Face, class Item>
class Source : public Component, public Face {
public:
    Vec2 GetItemBaseSize() override { return {100, 100}; }
    Ref<Item> LoadItem() override {
        ++made;
        return make();
    }
    void ReleaseItem(Item& item) override {
        ++released;
        Destroy(item.Owner());
    }
    void LoadItemData(Item& item) override { filled.push_back(item.Index()); }
    std::vector<int> TakeFilled() { return std::exchange(filled, {}); }

    // Must be set before the list loads its first item, as calling an empty function throws.
    std::function<Ref<Item>()> make;
    int made = 0, released = 0;
    std::vector<int> filled;
};

class LoopSource final : public Source<ILoopList, LoopListItem> {
public:
    // Without sizeOf each item has the base size; tests set it to vary the sizes.
    Vec2 GetItemSizeByIndex(int index) override { return sizeOf ? sizeOf(index) : GetItemBaseSize(); }
    void OnSelectItem(int index, LoopListItem&) override { selected.push_back(index); }
    void OnPreSelectItem(int index, LoopListItem&) override { front = index; }
    void OnFactorSet(LoopListItem& item, float factor) override { factors[item.Index()] = factor; }

    std::function<Vec2(int)> sizeOf;
    std::vector<int> selected;
    int front = -1;
    // Keeps the last factor of each index, also of items that have since left, until a test clears
    // it.
    std::map<int, float> factors;
};

template <class List, class Item>
class ScrolledTest : public ListTest {
protected:
    void Make(Vec2 window, bool horizontal = false) {
        scroll_ = MakeScrollView(window, horizontal);
        list_ = scroll_->Content()->template Add<List>();
        list_->Space = {0, 0};
        list_->Init(source_);
        // Set after Init, which works because items are loaded only from Refresh on. A test with
        // its own make has to set it after Make, or it is replaced here.
        source_->make = [] { return Panel("Item")->template Add<Item>(); };
    }
    Vec2 Place() const { return list_->Owner().AnchoredPosition(); }
    void ScrollTo(float y) {
        list_->Owner().SetAnchoredPosition({0, y});
        player_.Frames();
    }

    // Sits on the canvas and not under the scroll view, so it outlives a list that a test
    // destroys.
    Ref<LoopSource> source_ = canvas_->Add<LoopSource>();
    Ref<ScrollView> scroll_;
    Ref<List> list_;
};

using LoopListTest = ScrolledTest<LoopList, LoopListItem>;

// Unlike in ListView, touching the edge is not enough: item 3 begins at 300, where the window
// ends, and is filled only at 50. At 500050 the window reaches to 500350 and shows 5000 to 5003,
// for which the same four views serve.
TEST_F(LoopListTest, FillsOnlyWhatEntersTheWindow) {
    Make({100, 300});
    list_->Refresh(10000);
    EXPECT_EQ(source_->TakeFilled(), (Indexes{0, 1, 2})); // the fourth only touches it
    ScrollTo(50);
    EXPECT_EQ(source_->TakeFilled(), Indexes{3});
    ScrollTo(60);
    EXPECT_EQ(source_->TakeFilled(), Indexes{});
    ScrollTo(500050);
    EXPECT_EQ(source_->TakeFilled(), (Indexes{5000, 5001, 5002, 5003}));
    EXPECT_EQ(std::pair(list_->MinIndex(), list_->MaxIndex()), std::pair(5000, 5003));
    EXPECT_TRUE(player_.Sees("Content/5001"));
    EXPECT_EQ(source_->made, 4);
}

// With three items to a line, 31 items make 11 lines: 11 * 110 - 10 = 1200. Item 7 is in the third
// line, at 220. Index 31 would lie at 1100, but the content ends at 1200 - 300 = 900. An index of
// -1 leaves the place alone as long as the content is longer than the window; otherwise the place
// is 0 and scrolling is off.
TEST_F(LoopListTest, LocatesAsFarAsTheContentReaches) {
    Make({320, 300});
    list_->Count = 3;
    list_->Space = {10, 10};
    const struct {
        int count, locate;
        float length, offset;
        bool scrolls;
    } steps[] = {{31, 7, 1200, 220, true}, {31, -1, 1200, 220, true}, {31, 31, 1200, 900, true},
                 {13, -1, 540, 900, true}, {4, -1, 210, 0, false},    {4, 3, 210, 0, false},
                 {0, 5, 0, 0, false}};
    for (const auto& step : steps) {
        SCOPED_TRACE(fmt::format("{} items, to {}", step.count, step.locate));
        list_->Refresh(step.count, step.locate);
        EXPECT_EQ(list_->Owner().Height(), step.length);
        EXPECT_EQ(Place().y, step.offset);
        EXPECT_EQ(scroll_->Enabled(), step.scrolls);
    }
    EXPECT_EQ(list_->MinIndex(), -1);
    EXPECT_FALSE(player_.Sees("Content/0"));
}

// The first Refresh leaves the place at 2000 - 300 = 1700. Three items are exactly as long as the
// window, so that place must not be kept.
TEST_F(LoopListTest, WhatFitsExactlyReturnsToTheStart) {
    Make({100, 300});
    list_->Refresh(20, 20);
    list_->Refresh(3);
    EXPECT_EQ(list_->MinIndex(), 0);
}

// Item 5 is in the third column of two, so the content moves to -200, and the window from 200 to
// 450 shows columns 2 to 4. The rect of item 7 is given by its lower left corner: column 3 begins
// at 300, and the second row ends at -200.
TEST_F(LoopListTest, FillsColumnsWhenHorizontal) {
    Make({250, 200}, true);
    list_->Count = 2;
    list_->Refresh(20, 5);
    EXPECT_EQ(Place(), (Vec2{-200, 0}));
    EXPECT_EQ(source_->TakeFilled(), (Indexes{4, 5, 6, 7, 8, 9}));
    EXPECT_EQ(list_->ItemAt(7)->ItemRect()->ToString(), "Index:7 => Rect:[300, -200, 100, 100]");
}

// The first line is 5 high after item 1, not 50 after item 0, so item 2 lies between -5 and -10.
// Item 0 still reaches down to 50 and stays visible at 40, whereas item 1 ended at 5.
TEST_F(LoopListTest, ALineHasTheExtentOfOneItemAndOthersMayReachBeyondIt) {
    Make({100, 20});
    list_->Count = 2;
    source_->sizeOf = [](int index) { return index == 0 ? Vec2{10, 50} : Vec2{20, 5}; };
    list_->Refresh(40);
    EXPECT_EQ(list_->ItemAt(2)->ItemRect()->Position(), (Vec2{0, -10}));
    EXPECT_GT(source_->made, 4); // more than items of the base size would need
    ScrollTo(40);
    EXPECT_TRUE(list_->ItemAt(0));
    EXPECT_FALSE(list_->ItemAt(1));
}

// The slide takes 250 to 310, where 3 to 7 are visible. Refresh has to fill them in order of index
// although scrolling has shuffled the views, and without losing the drag: two slides of 10 pixels
// add 40.
TEST_F(LoopListTest, ARefreshDuringADragLetsItGoOn) {
    Make({100, 400});
    source_->make = [] {
        const auto item = Panel("Item")->Add<LoopListItem>();
        DragScrollView::Attack(item);
        return item;
    };
    list_->Refresh(50);
    ScrollTo(250); // the views are no longer in their first order
    Press("Content/5");
    Slide({0, 30});
    source_->TakeFilled();
    list_->Refresh(60);
    EXPECT_EQ(source_->TakeFilled(), (Indexes{3, 4, 5, 6, 7}));
    Slide({0, 10});
    Slide({0, 10});
    EXPECT_NEAR(Place().y, 350, 0.1);
}

// The place is 400, which shows 4 and 5, and Insert keeps it. Removing 8 of 11 leaves a content of
// 300, whose end at 100 shows 1 and 2. Removing more than there are leaves none.
TEST_F(LoopListTest, InsertAndRemoveFillAllViewsAnew) {
    Make({100, 200});
    list_->Refresh(10, 4);
    source_->TakeFilled();
    list_->Insert(0, 0);
    EXPECT_EQ(list_->DataCount(), 11);
    EXPECT_EQ(source_->TakeFilled(), (Indexes{4, 5}));
    list_->Remove(0, 8);
    EXPECT_EQ(source_->TakeFilled(), (Indexes{1, 2}));
    list_->Remove(0, 8);
    EXPECT_EQ(list_->DataCount(), 0);
}

// RefreshItem only lays out anew: item 1 now ends at 2 * 120 = 240, and its position is that of
// its lower edge. Reload also fills.
TEST_F(LoopListTest, RefreshItemMovesAndReloadFills) {
    Make({100, 200});
    list_->Refresh(10);
    source_->TakeFilled();
    source_->sizeOf = [](int) { return Vec2{100, 120}; };
    list_->RefreshItem();
    EXPECT_EQ(list_->ItemAt(1)->Owner().AnchoredPosition(), (Vec2{0, -240}));
    EXPECT_EQ(source_->TakeFilled(), Indexes{});
    list_->Reload();
    EXPECT_EQ(source_->TakeFilled(), (Indexes{0, 1}));
}

TEST_F(LoopListTest, BeginsAnewAfterRelease) {
    Make({100, 200});
    list_->Refresh(10, 5);
    list_->Release();
    EXPECT_EQ(source_->released, source_->made);
    EXPECT_EQ(Place(), Vec2{});
    // A released list has no source until the next Init, and must get through a frame like that.
    player_.Frames();
    list_->Init(source_);
    list_->Refresh(10);
    EXPECT_TRUE(player_.Sees("Content/1"));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(LoopListTest, ReplacesAViewThatWasDestroyed) {
    Make({100, 200});
    list_->Refresh(2);
    Destroy(list_->ItemAt(1)->Owner());
    list_->Refresh(2);
    EXPECT_TRUE(list_->ItemAt(1));
    EXPECT_EQ(TakeLog(), "error: LoopListItem Had Destroy\n");
}

// Two items shrink the window from 500 to 200. Four need 400, but the window stays at 200, so the
// list has to scroll.
TEST_F(LoopListTest, AFittedWindowOnlyShrinks) {
    Make({100, 500});
    list_->fitScrollRectSize = true;
    list_->Refresh(2);
    list_->Refresh(4);
    EXPECT_EQ(scroll_->Owner().Height(), 200);
    EXPECT_TRUE(scroll_->Enabled());
}

// The place set while the canvas is inactive must survive the activation and the frames after it.
TEST_F(LoopListTest, CanBeFilledBeforeItWasEverShown) {
    canvas_->SetActive(false);
    Make({100, 200});
    list_->Refresh(10, 3);
    canvas_->SetActive(true);
    player_.Wait(1);
    EXPECT_EQ(list_->MinIndex(), 3);
}

// --- The carousel ----------------------------------------------------------------------------------------------------

using CarouselTest = ScrolledTest<SuperLoopList, SuperLoopListItem>;
using enum SuperLoopList::ScrollRectMoveState;

// The factor falls from 1 in the centre to 0 at a distance of two items, so the neighbours at 100
// have 0.5. The item in front is also the last child. Ten frames must not select it again.
TEST_F(CarouselTest, CentresTheItemInFrontAndSelectsItOnce) {
    for (const bool horizontal : {false, true}) {
        Make(horizontal ? Vec2{500, 100} : Vec2{100, 500}, horizontal);
        source_->factors.clear();
        source_->selected.clear();
        list_->Refresh(20, 5);
        EXPECT_EQ(source_->factors, (std::map<int, float>{{3, 0}, {4, 0.5f}, {5, 1}, {6, 0.5f}, {7, 0}}));
        const auto& front = list_->ItemAt(5)->Owner();
        EXPECT_EQ(front.SiblingIndex(), list_->Owner().ChildCount() - 1);
        EXPECT_NEAR((front.PointToWorld(front.LocalRect().Center()) - scroll_->Owner().Position()).Length(), 0, 0.001);
        player_.Frames(10);
        EXPECT_EQ(source_->selected, Indexes{5});
    }
}

// Letting go at once and after 30 still frames must both end on an item. The slide moves 1000 to
// 1070, which is nearer to item 11 than to 10. Nothing is selected while the finger is down.
TEST_F(CarouselTest, GlidesToTheNearestItemHoweverItIsLetGo) {
    for (const int rest : {0, 30}) {
        Make({100, 500});
        list_->Refresh(40, 10);
        player_.Frames();
        source_->selected.clear();
        Press("Content/10");
        Slide({0, 35});
        player_.Frames(rest);
        EXPECT_EQ(source_->selected, Indexes{});
        player_.Up();
        player_.WaitUntil("the carousel rests", [&] { return list_->MoveState() == END; });
        EXPECT_EQ(source_->selected, Indexes{source_->front});
        EXPECT_GT(source_->front, 10);
        EXPECT_NEAR(Place().y, source_->front * 100, 1);
        // The next round looks up "Content/10" by name, so the old list has to go first.
        Destroy(scroll_->Owner());
    }
}

TEST_F(CarouselTest, ATapEndsTheCoasting) {
    Make({100, 500});
    list_->Refresh(100, 50);
    player_.Drag("Content/51", {0, 100}, 0.1);
    // Without coasting the tap below would have nothing to stop.
    ASSERT_EQ(list_->MoveState(), MOVING);
    source_->selected.clear();
    player_.Down(player_.PointOf("Viewport"));
    player_.Frames();
    player_.Up();
    player_.Frames();
    const int front = source_->front;
    player_.Wait(1);
    EXPECT_EQ(source_->selected, Indexes{front});
}

// The call for item 1 comes before the carousel has come to rest, and is ignored. Item 15 is far
// outside the window, which shows only 0 to 2, and starts no move either. On the way to item 2,
// five frames cover 50 of 200. Item 1 is passed without being selected.
TEST_F(CarouselTest, GlidesToAChosenItemOnlyFromRest) {
    Make({100, 500});
    list_->Refresh(20);
    list_->LocateShowItem(1);
    player_.Frames();
    list_->LocateShowItem(15);
    EXPECT_EQ(list_->MoveState(), END);
    list_->LocateShowItem(2);
    player_.Frames(5);
    EXPECT_EQ(Place().y, 50);
    player_.Frames(20);
    EXPECT_EQ(source_->selected, (Indexes{0, 2}));
}

// The second Refresh comes before any frame, so the selection due after the first one must be
// dropped.
TEST_F(CarouselTest, SelectsNothingWithoutItems) {
    Make({100, 500});
    list_->Refresh(3);
    list_->Refresh(0);
    player_.Frames(5);
    EXPECT_EQ(source_->selected, Indexes{});
    EXPECT_EQ(TakeLog(), "");
}

// --- The stepped list ------------------------------------------------------------------------------------------------

class StepSource final : public Source<ICustomLoopList, CustomLoopListItem> {
public:
    // The pair has the order of the screen, before and then after, the reverse of the arguments.
    void OnFreshBord(bool moreAfter, bool moreBefore) override { arrows = {moreBefore, moreAfter}; }
    std::pair<bool, bool> arrows;
};

// The frame holds two items and the space between them: 100 + 10 + 100 = 210. A step is one item
// and one space, 110, and fills only the item that enters. The borders are told as soon as a move
// begins, and a call during the move is ignored. Two steps reach the last of four items.
TEST_F(ListTest, ASteppedListMovesABlockAtATimeAndTellsItsBorders) {
    const auto source = canvas_->Add<StepSource>();
    source->make = [] { return Panel("Item")->Add<CustomLoopListItem>(); };
    const auto frame = Panel("Frame", canvas_, {210, 100});
    const auto list = Node::Create("List", frame)->Add<CustomLoopList>();
    list->Owner().FillParent();
    list->SetContent(Node::Create("Content", list->Owner()));
    list->Space = {10, 10};
    list->Init(source);
    list->Refresh(4);
    EXPECT_EQ(source->TakeFilled(), (Indexes{0, 1}));
    EXPECT_EQ(source->arrows, std::pair(false, true));

    list->MoveTo(false);
    list->MoveTo(false); // too early
    EXPECT_EQ(source->arrows, std::pair(true, true));
    player_.Wait(0.2);
    EXPECT_EQ(list->Content()->AnchoredPosition(), (Vec2{-110, 0}));
    EXPECT_EQ(source->TakeFilled(), Indexes{2});
    list->MoveTo(false);
    EXPECT_EQ(source->arrows, std::pair(true, false));
}

// --- Drags -----------------------------------------------------------------------------------------------------------

/// Scrolls with vertical drags, and keeps the others for itself.
class Gesture final : public Component, public IDragScrollView {
public:
    void OnDrag(DragScrollView& view, const PointerEventPtr& event) override {
        // The inherited OnDrag does the scrolling, so a drag that is not passed on leaves the list
        // where it is.
        if (view.GetDragType() == DragType::VERTICAL) return IDragScrollView::OnDrag(view, event);
        ++own;
    }
    int own = 0;
};

// A drag of 40 by 30 is horizontal and goes to the gesture. With 30 by 30 the tie counts as
// vertical, and the content moves by at least 60 units. Each drag lasts one frame, so OnDrag is
// called once.
TEST_F(ListTest, APageKeepsOneDirectionOfDragsForItself) {
    const auto scroll = MakeScrollView({400, 400});
    const auto card = Panel("Card", scroll->Content());
    card->FillParent();
    const auto gesture = canvas_->Add<Gesture>();
    DragScrollView::Attack(card);
    // Attaching again gives the gesture to a card that already passes on its drags.
    DragScrollView::Attack(card, {}, gesture);

    player_.Drag("Card", {40, 30}, Driver::kFrame);
    EXPECT_EQ(gesture->own, 1);
    EXPECT_EQ(scroll->Content()->AnchoredPosition().y, 0);
    player_.Drag("Card", {30, 30}, Driver::kFrame);
    EXPECT_EQ(gesture->own, 1);
    EXPECT_GE(scroll->Content()->AnchoredPosition().y, 60);
}

TEST_F(ListTest, DragsFollowAnElementToAnotherListAndEndWhenItIsLeft) {
    const auto first = MakeScrollView({400, 400}), second = MakeScrollView({400, 400});
    const auto card = Panel("Card", first->Content(), {100, 100});
    // At 0.9 of a content 2000 high, the card is centred 200 below the top, in the middle of the
    // window.
    card->SetAnchors({0.5f, 0.9f}, {0.5f, 0.9f});
    EXPECT_EQ(DragScrollView::Attack(card)->GetScrollView(), first);
    card->SetActive(false);
    card->SetParent(second->Content(), Node::Keep::Local);
    card->SetActive(true);

    Press("Card");
    Slide({0, 30});
    EXPECT_NEAR(second->Content()->AnchoredPosition().y, 60, 0.1);
    player_.Frames(10);
    // 60 pixels are 120 units: beyond the card, which reaches 50 from its centre, but still within
    // the window, which reaches 200. So it is leaving the card that ends the drag, and the next
    // slide moves nothing.
    Slide({60, 0});
    Slide({0, 30});
    EXPECT_NEAR(second->Content()->AnchoredPosition().y, 60, 0.1);
}

} // namespace
} // namespace game

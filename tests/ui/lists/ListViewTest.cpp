/*
 * Drives a ListView with its callbacks and a simulated finger, and checks which items it fills,
 * where it puts them and what it logs. A test adjusts data_ first and then calls Make, which
 * builds the list and runs a frame; after that it scrolls, drags or resizes, and compares. Filled
 * indexes gather in filled_ until TakeFilled empties it, so an expectation sees only what was
 * filled since the last one.
 */
#include "ui/lists/DragScrollView.h"
#include "ui/lists/ListTest.h"
#include "ui/lists/ListView.h"
#include "ui/lists/ListViewEntrances.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {
namespace {

// Keeps the last flag a selector gave it, and offers the child "Root" to entrances, which scale or
// move that child while the list places the item's own node.
class Cell final : public ListViewItemBase, public IListViewSelector, public IListViewItemActionRoot {
public:
    void SelectItem(bool isSelect) override { selected = isSelect; }
    Ref<Node> GetActionRoot() override { return Owner().Find("Root"); }
    bool selected = false;
};

class PlaceListener final : public Component, public IListPosCallBack {
public:
    void ListPosChanged(Vec2 pos) override { told.push_back(pos); }
    std::vector<Vec2> told;
};

/// Items of 100 by 100 in a vertical list of 200 by 250.
class ListViewTest : public ListTest {
protected:
    ListViewTest() {
        InstallContent();
        // Drops what the installation may have logged, so that a test compares only its own
        // messages.
        TakeLog();
        Node::Create("Root", data_.mCopyIns);
    }
    void Make(int total) {
        data_.mTotalnum = total;
        // Callbacks that use list_ find it set only once CreateList has returned, so they rely on
        // the first fill waiting for the frame below.
        list_ = ListView::CreateList<Cell>(data_);
        player_.Frames();
    }
    Ref<Node> Content() const { return list_->GetScrollView()->Content(); }
    void ScrollTo(float y) {
        Content()->SetAnchoredPosition({0, y});
        player_.Frames();
    }
    Indexes TakeFilled() { return std::exchange(filled_, {}); }
    Ref<Cell> At(int index) const { return list_->GetItemByIndex<Cell>(index); }
    Vec2 PlaceOf(int index) const { return At(index)->Owner().LocalPosition().XY(); }
    float HeightOf(int index) const { return list_->GetInnerDataByIndex(index)->mItemSizeV2.y; }

    Indexes filled_;
    ListView::CreateData data_{.mCopyIns = Panel("Cell", {}, {100, 100}),
                               .mListViewSize = {200, 250},
                               .mItemSize = {100, 100},
                               .mDirection = ListView::Direction::Vertical,
                               .mFreshdataFunc = [this](ListViewItemBase&, int index) { filled_.push_back(index); },
                               .mParent = canvas_};
    Ref<ListView> list_;
};

// The window shows 0 to 250, so 0, 1 and 2 are filled. At 50 it ends at 300, just where item 3
// begins, and touching is enough. The jump to 9999 fills without a frame and reuses views: four
// were made in all.
TEST_F(ListViewTest, FillsWhatEntersOrTouchesTheWindow) {
    int made = 0, released = 0;
    data_.mCreateItemFunc = [&](ListViewItemBase&) { ++made; };
    data_.mReleaseFunc = [&](ListViewItemBase&) { ++released; };
    Make(10000);
    EXPECT_EQ(TakeFilled(), (Indexes{0, 1, 2}));
    ScrollTo(50);
    EXPECT_EQ(TakeFilled(), Indexes{3});
    EXPECT_FALSE(At(5000));
    EXPECT_TRUE(list_->GetItemByIndex<Cell>(9999, true));
    EXPECT_EQ(TakeFilled(), (Indexes{9997, 9998, 9999}));
    EXPECT_EQ(Content()->LocalPosition().y, 1000000 - 250);
    Destroy(list_->Owner());
    EXPECT_EQ(std::pair(made, released), std::pair(4, 4));
    EXPECT_EQ(TakeLog(), "");
}

// The margins are left, top, right and bottom. Item 2 begins the second row, so its centre is at
// 10 + 50 and -(20 + 100 + 50). Three rows make the content 20 + 300 + 40 high.
TEST_F(ListViewTest, LaysOutRowsOrColumnsWithinMargins) {
    data_.mRepeatnum = 2;
    data_.mCornerOffset = {10, 20, 30, 40};
    Make(5);
    EXPECT_EQ(PlaceOf(2), (Vec2{60, -170}));
    EXPECT_EQ(Content()->Size(), (Vec2{240, 360}));
    data_.mDirection = ListView::Direction::Horizontal;
    Make(5);
    EXPECT_EQ(PlaceOf(2), (Vec2{160, -70}));
    EXPECT_EQ(Content()->Size(), (Vec2{340, 260}));
}

TEST_F(ListViewTest, ALineIsAsLargeAsItsLargestItemUnlessForced) {
    data_.mRepeatnum = 2;
    Make(8);
    // Gives the height of the first row: the centre of item 2 lies half an item, 50, below that
    // row's end. The frame lets new sizes take effect.
    const auto secondRow = [&] {
        player_.Frames();
        return -PlaceOf(2).y - 50;
    };
    list_->SetInnerItemSize(0, {100, 160});
    list_->SetInnerItemSize(1, {100, 120});
    EXPECT_EQ(secondRow(), 160);
    list_->SetInnerItemSize(0, {100, 40});
    EXPECT_EQ(secondRow(), 120);
    list_->SetInnerItemSize(0, {100, 40}, true);
    EXPECT_EQ(secondRow(), 40);
    list_->FreshAllRowSize();
    EXPECT_EQ(secondRow(), 120);
    // A new total, even an equal one, puts the sizes back to mItemSize.
    list_->ChangeTotalNum(8);
    EXPECT_EQ(secondRow(), 100);
}

// With heights of 60 the centre of item 4 is at 4 * 60 + 30 = 270. Setting the same size again
// must not start another pass, or the list would ask in each frame.
TEST_F(ListViewTest, SizesThatAreSetDuringAPassTakeEffectAndThenItRests) {
    int asked = 0;
    data_.mFreshinnerdataFunc = [&](const auto&, auto&, int index) {
        ++asked;
        list_->SetInnerItemSize(index, {100, 60});
    };
    Make(20);
    player_.Frames(5);
    EXPECT_EQ(PlaceOf(4).y, -270);
    asked = 0;
    player_.Frames(5);
    EXPECT_EQ(asked, 0);
}

// Places are told as a share of the way: 875 of 2000 - 250 is 0.5. Five items leave a way of 250,
// so 876 becomes the end, 1. The flag returns to the start, and a negative total counts as none.
// An axis that cannot scroll tells -1.
TEST_F(ListViewTest, ANewTotalKeepsThePlaceWithinTheEnds) {
    Make(20);
    const auto listener = canvas_->Add<PlaceListener>();
    list_->SetPosCallBack(listener);
    ScrollTo(875);
    ScrollTo(876); // too little for a pass
    list_->ChangeTotalNum(5);
    player_.Frames();
    list_->ChangeTotalNum(5, true);
    player_.Frames();
    list_->ChangeTotalNum(-3);
    player_.Frames();
    EXPECT_EQ(listener->told, (std::vector<Vec2>{{-1, 0.5f}, {-1, 1}, {-1, 0}, {-1, -1}}));
    EXPECT_EQ(Content()->Size(), (Vec2{200, 250}));
    EXPECT_TRUE(list_->GetShownDatas().empty());
}

// The slide of 30 pixels moves 210 to 270, and the two of 5 go on to 290. Items 2 to 5 are filled
// only once after the change, although two frames pass.
TEST_F(ListViewTest, ANewTotalDuringADragLetsItGoOn) {
    int drags = 0;
    data_.DragBegion = [&] { ++drags; };
    Make(20);
    ScrollTo(210);
    DragScrollView::Attack(At(4));
    Press(At(4));
    Slide({0, 30});
    TakeFilled();
    list_->ChangeTotalNum(30);
    Slide({0, 5});
    Slide({0, 5});
    EXPECT_EQ(TakeFilled(), (Indexes{2, 3, 4, 5}));
    EXPECT_NEAR(Content()->AnchoredPosition().y, 290, 0.1);
    player_.Up();
    player_.Wait(3);
    player_.Drag("mask", {0, -40});
    EXPECT_EQ(drags, 1);
}

// The first pass must stop after item 0, since its callback cuts the total to 1. The next fill of
// item 0 destroys the list from within its own pass.
TEST_F(ListViewTest, ACallbackMayShortenOrEndTheList) {
    data_.mFreshdataFunc = [&](ListViewItemBase&, int index) {
        filled_.push_back(index);
        list_->TotalNumber() > 1 ? list_->ChangeTotalNum(1) : Destroy(list_->Owner());
    };
    Make(20);
    player_.Frames(2);
    EXPECT_EQ(filled_, (Indexes{0, 0}));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ListViewTest, WhatIsWrongIsLogged) {
    Make(2);
    list_->SetInnerItemSize(2, {});
    list_->ShowItem(-1);
    list_->FreshItemData(7);
    EXPECT_FALSE(list_->GetInnerDataByIndex(3));
    EXPECT_FALSE(ListView::CreateList({}));
    EXPECT_FALSE(ListView::CreateList(data_.mCopyIns, {}, {}, 1, 1, {}, {}, {}, {}));
    EXPECT_EQ(TakeLog(),
              "error: 设置item大小index有错:2\nerror: 显示特定位置有错index:-1\n"
              "error: 刷新指定item的数据index有错:7\nerror: index超出范围index:3\n"
              "error: 传入的copyIns不存在！\nerror: 传入的parent为空\n");
}

// The callback needs the selector and the selector needs the list, hence the optional. Make would
// run a frame, and so fill items, before the selector exists.
TEST_F(ListViewTest, TheSingleSelectorRefillsTheOldAndTheNewItem) {
    std::optional<ListViewSingleSelector> selector;
    data_.mFreshdataFunc = [&](ListViewItemBase& item, int index) { selector->LoadSelect(index, item); };
    data_.mTotalnum = 5;
    selector.emplace(list_ = ListView::CreateList<Cell>(data_), 1);
    player_.Frames();
    EXPECT_TRUE(At(1)->selected);
    selector->SetSelect(2);
    EXPECT_EQ(std::pair(At(1)->selected, At(2)->selected), std::pair(false, true));
    selector->SetSelect(-1);
    EXPECT_FALSE(At(2)->selected);
    EXPECT_EQ(TakeLog(), "");
}

// Six frames are 0.1 of the 0.3 seconds, so a third of the 60 between the sizes is done: 120 and
// 140. Choosing again midway sets item 1 to 100 at once, while item 3 shrinks from where it is.
TEST_F(ListViewTest, TheScaleSelectorGrowsOneItemAndShrinksTheOneBefore) {
    Make(5);
    const auto selector = ListViewScaleSingleSelector::CreateSelector(list_, 100, 160, 0.3f, false, 1);
    list_->ChangeTotalNum(6);
    EXPECT_EQ(HeightOf(1), 160);
    selector->SetSelect(3);
    player_.Frames(6);
    EXPECT_NEAR(HeightOf(3), 120, 0.01);
    EXPECT_NEAR(HeightOf(1), 140, 0.01);
    selector->SetSelect(0);
    EXPECT_EQ(HeightOf(1), 100);
    player_.Wait(0.4);
    EXPECT_EQ(std::pair(HeightOf(0), HeightOf(3)), std::pair(160.f, 100.f));
}

TEST_F(ListViewTest, ItemsPopUpRowByRowAndOnlyOnce) {
    Make(20);
    ScrollTo(210);
    const auto scaleOf = [&](int index) { return At(index)->GetActionRoot()->LocalScale().x; };
    {
        ListViewItemScale entrance(list_);
        entrance.BeginAni();
        player_.Frames(6);
        EXPECT_GT(scaleOf(2), scaleOf(3));
        EXPECT_EQ(scaleOf(4), 0);
        player_.Wait(0.4);
        // Item 5 enters only now, after the entrance has played, and must appear at full size.
        ScrollTo(260);
        EXPECT_EQ(std::pair(scaleOf(4), scaleOf(5)), std::pair(1.f, 1.f));
    }
    ScrollTo(0); // the list has outlived its entrance
}

// Refilling the items must not disturb the entrance. After ten frames the third row still waits at
// the origin, and in the end its root is back in its place.
TEST_F(ListViewTest, ItemsFlyInFromAPoint) {
    Make(20);
    const auto origin = Node::Create("Origin", canvas_);
    origin->SetAnchoredPosition({500, 0});
    ListViewItemMove entrance(list_, origin);
    entrance.BeginAni();
    list_->FreshAllItemData();
    player_.Frames(10);
    EXPECT_NEAR((At(2)->GetActionRoot()->Position() - origin->Position()).Length(), 0, 0.001);
    player_.Wait(0.4);
    EXPECT_NEAR(At(2)->GetActionRoot()->LocalPosition().Length(), 0, 0.001);
}

} // namespace
} // namespace game

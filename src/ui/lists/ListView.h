#pragma once
#include <functional>
#include <optional>
#include <unordered_map>

#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "framework/objects/AnyNode.h"
#include "ui/FaceRef.h"
#include "ui/lists/Lines.h"
#include "ui/lists/Recycler.h"

namespace game {

class ListView;

/// Sits on each view of a ListView.
class ListViewItemBase : public Component {
public:
    /// A value for the page to use. The list doesn't read it.
    float width = 0;

    /// Returns the index that the view shows, or showed last.
    int Index() const { return index_; }
    /// Runs once, when the view was made.
    virtual void SelfCreate() {}
    /// Runs when the view was made, and whenever it stops showing an index.
    virtual void ResetItem() { Owner().SetLocalScale(1); }
    /// Runs when the list ends.
    virtual void Release() {}

private:
    friend class ListView;
    int index_ = 0;
};

/// Is told of each pass of a list.
class IListViewUpdateInner {
public:
    /// Runs before the pass, and may change sizes.
    virtual void ChangeInnerData(ListView& list) = 0;
    /// Runs after the pass.
    virtual void OnceFreshDown(ListView& list) = 0;

protected:
    ~IListViewUpdateInner() = default;
};

/// Is told when all items of a list have gone back to the base size.
class IListViewCreateInner {
public:
    virtual void ChangeInnerData(ListView& list) = 0;

protected:
    ~IListViewCreateInner() = default;
};

class IListPosCallBack {
public:
    /// Each axis runs from 0 at the top left to 1 at the other end. It is -1 when there is next to nothing to scroll.
    virtual void ListPosChanged(Vec2 pos) = 0;

protected:
    ~IListPosCallBack() = default;
};

/// A recycling grid that is made from code and brings its own scroll view. Each item may have its own size, and a row
/// or column is as large as its largest item. Changes show with the next pass, late in the frame. So does a new size of
/// its node, which is the size of the window through which the items are seen.
///
/// Views that are not needed are parked far away, but stay active.
class ListView final : public Component, public PointerHandler {
public:
    enum class Direction { Horizontal = 0, Vertical = 1, Both = 2 };
    enum class InnerItemState { Hide = 0, Show = 1 };

    /// The present state of one index.
    struct InnerItemData {
        InnerItemState mItemState;
        int mRow, mColunm, mIndex;
        Vec2 mItemSizeV2, mItemHalfSizeV2;
        /// The middle of its cell, from the top left corner of the content.
        Vec3 mItemPos;
        Ref<ListViewItemBase> mItem;
    };

    using FreshItemDataEvent = std::function<void(ListViewItemBase& ob, int index)>;
    using FreshItemInnerDataEvent = std::function<void(const InnerItemData& inner, ListViewItemBase& ob, int index)>;
    using CreatItemEvent = std::function<void(ListViewItemBase& ob)>;
    using ReleaseSceneObEvent = std::function<void(ListViewItemBase& ob)>;

    struct CreateData {
        /// The node of which the views are copies. The list owns it from then on.
        AnyNode mCopyIns{};
        /// Makes the views when there is no node to copy.
        std::function<Ref<Node>()> mMakeFunc{};
        Vec2 mListViewSize{}, mItemSize{};
        Direction mDirection = Direction::Both;
        /// The list shows a copy of it.
        Ref<ScrollBar> mScrollbar{};
        /// Items in each row; in each column of a horizontal list.
        int mRepeatnum = 1;
        int mTotalnum = 0;
        /// Fills a view.
        FreshItemDataEvent mFreshdataFunc{};
        /// Runs before a view is filled, and again when the cells have moved. It may set the size or place the view.
        FreshItemInnerDataEvent mFreshinnerdataFunc{};
        CreatItemEvent mCreateItemFunc{};
        AnyNode mParent{};
        /// Whether the list puts each view in the middle of its cell.
        bool mAutoSetPos = true;
        /// Margins: left, top, right, bottom.
        Vec4 mCornerOffset{};
        /// Runs for each view when the list ends.
        ReleaseSceneObEvent mReleaseFunc{};
        std::function<void()> DragBegion{};
    };

    /// Makes a list whose views have a T each. Logs an error and returns null when something is missing.
    template <std::derived_from<ListViewItemBase> T = ListViewItemBase>
    static Ref<ListView> CreateList(CreateData data) {
        return Create(std::move(data), [](Node& view) -> Ref<ListViewItemBase> { return view.GetOrAdd<T>(); });
    }
    /// Makes a list that is as large as its parent.
    template <std::derived_from<ListViewItemBase> T = ListViewItemBase>
    static Ref<ListView> CreateList(AnyNode copyIns, Vec2 itemsize, Direction direction, int repeatnum, int totalnum,
                                    FreshItemDataEvent datafunc, FreshItemInnerDataEvent innerdatafunc,
                                    CreatItemEvent createitemfunc, AnyNode parent, bool autosetpos = true,
                                    Vec4 corneroffset = {}, ReleaseSceneObEvent releasefunc = {},
                                    std::function<void()> actionCallback = {}, Ref<ScrollBar> scrollbar = {}) {
        if (!parent) {
            log::Error("传入的parent为空");
            return {};
        }
        return CreateList<T>({.mCopyIns = copyIns,
                              .mListViewSize = parent->Size(),
                              .mItemSize = itemsize,
                              .mDirection = direction,
                              .mScrollbar = scrollbar,
                              .mRepeatnum = repeatnum,
                              .mTotalnum = totalnum,
                              .mFreshdataFunc = std::move(datafunc),
                              .mFreshinnerdataFunc = std::move(innerdatafunc),
                              .mCreateItemFunc = std::move(createitemfunc),
                              .mParent = parent,
                              .mAutoSetPos = autosetpos,
                              .mCornerOffset = corneroffset,
                              .mReleaseFunc = std::move(releasefunc),
                              .DragBegion = std::move(actionCallback)});
    }

    // --- Items. An index that isn't there is logged and has no effect ----------------------------------------------
    int TotalNumber() const { return data_.mTotalnum; }
    bool Has(int index) const { return index >= 0 && index < TotalNumber(); }
    /// All items go back to the base size and are filled anew. Views stay with their indexes, so a drag goes on.
    void ChangeTotalNum(int totalNum, bool backTo00 = false);
    void FreshAllItemData() { dataDirty_ = true; }
    /// Fills the item again at once, if it is in sight.
    void FreshItemData(int index);
    /// Does the pass now, without waiting for the end of the frame.
    void FreshNow();

    /// Returns null for an item that is out of sight, unless `showitem` lets the list scroll there.
    template <std::derived_from<ListViewItemBase> T = ListViewItemBase>
    Ref<T> GetItemByIndex(int index, bool showitem = false) {
        return dynamic_cast<T*>(FindItem(index, showitem).Get());
    }
    std::optional<InnerItemData> GetInnerDataByIndex(int index) const;
    std::vector<InnerItemData> GetInnerDatas() const;
    /// Returns only the items in sight.
    std::vector<InnerItemData> GetShownDatas() const;
    const std::deque<Ref<ListViewItemBase>>& GetCacheItemDatas() const { return views_.Spare(); }
    /// Has each view release what it holds, then tells `func` of it.
    void ReleaseSceneOb(const ReleaseSceneObEvent& func);

    // --- Sizes and places ------------------------------------------------------------------------------------------
    /// Sets the size of one item. With `forceSet` its row and column get just this size, whatever else lies in them.
    void SetInnerItemSize(int index, Vec2 size, bool forceSet = false);
    /// These two make each row or column as large as its largest item.
    void FreshAllRowSize();
    void FreshAllColumnSize();
    void SetPosDirty() { posDirty_ = true; }
    /// Scrolls its cell to the top left corner, as far as the content reaches.
    void ShowItem(int index, bool immediately = false);
    /// These two convert a place in the content to a place in the window.
    float GetX2LeftTop(float x) const { return Place().x + x; }
    float GetY2LeftTop(float y) const { return Place().y + y; }
    Ref<ScrollView> GetScrollView() const { return scroll_; }

    // --- Listeners. Each removes itself before it ends -------------------------------------------------------------
    IListViewUpdateInner* UpdateInnerStrategy() const { return updateStrategy_; }
    void SetUpdateInnerStrategy(IListViewUpdateInner* strategy) { updateStrategy_ = strategy; }
    IListViewCreateInner* CreateInnerStrategy() const { return createStrategy_; }
    void SetCreateInnerStrategy(IListViewCreateInner* strategy) { createStrategy_ = strategy; }
    Ref<IListPosCallBack> PosCallBack() const { return posCallBack_; }
    void SetPosCallBack(FaceRef<IListPosCallBack> callBack) { posCallBack_ = callBack; }

    bool Handles(PointerKind kind) const override { return kind == PointerKind::BeginDrag; }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnStart() override;
    void OnLateFrame() override { FreshNow(); }
    void OnDestroyed() override;

private:
    using ItemOn = Ref<ListViewItemBase> (*)(Node& view);
    static Ref<ListView> Create(CreateData data, ItemOn itemOn);
    void Init();
    void AddScrollBar();
    void ResetCells();

    bool IsHorizontal() const { return data_.mDirection == Direction::Horizontal; }
    int RowOf(int index) const { return IsHorizontal() ? index % rows_.Count() : index / columns_.Count(); }
    int ColumnOf(int index) const { return IsHorizontal() ? index / rows_.Count() : index % columns_.Count(); }
    int IndexAt(int row, int column) const;
    Vec2 SizeOf(int index) const;
    Vec2 CentreOf(int index) const;
    float HighestIn(int row) const;
    float WidestIn(int column) const;
    InnerItemData DataOf(int index) const;
    bool Knows(int index, std::string_view complaint) const;

    Vec2 Place() const { return content_ ? content_->AnchoredPosition() : Vec2{}; }
    /// Returns by how much the content is larger than the window.
    Vec2 Hidden() const;
    /// Takes over the size of the node, when that has changed.
    void FollowSize();
    void FitContent();
    /// Moves the content to the place, or as near to it as the ends allow.
    void MoveContent(Vec2 place);
    void TellPosition();

    std::vector<int> IndexesInWindow() const;
    void Bind(bool moved, bool stale);
    void Show(int index, bool moved, bool stale);
    void Fill(ListViewItemBase& item);
    Ref<ListViewItemBase> FindItem(int index, bool show);
    Ref<ListViewItemBase> MakeItem();

    CreateData data_;
    ItemOn itemOn_ = nullptr;
    Ref<ScrollView> scroll_;
    Ref<Node> content_;
    Lines rows_, columns_;
    /// The sizes of the items that were given one, and the largest that any item has had.
    std::unordered_map<int, Vec2> sizes_;
    Vec2 largest_;
    Recycler<ListViewItemBase> views_;
    bool dataDirty_ = true, posDirty_ = true;
    /// The place of the content when it last counted as moved.
    Vec2 passedAt_;
    IListViewUpdateInner* updateStrategy_ = nullptr;
    IListViewCreateInner* createStrategy_ = nullptr;
    Ref<IListPosCallBack> posCallBack_;
};

} // namespace game

#pragma once
#include "engine/ui/ScrollView.h"
#include "ui/FaceRef.h"
#include "ui/lists/RecyclingList.h"

namespace game {

class DragScrollView;
class LoopList;
class LoopListItem;

/// The source of a LoopList or a SuperLoopList. Most pages leave this to a RowList.
class ILoopList {
public:
    /// Returns the usual size of an item.
    virtual Vec2 GetItemBaseSize() = 0;
    virtual Vec2 GetItemSizeByIndex(int /*index*/) { return GetItemBaseSize(); }
    /// Return true when no item has a size of its own. Then the list doesn't ask for each, and a long one costs
    /// nothing.
    virtual bool AllHaveBaseSize() { return false; }

    virtual Ref<LoopListItem> LoadItem() = 0;
    virtual void ReleaseItem(LoopListItem& item) = 0;
    /// Fills a view with what belongs to its Index.
    virtual void LoadItemData(LoopListItem& item) = 0;

    /// Runs when a carousel has come to rest on an item.
    virtual void OnSelectItem(int /*index*/, LoopListItem& /*item*/) {}
    /// Runs when a carousel has moved and this item is in front.
    virtual void OnPreSelectItem(int /*index*/, LoopListItem& /*item*/) {}
    /// Tells how close an item of a carousel is to the front: from 1 in front to 0 at two base sizes away or more.
    virtual void OnFactorSet(LoopListItem& /*item*/, float /*factor*/) {}

protected:
    ~ILoopList() = default;
};

/// The base of the rows of a LoopList.
class LoopListItem : public RecycledItem {
public:
    virtual void Init(FaceRef<ILoopList> iLoopList, Ref<LoopList> loopList);
    Ref<LoopList> GetLoopList() const { return list_; }

private:
    void LoadData() override;

    Ref<ILoopList> source_;
    Ref<LoopList> list_;
};

/// A recycling list that sits on the content of a scroll view and runs in its direction.
class ScrolledList : public RecyclingList {
public:
    /// A scroll view that is longer than the content shrinks to it, and never grows again.
    bool fitScrollRectSize = false;

    /// Has to be called before the first Refresh, and again after Release.
    void Init(FaceRef<ILoopList> loopList);
    void Release() override;
    Ref<ScrollView> GetScrollView() const;

    void OnWake() override { Connect(); }
    static void Describe(Fields& fields);

protected:
    const FaceRef<ILoopList>& Source() const { return source_; }
    bool IsHorizontal() const override;
    void OnLaidOut(float length) override;

private:
    /// Runs when the scroll view has moved to this position.
    virtual void OnScrolled(Vec2 position) = 0;
    /// Runs once, with the component that gets the drags on the viewport.
    virtual void OnConnected(DragScrollView& /*viewport*/) {}

    void Connect();
    Ref<Node> Moved() const override { return Owner(); }
    Ref<Node> Window() const override;
    std::optional<Vec2> AskBaseSize() override;
    std::vector<Vec2> AskSizes(int count) override;
    void GiveBack(RecycledItem& item) override;

    FaceRef<ILoopList> source_;
    /// The scroll view, once it was found. It is kept since every measure asks for its direction.
    mutable Ref<ScrollView> scroll_;
    bool connected_ = false;
};

/// The list of most pages. It scrolls only while there is more than its window shows.
class LoopList final : public ScrolledList {
public:
    /// Whether the list can be dragged even when everything fits.
    bool noEnoughScroll = false;

    /// Shows so many items and fills all views anew. With a negative `locate` it stays where it is.
    void Refresh(int dataCount, int locate = -1) { Rebuild(dataCount, locate); }
    void LocateItem(int index) override;
    /// Returns the place to which LocateItem would bring the content.
    Vec2 GetIndexOffset(int index) const;
    /// Lets the list scroll or not, until the next Refresh.
    void EnableScroll(bool enable);
    /// Gives the views back, forgets the source and returns to the start.
    void Release() override;

    /// Lays the rows out anew when the window has changed its size.
    void OnLateFrame() override;
    static void Describe(Fields& fields);

private:
    void OnScrolled(Vec2) override { Bind(); }
    void OnLaidOut(float length) override;
    Ref<RecycledItem> MakeItem() override;

    bool needScroll_ = false;
    /// The length of the window when the rows were laid out.
    float laidOutFor_ = 0;
};

} // namespace game

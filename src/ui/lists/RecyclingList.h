#pragma once
#include <optional>
#include <string>

#include "ui/lists/Lines.h"
#include "ui/lists/Recycler.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The place of an index in the content of its list, counted from the top left corner, so that y is never above 0.
class LoopListItemRect {
public:
    LoopListItemRect() = default;
    /// Takes the bottom left corner as x and y.
    LoopListItemRect(int index, float x, float y, float width, float height) { SetInfo(index, x, y, width, height); }
    void SetInfo(int index, float x, float y, float width, float height);

    int Index() const { return index_; }
    Vec2 Position() const { return position_; }
    Vec2 Size() const { return size_; }
    /// Returns whether the two share an area. Rectangles that only touch don't.
    bool Overlaps(const Rect& other) const;
    bool Overlaps(const LoopListItemRect& other) const;
    std::string ToString() const;

private:
    int index_ = 0;
    Vec2 position_, size_;
};

/// A row of a recycling list. Its node is named after the index that it shows, and hidden while it shows none.
class RecycledItem : public UIBase {
public:
    /// Returns -1 while the row shows no index.
    int Index() const { return rect_ ? rect_->Index() : -1; }
    const std::optional<LoopListItemRect>& ItemRect() const { return rect_; }

    /// Moves the row to the place, and fills it when that belongs to another index than before.
    void SetItemRect(std::optional<LoopListItemRect> rect);
    /// Puts the row back to its place and size.
    void OnRectChange() { SetItemRect(rect_); }
    void SetPosition(Vec2 position) { Owner().SetAnchoredPosition(position); }
    /// Fills the row again, if it shows an index.
    void Reload();
    virtual void Release() { SetItemRect({}); }

protected:
    /// Hangs the node on a corner of the content's top edge, by its own bottom corner on that side: 0 is left, 1 right.
    void HangOnSide(float side);

private:
    /// Makes the source of the list fill the row.
    virtual void LoadData() = 0;

    std::optional<LoopListItemRect> rect_;
};

/// The base of LoopList, SuperLoopList and CustomLoopList. Items lie in lines, only those in the window have a view,
/// and views that leave the window show the items that enter it. A source gives sizes and views and fills them; while
/// it fills one it must not change the list.
class RecyclingList : public Component {
public:
    /// The gaps between the items.
    Vec2 Space{1, 1};
    /// The number of items in each line.
    int Count = 1;

    /// Puts the line of the index at the start of the window, as far as the content reaches.
    virtual void LocateItem(int index) = 0;
    /// Asks for the sizes again. The views follow and are not filled anew.
    void RefreshItem();
    /// Fills all views again.
    void Reload();
    /// Tell the list that items have come or gone, at least one. With a negative `locate` it goes to the first index
    /// that it showed.
    void Insert(int index, int num = 1, int locate = -1);
    void Remove(int index, int num = 1, int locate = -1);
    /// Gives the views back to the source and forgets it.
    virtual void Release();

    /// These two return the base size of an item together with its gap.
    float GetBlockX() const { return baseSize_.x + Space.x; }
    float GetBlockY() const { return baseSize_.y + Space.y; }
    int DataCount() const { return dataCount_; }
    /// These two return the first and the last index in the window, and -1 in an empty list.
    int MinIndex() const { return minIndex_; }
    int MaxIndex() const { return maxIndex_; }
    /// Returns null for an index outside the window.
    Ref<RecycledItem> ItemAt(int index) const { return views_.At(index); }

    static void Describe(Fields& fields);

protected:
    /// Shows so many items and fills all views. A view whose index stays in the window also stays where it is, so that
    /// a finger on it can go on dragging.
    void Rebuild(int dataCount, int locate);
    /// Gives views to the indexes in the window, and to no others.
    void Bind();
    const std::map<int, Ref<RecycledItem>>& Shown() const { return views_.Shown(); }

    // --- Measures. Lengths and offsets run along the list, from its start ------------------------------------------
    virtual bool IsHorizontal() const = 0;
    Axis Along() const { return IsHorizontal() ? &Vec2::x : &Vec2::y; }
    Vec2 BaseSize() const { return baseSize_; }
    float WindowLength() const { return WindowSize().*Along(); }
    /// These two return how far the list is scrolled, and how far it can be.
    float Offset() const;
    float MaxOffset() const;
    /// Returns the place of the content when the list is scrolled so far.
    Vec2 PlaceFor(float offset) const { return IsHorizontal() ? Vec2{-offset, 0} : Vec2{0, offset}; }
    /// Returns the line in which an index lies, or the nearest line when there is no such index.
    int LineOf(int index) const;
    float LineStart(int line) const { return lines_.Start(line); }
    /// Scrolls as if all lines had the base size.
    void PlaceByBlocks(int index);
    /// Hangs the content on the edge of its parent at which the list begins.
    void HangContent(float length);

private:
    /// These two return the content, which moves, and the window through which it is seen. Without either of them the
    /// list shows nothing.
    virtual Ref<Node> Moved() const = 0;
    virtual Ref<Node> Window() const = 0;
    /// Returns the room before the first line and after the last one.
    virtual float Margin() const { return 0; }
    /// Runs when the content has got this length.
    virtual void OnLaidOut(float /*length*/) {}

    /// Returns nothing when there is no source.
    virtual std::optional<Vec2> AskBaseSize() = 0;
    /// Returns an empty list when all items have the base size.
    virtual std::vector<Vec2> AskSizes(int /*count*/) { return {}; }
    /// Makes a view below the content.
    virtual Ref<RecycledItem> MakeItem() = 0;
    virtual void GiveBack(RecycledItem& item) = 0;

    Vec2 WindowSize() const;
    int PerLine() const { return std::max(Count, 1); }
    Vec2 SizeOf(int index) const { return sizes_.empty() ? baseSize_ : sizes_[static_cast<size_t>(index)]; }
    void Recount(int dataCount, int locate);
    void Layout();
    void MeasureLines();
    LoopListItemRect RectOf(int index) const;
    std::vector<LoopListItemRect> RectsInWindow() const;
    Ref<RecycledItem> MakeHiddenItem();
    void KeepOnly(const std::function<bool(int index)>& stays);

    int dataCount_ = 0, minIndex_ = -1, maxIndex_ = -1;
    Vec2 baseSize_{1, 1};
    /// The sizes of the items, or empty when all have the base size.
    std::vector<Vec2> sizes_;
    Lines lines_;
    /// How far items reach beyond the end of their line at most.
    float overhang_ = 0;
    Recycler<RecycledItem> views_;
    /// Whether the views still show what was there before the last Rebuild.
    bool stale_ = false;
};

} // namespace game

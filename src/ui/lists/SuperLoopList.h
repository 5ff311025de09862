#pragma once
#include "framework/input/DragRouting.h"
#include "ui/lists/LoopList.h"

namespace game {

class SuperLoopList;

/// The base of the items of a carousel. In a vertical one they hang on the right edge.
class SuperLoopListItem : public LoopListItem {
public:
    using LoopListItem::Init;
    void Init(FaceRef<ILoopList> loopList, SuperLoopList& superLoopList);
    /// Brings its index to the front at once.
    virtual void Selet();

private:
    Ref<SuperLoopList> carousel_;
};

/// A carousel: a recycling list with one item in front. The source is told how close to the front each item is while it
/// moves. Let go, it glides until the front item lies on the reference line, and tells that this one is selected.
class SuperLoopList final : public ScrolledList, public DragFollower {
public:
    enum class ScrollRectMoveState {
        NONE = 0,   ///< just placed by code
        MOVING = 1, ///< dragged or coasting
        STOP = 2,   ///< glides as soon as no finger drags it
        END = 3,    ///< at rest on an item
    };

    /// The reference line is the middle of the window; else its end.
    bool keepCenter = true;
    /// Units in each frame: after it was let go, and on the way to the item of LocateShowItem.
    float fixSpeed = 2, locateFixSpeed = 10;

    void Refresh(int dataCount, int locate = 0) { Rebuild(dataCount, locate); }
    void LocateItem(int index) override;
    /// Glides to an item in the window. Only while at rest.
    void LocateShowItem(int index);
    ScrollRectMoveState MoveState() const { return state_; }

    void OnBeginDrag(const PointerEventPtr& event) override;
    void OnEndDrag(const PointerEventPtr& event) override;
    void OnPointerUp(const PointerEventPtr& event) override;

    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    void OnScrolled(Vec2 position) override;
    void OnConnected(DragScrollView& viewport) override;
    float Margin() const override;
    void OnLaidOut(float length) override;
    Ref<RecycledItem> MakeItem() override;

    bool HasSlowedDown(Vec2 position);
    void ChooseFront();
    void Glide();
    /// The offset at which an item lies on the reference line.
    float OffsetOf(const LoopListItemRect& rect) const;
    Ref<LoopListItem> ShownItem(std::optional<int> index) const;

    ScrollRectMoveState state_ = ScrollRectMoveState::NONE;
    bool dragged_ = false;
    /// The position of the scroll view when it was last looked at.
    Vec2 position_{0, -1};
    std::optional<int> front_, located_;
};

} // namespace game

#pragma once
#include "engine/ui/ScrollView.h"
#include "framework/objects/AnyNode.h"

namespace game {

enum class DragType { NONE = 0, HORIZONTAL = 1, VERTICAL = 2 };

/// A list that wants to know when it is dragged, as a carousel does to snap in afterwards.
class DragFollower {
public:
    virtual void OnBeginDrag(const PointerEventPtr& event) = 0;
    /// Called at the end of a drag, and also when the finger leaves the element, with or without a drag before.
    virtual void OnEndDrag(const PointerEventPtr& event) = 0;
    virtual void OnPointerUp(const PointerEventPtr& event) = 0;

protected:
    ~DragFollower() = default;
};

/// Sits on an element of a list and knows who gets its drags. It is asked at every event, since elements move from
/// list to list. Either answer may be absent.
class DragForwarder : public Component {
public:
    virtual Ref<ScrollView> GetScrollView() = 0;
    virtual Ref<DragFollower> GetDragFollower() = 0;
};

/// Drags that begin on an element of a list scroll that list. Each call takes the slots that it needs of the
/// EventTriggerListener of the element, and replaces the handlers that were there.
namespace Util {

/// Takes onBeginDrag, onDrag, onEndDrag, onExit and onUp. The drag ends when the finger leaves the element.
void SetDragScrollViewListener(Ref<DragForwarder> view);

/// Takes onBeginDrag, onDrag and onEndDrag. For a list inside another one, `dragType` is the direction of the outer:
/// it gets each move that goes at least about half as far that way as across.
void SetDragListViewListener(AnyNode element, Ref<ScrollView> scrollRect, Ref<ScrollView> parentScrollRect = {},
                             DragType dragType = DragType::NONE);

} // namespace Util
} // namespace game

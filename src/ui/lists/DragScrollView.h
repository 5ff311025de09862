#pragma once
#include "framework/input/DragRouting.h"
#include "ui/FaceRef.h"

namespace game {

class DragScrollView;
class UIBase;

/// Gets the drags of an element. What is not overridden scrolls the list around the element.
class IDragScrollView {
public:
    virtual void OnInitializePotentialDrag(DragScrollView& view, const PointerEventPtr& event);
    virtual void OnBeginDrag(DragScrollView& view, const PointerEventPtr& event);
    virtual void OnDrag(DragScrollView& view, const PointerEventPtr& event);
    virtual void OnEndDrag(DragScrollView& view, const PointerEventPtr& event);
    /// The finger has left the element, which ends the scrolling.
    virtual void OnExit(DragScrollView& view, const PointerEventPtr& event);
    virtual void OnUp(DragScrollView& view, const PointerEventPtr& event);

protected:
    ~IDragScrollView() = default;
};

/// Decides by its first movement which way a drag goes.
class IDragType {
public:
    /// Unless overridden, the way in which it went further; vertical when both are equal.
    virtual DragType CheckDragType(DragScrollView& view, const PointerEventPtr& event);

protected:
    ~IDragType() = default;
};

/// Hands the drags of an element to the list around it, or to a page that wants one direction for a gesture of its own.
/// A row that is only tapped needs none: its list scrolls anyway.
class DragScrollView final : public DragForwarder, public IDragScrollView, public IDragType {
public:
    /// Takes the slots for drags, onExit and onUp of the element's listener, in place of whoever had them. `ui` is only
    /// kept for the handler to read.
    static Ref<DragScrollView> Attack(AnyNode element, Ref<UIBase> ui = {}, FaceRef<IDragScrollView> dragScroll = {},
                                      FaceRef<IDragType> dragType = {});

    /// Returns the nearest scroll view, on this node or above. It is looked for anew after the element was hidden.
    Ref<ScrollView> GetScrollView() override;
    /// Returns the carousel that also gets the drags.
    Ref<DragFollower> GetDragFollower() override { return carousel_; }
    void SetSuperLoopList(FaceRef<DragFollower> carousel) { carousel_ = carousel; }

    /// Returns the direction of the drag that began last.
    DragType GetDragType() const { return dragType_; }
    Ref<UIBase> UI() const { return ui_; }

    void OnDisabled() override { scrollView_ = {}; }

private:
    IDragScrollView& Handler() { return handler_ ? *handler_ : *this; }
    IDragType& Classifier() { return classifier_ ? *classifier_ : *this; }

    Ref<ScrollView> scrollView_;
    Ref<DragFollower> carousel_;
    Ref<UIBase> ui_;
    Ref<IDragScrollView> handler_;
    Ref<IDragType> classifier_;
    DragType dragType_ = DragType::NONE;
};

} // namespace game

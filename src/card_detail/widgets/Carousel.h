#pragma once
#include <deque>
#include <functional>
#include <memory>

#include "engine/input/Pointer.h"
#include "engine/motion/KeyLine.h"
#include "framework/Namespace.h"

namespace game {

class Carousel;

/// One view of a carousel. A page derives its own class, which knows the data.
class ScrollItem {
public:
    virtual ~ScrollItem() = default;

    /// Where it is: from 0 to 1 it is in sight, and 0.5 is the middle.
    float v = 0;
    /// What the curves give for that place. The carousel applies only the width, which follows the scale.
    float scale = 1, alpha = 1;
    /// The entry that it shows.
    int index = 0;
    Ref<Node> rect;

private:
    friend class Carousel;
    /// Makes the view.
    virtual Ref<Node> Create() = 0;
    /// Shows the entry `index`.
    virtual void Refresh() = 0;
};

/// A few views that slide along one axis under the finger and then glide into evenly spaced slots. A view that leaves
/// at one end comes back at the other with the next entry, so the entries go round without end.
class Carousel final : public Component, public PointerHandler {
public:
    enum class Axis { Across, Upright };
    using MakeItem = std::function<std::unique_ptr<ScrollItem>()>;

    /// These are curves over an item's `v`. The first gives its distance from the origin, in lengths.
    KeyLine<float> PositionCurve, ScaleCurve, ApaCurve;

    /// Shows `count` entries in at most `views` views below `parent`, using again the views that it has. A drag of
    /// `length` changes `v` by 1.
    void Create(Ref<Node> parent, int count, const MakeItem& make, Axis axis, float length, int views);
    /// Glides by so much of `v`.
    void AnimToEnd(float distance) { glide_ = distance; }

    /// The items, sorted by rising `v`.
    const std::deque<std::unique_ptr<ScrollItem>>& Items() const { return items_; }
    /// The item in the middle; null without items.
    ScrollItem* Current() const;

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnFrame() override;
    void OnLateFrame() override;
    static void Describe(Fields& fields);

private:
    float Along(Vec2 way) const { return axis_ == Axis::Across ? way.x : way.y; }
    void Place(ScrollItem& item, float v) const;
    void Slide(float step);
    void WrapToBack();
    void WrapToFront();
    void Settle(bool forwards);

    std::deque<std::unique_ptr<ScrollItem>> items_;
    Axis axis_ = Axis::Across;
    int count_ = 0;
    float length_ = 500, vMax_ = 1;
    Vec2 dragStart_;
    /// What is left of the glide.
    float glide_ = 0;
};

} // namespace game

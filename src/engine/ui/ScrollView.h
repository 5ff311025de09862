#pragma once
#include <array>
#include <deque>
#include <memory>
#include <optional>

#include "engine/base/Signal.h"
#include "engine/input/Pointer.h"

namespace engine {

class ScrollBar;

/// Lets a finger move something larger than its frame: a list, a map. The content hangs in the node that frames it,
/// which usually has a RectMask. When the finger lets go, the content coasts. From beyond its ends it returns by
/// itself, whether a finger or code brought it there. Code may place it at any time.
///
/// Rows that take drags themselves hand them on with BeginDrag, Drag and EndDrag.
class ScrollView final : public Component, public PointerHandler, public WheelHandler {
public:
    /// Tells its Position after the place of the content, its size or that of the frame has changed, at most once per
    /// frame.
    Signal<Vec2> changed;

    Ref<Node> Content() const { return content_; }
    void SetContent(Ref<Node> content) { content_ = content; }
    /// The node in which the content hangs.
    Ref<Node> Viewport() const { return content_ ? content_->Parent() : Ref<Node>(); }

    /// The directions in which it moves; at first only vertically.
    bool Horizontal() const { return horizontal_; }
    void SetHorizontal(bool horizontal) { horizontal_ = horizontal; }
    bool Vertical() const { return vertical_; }
    void SetVertical(bool vertical) { vertical_ = vertical; }

    /// Bars that show what part is in view, and move the content when they are moved. None takes one away.
    Ref<ScrollBar> HorizontalBar() const { return bars_[0].bar; }
    void SetHorizontalBar(Ref<ScrollBar> bar) { SetBar(0, bar); }
    Ref<ScrollBar> VerticalBar() const { return bars_[1].bar; }
    void SetVerticalBar(Ref<ScrollBar> bar) { SetBar(1, bar); }

    /// How far it is scrolled: x from 0 at the left end to 1 at the right one, y from 0 at the bottom to 1 at the top.
    /// Outside of that while the content lies beyond its ends, 0 where all of it fits.
    Vec2 Position() const;
    /// Moves the content in the directions in which it can be scrolled.
    void SetPosition(Vec2 position);

    /// Units per second.
    Vec2 Velocity() const { return velocity_; }
    void SetVelocity(Vec2 velocity) { velocity_ = Finite(velocity); }
    /// Ends the coasting. A drag goes on.
    void Stop();

    // --- Drags, from whoever gets them ------------------------------------------------------------------------------
    /// A finger came down: the content stops under it.
    void PotentialDrag(const PointerEventPtr& event);
    void BeginDrag(const PointerEventPtr& event);
    void Drag(const PointerEventPtr& event);
    /// Further drags do nothing until the next begin.
    void EndDrag(const PointerEventPtr& event);

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnWheel(float notches) override;
    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    /// Content and frame, both in units of the frame.
    struct Sight {
        Rect content, frame;
        bool operator==(const Sight&) const = default;
    };
    /// The places between the ends, along one axis.
    struct Range {
        float from, to;
    };
    struct Bar {
        Ref<ScrollBar> bar;
        /// The value that the scroll bar was last told. When it has another one, a finger or other code has set that.
        float told = 0;
    };
    struct Finger {
        /// The press ends with this record, also when the end of the drag was never reported.
        std::weak_ptr<PointerEvent> event;
        Vec2 pointer;
        /// Where the content would lie if it followed the finger beyond its ends, and where it was put for that.
        Vec2 wanted, put;
    };
    struct Moment {
        double time;
        Vec2 place;
    };

    friend class Scrolling;
    void Advance(float seconds);
    void FollowBars();
    void Measure();
    void Glide(Axis axis, float seconds);
    void Report();

    Sight Look() const;
    Range Reach(Axis axis) const;
    bool Moves(Axis axis) const { return axis == &Vec2::x ? horizontal_ : vertical_; }
    void SetPosition(Axis axis, float position);
    void SetBar(size_t index, Ref<ScrollBar> bar);
    void ShowOnBars();
    void Hold(Finger& finger);

    Ref<Node> content_;
    bool horizontal_ = false, vertical_ = true;
    std::array<Bar, 2> bars_;
    Vec2 velocity_;
    std::optional<Finger> finger_;
    /// Where the dragged content was lately.
    std::deque<Moment> way_;
    Sight reported_;
    /// True until the first layout is over. Until then the size of the content may be wrong.
    bool fresh_ = false;
};

} // namespace engine

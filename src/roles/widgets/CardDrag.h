#pragma once
#include "roles/widgets/Com_CardEntityGroup.h"
#include "ui/lists/DragScrollView.h"

namespace game {

/// Lets the player drag a card out of a list that scrolls sideways. A sideways drag scrolls the list. Any other lifts a
/// copy of the tile, which follows the finger and is dropped on the first `Target` under it. There is one copy at a
/// time on a page: while a finger carries it, all others scroll.
///
///     cards_.Prepare([this](Com_CardEntityGroup& tile) {
///         CardDrag::Attach<Com_GroupRole>(tile, *this, [this](const auto& dragged, Com_GroupRole& position) {
///             Place(dragged.card, position.Position());
///         });
///     });
class CardDrag final : public Component, public IDragScrollView, public IDragType {
public:
    /// A drag scrolls while its way upright is less than `steepness` times its way across. `missed` is called for a
    /// drop beside all targets. Closing the page ends a drag without a drop.
    template <std::derived_from<Component> Target>
    static void Attach(Com_CardEntityGroup& tile, UIBase& page,
                       std::function<void(const Com_CardEntityGroup& dragged, Target& target)> dropped,
                       float steepness = 1, Action missed = {}) {
        const auto dropOn = [dropped = std::move(dropped)](const Com_CardEntityGroup& dragged, Node& hit) {
            const auto target = hit.GetInParents<Target>();
            if (target) dropped(dragged, *target);
            return static_cast<bool>(target);
        };
        tile.Owner().GetOrAdd<CardDrag>()->Connect(tile, page, dropOn, steepness, std::move(missed));
    }

private:
    /// Returns whether the node belongs to a target.
    using DropOn = std::function<bool(const Com_CardEntityGroup& dragged, Node& hit)>;

    void Connect(Com_CardEntityGroup& tile, UIBase& page, DropOn dropOn, float steepness, Action missed);
    DragType CheckDragType(DragScrollView& view, const PointerEventPtr& event) override;
    void OnBeginDrag(DragScrollView& view, const PointerEventPtr& event) override;
    void OnDrag(DragScrollView& view, const PointerEventPtr& event) override;
    void OnEndDrag(DragScrollView& view, const PointerEventPtr& event) override;
    void Lift(const PointerEvent& finger);
    bool Carries(const PointerEvent& finger) const { return dragItem_ && finger_ == finger.pointerId; }
    void Follow(const PointerEvent& finger);

    Ref<Com_CardEntityGroup> tile_;
    /// The copy under the finger. It keeps the card, since the list may give the tile another one meanwhile.
    Ref<Com_CardEntityGroup> dragItem_;
    int finger_ = 0;
    Ref<UIBase> page_;
    DropOn dropOn_;
    float steepness_ = 1;
    Action missed_;
    /// Ends with the drag, and destroys the copy.
    Scope lifted_;
};

} // namespace game

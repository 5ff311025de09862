#pragma once
#include "battle_ui/widgets/Com_PvpGroupHead.h"
#include "roles/widgets/Com_CardShelf.h"
#include "roles/widgets/LeaderTile.h"
#include "ui/lists/DragScrollView.h"

namespace game {

/// The line-up of the arena: a leader, and three lanes of six cards. The player taps a card of the shelf or drags it
/// onto a slot, and drags one slot onto another to swap them. The page only shows what the server has confirmed.
class Page_SinglePvpGroup final : public UIBase, public IDragScrollView {
private:
    struct Slot {
        int lane = 0, index = 0;
        Ref<Com_PvpGroupHead> head;
    };

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;

    void FindSlots();
    void PlaceInFirstFree(const Card& card);
    /// Returns the slot to which a node belongs, or null.
    const Slot* SlotAt(Node& node) const;

    // The drags of the slots.
    void OnBeginDrag(DragScrollView& view, const PointerEventPtr& event) override;
    void OnDrag(DragScrollView& view, const PointerEventPtr& event) override;
    void OnEndDrag(DragScrollView& view, const PointerEventPtr& event) override;
    void EndDrag();

    View<Com_CardShelf> shelf_{this, "Shelf"};
    View<LeaderTile> leader_{this, "Leader"};
    /// The copy of a head that follows the finger.
    View<Com_PvpGroupHead> lifted_{this, "Lifted"};
    View<Node> Tran_Lines{this, "Tran_Lines"}, GO_InfoBg{this, "GO_InfoBg"};
    View<Text> Txt_TeamPower{this, "Txt_TeamPower"};
    /// Lane by lane. They are found once.
    std::vector<Slot> slots_;
    const Slot* dragged_ = nullptr;
};

} // namespace game

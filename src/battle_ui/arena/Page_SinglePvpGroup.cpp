/*
 * Edits the arena line-up without changing it locally: tapping a shelf card, dropping one on a
 * slot and dragging between slots all end in ReqSetSinglePvpGroupLine requests. Fill redraws the
 * page from SinglePvpManager, and FillAfter ties it to the update events. FindSlots builds slots_,
 * through which the other methods translate between a head and its lane and index. A drag between
 * slots runs from OnBeginDrag through OnDrag to OnEndDrag, with dragged_ marking the slot it
 * started from.
 */
#include "battle_ui/arena/Page_SinglePvpGroup.h"

#include "battle_ui/model/SinglePvpDispatcher.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "common/widgets/TopBar.h"
#include "engine/draw/Camera.h"
#include "framework/util/MiscUtil.h"
#include "roles/Open.h"
#include "roles/model/RoleManager.h"
#include "roles/widgets/CardDrag.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_SinglePvpGroup);

void Page_SinglePvpGroup::OnCreate() {
    const auto chooseLeader = [] {
        OpenRoleSelect([](const Role& role) {
            SinglePvpDispatcher::ReqSetSinglePvpRole(role.Uid);
            log::Error("设置角色 {}", role.Uid);
        });
    };
    Tap(leader_, {.scalsize = 0.95f}, chooseLeader);
    Tap(GO_InfoBg, OpenSinglePvpGroupInfo);
    FindSlots();

    const auto dropped = [this](const Com_CardEntityGroup& tile, Com_PvpGroupHead& head) {
        if (const Slot* slot = SlotAt(head.Owner()))
            SinglePvpDispatcher::ReqSetSinglePvpGroupLine(slot->lane, slot->index, tile.card->Uid);
    };
    const auto missed = [] { log::Error("没有找到对应的信息"); };
    shelf_->Init(
        *this,
        {.sortKey = "Page_Group",
         .chosen = [this](const CardPtr& card, int) { PlaceInFirstFree(*card); },
         .detailsSwitched = {},
         .attachDrag = [=, this](auto& tile) { CardDrag::Attach<Com_PvpGroupHead>(tile, *this, dropped, 1, missed); }});
}

void Page_SinglePvpGroup::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::SINGLE_PVP_LINE_CARD_UPDATE, SharedEventMsg::SINGLE_PVP_ROLE_UPDATE,
               SharedEventMsg::CARD_ADD_CHANGE_UI});
    ShowTopBar(*this, {.title = "PVP_TIP_3"});
    // A drag cut off when the page was last left would keep dragged_ set, and OnBeginDrag would
    // then refuse every new one.
    EndDrag();
}

void Page_SinglePvpGroup::Fill() {
    auto& arena = SinglePvpManager::Instance();
    arena.RefreshPower();
    leader_->Refresh(RoleManager::Instance().GetRole(arena.RoleId).get());
    for (const Slot& slot : slots_) slot.head->Refresh(arena.GroupLines[slot.lane][slot.index]);
    Txt_TeamPower->SetText(MiscUtil::NumFormat(std::to_string(arena.CalculateTotalPower())));
    shelf_->Show(arena.GetCanSelectCard());
}

void Page_SinglePvpGroup::FindSlots() {
    for (int lane = 0; lane < SinglePvpManager::kLanes; ++lane) {
        const auto heads = Tran_Lines->Child(lane)->GetBelow<Com_PvpGroupHead>();
        for (int index = 0; index < SinglePvpManager::kSlots; ++index) {
            // Slots are stored lane after lane, so with six per lane slots_[8] is lane 1, index 2.
            // PlaceInFirstFree relies on this order to fill the lower lanes first. A lane with too
            // few heads makes at() throw.
            slots_.push_back({lane, index, heads.at(index)});
            DragScrollView::Attack(heads[index], this, this);
        }
    }
}

void Page_SinglePvpGroup::PlaceInFirstFree(const Card& card) {
    // A uid of 0 marks an empty slot.
    const auto free = std::ranges::find_if(slots_, [](const Slot& slot) { return slot.head->CardUid() == 0; });
    if (free == slots_.end()) return Toast("PVP_LINE_NOT_EMPTY_POS");
    SinglePvpDispatcher::ReqSetSinglePvpGroupLine(free->lane, free->index, card.Uid);
}

// The result points into slots_, and dragged_ keeps such a pointer, so slots_ must not grow after
// FindSlots.
const Page_SinglePvpGroup::Slot* Page_SinglePvpGroup::SlotAt(Node& node) const {
    const auto head = node.GetInParents<Com_PvpGroupHead>();
    const auto found = std::ranges::find_if(slots_, [&](const Slot& slot) { return slot.head == head; });
    return found == slots_.end() ? nullptr : &*found;
}

void Page_SinglePvpGroup::OnBeginDrag(DragScrollView& view, const PointerEventPtr& event) {
    const Slot* slot = SlotAt(view.Owner());
    // One drag at a time: a second finger is ignored while dragged_ is set, and an empty slot
    // can't be lifted.
    if (dragged_ || !slot || slot->head->CardUid() == 0) return;
    dragged_ = slot;
    lifted_->Active(true);
    lifted_->SetEnableClick(false);
    lifted_->Refresh(slot->head->CardUid());
    // Puts the copy under the finger at once instead of where the previous drag left it.
    OnDrag(view, event);
}

void Page_SinglePvpGroup::OnDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (dragged_ != SlotAt(view.Owner())) return;
    if (const auto point = ScreenToLocal(Owner(), event->position, event->pressCamera))
        lifted_->Owner().SetLocalPosition(*point);
}

void Page_SinglePvpGroup::OnEndDrag(DragScrollView& view, const PointerEventPtr& event) {
    const Slot* from = SlotAt(view.Owner());
    if (!from || from != dragged_) return;
    // This clears dragged_, but from still points at its element of slots_ and can be used below.
    EndDrag();
    for (const Hit& hit : RayCast(event->position)) {
        const Slot* to = SlotAt(*hit.node);
        if (!to || to == from) continue;
        // An empty target turns the swap into a move: card 7 dragged from lane 0, index 1 to an
        // empty lane 2, index 4 sends uid 0 for the first place and uid 7 for the second.
        SinglePvpDispatcher::ReqSetSinglePvpGroupLine(from->lane, from->index, to->head->CardUid());
        SinglePvpDispatcher::ReqSetSinglePvpGroupLine(to->lane, to->index, from->head->CardUid());
        log::Error("交换卡牌");
        return;
    }
}

void Page_SinglePvpGroup::EndDrag() {
    dragged_ = nullptr;
    lifted_->Active(false);
}

} // namespace game

/*
 * Lets the player edit a working copy of the lent cards and sends it as a whole when he saves. A
 * tap on a card or on a filled slot ends in Edit, which changes slots_, marks it as edited and
 * fills the page again. While nothing is edited, Fill starts from the saved cards; after an edit
 * it keeps the working copy until fresh data arrive or the next visit begins.
 */
#include "player/profile/Page_SetAssistFight.h"

#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "roles/model/AssistFightDispatcher.h"
#include "roles/model/AssistFightManager.h"
#include "roles/model/Placing.h"

namespace game {
namespace {

constexpr const char* kLentCardsSortKey = "Page_SetAssistFight";

// Positions count from 1 and the saved list from 0, so the uid at index 0 goes to position 1. A
// list shorter than kSlots is filled up with 0, which stands for an empty slot.
IGroup SavedSlots() {
    IGroup slots;
    const auto& uids = AssistFightManager::Instance().cardIdList;
    for (int index = 0; index < AssistFightManager::kSlots; ++index)
        slots.cardIds[index + 1] = index < std::ssize(uids) ? uids[index] : 0;
    return slots;
}
} // namespace

ENGINE_COMPONENT(Page_SetAssistFight);

void Page_SetAssistFight::OnCreate() {
    const auto place = [this](const CardPtr& card, int wanted) {
        if (const auto position = PositionFor(card->DefId, wanted, slots_)) Edit(*position, card->Uid);
    };
    shelf_->Init(*this, {.sortKey = kLentCardsSortKey,
                         .chosen = place,
                         .detailsSwitched = [this] { ShowSlots(); },
                         .dragSteepness = 2});
    Tap(GO_Save, [this] { Save(); });
}

void Page_SetAssistFight::BeginVisit() {
    edited_ = false;
    shelf_->ResetSortCaption();
}

void Page_SetAssistFight::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "ui_setAssistFight_title"});
    FillAfter({SharedEventMsg::CARD_ADD_CHANGE_UI});
    WhileOpen(SharedEventMsg::MgrToUI_FreshAssistData, [this] {
        // The flag must fall before Fill, or Fill would keep the working copy instead of the new
        // data.
        edited_ = false;
        Fill();
    });
}

void Page_SetAssistFight::Fill() {
    if (!edited_) slots_ = SavedSlots();
    // A card that is gone would look like an empty slot, and make the server refuse the next save.
    for (auto& [position, uid] : slots_.cardIds)
        if (!CardManager::Instance().GetCard(uid)) uid = 0;
    shelf_->Show(CardManager::Instance().GroupCards(kLentCardsSortKey, slots_));
    ShowSlots();
}

void Page_SetAssistFight::ShowSlots() {
    slotViews_.Show(AssistFightManager::kSlots, [this](Com_GroupRole& view, int index) {
        const int position = index + 1;
        const auto card = CardManager::Instance().GetCard(slots_.CardAt(position));
        view.Refresh(position, slots_, card.get(), card ? card->StrengthenPower() : 0);
        view.OnCheckFlagChange(shelf_->ShowsDetails());
        Tap(view, kPlain, [this, position] {
            if (Guards::Need(slots_.CardAt(position) != 0, "ui_current_select_group_isNull")) Edit(position, 0);
        });
    });
}

void Page_SetAssistFight::Edit(int position, std::int64_t cardUid) {
    slots_.cardIds[position] = cardUid;
    edited_ = true;
    Fill();
}

void Page_SetAssistFight::Save() {
    if (!edited_) return;
    std::vector<std::int64_t> uids;
    // Empty slots are sent as 0 and not left out. edited_ stays set here, so a refill before the
    // answer keeps the edits.
    for (const auto& [position, uid] : slots_.cardIds) uids.push_back(uid);
    AssistFightDispatcher::Instance().SendSetAssistFightCard(uids);
}

} // namespace game

/*
 * Lets the player choose who stands in the city. The list marks the candidate and selected_ shows
 * it larger in its own right; both are updated through Select, so they agree. Nothing is stored
 * here: Confirm sends the choice, and the page closes on the success event.
 */
#include "player/profile/Page_ReplaceAssistant.h"

#include "common/widgets/TopBar.h"
#include "player/model/AssistantList.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"

namespace game {
namespace {

constexpr const char* kAssistantSortKey = "Page_ReplaceAssistant";

CompareStruct AssistantOrder() {
    // Falls back to descending or ascending rank as the list defines it, until an order is set
    // under this key.
    return AssistantList::Instance().GetCompare(kAssistantSortKey, CompareType::CARD_RANK_COMPARE, false);
}

SortKeys AssistantSortKeys() {
    return {{pb::CARD_SORT_RANK, CompareType::CARD_RANK_COMPARE},
            {pb::CARD_SORT_LIKING, CompareType::CARD_LIKING_COMPARE},
            {pb::CARD_SORT_ATTRIBUTE, CompareType::CARD_ATTR_COMPARE},
            {pb::CARD_SORT_TIME, CompareType::CARD_GETTIME_COMPARE}};
}

} // namespace

ENGINE_COMPONENT(Page_ReplaceAssistant);

void Page_ReplaceAssistant::OnCreate() {
    candidates_.Bind([this](Com_CardEntity& tile, const ILiking& unit, int index) {
        tile.Refresh(unit.UnitId, candidates_.IsSelected(index));
    });
    candidates_.OnTap([this](const ILiking& unit) { Select(unit.UnitId); });
    Tap(GO_Sure, [this] { Confirm(); });
}

void Page_ReplaceAssistant::BeginVisit() {
    // Each visit starts from the assistant in use, not from a choice left over from the last one.
    candidates_.Select(PlayerDataManager::Instance().AssistorId);
    candidates_.ScrollTo(0);
}

void Page_ReplaceAssistant::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "PAGE_REPLACE_ASSISTANT_NAME"});
    WhileOpen(SharedEventMsg::SET_ASSISTOR_SUCCESS, [this] { Close(); });
    FillAfter({SharedEventMsg::CARD_ADD_CHANGE_UI});
    GO_Sort->Show(AssistantSortKeys(), AssistantOrder(), [this](CompareStruct order) {
        // Stored before Fill, which reads the order back through AssistantOrder.
        AssistantList::Instance().SetCompare(kAssistantSortKey, order.Compare, order.Reverse);
        Fill();
        candidates_.ScrollTo(0);
    });
}

void Page_ReplaceAssistant::Fill() {
    candidates_.Show(AssistantList::GetAssistant(AssistantOrder()), &ILiking::UnitId);
    // Keeps the player's choice when the list is refilled, and takes the current assistant if
    // there is none.
    Select(static_cast<int>(candidates_.Selected().value_or(PlayerDataManager::Instance().AssistorId)));
}

void Page_ReplaceAssistant::Select(int unitId) {
    candidates_.Select(unitId);
    // The id may not be among the candidates, and then the display is emptied.
    if (candidates_.SelectedRecord())
        selected_.Show(unitId);
    else
        selected_.Clear();
}

void Page_ReplaceAssistant::Confirm() {
    const auto unit = candidates_.SelectedRecord();
    // With no choice or an unchanged one there is nothing to send, so the page just closes.
    if (!unit || unit->UnitId == PlayerDataManager::Instance().AssistorId) return Close();
    PlayerDataDispatcher::Instance().SendSetAssistor(unit->UnitId);
}

} // namespace game

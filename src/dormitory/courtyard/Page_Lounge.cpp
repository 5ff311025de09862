/*
 * Sends the player from the lounge to the private letters or to a list of units, and from a unit
 * in that list to the room it is in. The row's text and the tap each ask for the unit's state
 * anew, so a tap goes by the unit's room at that moment and not by what the row said when it was
 * filled.
 */
#include "dormitory/courtyard/Page_Lounge.h"

#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "social/Open.h"
#include "social/model/PrivateLetterManager.h"

namespace game {

ENGINE_COMPONENT(Page_Lounge);
ENGINE_COMPONENT(Com_CommunicatorItem);
ENGINE_COMPONENT(Page_Communicator);

void Page_Lounge::OnCreate() {
    // Each node is named after the page that the other one opens.
    Tap(Tran_Privateletter, kPlain, [] { UIManagerEx::Instance().OpenUI<Page_Communicator>(); });
    Tap(Tran_Communicator, kPlain, OpenPrivateLetters);
}

void Page_Lounge::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Lounge_Title"});
    WatchRedPoint(WhileOpen(), Img_Red, [] { return PrivateLetterManager::Instance().UnReadLetter(); });
}

void Com_CommunicatorItem::SetItem(int unitId) {
    ShowUnitCard(Img_Quality, Img_ItemIcon, unitId);
    Txt_Name->SetText(UnitName(unitId));
    liking_->Fresh(unitId);
    Txt_ItemState->SetText(DormitoryManager::Instance().GetCurItemState(unitId).text);
}

void Page_Communicator::OnCreate() {
    units_.Bind(&Com_CommunicatorItem::SetItem);
    const auto visit = [](const int& unitId) {
        const int roomId = DormitoryManager::Instance().GetCurItemState(unitId).roomId;
        // Captures by reference, which holds because EnterRoomOrEnterTask calls this before it
        // returns or not at all. If it were kept for later there, roomId and unitId would dangle.
        EnterRoomOrEnterTask(roomId, [&] { Page_DormitoryRole::Show(roomId, unitId); });
    };
    units_.OnTap(visit, {});
}

void Page_Communicator::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Communicator_Title"});
    units_.ScrollTo(0);
}

void Page_Communicator::Fill() {
    Ints unitIds;
    for (const ILiking& unit : DormitoryManager::GetAllUnit()) unitIds.push_back(unit.UnitId);
    units_.Show(std::move(unitIds));
}

} // namespace game

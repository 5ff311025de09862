#include "dormitory/courtyard/Page_Lounge.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "social/Open.h"
#include "social/model/PrivateLetterManager.h"
#include "ui/widgets/AnimationUtil.h"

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
}

void Page_Lounge::Fill() { Img_Red->SetActive(PrivateLetterManager::Instance().UnReadLetter()); }

void Com_CommunicatorItem::SetItem(int unitId) {
    ShowUnitCard(Img_Quality, Img_ItemIcon, unitId);
    Txt_Name->SetText(UnitName(unitId));
    liking_->Fresh(unitId);
    Txt_ItemState->SetText(DormitoryManager::Instance().GetCurItemState(unitId).text);
}

void Page_Communicator::OnCreate() {
    units_.Bind(&Com_CommunicatorItem::SetItem);
    units_.OnTap([](const int& unitId) {
        const int roomId = DormitoryManager::Instance().GetCurItemState(unitId).roomId;
        EnterRoomOrEnterTask(roomId, [&] { Page_DormitoryRole::Show(roomId, unitId); });
    });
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

void ShowUnitCard(Ref<Image> frame, Ref<Image> picture, int unitId) {
    if (const auto* role = RoleCSVData::Instance().Lookup(unitId)) {
        ShowSprite(frame, role->CardBgBundle, role->CardbgImg);
        return ShowSprite(picture, role->CardBundle, role->CardImg);
    }
    const auto* card = CardCSVData::Instance().getInfoByID(unitId);
    if (const auto* quality = card ? QualityCSVData::Instance().getInfoByID(card->Rank) : nullptr)
        ShowSprite(frame, quality->CardBundle, quality->CardImg);
    if (const auto* skin = AnimationUtil::GetSkinInfo(unitId))
        ShowSprite(picture, skin->BundleCardEntityImg, skin->CardEntityImg);
}

} // namespace game

/*
 * Fills the map of rooms: Page_DormitoryMap refreshes its buildings, and each building reads from
 * the model whether its room is open and who is in it.
 */
#include "dormitory/courtyard/Page_DormitoryMap.h"

#include "common/widgets/Pictures.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/room/Page_DormitoryRole.h"

namespace game {

ENGINE_COMPONENT(Com_Building);
ENGINE_COMPONENT(Page_DormitoryMap);

void Com_Building::Fresh() {
    // The room counts as open when the model returns one for the id; the icon and the choice of
    // name label follow from that.
    const bool open = DormitoryManager::Instance().GetDormitoryRoom(id_);
    Util::SetActive(lockName, !open);
    buildInfo->SetActive(open);
    ShowSprite(build, atlas::kCourtyard, open ? "13_dt_icon_unlock" : "13_dt_icon_notunlocked");
    (open ? unlockName : lockName)->SetText(RoomName(id_));

    const RoomHeads heads = HeadsOfRoom(id_);
    // The station's unit is optional, so its head is hidden when nobody is posted there.
    assetHead->Active(heads.station.has_value());
    if (heads.station) assetHead->Fresh(*heads.station);
    heads_.Show(heads.guests, &Com_Building_Head::Fresh);
}

void Com_Building::Describe(Fields& fields) {
    UIBase::Describe(fields);
    // Binds id_ to the layout's "id" field; without it the building would keep the id 0.
    fields.Add("id", &Com_Building::id_);
}

void Com_Building::OnCreate() {
    Tap(Owner(), [this] { EnterRoomOrEnterTask(id_, [this] { Page_DormitoryRole::Show(id_); }); });
}

void Page_DormitoryMap::Fill() {
    for (const auto& building : FindChild<Com_Building>()) building->Fresh();
}

} // namespace game

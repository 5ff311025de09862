/*
 * Fills the cell of one day from a DayReward. The item is optional: without one, the icon is
 * hidden and the name emptied, so a reused cell doesn't keep those of its former day.
 */
#include "activities/widgets/Com_SevenDay.h"

#include "common/widgets/Pictures.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_SevenDay);

void Com_SevenDay::Refresh(const DayReward& day) {
    Txt_Day->SetText(LocalizationManager::GetFormatLocalString("UI_WEEKLY_DAY", day.day));
    ShowSprite(Img_Day, day.iconBundle, day.icon);
    ShowSprite(Img_Back, day.groundBundle, day.ground);
    Img_Last->SetActive(day.last);
    Img_Select->SetActive(day.waiting);
    Img_Mask->SetActive(day.received);
    icon_->Active(day.item.has_value());
    if (day.item) icon_->Refresh(*day.item);
    // An item that the tables don't know ends like an absent one, with an empty name.
    const auto info = day.item ? CsvUtil::GetResourceInfo(day.item->Type, day.item->Id) : std::nullopt;
    Txt_Name->SetText(info ? info->Name : "");
}

} // namespace game

/*
 * Decides whether the player can pay a price and has room for what a purchase brings, with a toast
 * for the check that fails.
 */
#include "ui/kit/Guards.h"

#include "tables/rewards/CsvUtil.h"

namespace game::Guards {

bool Afford(const ResourceItem& price, std::string_view otherwiseKey) {
    if (CanAfford(price)) return true;
    Toast(otherwiseKey, CsvUtil::GetResourceInfo(price.Type, price.Id).value_or(ResourceInfo()).Name);
    return false;
}

bool RoomFor(const std::optional<Resource>& reward) {
    return !reward || (Need(!cardBoxOverflows(reward->cards), "CARD_BOX_NOT_EXSIT") &&
                       Need(!bagOverflows(reward->items), "UI_BAG_NOT_ENOUGH"));
}

// Adding 0 passes without asking, whatever the stamina is now.
bool RoomForStamina(int added) { return Need(added == 0 || !staminaOverflows(added), "PHYSICAL_MAX"); }

} // namespace game::Guards

/*
 * Compares prices and rewards with what the player holds, and gives a toast when something is
 * short.
 */
#include "common/model/Guards.h"

#include "cards/model/CardManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackManager.h"
#include "tables/rewards/CsvUtil.h"

namespace game {

bool CanAfford(const ResourceItem& price) {
    return PlayerDataManager::Instance().GetResourceNum(price.Type, price.Id) >= price.Num;
}

namespace Guards {

bool Afford(const ResourceItem& price, std::string_view otherwiseKey) {
    if (CanAfford(price)) return true;
    // A resource without info falls back to a default ResourceInfo, so the toast still appears.
    Toast(otherwiseKey, CsvUtil::GetResourceInfo(price.Type, price.Id).value_or(ResourceInfo()).Name);
    return false;
}

bool RoomFor(const std::optional<Resource>& reward) {
    // The && stops at the first failure, so a reward that fits neither place brings only the card
    // box toast.
    return !reward || (Need(CardManager::Instance().PlaceEnough(reward->cards), "CARD_BOX_NOT_EXSIT") &&
                       Need(BackpackManager::Instance().PlaceEnough(reward->items), "UI_BAG_NOT_ENOUGH"));
}

bool RoomForStamina(std::int64_t added) {
    return Need(added == 0 || !PlayerDataManager::Instance().PhyscialFull(added), "PHYSICAL_MAX");
}

} // namespace Guards
} // namespace game

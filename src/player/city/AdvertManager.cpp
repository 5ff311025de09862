/*
 * Filters the advert table by asking, for each kind of advert, the manager that knows its offer.
 * Nothing is cached, so every call reflects the state at that moment.
 */
#include "player/city/AdvertManager.h"

#include "activities/model/ActivityManager.h"
#include "activities/model/SevenDayManager.h"
#include "cards/model/CardManager.h"
#include "player/model/PlayerDataManager.h"

namespace game::AdvertManager {
namespace {

bool IsLive(const AdvertCSVDataInfo& advert) {
    switch (advert.AType()) {
        case AdvertType::ADVERT_ACTIVITY:
            return ActivityManager::Instance().Open(advert.ActivityId());
        case AdvertType::CIRCLE_EXTRACT:
            return CardManager::Instance().GetPool(advert.PoolId()) != nullptr;
        case AdvertType::SEVEN_DAY:
            return !SevenDayManager::Instance().Close();
        case AdvertType::FIRST_RECHARGE: {
            const auto offer = ParseNumber<int>(GetValueByIndex(*advert.Params, 0));
            // Without a number in the first parameter the advert stays hidden; otherwise it shows
            // until that reward has been received.
            return offer &&
                   PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(*offer) != pb::FIRST_RECHARGE_RECIVED;
        }
        case AdvertType::LIMIT_ACTIVITY: {
            const auto pool = CardManager::Instance().GetPool(advert.PoolId());
            // Here an existing pool isn't enough: one that closes exactly now is already over.
            return pool && pool->CloseTime > MiscUtil::CurrentTimestap();
        }
    }
    // Types without a case above are never shown.
    return false;
}

} // namespace

std::vector<const AdvertCSVDataInfo*> GetAdverts() {
    std::vector<const AdvertCSVDataInfo*> live;
    for (const auto& advert : AdvertCSVData::Instance().mDataInfoList())
        if (IsLive(advert)) live.push_back(&advert);
    return live;
}

} // namespace game::AdvertManager

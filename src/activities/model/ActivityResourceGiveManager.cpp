/*
 * Keeps a collected flag for each gift activity under its activity id. SetGifts rebuilds the map
 * and UpdateGifts only alters flags already in it, so a gift must have come with the former before
 * the latter can change it.
 */
#include "activities/model/ActivityResourceGiveManager.h"

#include "activities/model/Records.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"

namespace game {

const ActivityResourceGiveInfo* ActivityResourceGiveManager::GetResourceGiveInfo(int activityId) const {
    return records::Find(gifts_, activityId);
}

bool ActivityResourceGiveManager::CanCollect(int activityId) const {
    const auto* gift = GetResourceGiveInfo(activityId);
    return gift && !gift->Give;
}

void ActivityResourceGiveManager::SetGifts(const pb::S2CNotifyActivityResourceGives& push) {
    gifts_.clear();
    for (const auto& gift : push.gives()) gifts_[gift.activity_id()] = {gift.activity_id(), gift.give()};
}

void ActivityResourceGiveManager::UpdateGifts(const pb::S2CNotifyUpdateActivityResourceGiveChange& push) {
    for (const auto& gift : push.gives())
        if (auto* held = records::Named(records::Find(gifts_, gift.activity_id()), "gift activity", gift.activity_id()))
            held->Give = gift.give();
    // Posted once after the whole push, even when none of its gifts was held.
    EventManager::Instance().PostNotification(SharedEventMsg::RESOURCE_GIVE_ACTIVITY_UPDATE);
}

} // namespace game

/*
 * Tracks which gift packs are bought in each activity and derives from that what can still be
 * bought. The table links the packs: a bundle has PreId 0, and its singles carry the bundle's id
 * there. SetGifts must have named an activity before a purchase in it can be recorded.
 */
#include "activities/model/ActivityLimitGiftManager.h"

#include <algorithm>

#include "activities/model/ActivityManager.h"
#include "activities/model/Records.h"
#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"

namespace game {
namespace {

// With a bundle 10 and its singles 11 and 12, a preId of 0 finds 10, and a preId of 10 finds 11
// and 12.
std::vector<const ActivityLimitGiftCSVDataInfo*> PacksBelow(int activityId, int preId) {
    return ActivityLimitGiftCSVData::Instance().FindAll(
        [&](const auto& row) { return row.ActivityId == activityId && row.PreId == preId; });
}

} // namespace

const LimitGiftInfo* ActivityLimitGiftManager::GetInfo(int activityId) const {
    return records::Find(infos_, activityId);
}

bool ActivityLimitGiftManager::CanBuy(int packId) const {
    const auto* pack = ActivityLimitGiftCSVData::Instance().getInfoByID(packId);
    if (!pack || !ActivityManager::Instance().GetActivity(pack->ActivityId)) return false;
    const auto* info = GetInfo(pack->ActivityId);
    // Without the server's record nothing can be bought, as it is unknown what the player already
    // has.
    if (!info || info->Buys.contains(packId)) return false;
    // From here on the pack itself is not bought. Single 11 needs its bundle 10 to be unbought,
    // but may follow single 12. Bundle 10 needs 11 and 12 both unbought, so buying 11 closes it.
    if (pack->PreId) return !info->Buys.contains(pack->PreId);
    return std::ranges::none_of(Singles(*pack), [&](const auto* single) { return info->Buys.contains(single->ID); });
}

std::vector<const ActivityLimitGiftCSVDataInfo*> ActivityLimitGiftManager::Bundles(int activityId) {
    return PacksBelow(activityId, 0);
}

std::vector<const ActivityLimitGiftCSVDataInfo*> ActivityLimitGiftManager::Singles(
    const ActivityLimitGiftCSVDataInfo& bundle) {
    return PacksBelow(bundle.ActivityId, bundle.ID);
}

void ActivityLimitGiftManager::SetGifts(const pb::S2CNotifhLimitGiftInfo& push) {
    // The whole set is replaced, so a purchase missing from the message is forgotten.
    for (const auto& info : push.infos())
        infos_[info.activity_id()] = {info.activity_id(), {info.goods().begin(), info.goods().end()}};
}

void ActivityLimitGiftManager::UpdateGoods(const pb::S2CNotifhLimitGiftBuy& push) {
    const auto* pack = ActivityLimitGiftCSVData::Instance().getInfoByID(push.goods_id());
    // A purchase whose id is not in this table is ignored without a reward or an event.
    if (!pack) return;
    auto* info = records::Named(records::Find(infos_, pack->ActivityId), "limited-gift activity", pack->ActivityId);
    if (!info) return;
    // Recorded before the reward and the event, so CanBuy already answers for the new state when
    // listeners ask. The set takes a repeated id without change, but the reward is shown again.
    info->Buys.insert(pack->ID);
    CommonRewardManager::Instance().Reward(pack->Award());
    EventManager::Instance().PostNotification(SharedEventMsg::LIMIT_GIFT_RECHARGE);
}

} // namespace game

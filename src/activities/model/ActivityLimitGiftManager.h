#pragma once
#include <map>
#include <set>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/activity_limit_gift.pb.h"
#include "tables/activities/ActivityGoods.h"

namespace game {

struct LimitGiftInfo {
    int ActivityId{};
    std::set<int> Buys; // the packs that are bought
};

/// The gift packs that are sold for a limited time, through the mall. They come in groups of one bundle and several
/// singles; buying the bundle excludes its singles, and buying a single excludes its bundle.
class ActivityLimitGiftManager final : public DataModel<ActivityLimitGiftManager> {
public:
    /// The city sets this when it has popped the page up in this log-in.
    bool Enter = false;

    const LimitGiftInfo* GetInfo(int activityId) const;
    bool CanBuy(int packId) const;
    /// This and Singles return the packs in table order.
    static std::vector<const ActivityLimitGiftCSVDataInfo*> Bundles(int activityId);
    static std::vector<const ActivityLimitGiftCSVDataInfo*> Singles(const ActivityLimitGiftCSVDataInfo& bundle);

    // Called by the dispatcher.
    /// Replaces the named activities. Posts no event.
    void SetGifts(const pb::S2CNotifhLimitGiftInfo& push);
    /// Shows the reward of the bought pack and then posts LIMIT_GIFT_RECHARGE.
    void UpdateGoods(const pb::S2CNotifhLimitGiftBuy& push);

private:
    std::map<int, LimitGiftInfo> infos_;
};

} // namespace game

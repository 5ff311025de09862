#pragma once
#include <map>

#include "framework/base/DataModel.h"
#include "proto/activity_gifts.pb.h"
#include "tables/Protocol.h"

namespace game {

struct ActivityResourceGiveInfo {
    int ActivityId{};
    bool Give{}; // the gift is collected
};

/// The activities that hand out a fixed gift. The server may make a collected gift collectable again.
class ActivityResourceGiveManager final : public DataModel<ActivityResourceGiveManager> {
public:
    const ActivityResourceGiveInfo* GetResourceGiveInfo(int activityId) const;
    /// Tells whether the gift can be taken. One that the server has not named counts as collected.
    bool CanCollect(int activityId) const;

    // Called by the dispatcher.
    /// Replaces all gifts. Posts no event.
    void SetGifts(const pb::S2CNotifyActivityResourceGives& push);
    /// Changes only gifts that are held. Posts RESOURCE_GIVE_ACTIVITY_UPDATE.
    void UpdateGifts(const pb::S2CNotifyUpdateActivityResourceGiveChange& push);

private:
    std::map<int, ActivityResourceGiveInfo> gifts_;
};

} // namespace game

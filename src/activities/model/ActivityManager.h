#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "proto/activities.pb.h"
#include "tables/Protocol.h"

namespace game {

/// A timed activity. Its kind is the `Type` of its row in ActivityCSVData. Moments are server milliseconds.
struct Activity {
    int ID{};
    bool Open{};
    std::int64_t LeftTime{};      // a span that is only passed on; -1 for none
    std::int64_t LeftCloseTime{}; // the moment at which it closes, in spite of the name
    std::int64_t StartTime{}, EndTime{};
};

/// The timed activities that the server has announced, in the order in which they came.
///
/// Here and in the other managers of this folder, a record that is returned by pointer is null when it is not held, and
/// is valid until the next server message. Whoever needs it for longer keeps its id.
class ActivityManager final : public DataModel<ActivityManager> {
public:
    const Activity* GetActivity(int activityId) const { return activities_.Find(activityId); }
    /// Tells whether the activity is held and open.
    bool Open(int activityId) const;
    /// Returns the open activities of the kind. Whoever offers something to the player asks for these, since a held
    /// activity may have ended already, or be only announced.
    std::vector<Activity> AllOpen(pb::ActivityType kind) const;
    /// Returns the first open activity of the kind, or null.
    const Activity* FirstOpen(pb::ActivityType kind) const;
    /// Returns all held activities of the kind, open or not.
    std::vector<Activity> GetActivityByType(pb::ActivityType kind) const;
    /// Returns the first held activity of the kind, open or not. GetSimpleActivity is another name for it.
    const Activity* FindActivityOne(pb::ActivityType kind) const;
    const Activity* GetSimpleActivity(pb::ActivityType kind) const { return FindActivityOne(kind); }
    const OrderedMap<int, Activity>& Activities() const { return activities_; }

    /// Replaces all activities. Posts no event.
    void SetActivities(const pb::S2CNotifyActivityInit& push);
    /// Adds or updates one; a held activity keeps its start and end. Posts Fresh_Activity_Data and
    /// Fresh_Activity_Data1.
    void ChangeActivity(const pb::S2CNotifyActivityChange& push);

private:
    void AddActivity(const pb::MsgActivityInfo& info);

    OrderedMap<int, Activity> activities_;
};

} // namespace game

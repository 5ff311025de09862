#pragma once
#include <array>
#include <map>
#include <vector>

#include "framework/base/DataModel.h"
#include "tables/Protocol.h"

namespace game {

/// The keys of ActivityModuleCSVData.
enum class ActivityModuleType { None, SandTableActivity, SandTableBossActivity, SandTableActivity3 };
/// The `InstanceID` by which ActivityModuleDataCSVData assigns an activity to an event map.
enum class ActivityInstanceType { None = 0, MODEL_1 = 101, MODEL_2, MODEL_3 };

/// One of the three event maps, with all the numbers that it goes by.
struct EventMap {
    ActivityModuleType module;
    ActivityInstanceType instance;
    pb::ModelType feature;        // unlocks the map, and is the source of its fights
    pb::ActivityType extraFights; // the kind of activity that stands on the map beside its missions

    /// These three return null for a number that belongs to no map.
    static const EventMap* Of(ActivityModuleType module);
    static const EventMap* Of(pb::ModelType feature);
    /// Returns the map of a parent activity or of one of its parts.
    static const EventMap* OfActivity(int activityId);
};

inline constexpr std::array<EventMap, 3> kEventMaps{{
    {ActivityModuleType::SandTableActivity, ActivityInstanceType::MODEL_1, pb::ACTIVITY_SANDTABLE, pb::ACTIVITY_TRIAL},
    {ActivityModuleType::SandTableBossActivity, ActivityInstanceType::MODEL_2, pb::ACTIVITY_SANDTABLE_2,
     pb::ACTIVITY_BOSS},
    {ActivityModuleType::SandTableActivity3, ActivityInstanceType::MODEL_3, pb::ACTIVITY_SANDTABLE_3,
     pb::ACTIVITY_TRIAL2},
}};

/// The held activities of one event map.
struct ModuleData {
    int mInstanceId{};
    std::vector<int> mCurModuleActivity; // their ids, in the order of ActivityManager
};

/// Groups the held activities by event map.
class ActivityModule final : public DataModel<ActivityModule> {
public:
    /// Builds the groups anew. The city calls it each time it opens; they do not follow the server in between.
    void InitModule();
    /// Returns null when the instance has no activity.
    const ModuleData* GetActivityModule(int instanceId) const;

    /// Returns the instance that ActivityModle_SandTable selected last.
    const ModuleData* mCurModuleData() const { return GetActivityModule(selected_); }
    void Select(int instanceId) { selected_ = instanceId; }

private:
    std::map<int, ModuleData> modules_;
    int selected_ = 0;
};

} // namespace game

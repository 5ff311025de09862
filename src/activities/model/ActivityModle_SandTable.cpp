/*
 * Links the modules of the activity screen to the event maps: it finds a module's group, the
 * parent activity in it and whether that is open or still to come. A module leads through the
 * table to an instance id, and that id to the group. Looking up a parent also selects its group,
 * so the questions about open and shown maps change the current selection as a side effect.
 */
#include "activities/model/ActivityModle_SandTable.h"

#include <algorithm>

#include "activities/model/ActivityManager.h"
#include "activities/model/ActivitySandTableManager.h"
#include "common/model/ModelManager.h"
#include "tables/activities/Activities.h"

namespace game::ActivityModle_SandTable {
namespace {

// The LeftTime of an activity that has no time to show.
constexpr std::int64_t kNotAnnounced = -1;

/// 0 when the table lacks the module.
int InstanceOf(ActivityModuleType module) {
    const auto* row = ActivityModuleCSVData::Instance().getInfoByID(static_cast<int>(module));
    return row ? row->InstanceId : 0;
}

} // namespace

void OpenActivity(ActivityModuleType module) { ActivityModule::Instance().Select(InstanceOf(module)); }

const Activity* GetParentActivity(ActivityModuleType module) {
    const ModuleData* group = ActivityModule::Instance().GetActivityModule(InstanceOf(module));
    if (!group) return nullptr;
    // Happens before the parent is checked, so the group stays selected even when null is returned
    // below.
    ActivityModule::Instance().Select(group->mInstanceId);

    const auto& members = group->mCurModuleActivity;
    const auto* first = ActivityModuleDataCSVData::Instance().getInfoByID(members.front());
    // The first member names the parent by its Pid, and the parent must belong to the same group.
    // With members 21 and 20, where 21 has Pid 20, the parent is 20; if 20 were not a member, the
    // result would be null.
    if (!first || std::ranges::find(members, first->Pid) == members.end()) return nullptr;
    return ActivityManager::Instance().GetActivity(first->Pid);
}

bool IsOpenSandTable(ActivityModuleType module) {
    const Activity* parent = GetParentActivity(module);
    return parent && parent->Open;
}

// There are three outcomes: false with time 0 for a hidden map, true with time 0 for an open one,
// and true with the parent's LeftTime for one that is closed but announced.
bool IsShowSandTable(ActivityModuleType module, std::int64_t& time) {
    time = 0;
    const Activity* parent = GetParentActivity(module);
    if (!parent) return false;
    if (parent->Open) return true;
    if (parent->LeftTime == kNotAnnounced) return false;
    time = parent->LeftTime;
    return true;
}

ActivitySandTable* CheckActivityOpen(pb::ModelType feature, bool showLockTip) {
    const EventMap* map = EventMap::Of(feature);
    // The map is looked up first, so a feature without one never reaches the check and its lock
    // tip.
    if (!map || !ModelManager::Instance().Check(feature, showLockTip)) return nullptr;
    const auto filled = ActivityModuleCSVData::Instance().GetCurInstanceData(InstanceOf(map->module));
    // An instance may exist with no activity filled in, which shows as an id of 0.
    if (!filled || filled->ActivityId == 0) return nullptr;
    return ActivitySandTableManager::Instance().GetActivitySandTable(filled->ActivityId);
}

} // namespace game::ActivityModle_SandTable

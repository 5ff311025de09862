/*
 * Finds the fixed entry of an event map by one of its numbers, and groups the held activities by
 * the InstanceID of their rows. InitModule has to run before GetActivityModule can find a group,
 * and again before a change in the held activities shows.
 */
#include "activities/model/ActivityModule.h"

#include "activities/model/ActivityManager.h"
#include "activities/model/Records.h"
#include "framework/util/KeyedList.h"
#include "tables/activities/Activities.h"

namespace game {

const EventMap* EventMap::Of(ActivityModuleType module) { return FindById(kEventMaps, module, &EventMap::module); }

const EventMap* EventMap::Of(pb::ModelType feature) { return FindById(kEventMaps, feature, &EventMap::feature); }

const EventMap* EventMap::OfActivity(int activityId) {
    const auto* row = ActivityModuleDataCSVData::Instance().getInfoByID(activityId);
    if (!row) return nullptr;
    return FindById(kEventMaps, static_cast<ActivityInstanceType>(row->InstanceID), &EventMap::instance);
}

void ActivityModule::InitModule() {
    // Pointers that GetActivityModule gave out end here, so no caller may keep one across a
    // rebuild.
    modules_.clear();
    for (const auto& [id, activity] : ActivityManager::Instance().Activities()) {
        const auto* row = ActivityModuleDataCSVData::Instance().Lookup(id);
        if (!row) continue;
        ModuleData& module = modules_[row->InstanceID];
        module.mInstanceId = row->InstanceID;
        module.mCurModuleActivity.push_back(id);
    }
}

const ModuleData* ActivityModule::GetActivityModule(int instanceId) const {
    return records::Find(modules_, instanceId);
}

} // namespace game

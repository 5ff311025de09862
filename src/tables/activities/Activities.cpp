#include "tables/activities/Activities.h"

#include "tables/activities/OpenActivities.h"

namespace game {

static const bool kActivitiesTables = RegisterTables<ActivityCSVData, ActivityModuleCSVData, ActivityModuleDataCSVData,
                                                     ActivityViewListCSVData, ActivityCurrencyCSVData>();

static std::optional<int> FirstOpenActivity(const ActivityModuleCSVDataInfo& row) {
    for (const int id : *row.ActivityIds)
        if (isActivityOpen(id)) return id;
    return {};
}

void ActivityModuleCSVData::SetDictionary() const {
    if (settledGeneration_ == Generation()) return;
    activityOfPage_.clear();
    for (const auto& row : mDataInfoList())
        if (const auto id = FirstOpenActivity(row)) activityOfPage_.emplace(row.ActivityDic, *id);
    if (!activityOfPage_.empty()) settledGeneration_ = Generation();
}

int ActivityModuleCSVData::GetCurAcitvityIdByName(std::string_view activityName) const {
    SetDictionary();
    const auto found = activityOfPage_.find(activityName);
    return found == activityOfPage_.end() ? 0 : found->second;
}

const ActivityModuleDatas* ActivityModuleCSVData::GetCurInstanceData(int instance) const {
    const auto& instances = instances_.Get([this] {
        SetDictionary();
        std::map<int, ActivityModuleDatas> all;
        for (const auto& row : mDataInfoList())
            all.insert({row.InstanceId, {row.ActivityDic, FirstOpenActivity(row).value_or(0)}});
        return all;
    });
    const auto found = instances.find(instance);
    return found == instances.end() ? nullptr : &found->second;
}

ActivityModuleDataCSVData::Rows ActivityModuleDataCSVData::GetCurModuleChildActivity(int instanceId) const {
    Rows rows = GetDataListFromInstanceId(instanceId);
    std::erase_if(rows, [](const auto* row) { return row->activityIcon == "0" || !isActivityOpen(row->ActivityID); });
    return rows;
}

ActivityCurrencyCSVDataInfo::operator ResourceInfo() const {
    return {.Type = pb::RESOURCE_ACTIVITY_CURRENCY,
            .Quality = Quality,
            .Bundle = ImgItemBundle,
            .Asset = ImgItem,
            .Name = Name,
            .Desc = Name,
            .SmallImg = Img,
            .SmallImgBundle = ImgBundle};
}

} // namespace game

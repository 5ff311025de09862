/*
 * Registers the activity tables and tells which activities fill the event maps right now. The
 * lookups ask isActivityOpen on every call and keep no result, so the same question can get
 * another answer once an activity opens or closes.
 */
#include "tables/activities/Activities.h"

#include "tables/activities/OpenActivities.h"

namespace game {

static const bool kActivitiesTables = RegisterTables<ActivityCSVData, ActivityModuleCSVData, ActivityModuleDataCSVData,
                                                     ActivityViewListCSVData, ActivityCurrencyCSVData>();

/// 0 when none of them is open.
static int FirstOpenActivity(const ActivityModuleCSVDataInfo& row) {
    // The order of the ids decides: of 7, 8 and 9 with 8 and 9 open, 8 is taken.
    const auto open = std::ranges::find_if(*row.ActivityIds, [](int id) { return isActivityOpen(id); });
    return open == row.ActivityIds->end() ? 0 : *open;
}

int ActivityModuleCSVData::GetCurAcitvityIdByName(std::string_view activityName) const {
    for (const auto& row : mDataInfoList())
        if (const int id = row.ActivityDic == activityName ? FirstOpenActivity(row) : 0) return id;
    return 0;
}

std::optional<ActivityModuleDatas> ActivityModuleCSVData::GetCurInstanceData(int instance) const {
    const auto rows = mDataInfoList();
    const auto row = std::ranges::find(rows, instance, &ActivityModuleCSVDataInfo::InstanceId);
    if (row == rows.end()) return {};
    // The page is returned even when none of its activities is open, then with activity 0. Only a
    // missing row gives an empty result.
    return ActivityModuleDatas{row->ActivityDic, FirstOpenActivity(*row)};
}

ActivityModuleDataCSVData::Rows ActivityModuleDataCSVData::GetCurModuleChildActivity(int instanceId) const {
    Rows rows = GetDataListFromInstanceId(instanceId);
    // Erases from a local list, so the rows grouped under the instance stay complete for the next
    // call.
    std::erase_if(rows, [](const auto* row) { return row->activityIcon == "0" || !isActivityOpen(row->ActivityID); });
    return rows;
}

ActivityCurrencyCSVDataInfo::operator ResourceInfo() const {
    // The table has no column for a description, so the name serves as both.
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

#pragma once
#include <optional>

#include "tables/Descriptions.h"
#include "tables/core/Derived.h"

namespace game {

/// The timed activities. The client needs only their types; the server says when they are open.
struct ActivityCSVDataInfo {
    int ID{};
    int Type{};     // a pb::ActivityType
    int TimeType{}; // a pb::ActivityTimeType
    std::string StartTime;
    int Duration{};
    std::string Params, Desc;
    int View{};
    int Pid{}; // the activity that it is a part of
    TABLE_COLUMNS(ID, Type, TimeType, StartTime, Duration, Params, Desc, View, Pid)
};
class ActivityCSVData final : public CsvTable<ActivityCSVData, ActivityCSVDataInfo> {};

/// The page of an event map, and the activity that fills it: 0 when none does.
struct ActivityModuleDatas {
    std::string UIName;
    int ActivityId{};
};

/// The event maps. Each is filled by one of several activities.
struct ActivityModuleCSVDataInfo {
    int ModelId{};
    std::string ActivityDic; // the name of its page
    int InstanceId{};
    Cell<Ints> ActivityIds; // the first that is open fills it
    TABLE_COLUMNS(ModelId, ActivityDic, InstanceId, ActivityIds)
};
/// The answers follow the activities that are open at the time of the call.
class ActivityModuleCSVData final : public CsvTable<ActivityModuleCSVData, ActivityModuleCSVDataInfo> {
public:
    /// Returns the activity that fills this page, or 0.
    int GetCurAcitvityIdByName(std::string_view activityName) const;
    /// Returns the page of this instance and the activity that fills it. Empty when no row has the instance.
    std::optional<ActivityModuleDatas> GetCurInstanceData(int instance) const;
};

/// The activities that belong to an event map.
struct ActivityModuleDataCSVDataInfo {
    int ActivityID{}, InstanceID{};
    std::string activityIcon, activityIconbundle; // of its entry on the page; with the icon "0" it has no entry
    LocalText Desc;
    bool IsChildActivity{};
    int Pid{}; // the activity whose currencies the page shows
    bool ChildIsHide{};
    TABLE_COLUMNS(ActivityID, InstanceID, activityIcon, activityIconbundle, Desc, IsChildActivity, Pid, ChildIsHide)
};
class ActivityModuleDataCSVData final : public CsvTable<ActivityModuleDataCSVData, ActivityModuleDataCSVDataInfo> {
public:
    GroupBy<&ActivityModuleDataCSVDataInfo::InstanceID> GetDataListFromInstanceId{*this};
    /// Returns the activities of the instance that have an entry and are open now.
    Rows GetCurModuleChildActivity(int instanceId) const;
};

/// The entries of the pages that list activities.
struct ActivityViewListCSVDataInfo {
    int ID{}, Sort{};
    LocalText Name;
    bool CountDown{}; // shows the time that is left
    std::string BundleIcon, Icon;
    int Type{}; // a pb::ActivityListType
    std::string BundleTemplate, Template;
    std::string Params; // with ";" between; for most types the first is the activity
    int ViewType{};     // the page that lists it
    TABLE_COLUMNS(ID, Sort, Name, CountDown, BundleIcon, Icon, Type, BundleTemplate, Template, Params, ViewType)
};
class ActivityViewListCSVData final : public CsvTable<ActivityViewListCSVData, ActivityViewListCSVDataInfo> {};

/// The currencies that activities hand out.
struct ActivityCurrencyCSVDataInfo {
    int ID{};
    LocalText Name;
    std::string ImgBundle, Img; // the small icon
    std::string ImgItemBundle, ImgItem;
    int Quality{}, ActivityId{};
    TABLE_COLUMNS(ID, Name, ImgBundle, Img, ImgItemBundle, ImgItem, Quality, ActivityId)

    operator ResourceInfo() const;
};
class ActivityCurrencyCSVData final : public CsvTable<ActivityCurrencyCSVData, ActivityCurrencyCSVDataInfo> {};

} // namespace game

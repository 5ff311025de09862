#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

/// Missions that come and go at the word of the server, on the map of the main story or in the dormitory.
namespace game {

/// Where such a mission stands.
enum class EventMissionType { NONE, SANDTABLE, DORMITORY };

struct MissionPlaceColumns {
    int Type{};        // an EventMissionType
    Cell<Vec3> Params; // area or building, x, y

    Vec3 ParamValues() const { return *Params; }
    /// The area or the building.
    int Index() const;
    Vec2 Position() const { return {Params->y, Params->z}; }
};

struct EventMissionCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    RewardCell ViewReward, FixedReward;
    std::string ConditionType, Params, CloseConditionType, CloseParams;
    int StageId{}, RecommendPower{};
    TABLE_COLUMNS(ID, Name, Desc, ViewReward, FixedReward, ConditionType, Params, CloseConditionType, CloseParams,
                  StageId, RecommendPower)

    const std::optional<Resource>& View() const { return *ViewReward; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_EVENT}; }
};
class EventMissionCSVData final : public CsvTable<EventMissionCSVData, EventMissionCSVDataInfo> {};

/// The places among which the server chooses for an event mission.
struct EventMissionPositionCSVDataInfo : MissionPlaceColumns {
    int ID{};
    std::string ConditionType, Param;
    TABLE_COLUMNS(ID, Type, Params, ConditionType, Param)
};
class EventMissionPositionCSVData final
    : public CsvTable<EventMissionPositionCSVData, EventMissionPositionCSVDataInfo> {};

/// A hidden mission has a place of its own.
struct HideMissionCSVDataInfo : MissionPlaceColumns {
    int ID{};
    LocalText Name, Desc;
    RewardCell ViewReward, FixedReward;
    int StageId{}, RecommendPower{};
    TABLE_COLUMNS(ID, Name, Desc, ViewReward, FixedReward, StageId, Type, Params, RecommendPower)

    const std::optional<Resource>& View() const { return *ViewReward; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_HIDE}; }
};
class HideMissionCSVData final : public CsvTable<HideMissionCSVData, HideMissionCSVDataInfo> {};

/// Only the server has a use for these.
struct HideTaskCSVDataInfo {
    int ID{};
    std::string ConditionType, ConditionParams, Name;
    RewardCell Rewards;
    TABLE_COLUMNS(ID, ConditionType, ConditionParams, Name, Rewards)
};
class HideTaskCSVData final : public CsvTable<HideTaskCSVData, HideTaskCSVDataInfo> {};

} // namespace game

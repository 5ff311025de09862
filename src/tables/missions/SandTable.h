#pragma once
#include "tables/missions/MissionColumns.h"

/// The map of the main story: its areas, their missions, and what else turns up there.
namespace game {

/// A chapter at one difficulty.
struct SandTableAreaCSVDataInfo : AreaColumns {
    Cell<Vec2> Position;
    std::string AnimationName; // the number of its block on the world map, from 1
    TABLE_COLUMNS(AreaId, Star, StarReward, Name, Folder, BgImgs, PreId, Difficulty, First, Position, AnimationName)

    const Strings& BgImgsParser() const { return *BgImgs; }
    Vec2 PositionFloats() const { return *Position; }
};
class SandTableAreaCSVData final : public AreaTable<SandTableAreaCSVData, SandTableAreaCSVDataInfo> {
public:
    /// The areas of a difficulty.
    Rows GetAreaIdFromMissionType(int difficulty) const;
};

struct SandTableMissionCSVDataInfo : MissionRewardColumns, MissionStarColumns {
    int ID{}, AreaId{};
    LocalText Name;
    RewardCell Consume;
    LocalText Desc;
    int MissionType{}, PreId{}, UnlockLevel{}, StageId{};
    std::string BundleMissionBgPicture, MissionBgPicture; // its marker on the map
    Cell<Vec2> Position;
    int ImgType{};           // the style of the marker: 1, or the other one
    std::string MissionName; // its number, shown before the name
    std::string EnterBg;     // the background of its entry page
    int RecommendPower{}, SweepSourceId{};
    TABLE_COLUMNS(ID, AreaId, Name, Consume, Desc, MissionType, PreId, FirstReward, FixedReward, ViewReward,
                  UnlockLevel, StageId, StarCondition, StarReward, BundleMissionBgPicture, MissionBgPicture, Position,
                  ImgType, MissionName, EnterBg, RecommendPower, SweepSourceId)

    const std::optional<Resource>& Conumes() const { return *Consume; }
    Vec2 PositionFloats() const { return *Position; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_SANDTABLE, Conumes(), SweepSourceId}; }
};
class SandTableMissionCSVData final : public CsvTable<SandTableMissionCSVData, SandTableMissionCSVDataInfo> {
public:
    GroupBy<&SandTableMissionCSVDataInfo::AreaId> OfArea{*this};

    /// The missions of all areas of a difficulty, area by area.
    Rows GetMissionDataInfo(int difficulty) const;
    int GetAreaMissionCount(int areaId) const { return static_cast<int>(OfArea(areaId).size()); }
};

/// What a fight must fulfil for a star.
struct SandTableStarConditionCSVDataInfo {
    int ID{};
    int Type{}; // a StarConditionType
    std::string Params;
    LocalText Desc;
    TABLE_COLUMNS(ID, Type, Params, Desc)
};
class SandTableStarConditionCSVData final
    : public CsvTable<SandTableStarConditionCSVData, SandTableStarConditionCSVDataInfo> {};

/// Something to tap that the server puts on an area.
struct ExploreEventCSVDataInfo {
    int EventId{};
    LocalText EventName;
    int EventType{}; // an ExpolreEventType: fight, story or reward
    std::string BundleImg, Img;
    std::string ConditionType, ConditionParams;
    bool Time{};
    std::string CompleteConditionType, CompleteConditionParams;
    int Drama{};
    RewardCell Reward;
    bool Flush{};
    Cell<Vec3> Position;
    int PositionChapteterId{}; // the area
    TABLE_COLUMNS(EventId, EventName, EventType, BundleImg, Img, ConditionType, ConditionParams, Time,
                  CompleteConditionType, CompleteConditionParams, Drama, Reward, Flush, Position, PositionChapteterId)

    Vec3 MapPosition() const { return *Position; }
};
class ExploreEventCSVData final : public CsvTable<ExploreEventCSVData, ExploreEventCSVDataInfo> {};

/// The fight of such an event.
struct ExploreEventMissionCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    int StageId{};
    TABLE_COLUMNS(ID, Name, Desc, StageId)

    operator ImssionConf() const { return {ID, pb::DUNGEON_EXPLORE_EVENT}; }
};
class ExploreEventMissionCSVData final : public CsvTable<ExploreEventMissionCSVData, ExploreEventMissionCSVDataInfo> {};

} // namespace game

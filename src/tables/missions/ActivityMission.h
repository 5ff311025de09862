#pragma once
#include "tables/missions/MissionColumns.h"

/// The maps of activities: areas and missions like those of the main story, with trials and bosses among them.
namespace game {

struct ActivitySandTableAreaCSVDataInfo : AreaColumns {
    int ActivityId{};
    TABLE_COLUMNS(AreaId, Star, StarReward, Folder, Name, BgImgs, PreId, Difficulty, First, ActivityId)
};
class ActivitySandTableAreaCSVData final
    : public AreaTable<ActivitySandTableAreaCSVData, ActivitySandTableAreaCSVDataInfo> {};

/// What the missions and the trials of an activity both have.
struct ActivityMissionColumns : MissionRewardColumns, MissionStarColumns {
    int ID{};
    LocalText Name, Desc;
    RewardCell Consume;
    int PreId{}, StageId{}, RecommendPower{};
    Cell<pb::AtkElement> AtkElemix;

    pb::AtkElement GetAtkEle() const { return *AtkElemix; }
};

struct ActivitySandTableMissionCSVDataInfo : ActivityMissionColumns {
    int AreaId{}, MissionType{};
    std::string BundleMissionBgPicture, MissionBgPicture;
    Cell<Vec2> Position;
    int ImgType{};           // the style of its marker: 1, or the other one
    std::string MissionName; // its number, shown before the name
    std::string EnterBg;     // the background of its entry page
    int SweepSourceId{};
    TABLE_COLUMNS(ID, AreaId, Name, Consume, Desc, MissionType, PreId, FirstReward, FixedReward, ViewReward, StageId,
                  StarCondition, StarReward, BundleMissionBgPicture, MissionBgPicture, Position, ImgType, MissionName,
                  EnterBg, RecommendPower, SweepSourceId, AtkElemix)

    const std::optional<Resource>& Conumes() const { return *Consume; }
    Vec2 PositionFloats() const { return *Position; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_ACTIVITY_SAND, Conumes(), SweepSourceId}; }
};
class ActivitySandTableMissionCSVData final
    : public CsvTable<ActivitySandTableMissionCSVData, ActivitySandTableMissionCSVDataInfo> {
public:
    GroupBy<&ActivitySandTableMissionCSVDataInfo::AreaId> GetCurAreaMissionData{*this};
};

/// What both kinds of trials have. They differ in what opens them.
struct TrialColumns : ActivityMissionColumns {
    int ActivityId{};
    LocalText DifficultName;
    std::string MissionImgBundle, MissionImg;
    Cell<Vec2> TrialMissonPos;

    const std::optional<Resource>& consumes() const { return *Consume; }
    Vec2 PositionFloats() const { return *TrialMissonPos; }
    Vec2 PosPosition() const { return *TrialMissonPos; }
    /// Both kinds of trials are of the same type here, although the second one has a DungeonType of its own.
    operator ImssionConf() const { return {ID, pb::DUNGEON_ACTIVITY_TRIAL, consumes()}; }
};

struct ActivityTrialMissionCSVDataInfo : TrialColumns {
    Cell<int> SandTablePreId; // the mission of the map that opens it
    TABLE_COLUMNS(ID, Name, DifficultName, Consume, Desc, PreId, FirstReward, FixedReward, ViewReward, StageId,
                  StarCondition, StarReward, MissionImgBundle, MissionImg, ActivityId, TrialMissonPos, SandTablePreId,
                  RecommendPower, AtkElemix)
};
class ActivityTrialMissionCSVData final
    : public CsvTable<ActivityTrialMissionCSVData, ActivityTrialMissionCSVDataInfo> {
public:
    /// The trials of an activity. Sets nothing.
    Rows SetActivityTrialMission(int activityId) const {
        return FindAll([=](const auto& trial) { return trial.ActivityId == activityId; });
    }
};

struct ActivityTrialMission2CSVDataInfo : TrialColumns {
    int LineCount{};          // it opens when so many...
    Cell<Ints> SandMissionId; // ...of these missions of the map are won
    TABLE_COLUMNS(ID, Name, DifficultName, Consume, Desc, PreId, FirstReward, FixedReward, ViewReward, StageId,
                  StarCondition, StarReward, MissionImgBundle, MissionImg, ActivityId, TrialMissonPos, LineCount,
                  SandMissionId, RecommendPower, AtkElemix)

    const Ints& SandIds() const { return *SandMissionId; }
};
class ActivityTrialMission2CSVData final
    : public CsvTable<ActivityTrialMission2CSVData, ActivityTrialMission2CSVDataInfo> {
public:
    /// The trials of an activity. Sets nothing.
    Rows SetActivityTrial2Mission(int activityId) const {
        return FindAll([=](const auto& trial) { return trial.ActivityId == activityId; });
    }
};

struct ActivityBossMissionCSVDataInfo : MissionRewardColumns {
    int ID{};
    LocalText Name;
    int PreId{};
    int MissionId{}; // the mission of the map that opens it
    int StageId{}, Difficulty{}, BossId{};
    RewardCell Ticket;
    int ActivityId{}, RecommendPower{};
    int ChanlengeCount{}; // how often it can be fought; 0 is without limit
    Cell<Vec2> BossMissonPos;
    std::string BossAsset, BossBundle; // its skeleton
    std::string missionIcon, missionBundle;
    std::string missionBgIcon, missionBgbundle; // behind its name
    TABLE_COLUMNS(ID, Name, PreId, MissionId, StageId, Difficulty, BossId, Ticket, FirstReward, FixedReward, ViewReward,
                  ActivityId, RecommendPower, ChanlengeCount, BossMissonPos, BossAsset, BossBundle, missionIcon,
                  missionBundle, missionBgIcon, missionBgbundle)

    const std::optional<Resource>& Tickets() const { return *Ticket; }
    Vec2 PositionFloats() const { return *BossMissonPos; }
    Vec2 PosPosition() const { return *BossMissonPos; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_ACTIVITY_BOSS, Tickets()}; }
};
class ActivityBossMissionCSVData final : public CsvTable<ActivityBossMissionCSVData, ActivityBossMissionCSVDataInfo> {
public:
    /// The bosses of an activity.
    GroupBy<&ActivityBossMissionCSVDataInfo::ActivityId> GetActivityBossMission{*this};
};

} // namespace game

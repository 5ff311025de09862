#pragma once
#include "tables/TaskParams.h"
#include "tables/missions/MissionColumns.h"

/// The dungeons: daily ones, that of experience, and the lines with their tasks.
namespace game {

/// The missions of a type form a chain. The first one, whose PreId is 0, also speaks for the type.
struct DailyMissionCSVDataInfo : MissionRewardColumns {
    int ID{}, Type{};
    LocalText TypeName, Name, TypeDesc;
    std::string BundleTypeImg, TypeImg;
    RewardCell Consume;
    std::string Desc;
    int PreId{}, UnlockLevel{};
    int OpenLevel{}; // from this level of the player on the type can be entered
    int StageId{}, BossId{};
    std::string BundleBossHead1, BossHead1, BundleBossHead2, BossHead2;
    int RecommendPower{};
    TABLE_COLUMNS(ID, Type, TypeName, Name, TypeDesc, BundleTypeImg, TypeImg, Consume, Desc, PreId, FirstReward,
                  FixedReward, ViewReward, UnlockLevel, OpenLevel, StageId, BossId, BundleBossHead1, BossHead1,
                  BundleBossHead2, BossHead2, RecommendPower)

    const std::optional<Resource>& Conumes() const { return *Consume; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_DAILY, Conumes()}; }
};
class DailyMissionCSVData final : public CsvTable<DailyMissionCSVData, DailyMissionCSVDataInfo> {};

/// The missions of the experience dungeon, in the order of its list.
struct ExpMissionCSVDataInfo : MissionRewardColumns {
    int ID{};
    LocalText Name;
    std::string BundleMissionImg, MissionImg;
    RewardCell Consume;
    LocalText Desc;
    int PreId{}, UnlockLevel{}, OpenLevel{}, StageId{}, RecommendPower{};
    TABLE_COLUMNS(ID, Name, BundleMissionImg, MissionImg, Consume, Desc, PreId, FirstReward, FixedReward, ViewReward,
                  UnlockLevel, OpenLevel, StageId, RecommendPower)

    const std::optional<Resource>& Conumes() const { return *Consume; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_EXP_DUNGEON, Conumes()}; }
};
class ExpMissionCSVData final : public CsvTable<ExpMissionCSVData, ExpMissionCSVDataInfo> {};

/// A line is open while its activity is.
struct LineDungeonTypeCSVDataInfo {
    int ID{};
    Cell<pb::AtkElement> AtkElemix; // what all cards of a team must have; NONE lets any in
    LocalText Name;
    std::string BundleTypeImg, TypeImg, TypeBgImg;
    LocalText TimeDesc;
    int ActivityId{};
    TABLE_COLUMNS(ID, AtkElemix, Name, BundleTypeImg, TypeImg, TypeBgImg, TimeDesc, ActivityId)
};
class LineDungeonTypeCSVData final : public CsvTable<LineDungeonTypeCSVData, LineDungeonTypeCSVDataInfo> {};

/// The floors of the lines. A line is entered by its first row.
struct LineDungeonCSVDataInfo : MissionRewardColumns {
    int ID{}, Type{};
    LocalText Name, Desc;
    int Layer{};
    RewardCell Consume, SweepReward;
    int PreId{}, UnlockLevel{}, StageId{}, BossID{}, RecommendPower{};
    TABLE_COLUMNS(ID, Type, Name, Desc, Layer, Consume, SweepReward, PreId, FirstReward, FixedReward, ViewReward,
                  UnlockLevel, StageId, BossID, RecommendPower)

    const std::optional<Resource>& Consumes() const { return *Consume; }
    const std::optional<Resource>& sweepRward() const { return *SweepReward; }
    operator ImssionConf() const { return {ID, pb::DUNGEON_LINE, Consumes()}; }
};
class LineDungeonCSVData final : public CsvTable<LineDungeonCSVData, LineDungeonCSVDataInfo> {
public:
    GroupBy<&LineDungeonCSVDataInfo::Type> OfType{*this};
};

/// The tabs of the tasks of a line.
enum class LineTapType { LINE_CHANLLENGE = 1, LINE_LAYER };

struct LineDungeonTaskCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    RewardCell Rewards;
    int PreId{}, Sort{};
    std::string ConditionType;
    Cell<TaskParams, ','> ConditionParams;
    int Type{};    // the line
    int TapType{}; // a LineTapType
    TABLE_COLUMNS(ID, Name, Desc, Rewards, PreId, Sort, ConditionType, ConditionParams, Type, TapType)

    const std::optional<Resource>& Reward() const { return *Rewards; }
};
class LineDungeonTaskCSVData final : public CsvTable<LineDungeonTaskCSVData, LineDungeonTaskCSVDataInfo> {};

} // namespace game

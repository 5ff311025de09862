#pragma once
#include "framework/util/MiscUtil.h"
#include "tables/contests/RankReward.h"
#include "tables/core/CsvTable.h"

namespace game {

/// Each element has a tower of bosses; a mission is one layer of it.
struct WorldBossMissionCSVDataInfo {
    int ID{}, GroupId{};
    int Layer{}; // from 1 up to the number of the missions of its element
    Cell<pb::AtkElement> Element;
    LocalText Name, Desc;
    int PreId{}, StageId{};
    RewardCell FirstReward;
    LocalText Recomand;                             // hints for the team, with ";" between them
    std::string BundleExLithography, ExLithography; // the skeleton on its page
    TABLE_COLUMNS(ID, GroupId, Layer, Element, Name, Desc, PreId, StageId, FirstReward, Recomand, BundleExLithography,
                  ExLithography)

    pb::AtkElement Type() const { return *Element; }
    const std::optional<Resource>& Reward() const { return *FirstReward; }
    Strings RecomandStr() const { return MiscUtil::ToArray(Recomand.Text(), MiscUtil::leve2split); }
};
class WorldBossMissionCSVData final : public CsvTable<WorldBossMissionCSVData, WorldBossMissionCSVDataInfo> {};

struct WorldBossRankCSVDataInfo : RankRewardColumns {
    TABLE_COLUMNS(RankRange, Rewards)
};
class WorldBossRankCSVData final : public CsvTable<WorldBossRankCSVData, WorldBossRankCSVDataInfo> {};

/// Rivals that the server makes up.
struct WorldBossRobotCSVDataInfo {
    int ID{};
    std::string Name;
    int HeadFrameId{}, PortraitId{}, Layer{}, Level{}, Turn{}, Hurt{};
    bool Pass{};
    int AssistorId{}, Power{};
    TABLE_COLUMNS(ID, Name, HeadFrameId, PortraitId, Layer, Level, Turn, Hurt, Pass, AssistorId, Power)
};
class WorldBossRobotCSVData final : public CsvTable<WorldBossRobotCSVData, WorldBossRobotCSVDataInfo> {};

} // namespace game

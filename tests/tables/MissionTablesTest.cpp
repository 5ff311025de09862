/*
 * Checks the tables of missions, their areas and the maze. Much of it is about order: results
 * follow the rows of the tables and not the size of the ids, so the ids in the tests are
 * deliberately out of order. Missions reach their difficulty through the area they name, which is
 * why areas are loaded along with them. The rest covers cells that are incomplete or wrong, where
 * a bad entry must not shift or spoil its neighbours.
 */
#include "tables/TableTest.h"
#include "tables/maze/Maze.h"
#include "tables/maze/MazeContent.h"
#include "tables/missions/ActivityMission.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"

namespace game {
namespace {

using MissionTablesTest = GameTest;

// The order of the areas goes first and that of the missions second. Difficulty 2 has areas 12 and
// 11, in this order, so missions 4 and 2 of area 12 come before mission 1 of area 11.
TEST_F(MissionTablesTest, TheMissionsOfADifficultyComeAreaByArea) {
    Load<SandTableAreaCSVData>({{{"AreaId", "12"}, {"Difficulty", "2"}},
                                {{"AreaId", "1"}, {"Difficulty", "1"}},
                                {{"AreaId", "11"}, {"Difficulty", "2"}}});
    const auto& missions = Load<SandTableMissionCSVData>({{{"ID", "1"}, {"AreaId", "11"}},
                                                          {{"ID", "4"}, {"AreaId", "12"}},
                                                          {{"ID", "3"}, {"AreaId", "1"}},
                                                          {{"ID", "2"}, {"AreaId", "12"}}});
    EXPECT_EQ(Each(missions.GetMissionDataInfo(2), &SandTableMissionCSVDataInfo::ID), (Ints{4, 2, 1}));
    EXPECT_TRUE(missions.GetMissionDataInfo(3).empty());
    EXPECT_EQ(missions.GetAreaMissionCount(12), 2);
    EXPECT_EQ(missions.GetAreaMissionCount(5), 0);
}

// Earlier means the row, not the id: area 3 stands before area 2. Area 1 stands before both but is
// not marked as first, so it does not count.
TEST_F(MissionTablesTest, OfTwoFirstAreasTheEarlierOneCounts) {
    const auto& areas = Load<ActivitySandTableAreaCSVData>({{{"AreaId", "1"}, {"Difficulty", "1"}},
                                                            {{"AreaId", "3"}, {"Difficulty", "1"}, {"First", "true"}},
                                                            {{"AreaId", "2"}, {"Difficulty", "1"}, {"First", "true"}},
                                                            {{"AreaId", "4"}, {"Difficulty", "2"}}});
    EXPECT_EQ(areas.GetDifficultyFirstArea(pb::MISSION_DIFF_NORMAL)->AreaId, 3);
    EXPECT_FALSE(areas.GetDifficultyFirstArea(pb::MISSION_DIFF_DIFFICULT));
    EXPECT_EQ(areas.GetDiffcultyByAreaId(4), 2);
    // An unknown area gives 0 and no failure, so callers can tell it from the difficulties 1 and
    // 2.
    EXPECT_EQ(areas.GetDiffcultyByAreaId(9), 0);
    EXPECT_NE(TakeLog(), "");
}

// The place in the list is the number of the star. The second and third entries are broken and
// become empty rewards, so that 70 stays with the fourth star. Entries of the same kind and id are
// not added up here.
TEST_F(MissionTablesTest, AWrongStarRewardOfAnAreaCostsOnlyItself) {
    const auto& areas = Load<SandTableAreaCSVData>(
        {{{"AreaId", "1"}, {"StarReward", "1,2,50;3,101;1,x,1;1,2,70;"}}, {{"AreaId", "2"}}});
    const ResourceItems expected{{pb::RESOURCE_SPECIAL, 2, 50}, {}, {}, {pb::RESOURCE_SPECIAL, 2, 70}};
    EXPECT_EQ(areas.Lookup(1)->StarRewardList(), expected);
    EXPECT_NE(TakeLog().find("src=3,101"), std::string::npos);
    // The log was emptied just above, so this second call shows that the cell is not parsed and
    // reported again.
    EXPECT_EQ(areas.Lookup(1)->StarRewardList(), expected);
    EXPECT_TRUE(areas.Lookup(2)->StarRewardList().empty());
    EXPECT_EQ(TakeLog(), "");
}

// Stars are numbered from 0, and "0" between the bars stands for no reward. It keeps its number
// with an empty list; if it were skipped, the reward of star 2 would move to star 1. The last flag
// in each row marks it as a star reward.
TEST_F(MissionTablesTest, EachStarKeepsItsPlaceAlsoAfterOneWithoutAReward) {
    const auto& trials =
        Load<ActivityTrialMission2CSVData>({{{"ID", "1"}, {"StarReward", "1,3,5|0|3,101,2"}}, {{"ID", "2"}}});
    const std::map<int, ResourceItems> expected{
        {0, {{pb::RESOURCE_SPECIAL, 3, 5, false, true}}}, {1, {}}, {2, {{pb::RESOURCE_ITEM, 101, 2, false, true}}}};
    EXPECT_EQ(trials.Lookup(1)->GetStarReward(), expected);
    EXPECT_TRUE(trials.Lookup(2)->GetStarReward().empty());
}

// The cell holds an index and then two coordinates. The index is cut toward zero, so 2.9 gives 2
// and -2.9 gives -2. 1e30 does not fit an int, where a plain cast would be undefined, and gives 0.
TEST_F(MissionTablesTest, WhatAPlaceLeavesOutIsZero) {
    const struct {
        const char* params;
        int index;
        Vec2 position;
    } cases[] = {{"3;120.5;-40", 3, {120.5f, -40}},
                 {"2.9;120.5", 2, {120.5f, 0}},
                 {"-2.9", -2, {}},
                 {"0", 0, {}},
                 {"1e30", 0, {}}};
    for (const auto& [params, index, position] : cases) {
        const auto* mission = Load<HideMissionCSVData>({{{"Params", params}}}).Lookup(0);
        EXPECT_EQ(mission->Index(), index) << params;
        EXPECT_EQ(mission->Position(), position) << params;
    }
    EXPECT_EQ(Load<ActivityBossMissionCSVData>({{{"BossMissonPos", "120.5"}}}).Lookup(0)->PosPosition(),
              (Vec2{120.5f, 0}));
}

// The configuration takes its id from ID and not from MissionId, which is 301 here. The ticket
// "8,2,1" reads as one unit of activity currency 2.
TEST_F(MissionTablesTest, ABossIsKnownByItsOwnIdAndCostsItsTickets) {
    const auto& bosses =
        Load<ActivityBossMissionCSVData>({{{"ID", "9001"}, {"MissionId", "301"}, {"Ticket", "8,2,1"}}});
    const auto conf = As<ImssionConf>(bosses.Lookup(9001));
    EXPECT_EQ(conf->missionId, 9001);
    EXPECT_EQ(conf->consume, Resource().AddActivityCurrency(2, 1));
}

TEST_F(MissionTablesTest, MazesAreFoundByLayerAndByKind) {
    const auto& mazes = Load<MarzeCSVData>({{{"ID", "5"}, {"Layer", "2"}, {"Type", "2"}},
                                            {{"ID", "4"}, {"Layer", "1"}, {"Type", "1"}},
                                            {{"ID", "3"}, {"Layer", "2"}, {"Type", "1"}},
                                            {{"ID", "2"}, {"Layer", "1"}, {"Type", "2"}}});
    // Copied into a list because the order of the layers matters: 2 comes first since its row
    // does. A map sorted by layer would begin with 1.
    std::vector<std::pair<int, Ints>> layers;
    for (const auto& [layer, rows] : mazes.LayerId2CsvInfoDic())
        layers.emplace_back(layer, Each(rows, &MarzeCSVDataInfo::ID));
    EXPECT_EQ(layers, (decltype(layers){{2, {5, 3}}, {1, {4, 2}}}));
    EXPECT_EQ(Each(mazes.GetMarzeInfosByLayerId(1), &MarzeCSVDataInfo::ID), (Ints{4, 2}));
    EXPECT_TRUE(mazes.GetMarzeInfosByLayerId(3).empty());
    // Mazes of type 2 are collected as a set of ids. Type 1 has rows 4 and 3, and the reset maze
    // is 4, the first in the table.
    EXPECT_EQ(mazes.GetOnceMarzeIds(), (std::set{2, 5}));
    EXPECT_EQ(mazes.GetResetMarze()->ID, 4);
}

// Box 12 names no neighbour, and that is the error. Boxes 13 and 22 are named but have no rows,
// which is accepted: 13 stays in the graph as a neighbour.
TEST_F(MissionTablesTest, ABoxThatLeadsNowhereIsToldOnceAndOnlyForItsMap) {
    const auto& boxes = Load<MarzeMapBoxCSVData>({{{"ID", "11"}, {"MapId", "1"}, {"PreId", "13;12"}},
                                                  {{"ID", "21"}, {"MapId", "2"}, {"PreId", "22"}},
                                                  {{"ID", "12"}, {"MapId", "1"}}});
    EXPECT_EQ(boxes.GetCurMapInfos(2).size(), 1u);
    EXPECT_TRUE(boxes.GetCurMapInfos(3).empty());
    // Maps 2 and 3 are asked first, to show that the fault in map 1 is not reported before someone
    // asks for that map. The two calls below then log it once.
    EXPECT_EQ(TakeLog(), "");
    const MarzeMapBoxCSVData::Graph expected{{11, {13, 12}}, {12, {}}};
    EXPECT_EQ(boxes.GetCurMapInfos(1), expected);
    EXPECT_EQ(boxes.GetCurMapInfos(1), expected);
    EXPECT_EQ(TakeLog(), "error: 配置有问题，相邻格子不应该位空\n");
}

// The parameters are read as boxes only for type 9; for type 6 the same column gives an empty
// list.
TEST_F(MissionTablesTest, OnlyADoorWaitsForBoxes) {
    const auto& functions = Load<MarzeBoxFuncitionCSVData>(
        {{{"ID", "1"}, {"Type", "9"}, {"Params", "4;7"}}, {{"ID", "2"}, {"Type", "6"}, {"Params", "4"}}});
    EXPECT_EQ(functions.Lookup(1)->GetDoorEventBoxs(), (Ints{4, 7}));
    EXPECT_TRUE(functions.Lookup(2)->GetDoorEventBoxs().empty());
}

} // namespace
} // namespace game

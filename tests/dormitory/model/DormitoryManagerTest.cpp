/*
 * Plays the server for a sample game: each test sends pushes and answers as protobuf text and then
 * asks the dormitory's manager what it knows of rooms, tasks, visitors and dates. The manager is a
 * singleton, so a test sees the sum of the messages sent so far, and their order is part of the
 * case. An init replaces the rooms and tasks held before, while later messages change single ones.
 */
#include <climits>
#include <set>

#include "ModelTest.h"
#include "common/model/Screens.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRequstDispatcher.h"
#include "framework/util/TimeTexts.h"
#include "proto/cards.pb.h"
#include "proto/hidden_missions.pb.h"
#include "proto/roles.pb.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/roles/Role.h"
#include "tables/roles/RoleLiking.h"

namespace game {
namespace {

/// In the sample game the rooms 1 to 4 lie in the areas 1 to 4. The task 7 is a visit in room 2, and the ranks of the
/// tasks 1 to 4 rise.
class DormitoryManagerTest : public ModelTest {
protected:
    void Init(const std::string& fields) { server_.Send<pb::S2CNotifyDormitoryTaskInit>(fields); }
    void ChangeTask(const std::string& fields) {
        server_.Send<pb::S2CNotifyDormitoryTaskChange>("task {" + fields + "}");
    }

    DormitoryManager& dormitory_ = DormitoryManager::Instance();
};

TEST_F(DormitoryManagerTest, VisitorsComeWithAcceptedVisitsAndSurviveAReconnectOnlyWithThem) {
    // The init comes twice, as after a reconnect, and must not double the visitor: the list stays
    // {1} and does not become {1, 1}.
    for (int i = 0; i < 2; ++i) Init("tasks { task_id: 999 } tasks { task_id: 7 status: TASK_ACCEPTED }");
    EXPECT_EQ(Each(dormitory_.GetNpcs(2), &Npc::UnitId), Ints{1});
    Init("");
    // A task that is added brings no visitor, even if it is accepted already. The change below
    // does, with the same fields.
    server_.Send<pb::S2CNotifyAddDormitoryTask>("task { task_id: 7 status: TASK_ACCEPTED }");
    EXPECT_TRUE(dormitory_.GetNpcs(2).empty());
    ChangeTask("task_id: 7 status: TASK_ACCEPTED");
    dormitory_.RemoveNpc(dormitory_.GetNpcs(2).at(0));
    EXPECT_TRUE(dormitory_.GetNpcs(2).empty());
}

TEST_F(DormitoryManagerTest, OnlyChangesOfAcceptedTasksAreQueuedForTheTip) {
    Init("tasks { task_id: 1 } tasks { task_id: 2 } tasks { task_id: 3 }");
    ChangeTask("task_id: 4 status: TASK_ACCEPTED");
    // This change makes the task accepted and is not queued itself. The next two find it accepted
    // beforehand, so the queue holds the progress 1 and 2.
    ChangeTask("task_id: 1 status: TASK_ACCEPTED");
    ChangeTask("task_id: 1 status: TASK_ACCEPTED progress: 1");
    ChangeTask("task_id: 1 status: TASK_FINISH progress: 2");
    EXPECT_EQ(Each(dormitory_.ChangeTasks, &DormitoryTask::Progress), (Ints{1, 2}));
    // Task 1 comes first by its status although its rank is the lowest. The others follow by
    // falling rank, 3 before 2.
    EXPECT_EQ(Each(dormitory_.TaskList(true), &DormitoryTask::TaskId), (Ints{1, 3, 2}));
    EXPECT_EQ(dormitory_.GetReceivedTasks().size(), 1u);
}

TEST_F(DormitoryManagerTest, AUnitThatMovesIsFoundInItsNewRoomInEitherOrderOfThePushes) {
    const std::string leave = "room { id: 1 }", arrive = "room { id: 2 unit_id: 1001 }";
    // If the arrival comes first, the later push that empties room 1 must not take the unit out of
    // room 2.
    for (const auto& [first, second] : {std::pair(leave, arrive), std::pair(arrive, leave)}) {
        Init("rooms { id: 1 unit_id: 1001 } rooms { id: 2 }");
        server_.Send<pb::S2CNotifyDefend>(first);
        server_.Send<pb::S2CNotifyDefend>(second);
        server_.Send<pb::S2CNotifyDefend>("room { id: 3 unit_id: 1001 }");
        EXPECT_EQ(dormitory_.GetCurItemState(1001).roomId, 2);
        EXPECT_TRUE(dormitory_.FindAreaRole(1).empty());
        // Empty rooms carry the unit id 0, so a search for 0 must not find one of them.
        EXPECT_FALSE(dormitory_.GetDormitoryRoomByUnitId(0));
    }
}

TEST_F(DormitoryManagerTest, StationRewardsAreDueAtTheirTimeAndACallbackWaitsForSuccess) {
    serverTime.Set([] { return 500; });
    // Room 2 is due at 500 exactly, so the second itself counts. Room 1 has no time and is never
    // due, or the check inside the callback would fail.
    Init("rooms { id: 1 } rooms { id: 2 next_received_time: 500 }");
    EXPECT_TRUE(dormitory_.CheckCanPick());

    int calls = 0;
    DormitoryRequstDispatcher::Instance().ReqBatchReciveDefendReward([&](const auto&) {
        ++calls;
        EXPECT_FALSE(dormitory_.CheckCanPick());
    });
    // A result other than zero shows a toast and keeps the callback. The first success calls it,
    // and the second finds none left.
    server_.Send<pb::ResBatchReciveDefendReward>("result: 77");
    EXPECT_EQ(shown_.toasts.size(), 1u);
    for (int i = 0; i < 2; ++i)
        server_.Send<pb::ResBatchReciveDefendReward>("room { id: 4 } room { id: 2 next_received_time: 501 }");
    EXPECT_EQ(calls, 1);
}

TEST_F(DormitoryManagerTest, TheCourtyardFacesHintsThenMissionsThenFinishedTasksThenRooms) {
    EXPECT_EQ(dormitory_.FindBestArea(), 1);
    Init("rooms { id: 4 } rooms { id: 3 } tasks { task_id: 7 }");
    EXPECT_EQ(dormitory_.FindBestArea(), 3);
    ChangeTask("task_id: 7 room_id: 4");
    // The selected task is a hint for one call: the first gives area 2, not the task's room 4, and
    // the next falls back to the lowest room, 3.
    dormitory_.selectTask = 7;
    EXPECT_EQ(dormitory_.FindBestArea(), 2) << "the parameter of the task's row";
    EXPECT_EQ(dormitory_.FindBestArea(), 3);
    ChangeTask("task_id: 7 room_id: 4 status: TASK_FINISH");
    EXPECT_EQ(dormitory_.FindBestArea(), 4);

    Load<HideMissionCSVData>(
        {{{"ID", "1"}, {"Type", "2"}, {"Params", "2;0;0"}}, {{"ID", "2"}, {"Type", "2"}, {"Params", "3;0;0"}}});
    server_.Send<pb::S2CNotifyHideDungeonInit>("mission { mission_id: 1 }");
    // This is a hint for one call too. Its parameters begin with 3, hence area 3. Then mission 1
    // leads to area 2, ahead of the finished task in room 4.
    dormitory_.LastHideMission = HideMission{.MissionId = 2};
    EXPECT_EQ(dormitory_.FindBestArea(), 3);
    EXPECT_EQ(dormitory_.FindBestArea(), 2);
}

TEST_F(DormitoryManagerTest, EveryUnitIsInOneRoomAndACardStaysInTheOneDrawnForIt) {
    server_.Send<pb::S2CNotifyRoleInit>("role { uid: 9 role_id: 1 }");
    server_.Send<pb::S2CNotifyCardInit>("liking { card_id: 1001 } liking { card_id: 1002 }");
    const int ownRoom = RoleCSVData::Instance().Lookup(1)->RoomID;
    EXPECT_EQ(dormitory_.GetCurItemState(1).roomId, ownRoom);
    EXPECT_EQ(dormitory_.GetCurItemState(1).text, "");
    EXPECT_EQ(dormitory_.GetCurItemState(1001).roomId, 0);

    Init("rooms { id: 2 } rooms { id: 3 } rooms { id: 4 unit_id: 1002 } tasks { task_id: 1 unit_id: 1 room_id: 4 }");
    const auto stroll = dormitory_.GetCurItemState(1001);
    EXPECT_TRUE(dormitory_.GetDormitoryRoom(stroll.roomId));
    for (int i = 0; i < 20; ++i) EXPECT_EQ(dormitory_.GetCurItemState(1001).text, stroll.text);

    auto present = dormitory_.GetRoomUnits(4);
    // The draw may have put card 1001 into room 4 as well. Without it the list is the same in
    // every run.
    std::erase_if(present, [](const auto& unit) { return unit.unitId == 1001; });
    ASSERT_EQ(Each(present, &unitState::unitId), (Ints{1, 1002}));
    EXPECT_TRUE(present[0].txt.starts_with("ROOM_4_STATUS") && !present[0].isDefend);
    EXPECT_EQ(present[1].txt, "DORMITORY_DEFEND");
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(DormitoryManagerTest, ACardReturnsToItsRoomFromAStationOrATask) {
    std::set<int> strolls;
    for (int i = 0; i < 20; ++i) {
        Init("rooms { id: 1 } rooms { id: 2 } rooms { id: 4 unit_id: 1001 }");
        EXPECT_EQ(dormitory_.GetCurItemState(1001).roomId, 4);
        server_.Send<pb::S2CNotifyDefend>("room { id: 4 }");
        strolls.insert(dormitory_.GetCurItemState(1001).roomId);
        Init("rooms { id: 1 } rooms { id: 2 } rooms { id: 4 } tasks { task_id: 1 unit_id: 1001 room_id: 4 }");
        EXPECT_EQ(dormitory_.GetCurItemState(1001).roomId, 4);
    }
    // With a new even draw among three rooms in each round, twenty equal ones would come about
    // once in a billion runs. One entry therefore means that the first draw was kept.
    EXPECT_EQ(strolls.size(), 1u);
}

TEST_F(DormitoryManagerTest, RewardsOfLevelsAreAddedUpForAnyRange) {
    Load<RoleLikingLevelRewardCSVData>({{{"ID", "1"}, {"RoleId", "1"}, {"Level", "3"}, {"Reward", "1,2,1"}},
                                        {{"ID", "2"}, {"RoleId", "1"}, {"Level", "4"}, {"Reward", "1,2,10"}},
                                        {{"ID", "3"}, {"RoleId", "1"}, {"Level", "5"}, {"Reward", "1,2,100"}},
                                        {{"ID", "4"}, {"RoleId", "2"}, {"Level", "5"}, {"Reward", "1,2,1000"}}});
    // The level at the start is left out and the one at the end counts: from 3 to 5 gives 10 + 100
    // = 110. A reversed range gives 0, and the widest gives 1 + 10 + 100 = 111, without the 1000
    // of role 2.
    for (const auto [from, to, gold] : {std::array{3, 3, 0}, {3, 5, 110}, {5, 3, 0}, {INT_MIN, INT_MAX, 111}})
        EXPECT_EQ(DormitoryManager::GetUnitLikingUpReward(1, from, to).FindItemNum(pb::RESOURCE_SPECIAL, 2), gold);
    EXPECT_EQ(DormitoryManager::GetUnitLikingConf(2, 5)->UnitId, 2);
}

TEST_F(DormitoryManagerTest, ARoleThatIsNotOwnedHasLikingLevelZero) {
    const auto& scenarios = Load<DailyQuestScenarioCSVData>(
        {{{"ID", "1"}, {"NPCID", "2"}},
         {{"ID", "2"}, {"NPCID", "2"}, {"UnlockLikingLevel", "1"}, {"lockLikingLevel", "9"}}});
    EXPECT_EQ(DormitoryManager::GetUnitLiking(2).Share(), 0);
    // At level 0 the second row is still locked, as it opens at level 1, so the random choice has
    // one candidate and its result is certain.
    EXPECT_EQ(DormitoryManager::RandScenario(pb::UNIT_TYPE_ROLE, 0, 0, 2), scenarios.Lookup(1));
    EXPECT_FALSE(DormitoryManager::RandScenario(pb::UNIT_TYPE_ROLE, 0, 0, 3));
}

TEST_F(DormitoryManagerTest, ANewExperienceIsShownAtOnceOnlyInTheMainScene) {
    Load<ExperienceCSVData>({{{"ID", "1"}, {"NPCID", "1"}}, {{"ID", "2"}, {"NPCID", "1"}}, {{"ID", "3"}}});
    int popups = 0;
    screens::showNewExperiences.Set([&] { ++popups; });
    Init("exps { exp_id: 1 }");
    server_.Send<pb::S2CNotifyAddExperience>("exp { exp_id: 2 } exp { exp_id: 2 }");
    GameSceneManager::Instance().CurrentScene = SceneType::BATTLE;
    server_.Send<pb::S2CNotifyAddExperience>("exp { exp_id: 3 }");
    server_.Send<pb::ResExperienceComplete>("exp_id: 1");

    EXPECT_EQ(popups, 1);
    EXPECT_EQ(Each(dormitory_.notPopExperiences, &Experience::ExpId), (Ints{2, 3}));
    EXPECT_EQ(Each(dormitory_.GetExperienceList(1), &Experience::ExpId), Ints{2});
}

TEST_F(DormitoryManagerTest, ADateThatIsRefusedOrNeverAnsweredHoldsNothingBack) {
    int aborted = 0;
    EventManager::Instance().RegisterEventMsg(DormitoryManager::kDateAborted, this, [&](const Event&) { ++aborted; });
    // A refusal and an init that arrives in place of an answer both end the date, and each raises
    // the event once.
    dormitory_.SendDormitoryDate(1);
    server_.Send<pb::ResDormitoryDate>("result: 2");
    EXPECT_FALSE(dormitory_.IsEnterDate);
    dormitory_.SendDormitoryDate(1);
    Init("");
    EXPECT_EQ(aborted, 2);

    dormitory_.SendDormitoryDate(1);
    server_.Send<pb::ResDormitoryDate>("liking: 5");
    Init("");
    EXPECT_TRUE(dormitory_.IsEnterDate);
    EXPECT_EQ(dormitory_.mDateReward->liking(), 5);
}

} // namespace
} // namespace game

/*
 * Sends the managers of the missions what a server would send and checks the state they build from
 * it, without any page. Rewards, toasts and events are caught in lists instead of being shown.
 * Most tests follow the same path: small tables are loaded, a message or an answer is sent, and
 * then the manager is asked. The tables come first, because messages carry only ids, and an id
 * without a row is dropped. Answers to a fight hold no mission, so the request has to go out
 * before its answer.
 */
#include "ModelTest.h"
#include "battle/BattleDataBorad.h"
#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "common/model/Screens.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/util/PlayerPreferences.h"
#include "missions/model/DailyDungeonManager.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/ExpDungeonManager.h"
#include "missions/model/ExploreEventManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/model/LineDungeonManager.h"
#include "missions/model/MissionDispatchers.h"
#include "missions/model/SandTableManager.h"
#include "missions/model/StoryManager.h"
#include "missions/model/SweepData.h"
#include "missions/model/WorldBossManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/activities.pb.h"
#include "proto/system.pb.h"
#include "roles/model/GroupManager.h"
#include "tables/TableTest.h"
#include "tables/activities/Activities.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using LocalizationManager::GetFormatLocalString;

// Common ground of the tests below. It takes the place of the reward page and listens to events,
// and both lists keep the order of arrival.
class MissionModelsTest : public ModelTest {
protected:
    MissionModelsTest() {
        // One entry is added for each reward page that would open, so the length of the list tells
        // how often that happened.
        screens::openReward.Set([this](const ResourceItems& items) { rewards_.push_back(items); });
    }

    // Counts from the moment of the call; events sent before it aren't in the list.
    void Hear(std::initializer_list<const char*> names) {
        for (const char* name : names)
            EventManager::Instance().RegisterEventMsg(name, this,
                                                      [this](const Event& e) { heard_.emplace_back(e.Name()); });
    }
    // The fallback of -1 keeps a team that was never stored apart from a real one.
    static int RememberedTeam(pb::DungeonType type, int subType) {
        return MiscUtil::GetInt(GroupManager::GetPrefsKey(type, subType), -1);
    }

    std::vector<ResourceItems> rewards_;
    Strings heard_;
};

// Two areas of each difficulty. At the start only mission 11 is open, area 1 has 25 stars with its
// first step claimed, and area 9 has stars although nothing in its difficulty is open yet.
class ChapterMapTest : public MissionModelsTest {
protected:
    ChapterMapTest() {
        // Area 1 names the step of 20 twice, with different rewards, which matters when it is
        // claimed. A reward is written as type, id and amount.
        Load<SandTableAreaCSVData>({
            {{"AreaId", "1"},
             {"Difficulty", "1"},
             {"First", "true"},
             {"Star", "10;20;20"},
             {"StarReward", "1,2,100;1,2,200;1,2,300"}},
            {{"AreaId", "2"}, {"Difficulty", "1"}, {"Star", "5"}},
            {{"AreaId", "8"}, {"Difficulty", "2"}, {"First", "true"}, {"Star", "5"}},
            {{"AreaId", "9"}, {"Difficulty", "2"}, {"Star", "5"}},
        });
        Load<SandTableMissionCSVData>({{{"ID", "11"}, {"AreaId", "1"}, {"Consume", "1,8,6"}},
                                       {{"ID", "12"}, {"AreaId", "1"}},
                                       {{"ID", "21"}, {"AreaId", "2"}},
                                       {{"ID", "81"}, {"AreaId", "8"}}});
        server_.Send<pb::S2CNotifySandTableInit>(
            "missions { mission_id: 11 status: MISSION_STATUS_OPEN } cur_mission_id: 11 "
            "area_star { area_id: 1 star: 25 finish_star: 10 } area_star { area_id: 9 star: 5 }");
    }

    SandTableManager& map_ = SandTableManager::Instance();
};

TEST_F(ChapterMapTest, AVictoryMovesTheFrontOn) {
    // The open mission of the first message already counts as the new one.
    EXPECT_EQ(map_.UnLockMission, 11);
    EXPECT_FALSE(map_.ChapterPassed(1));
    SandTableDataDispatcher::Instance().SendEnterFightSandTable(3, 11, 2, 5);
    EXPECT_EQ(server_.Take<pb::ReqEnterFightSandTable>().ShortDebugString(),
              "mission_id: 11 group_id: 3 index: 2 position: 5");
    // The answer is empty. What follows from it, such as the remembered team 3, comes from the
    // request that was sent before.
    server_.Send<pb::ResEnterFightSandTable>();
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::SAND_TABLE_MODEL);
    EXPECT_FALSE(ModelManager::Instance().NeedSandTableLoading);
    EXPECT_EQ(RememberedTeam(pb::DUNGEON_SANDTABLE, 0), 3);
    // Mission 11 hasn't been won yet, so its dramas are to be played.
    EXPECT_TRUE(Board().IsPlayDrama);

    // Neither message holds three conditions, but together they make 1, 2 and 3. The count of
    // three stars below is only 1 if the manager merges them instead of replacing the first by the
    // second.
    server_.Send<pb::S2CNotifySandTableCondition>("mission_id: 11 complete_condition: [1, 2]");
    server_.Send<pb::S2CNotifySandMissionChange>(
        "mission { mission_id: 11 complete_condition: [2, 3] status: MISSION_STATUS_FINISH }");
    server_.Send<pb::S2CNotifySandTableOpen>("mission { mission_id: 12 } mission { mission_id: 81 }");
    // The opened missions take the place of 11 in the list, and the last of them, 81, becomes the
    // new one.
    EXPECT_EQ(map_.CurMissionId, (Ints{12, 81}));
    EXPECT_EQ(map_.UnLockMission, 81);
    EXPECT_TRUE(map_.HaveNewMission);
    EXPECT_EQ(map_.GetThreeStarsCount(pb::MISSION_DIFF_NORMAL, 3), 1);
    EXPECT_EQ(map_.FindCurrentMission(1), 12);
    // The best mission is one that is won, so 11 is named although 12 is open. An area without a
    // victory gives 0.
    EXPECT_EQ(map_.GetBestMission(1), 11);
    EXPECT_EQ(map_.GetBestMission(2), 0);
    EXPECT_EQ(map_.GetNewsetArea(pb::MISSION_DIFF_DIFFICULT), 8);
    // The row's 1,8,6 is read as type, id and amount, so 6 of the currency 8 are found.
    EXPECT_EQ(DungeonManager::GetMission(pb::DUNGEON_SANDTABLE, 11)->consumes->FindItemNum(pb::RESOURCE_SPECIAL, 8), 6);

    // Another fight neither locks the chapter again nor repeats the dramas of a cleared mission.
    SandTableDataDispatcher::Instance().SendEnterFightSandTable(3, 11, -1, -1);
    server_.Send<pb::ResEnterFightSandTable>();
    // Entering a fight uses up the note of the new mission, which was 81 until now.
    EXPECT_EQ(map_.UnLockMission, 0);
    EXPECT_TRUE(map_.ChapterPassed(1));
    EXPECT_FALSE(map_.ChapterPassed(2));
    EXPECT_FALSE(Board().IsPlayDrama);
    // An empty log shows that no message of this test met an unknown id or another complaint.
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ChapterMapTest, ARefusedFightChangesNothing) {
    SandTableDataDispatcher::Instance().SendEnterFightSandTable(3, 12, -1, -1);
    // Both answers refuse. Only one toast is expected for the two, so the result 7 passes without
    // a text of its own.
    server_.Send<pb::ResEnterFightSandTable>("result: 7");
    server_.Send<pb::ResEnterFightSandTable>("result: 2");
    EXPECT_EQ(shown_.toasts, Strings{GetFormatLocalString("UI_MISSION_NOT_OPEN")});
    // The request named 12, but it only counts as the last fight once the server agrees.
    EXPECT_EQ(map_.LastFightMissionId, 11);
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::MODEL_TYPE_DEFAULT);
}

TEST_F(ChapterMapTest, StarRewardsAreClaimedOnceAndOnlyInAnOpenDifficulty) {
    Hear({"SandtableAreaStarChange", "SANDTABLE_AREA_STAR_REWARD_RECEIVE"});
    EXPECT_EQ(map_.DiffStarFinish(pb::MISSION_DIFF_NORMAL), std::set{1});
    EXPECT_EQ(map_.GetNewsetArea(pb::MISSION_DIFF_DIFFICULT), 0);
    server_.Send<pb::ResReceiveSandTableStarReward>("area_id: 1 star: 20");
    ASSERT_EQ(rewards_.size(), 1u);
    // The step of 20 is found at index 1, the first of its two places, and that one's reward is
    // shown.
    EXPECT_EQ(rewards_[0], ResourceItems{SandTableAreaCSVData::Instance().Lookup(1)->StarRewardList()[1]});
    EXPECT_EQ(heard_, (Strings{"SandtableAreaStarChange", "SANDTABLE_AREA_STAR_REWARD_RECEIVE"}));
    // Claiming 20 settles both steps with that number, and 10 was claimed before. Area 9 has its 5
    // stars too, but its difficulty isn't open, so it doesn't count yet.
    EXPECT_FALSE(map_.HasCanReciveStarRewards());

    server_.Send<pb::S2CNotifySandTableAreaOpen>("area { area_id: 8 star: 5 }");
    // One open area opens the difficulty, and with it the stars of area 9 count that were there
    // from the start.
    EXPECT_EQ(map_.DiffStarFinish(pb::MISSION_DIFF_DIFFICULT), (std::set{8, 9}));
    // 15 is no step of area 1, and area 77 isn't in the table, so no reward page opens for either.
    // Together with the opened area they add just two events.
    server_.Send<pb::ResReceiveSandTableStarReward>("area_id: 1 star: 15");
    server_.Send<pb::ResReceiveSandTableStarReward>("area_id: 77 star: 10");
    EXPECT_EQ(rewards_.size(), 1u);
    EXPECT_EQ(heard_.size(), 4u);
}

TEST_F(MissionModelsTest, ASweepThatIsRefusedForAFullBoxIsStillTheLastOne) {
    // The test relies on an account whose card box is full; without that the sweep wouldn't be
    // refused, and the rest would prove nothing.
    ASSERT_TRUE(CardManager::Instance().IsFull());
    StartSweep(SweepData::Create({}, 11, {}), 2);
    EXPECT_EQ(shown_.toasts, Strings{GetFormatLocalString("CARD_BOX_NOT_EXSIT")});
    // An assertion and not an expectation, since the next line reads through the pointer.
    ASSERT_TRUE(PlayerDataManager::Instance().Sweep);
    EXPECT_EQ(PlayerDataManager::Instance().Sweep->SweepSourceID, 11);
}

TEST_F(MissionModelsTest, TheDailyPageStaysOnTheLastChoiceUntilItsKindHasANewMission) {
    Load<DailyMissionCSVData>({{{"ID", "1"}, {"Type", "1"}},
                               {{"ID", "2"}, {"Type", "1"}},
                               {{"ID", "5"}, {"Type", "2"}},
                               {{"ID", "6"}, {"Type", "2"}}});
    auto& daily = DailyDungeonManager::Instance();
    server_.Send<pb::S2CNotifyDailyDungeonInit>(
        "missions { mission_id: 5 status: MISSION_STATUS_FINISH } missions { mission_id: 1 status: MISSION_STATUS_OPEN "
        "}");
    EXPECT_EQ(daily.GetCurTypeMaxMission(), 1);
    // The highest mission of a kind comes from the table and not from what the player has reached:
    // kind 2 ends with 6, while only 5 was sent.
    EXPECT_EQ(daily.GetMaxMissId(2), 6);

    daily.curSelectMissonID = 1;
    daily.SendEnterFightDailyMission(4, 1, 1, -1, -1);
    server_.Send<pb::ResEnterFightDailyMission>();
    EXPECT_EQ(RememberedTeam(pb::DUNGEON_DAILY, 1), 4);
    server_.Send<pb::S2CNotifyDailyMissionChange>("mission { mission_id: 1 status: MISSION_STATUS_FINISH }");
    // Winning the chosen mission isn't enough to move the page on. It moves when the next one is
    // opened.
    EXPECT_EQ(daily.GetCurTypeMaxMission(), 1);
    server_.Send<pb::S2CNotifyDailyMissionOpen>("mission { mission_id: 2 status: MISSION_STATUS_OPEN }");
    EXPECT_EQ(daily.GetCurTypeMaxMission(), 2);

    // Mission 2 belongs to kind 1, so kind 2 has nothing new.
    daily.curDailyMissonType = 2;
    EXPECT_FALSE(daily.OpenNewMission());
    daily.curDailyMissonType = 1;
    // By now the note of the new mission is used up, and the page returns to the last choice, 1,
    // and no longer to 2.
    EXPECT_EQ(daily.GetCurTypeMaxMission(), 1);

    // Mission 6 is in the table but was never opened for the player. A change must not add it, and
    // it leaves a line in the log.
    server_.Send<pb::S2CNotifyDailyMissionChange>("mission { mission_id: 6 status: MISSION_STATUS_FINISH }");
    EXPECT_FALSE(daily.GetMission(6));
    EXPECT_NE(TakeLog(), "");
}

TEST_F(MissionModelsTest, TheExperiencePageMovesOnOnlyAfterAVictory) {
    auto& dungeon = ExpDungeonManager::Instance();
    // Before the first message there is no mission to point to, and the answer is 0.
    EXPECT_EQ(dungeon.GetCurTypeMaxMission(), 0);
    server_.Send<pb::S2CNotifyExpDungeonInit>(
        "missions { mission_id: 2 status: MISSION_STATUS_FINISH } missions { mission_id: 1 status: "
        "MISSION_STATUS_FINISH }");
    // The message lists 2 before 1, so the highest id decides and not the last entry.
    EXPECT_EQ(dungeon.GetCurTypeMaxMission(), 2);
    dungeon.curSelectMissonID = 1;
    server_.Send<pb::S2CNotifyExpMissionOpen>("mission { mission_id: 3 status: MISSION_STATUS_OPEN }");
    EXPECT_EQ(dungeon.GetCurTypeMaxMission(), 3);
    // Sending the fight is enough to use up the note of mission 3, even without an answer, and the
    // page falls back to the chosen 1.
    ExpMissionDispatcher::Instance().SendEnterFightExpMission(1, 1, -1, -1);
    EXPECT_EQ(dungeon.GetCurTypeMaxMission(), 1);
}

TEST_F(MissionModelsTest, LineTasksKeepTheirOrderAndAnUnknownOneCostsOnlyItself) {
    Load<LineDungeonTaskCSVData>({{{"ID", "1"}, {"Type", "2"}, {"TapType", "1"}, {"Rewards", "1,2,50"}},
                                  {{"ID", "2"}, {"Type", "2"}, {"TapType", "1"}},
                                  {{"ID", "3"}, {"Type", "2"}, {"TapType", "2"}}});
    auto& lines = LineDungeonManager::Instance();
    // Task 99 has no row and is dropped, while the tasks after it are still taken in. The order of
    // the message, and not that of the ids, is kept.
    server_.Send<pb::S2CNotifyMsgLineDungeonInit>(
        "task { id: 2 player { level: 1 } } task { id: 99 } task { id: 1 } task { id: 3 }");
    // A task that is already listed is replaced where it stands: 2 stays in front of 1, and its
    // player of level 1 is gone instead of being joined by the new one.
    server_.Send<pb::S2CNotifyLineTaskAdd>("task { id: 2 player { level: 2 } }");
    // Task 3 is of the same line but has another tap type, so it isn't in this list.
    EXPECT_EQ(Each(lines.TaskList(2, LineTapType::LINE_CHANLLENGE), &LineTask::TaskId), (Ints{2, 1}));
    EXPECT_EQ(Each(lines.GetTask(2)->Players, &LinePlayer::Level), Ints{2});
    EXPECT_FALSE(lines.hasCompleteTask(2));

    server_.Send<pb::S2CNotifyLineTaskChange>("task { id: 98 } task { id: 1 status: LINE_TASK_COMPLETE }");
    // The argument is the type of the line and not the id of a task: the finished task 1 belongs
    // to type 2.
    EXPECT_TRUE(lines.hasCompleteTask(2));
    EXPECT_FALSE(lines.hasCompleteTask(1));
    LineDungeonRequestDispatcher::Instance().sendRecvLineTaskReward(1);
    // The answer names no task, so the reward shown is that of the task in the request.
    server_.Send<pb::ResReceiveLineTaskReward>();
    EXPECT_EQ(rewards_.size(), 1u);
}

TEST_F(MissionModelsTest, ALineLightsItsEntryOnlyWhileItCanBeEntered) {
    // Takes an activity from the table as it stands, because the line refers to one by its id.
    const int activity = ActivityCSVData::Instance().mDataInfoList().front().ID;
    Load<LineDungeonTypeCSVData>({{{"ID", "2"}, {"ActivityId", std::to_string(activity)}}});
    Load<LineDungeonCSVData>({{{"ID", "7"}, {"Type", "2"}}});
    Load<LineDungeonTaskCSVData>({{{"ID", "1"}, {"Type", "2"}}});
    // Builds the state anew for each combination. Without the clearing, a feature or mission from
    // the call before would still be there. The finished task is the same each time, so only the
    // three arguments decide.
    const auto lit = [&](bool featureOpen, bool activityOpen, int heldMission) {
        DataModelManager::Clear();
        server_.Send<pb::S2CNotifyModelInit>(featureOpen ? "model_id: 5" : "");
        server_.Send<pb::S2CNotifyActivityInit>(fmt::format("activitys {{ id: {} open: {} }}", activity, activityOpen));
        server_.Send<pb::S2CNotifyMsgLineDungeonInit>(
            fmt::format("mission {{ mission_id: {} }} task {{ id: 1 status: LINE_TASK_COMPLETE }}", heldMission));
        return LineDungeonManager::Instance().HasRedPoint();
    };
    // All three conditions hold here, and each of the next calls takes away one. Mission 8 has no
    // row, so holding it doesn't open the line.
    EXPECT_TRUE(lit(true, true, 7));
    EXPECT_FALSE(lit(false, true, 7));
    EXPECT_FALSE(lit(true, false, 7));
    EXPECT_FALSE(lit(true, true, 8));
}

TEST_F(MissionModelsTest, AFightInALineLeadsBackToThatLine) {
    Load<LineDungeonCSVData>({{{"ID", "7"}, {"Type", "3"}}});
    LineDungeonRequestDispatcher::Instance().sendEnterLineMission(2, 7, 0, 4);
    server_.Send<pb::ResEnterFightLineMission>();
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::LINE_DUNGEON_MODEL);
    EXPECT_EQ(ModelManager::Instance().param, Ints{3});
    EXPECT_EQ(RememberedTeam(pb::DUNGEON_LINE, 3), 2);
}

// Both kinds of marker missions share the same two places: 1 on the map and 2 in the dormitory.
class MarkerMissionsTest : public MissionModelsTest {
protected:
    MarkerMissionsTest() {
        const TestRow onMap{{"ID", "1"}, {"Type", "1"}}, inDormitory{{"ID", "2"}, {"Type", "2"}};
        Load<EventMissionPositionCSVData>({onMap, inDormitory});
        Load<HideMissionCSVData>({onMap, inDormitory});
    }

    // Gives the uids in the order in which the manager lists them, so the comparisons below cover
    // the order too.
    std::vector<std::int64_t> OnTheMap() {
        return Each(events_.GetTypeMissions(EventMissionType::SANDTABLE), &EventMission::Uid);
    }

    EventMissionManager& events_ = EventMissionManager::Instance();
    HideMissionManager& hidden_ = HideMissionManager::Instance();
};

TEST_F(MarkerMissionsTest, AFinishedMissionStaysUntilItsPageOrTheNextOneRemovesIt) {
    // Uid 5 comes twice but is listed once. The last mission of the message is the one that is
    // offered.
    server_.Send<pb::S2CNotifyGetEventMission>(
        "mission { uid: 5 position_id: 1 } mission { uid: 6 position_id: 1 } "
        "mission { uid: 5 position_id: 1 } mission { uid: 7 position_id: 1 }");
    EXPECT_EQ(events_.TriggerMission->Uid, 7);
    // The first deletion only marks the mission, which is why it is still listed below. Repeating
    // it or naming an unknown uid changes nothing.
    server_.Send<pb::S2CNotifyDeleteEventMission>("uid: 5");
    server_.Send<pb::S2CNotifyDeleteEventMission>("uid: 5");
    server_.Send<pb::S2CNotifyDeleteEventMission>("uid: 404");
    EXPECT_EQ(OnTheMap(), (std::vector<std::int64_t>{5, 6, 7}));
    // Only one mission can wait for its removal, so marking 6 drops 5 at last.
    server_.Send<pb::S2CNotifyDeleteEventMission>("uid: 6");
    EXPECT_EQ(OnTheMap(), (std::vector<std::int64_t>{6, 7}));
    events_.RemoveMission();
    // Nothing is waiting any more, and the second call must not touch mission 7.
    events_.RemoveMission();
    EXPECT_EQ(OnTheMap(), std::vector<std::int64_t>{7});
}

TEST_F(MarkerMissionsTest, AMissionThatIsDoneOrWithdrawnIsNotOffered) {
    const auto trigger = [this] { server_.Send<pb::S2CNotifyGetEventMission>("mission { uid: 5 position_id: 1 }"); };
    trigger();
    // A full list that still holds the mission leaves the offer alone, while the deletion after it
    // withdraws it at once.
    server_.Send<pb::S2CNotifyEventDungeonInit>("missions { uid: 5 position_id: 1 }");
    EXPECT_TRUE(events_.TriggerMission);
    server_.Send<pb::S2CNotifyDeleteEventMission>("uid: 5");
    EXPECT_FALSE(events_.TriggerMission);
    trigger();
    // This list no longer holds uid 5. The offer has to go with it, although no deletion was ever
    // sent.
    server_.Send<pb::S2CNotifyEventDungeonInit>("missions { uid: 6 position_id: 1 }");
    EXPECT_FALSE(events_.TriggerMission) << "it went while the connection was lost";
}

TEST_F(MarkerMissionsTest, TheRedPointCountsBothKindsButNoneWithoutAPlace) {
    // Position 404 has no row, so the first mission belongs to neither place and is counted
    // nowhere. The second one stands in the dormitory.
    server_.Send<pb::S2CNotifyEventDungeonInit>(
        "missions { uid: 1 position_id: 404 } missions { uid: 2 position_id: 2 }");
    EXPECT_FALSE(events_.EventRed(EventMissionType::SANDTABLE));
    server_.Send<pb::S2CNotifyHideDungeonInit>("mission { mission_id: 1 } mission { mission_id: 2 }");
    // On the map only the hidden mission 1 counts. The dormitory has one of each kind, which makes
    // 2.
    EXPECT_EQ(events_.EventCount(EventMissionType::SANDTABLE), 1);
    EXPECT_EQ(events_.EventCount(EventMissionType::DORMITORY), 2);
}

TEST_F(MarkerMissionsTest, AFightLeadsBackToWhereItsMarkerStands) {
    auto& gate = ModelManager::Instance();
    EventMissionRequestDispatcher::Instance().ReqEnterFightEventMission(1, {.Uid = 9, .PositionId = 1}, -1, -1);
    EXPECT_EQ(server_.Take<pb::ReqEnterFightEventMission>().uid(), 9);
    server_.Send<pb::ResEnterFightEventMission>();
    EXPECT_EQ(events_.SelectMission->Uid, 9);
    // The parameter is the type of the place where the marker stands, looked up through its
    // position: 1 for the map.
    EXPECT_EQ(gate.param, Ints{1});
    EXPECT_TRUE(gate.NeedDormitoryLoading);

    HideMissionRequestDispatcher::Instance().SendEnterFightHideMission({.MissionId = 2}, 1, -1, -1);
    server_.Send<pb::ResEnterFightHideMission>();
    // A hidden mission of the dormitory is handed to the dormitory's manager, and the one for
    // hidden missions keeps no choice of its own.
    EXPECT_EQ(DormitoryManager::Instance().LastHideMission->MissionId, 2);
    EXPECT_FALSE(hidden_.SelectMission);
    EXPECT_EQ(gate.FightSource, pb::HIDE_MISSION_MODEL);
    EXPECT_EQ(gate.param, Ints{2});
    // The flag follows the place too: it was true after the fight from the map and has to be false
    // after this one.
    EXPECT_FALSE(gate.NeedDormitoryLoading);
}

TEST_F(MissionModelsTest, ExploreEventsAreFiledByAreaAndTellTheirWatchers) {
    Load<ExploreEventCSVData>({{{"EventId", "1"}, {"PositionChapteterId", "4"}},
                               {{"EventId", "2"}, {"PositionChapteterId", "4"}},
                               {{"EventId", "3"}, {"PositionChapteterId", "5"}}});
    auto& events = ExploreEventManager::Instance();
    // Event 99 has no row and is dropped, and the second 2 isn't listed again. Area 4 therefore
    // holds 2 and 1, in the order of arrival.
    server_.Send<pb::S2CNotifyAddExpolreEvent>(
        "events { id: 2 } events { id: 99 } events { id: 3 } events { id: 1 } events { id: 2 }");
    const auto listed = events.GetExploreEvent(4);
    EXPECT_EQ(Each(listed, &ExploreEvent::ID), (Ints{2, 1}));
    // The list was fetched before the change. Its entry shows the new status because the manager
    // updates the event itself and doesn't put another in its place; whoever watches the old one
    // would otherwise hear nothing.
    server_.Send<pb::S2CNotifyExpolreEventChange>("events { id: 98 } events { id: 2 status: COMPLETE }");
    EXPECT_EQ(listed[0]->ExploreEventStatus.Value(), pb::COMPLETE);
    server_.Send<pb::S2CNotifyDeleteExpolreEvent>("id: [2, 97]");
    EXPECT_EQ(events.GetExploreEvent(4).size(), 1u);
    // An empty first message clears what was there, including event 3 in area 5.
    server_.Send<pb::S2CNotifyExpolreEventInit>();
    EXPECT_TRUE(events.GetExploreEvent(5).empty());
}

TEST_F(MissionModelsTest, AChapterOfStoriesListsWhatIsUnlocked) {
    Load<StoryChapterCSVData>({{{"ChapterId", "3"}, {"Type", "1"}}, {{"ChapterId", "1"}, {"Type", "1"}}});
    Load<SandTableMissionCSVData>({{{"ID", "11"}, {"MissionName", "1-1"}}});
    // Only 103 has a condition. Its parameters hold two complete pairs, for the missions 11 and
    // 12, and between them a lone 1 without a mission.
    Load<StoryCSVData>(
        {{{"ID", "101"}, {"ChapterId", "1"}, {"Reward", "1,2,5"}},
         {{"ID", "102"}, {"ChapterId", "1"}},
         {{"ID", "103"}, {"ChapterId", "1"}, {"ConditionType", "pass_mission"}, {"Params", "1,11;1;1,12"}},
         {{"ID", "104"}, {"ChapterId", "1"}},
         {{"ID", "301"}, {"ChapterId", "3"}}});
    auto& stories = StoryManager::Instance();
    server_.Send<pb::S2CNotifyAddStory>("storys { id: 301 }");
    EXPECT_EQ(stories.GetNewStoryChapter(1)->ChapterId, 3);
    // The full list replaces what was known, so story 301 and with it chapter 3 disappear. Story
    // 999 has no row and is left out.
    server_.Send<pb::S2CNotifyStoryInit>(
        "storys { id: 104 status: STORY_STATUS_COMPLETE } storys { id: 101 status: STORY_STATUS_COMPLETE } "
        "storys { id: 102 status: STORY_STATUS_UNLOCK } storys { id: 999 }");
    EXPECT_EQ(Each(stories.Chapters(1), &StoryChapterCSVDataInfo::ChapterId), Ints{1});
    // With true the list ends with the first locked story, 103, and leaves out 104 behind it, even
    // though that one is complete. With false it holds just the stories the player has.
    EXPECT_EQ(Each(stories.Storys(1, true), &StoryCSVDataInfo::ID), (Ints{101, 102, 103}));
    EXPECT_EQ(Each(stories.Storys(1, false), &StoryCSVDataInfo::ID), (Ints{101, 102, 104}));
    EXPECT_TRUE(stories.HaveUnlockStorysByType(1));
    // Story 102 isn't complete yet, and that comes before the missions 103 asks for. Once 102 is
    // complete, the text names the missions instead.
    EXPECT_EQ(stories.GetStoryConditionStr(103), GetFormatLocalString("UI_STORY_CONDITION_TIP2"));

    for (const int id : {101, 102}) {
        StoryRequestDispatcher::Instance().sendReadStory(id);
        server_.Send<pb::ResReadStory>();
    }
    // Both stories were read, but only 101 has a reward in its row. An empty one opens no page.
    EXPECT_EQ(rewards_.size(), 1u);
    server_.Send<pb::S2CNotifyStoryChange>("storys { id: 102 status: STORY_STATUS_COMPLETE }");
    EXPECT_FALSE(stories.HaveUnlockStorys());
    // Mission 11 is named by its row, 1-1, and 12 by its bare number, as it has none. The
    // incomplete pair adds no text.
    EXPECT_EQ(stories.GetStoryConditionStr(103), GetFormatLocalString("UI_STORY_CONDITION_TIP1", "1-1") +
                                                     GetFormatLocalString("UI_STORY_CONDITION_TIP1", 12));
}

TEST_F(MissionModelsTest, TheWorldBossKeepsItsRankingUntilItOpensAnew) {
    auto& boss = WorldBossManager::Instance();
    server_.Send<pb::S2CNotifyWorldBossInit>("mission_id: 4 open: true");
    server_.Send<pb::ResWorldBossRank>("rank { ranks { rank: 0 } mine { hurt: 70 } }");
    // A boss that closes changes neither its mission nor the ranking, so the mission 5 of this
    // message is ignored.
    server_.Send<pb::S2CNotifyWorldBossChange>("open: false mission_id: 5");
    EXPECT_EQ(boss.MissionId, 4);
    EXPECT_EQ(boss.ranks.size(), 1u);
    EXPECT_EQ(boss.mineRank->hurt(), 70);
    // Opening takes over the new mission and drops the ranking of the last boss, which would
    // otherwise be shown for the new one.
    server_.Send<pb::S2CNotifyWorldBossChange>("open: true mission_id: 5");
    EXPECT_EQ(boss.MissionId, 5);
    EXPECT_TRUE(boss.ranks.empty());
    EXPECT_FALSE(boss.mineRank);

    Hear({"WORLD_BOSS_RANK_FLUSH"});
    // An answer without ranks still tells the listeners that it has come. The player's own rank
    // stays unset, so it can be told from a rank with zeros.
    server_.Send<pb::ResWorldBossRank>();
    EXPECT_EQ(heard_.size(), 1u);
    EXPECT_FALSE(boss.mineRank);
}

} // namespace
} // namespace game

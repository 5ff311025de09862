/*
 * Checks the client's models of the event maps, trials and bosses without opening pages. The tests
 * send server messages written as text and then read the managers, the events heard or the toasts.
 * The fixture lays down three maps with a single open mission, and Reach adds to them. Fights are
 * asked for through the dispatchers and answered by the test, which shows what the client
 * remembers for the way back.
 */
#include "ActivityModelTest.h"
#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivityModle_SandTable.h"
#include "activities/model/ActivitySandTableManager.h"
#include "activities/model/ActivityTrial2Manager.h"
#include "activities/model/ActivityTrialManager.h"
#include "activities/model/MapDispatchers.h"
#include "common/model/ModelManager.h"
#include "proto/system.pb.h"
#include "tables/activities/OpenActivities.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

/// In the sample game the maps are the activities 3, 101 and 102, with the areas 1 to 3 and the missions from 1001,
/// 2001 and 3001. The trials are the activities 5 and 16, the bosses are 9.
class EventMapTest : public ActivityModelTest {
protected:
    // Map 3 has one open mission and an area with 7 stars, of which 3 are claimed. The other two
    // maps hold no missions. The tests count on these numbers.
    EventMapTest() {
        server_.Send<pb::S2CNotifyActivitySandtableInfo>(R"(
            sandtable { activity_id: 3 cur_mission_id: 1001 mission { mission_id: 1001 status: MISSION_STATUS_OPEN }
                        area_star { area_id: 1 star: 7 finish_star: 3 } }
            sandtable { activity_id: 101 } sandtable { activity_id: 102 })");
    }

    /// Opens a mission of a map, finished or not.
    void Reach(int missionId, bool finished) {
        // Doubled braces stand for single ones in the format, so Reach(1003, true) sends "mission
        // { mission_id: 1003 status: MISSION_STATUS_FINISH }".
        server_.Send<pb::S2CNotifyActivitySandOpen>(fmt::format(
            "mission {{ mission_id: {} status: MISSION_STATUS_{} }}", missionId, finished ? "FINISH" : "OPEN"));
    }

    static ActivitySandTableManager& Maps() { return ActivitySandTableManager::Instance(); }
};

TEST_F(EventMapTest, AChangeKeepsTheDatesAndThePlaceOfAnActivity) {
    ListenTo({"Fresh_Activity_Data"});
    const auto& activities = ActivityManager::Instance();
    Announce(5);
    // The full list replaces what was known before, so activity 5 is gone after it. Activity 3 is
    // named twice and must be kept once.
    server_.Send<pb::S2CNotifyActivityInit>(
        "activitys { id: 102 end_time: 50 } activitys { id: 3 } activitys { id: 3 }");
    // A change is merged into the known activity: the closing time of 7 is taken over, but the end
    // time stays at 50 and not 99, and 102 keeps its place before 3.
    server_.Send<pb::S2CNotifyActivityChange>("activity { id: 102 open: true left_close_time: 7 end_time: 99 }");

    EXPECT_EQ(TakeHeard().size(), 2u);
    EXPECT_EQ(Each(activities.GetActivityByType(pb::ACTIVITY_TYPE_SANDTABLE), &Activity::ID), (Ints{102, 3}));
    const Activity* first = activities.GetSimpleActivity(pb::ACTIVITY_TYPE_SANDTABLE);
    EXPECT_EQ(first->EndTime, 50);
    EXPECT_EQ(first->LeftCloseTime, 7);
    EXPECT_TRUE(isActivityOpen(102));
    // Here 102 comes first but isn't open, so the search has to go on to 3.
    server_.Send<pb::S2CNotifyActivityInit>("activitys { id: 102 } activitys { id: 3 open: true }");
    EXPECT_EQ(activities.FirstOpen(pb::ACTIVITY_TYPE_SANDTABLE)->ID, 3) << "one that has ended hides none behind it";
    EXPECT_FALSE(activities.FirstOpen(pb::ACTIVITY_SHOP));
    EXPECT_FALSE(isActivityOpen(102) || isActivityOpen(5));
}

TEST_F(EventMapTest, AMapIsOpenWhileItsParentIsAndShownWhileThatIsAnnounced) {
    using namespace ActivityModle_SandTable;
    const auto first = ActivityModuleType::SandTableActivity, second = ActivityModuleType::SandTableBossActivity;
    for (const int id : {5, 3, 9}) Announce(id);
    EXPECT_FALSE(IsOpenSandTable(first));
    // The announcements alone don't open a map, as the check before shows: the module has to be
    // initialised with them. The second map stays closed, because 101 was not among them.
    ActivityModule::Instance().InitModule();
    EXPECT_TRUE(IsOpenSandTable(first));
    EXPECT_FALSE(IsOpenSandTable(second));

    // Starts with a value other than the 500 expected below, so the test sees that the call has
    // written it.
    std::int64_t time = 1;
    Announce(3, false);
    EXPECT_FALSE(IsShowSandTable(first, time));
    // The message has a remaining time but doesn't say that the activity is open, so the map is
    // shown without being open.
    server_.Send<pb::S2CNotifyActivityChange>("activity { id: 3 left_time: 500 }");
    EXPECT_TRUE(IsShowSandTable(first, time) && !IsOpenSandTable(first));
    EXPECT_EQ(time, 500);
}

TEST_F(EventMapTest, TheGateAnswersOnlyForTheMapThatIsAskedFor) {
    using ActivityModle_SandTable::CheckActivityOpen;
    Announce(3);
    Announce(101);
    server_.Send<pb::S2CNotifyModelInit>("model_id: 100 model_id: 128");
    EXPECT_EQ(CheckActivityOpen(pb::ACTIVITY_SANDTABLE), Maps().GetActivitySandTable(3));
    // Activity 101 has been announced and its map is refused all the same, so an announcement is
    // not enough. The third map is refused until 102 is announced further down.
    EXPECT_FALSE(CheckActivityOpen(pb::ACTIVITY_SANDTABLE_2, false));
    EXPECT_FALSE(CheckActivityOpen(pb::ACTIVITY_SANDTABLE_3));
    // The refusals were silent, both with the second argument false and with its default.
    EXPECT_TRUE(shown_.toasts.empty());

    Announce(102);
    // Now the first and the third map change places, which shows that the answer for one doesn't
    // lean on the state of another.
    Announce(3, false);
    EXPECT_EQ(CheckActivityOpen(pb::ACTIVITY_SANDTABLE_3), Maps().GetActivitySandTable(102));
    EXPECT_FALSE(CheckActivityOpen(pb::ACTIVITY_SANDTABLE));
}

TEST_F(EventMapTest, NewMissionsTakeThePlaceOfTheOneFoughtAndBadEntriesCostOnlyThemselves) {
    // Mission 77 is unknown and 1003 comes twice. The unknown one is logged and skipped, the
    // double one is entered once, and the two good ones replace 1001 as the current missions.
    server_.Send<pb::S2CNotifyActivitySandOpen>(
        "mission { mission_id: 77 } mission { mission_id: 1002 } mission { mission_id: 1003 } mission { mission_id: "
        "1003 }");
    const auto& table = *Maps().GetActivitySandTable(3);
    EXPECT_EQ(table.CurMissionId, (Ints{1002, 1003}));
    EXPECT_EQ(table.UnLockMission, 1003);
    EXPECT_TRUE(table.HaveNewMission);
    EXPECT_EQ(Maps().GetMaxMission(1), 1003);
    EXPECT_EQ(Maps().GetNewsetArea(3, pb::MISSION_DIFF_DIFFICULT), 1);
    // A map without missions has no newest area, which is reported as 0.
    EXPECT_EQ(Maps().GetNewsetArea(101, pb::MISSION_DIFF_NORMAL), 0);
    EXPECT_NE(TakeLog().find("77"), std::string::npos);

    // A change applies to missions that the client already holds. It doesn't add 2001.
    server_.Send<pb::S2CNotifyActivitySandMissionChange>("mission { mission_id: 2001 }");
    EXPECT_FALSE(Maps().GetActivitySandMission(2001));
    server_.Send<pb::S2CNotifyActivitySandMissionStarChange>(
        "mission { mission_id: 1001 star: 2 status: MISSION_STATUS_FINISH }");
    EXPECT_EQ(Maps().GetMaxPassActivitySandMission(1001)->Star, 2);
    // The list has three entries although two stars have been won, so its size doesn't tell the
    // stars.
    EXPECT_EQ(Imission(*Maps().GetActivitySandMission(1001)).StarReward.size(), 3u);
}

TEST_F(EventMapTest, AStarRewardIsShownBetweenItsEvents) {
    ListenTo({"Activity_SandtableAreaStarChange", "NOTICE_ACTIVITY_SAND_AREA_STAR_RECEIVE_REWARD"});
    // Of 7 stars 3 are claimed, so the reward for 6 is waiting. Once that is claimed, 7 stars
    // reach no further one, but 9 do.
    EXPECT_TRUE(Maps().AreaStarFinish(1));
    server_.Send<pb::ResReceiveActivitySandStarReward>("area_id: 1 star: 6");
    // The stars are updated before the reward is shown, and the second event follows it, so a
    // listener to either can rely on that order.
    EXPECT_EQ(TakeHeard(), (Strings{"Activity_SandtableAreaStarChange", "reward 3x30",
                                    "NOTICE_ACTIVITY_SAND_AREA_STAR_RECEIVE_REWARD"}));
    EXPECT_FALSE(Maps().AreaStarFinish(1));
    server_.Send<pb::S2CNotifyActivitySandAreaStarChange>("area_id: 1 star: 9");
    EXPECT_TRUE(Maps().AreaStarFinish(1));

    server_.Send<pb::ResReceiveActivitySandStarReward>("area_id: 1 star: 5");
    // The list was last emptied before the change to 9 stars, so the two entries cover that
    // message and this answer together.
    EXPECT_EQ(TakeHeard().size(), 2u);
}

TEST_F(EventMapTest, AFightComesBackToTheMapOfItsMission) {
    Announce(3);
    Announce(101);
    ActivityModule::Instance().InitModule();
    // Puts the mission into map 101, so that the fight can be traced to that map and not to the
    // first one.
    Reach(2001, false);
    ActivitySandTableDispatcher::Instance().SendEnterFight(4, 2001, -1, -1);
    EXPECT_EQ(server_.Take<pb::ReqEnterActivitySand>().group_id(), 4);

    // A refused fight gives a toast. The mission is remembered as the last one fought all the
    // same, and the loading flag stays set until an answer succeeds.
    server_.Send<pb::ResEnterActivitySand>("result: 7");
    EXPECT_EQ(shown_.toasts, Strings{LocalizationManager::GetLocalString("SAND_TABLE_AREA_NOT_EXSIT")});
    EXPECT_EQ(Maps().GetActivitySandTable(101)->LastFightMissionId, 2001);
    EXPECT_TRUE(ModelManager::Instance().NeedSandTableLoading);

    // An empty message has the result 0, which means success. Now the source of the fight becomes
    // the module of map 101, and the loading flag is cleared.
    server_.Send<pb::ResEnterActivitySand>();
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::ACTIVITY_SANDTABLE_2);
    EXPECT_FALSE(ModelManager::Instance().NeedSandTableLoading);
}

TEST_F(EventMapTest, TheFirstTrialIsNewOnlyBehindAFinishedMission) {
    auto& trials = ActivityTrialManager::Instance();
    server_.Send<pb::S2CNotifyActivityTrialInfo>("trials { activity_id: 5 }");
    server_.Send<pb::S2CNotifyActivityTrialMissionOpen>("mission { mission_id: 1101 status: MISSION_STATUS_OPEN }");
    // The trial mission is open, but the map's mission 1003 isn't held yet, so the trial has
    // nothing to show.
    EXPECT_FALSE(trials.GetLastActivityTrialMission(5));
    Reach(1003, false);
    EXPECT_EQ(trials.GetLastActivityTrialMission(5)->MissionId, 1101);
    // Mission 1003 is merely open. That is enough to name 1101 as the last one, but not to call it
    // new.
    EXPECT_FALSE(trials.IsNewMission);
    EXPECT_EQ(trials.FindStart(5)->sandMissionId, 1003);

    Reach(1003, true);
    server_.Send<pb::S2CNotifyActivityTrialMissionChange>("mission { mission_id: 1101 status: MISSION_STATUS_FINISH }");
    // With 1003 finished, the next grade arriving raises the flag, and 1102 becomes the last
    // mission.
    server_.Send<pb::S2CNotifyActivityTrialMissionOpen>("mission { mission_id: 1102 status: MISSION_STATUS_FINISH }");
    EXPECT_TRUE(trials.IsNewMission);
    EXPECT_EQ(trials.GetLastActivityTrialMission(5)->MissionId, 1102);

    ActivityTrialDispatcher::Instance().SendEnterFight(1, 1103, -1, -1);
    server_.Send<pb::ResEnterActivityTrial>("result: 12");
    EXPECT_EQ(shown_.toasts, Strings{LocalizationManager::GetFormatLocalString(
                                 "UI_GROUP_CARD_PROP_ERROR", LocalizationManager::GetLocalString("ELEMENT_FIRE"))});
    // The fight was refused, so the mark for a new mission stays. A fight that is accepted clears
    // it, as the test of the second trial shows.
    EXPECT_TRUE(trials.IsNewMission);
}

TEST_F(EventMapTest, TheSecondTrialCountsFinishedMissions) {
    auto& trials = ActivityTrial2Manager::Instance();
    server_.Send<pb::S2CNotifyActivityTrial2Info>("trials { activity_id: 16 mission { mission_id: 3102 } }");
    // No mission of the third map is held yet, so there is no starting point to find.
    EXPECT_FALSE(trials.FindStart(16));
    Reach(3001, true);
    Reach(3002, false);
    EXPECT_FALSE(trials.TrailOpen()) << "3101 needs one mission but is not held, and 3102 needs two";
    EXPECT_EQ(trials.FindStart(16)->sandMissionId, 3001);
    // The second finished mission meets the need of 3102, which is held, and the trial opens.
    Reach(3002, true);
    EXPECT_TRUE(trials.TrailOpen());

    // Both flags are raised so that the test can tell them apart: the accepted fight has to clear
    // its own and leave the other manager's alone.
    trials.IsNewMission = ActivityTrialManager::Instance().IsNewMission = true;
    ActivityTrial2Dispatcher::Instance().SendEnterFight(1, 3102, -1, -1);
    server_.Send<pb::ResEnterActivityTrial2>();
    EXPECT_TRUE(!trials.IsNewMission && ActivityTrialManager::Instance().IsNewMission);
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::ACTIVITY_SANDTABLE_3);
    // The activity's id is kept with the source of the fight, so the way back leads to this trial.
    EXPECT_EQ(ModelManager::Instance().param, Ints{16});
}

TEST_F(EventMapTest, ABossOpensBehindItsMissionAndTheBossBeforeIt) {
    const auto& bosses = ActivityBossManger::Instance();
    const auto& second = *ActivityBossMissionCSVData::Instance().Lookup(2102);
    const auto& third = *ActivityBossMissionCSVData::Instance().Lookup(2103);
    // Without a record from the server the state falls back to a boss at full health from the
    // enemy table, with a challenge left.
    EXPECT_EQ(bosses.StateOf(third).CurBossHp, EnemyCSVData::Instance().Lookup(third.BossId)->MaxHP);
    EXPECT_TRUE(bosses.HasChallengeLeft(third));

    Announce(9);
    Reach(2002, true);
    server_.Send<pb::S2CNotifyActivityBossInfo>(
        "bosses { activity_id: 9 mission { mission_id: 2101 status: MISSION_STATUS_OPEN } }");
    server_.Send<pb::S2CNotifyActivityBossMissionOpen>("mission { mission_id: 2102 } mission { mission_id: 2103 }");
    // The map's mission 2002 is finished, so the second boss is reached, but 2101 before it hasn't
    // fallen and keeps it closed.
    EXPECT_TRUE(bosses.IsReached(second) && !bosses.CanOpen(second));
    EXPECT_TRUE(bosses.HasChallengeLeft(second) && !bosses.HasChallengeLeft(third));

    // The unknown mission 5 must not stop the entry after it from being applied. Once 2101 is
    // finished, the second boss can be opened.
    server_.Send<pb::S2CNotifyActivityBossMissionChange>(
        "mission { mission_id: 5 } mission { mission_id: 2101 status: MISSION_STATUS_FINISH hp: 40 kill_num: 2 }");
    EXPECT_TRUE(bosses.CanOpen(second));
    EXPECT_EQ(bosses.GetActivityBossMission(2101)->CurBossHp, 40);
    EXPECT_EQ(bosses.GetActivityBossMission(2101)->KillNum, 2);

    ActivityBossDispatcher::Instance().SendEnterFight(1, 2102, 0, 3);
    server_.Send<pb::ResEnterActivityBoss>();
    // The bosses use ACTIVITY_TRIAL_MODEL_2 as the source of their fights, whatever its name
    // suggests, and the parameter is their activity, 9.
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::ACTIVITY_TRIAL_MODEL_2);
    EXPECT_EQ(ModelManager::Instance().param, Ints{9});
}

} // namespace
} // namespace game

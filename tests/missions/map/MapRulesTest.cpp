/*
 * Checks the calculations behind the map without opening a page: what a sweep costs, how far the
 * star steps of an area are filled, which enemies a stage lists, and where the map opens. The
 * first test hands over plain numbers, while the others pass ids that are looked up in tables. The
 * opening and the markers also depend on what the managers hold, so those tests set that state
 * first and then ask the free functions.
 */
#include "ModelTest.h"
#include "missions/map/MapFocus.h"
#include "missions/map/Sweeping.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/SandTableManager.h"
#include "missions/widgets/Com_AreaStars.h"
#include "missions/widgets/Com_MissionPanel.h"
#include "tables/TableTest.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

TEST(SweepRules, APlanHasAsManyRunsAsCanBePaid) {
    // The means are the cost of a run, the stamina, the stones and what one stone gives; the plan
    // is runs, stamina, stones and whether it can be paid. Three runs at 10 with 5 stamina lack
    // 25, so 3 stones of 10 are taken and no stamina. A plan that can't be paid still names one
    // run.
    struct Case {
        const char* what;
        SweepMeans means;
        int wanted;
        bool useStones;
        SweepPlan plan;
    };
    for (const auto& [what, means, wanted, useStones, plan] : {
             Case{"enough stamina", {10, 25, 5, 10}, 2, true, {2, 20, 0, true}},
             Case{"one run too many", {10, 25, 5, 10}, 3, false, {2, 20, 0, true}},
             Case{"not even one run", {10, 9, 5, 10}, 1, false, {1, 0, 0, false}},
             Case{"stones are rounded up", {10, 5, 3, 10}, 3, true, {3, 0, 3, true}},
             Case{"too few stones", {10, 5, 2, 10}, 3, true, {2, 0, 2, true}},
             Case{"too few stones for one run", {30, 5, 1, 10}, 1, true, {1, 0, 0, false}},
             Case{"stones without an effect", {10, 15, 9, 0}, 3, true, {1, 10, 0, true}},
             Case{"a target that is reached", {10, 25, 0, 10}, -4, false, {1, 10, 0, true}},
             Case{"a mission that costs nothing", {0, 25, 0, 10}, 1, false, {1, 0, 0, false}},
         })
        EXPECT_EQ(means.Plan(wanted, useStones), plan) << what;
}

class MapRules : public ModelTest {
protected:
    SandTableManager& map_ = SandTableManager::Instance();
};

TEST_F(MapRules, TheStepsOfAnAreaFollowItsStars) {
    // The steps lie at 6, 12 and 18 stars. Progress is measured from the step before: 15 stars
    // give (15 - 12) / (18 - 12) = 0.5 for the last one.
    const auto steps = StarStepsOf(*SandTableAreaCSVData::Instance().Lookup(1001), 15, {6});
    ASSERT_EQ(steps.size(), 3u);
    EXPECT_TRUE(steps[0].claimed && !steps[0].CanClaim());
    EXPECT_TRUE(steps[1].CanClaim());
    EXPECT_FALSE(steps[2].reached);
    EXPECT_EQ(steps[1].progress, 1);
    EXPECT_EQ(steps[2].progress, 0.5f);
    // With 3 stars even the step before is out of reach, and the progress stops at 0 instead of
    // turning negative.
    EXPECT_EQ(StarStepsOf(*SandTableAreaCSVData::Instance().Lookup(1001), 3, {})[1].progress, 0);
}

TEST_F(MapRules, EachEnemyIsListedOnceAndTheStrongerKindsFirst) {
    std::vector<int> ids;
    for (const auto* enemy : EnemiesOfStage(3005)) ids.push_back(enemy->TmplID);
    EXPECT_EQ(ids, (std::vector{2005, 2006, 2002}));
}

TEST_F(MapRules, TheMapOpensWhereThePlayerIsBusy) {
    // The area is the mission's id without its last four digits, so 10010006 lies in 1001. A
    // walkTo of 0 leaves the figure where it is.
    struct Case {
        const char* what;
        int fought, unlocked, tapped, designated;
        bool repeating;
        int area, walkTo;
    };
    for (const auto& [what, fought, unlocked, tapped, designated, repeating, area, walkTo] : {
             Case{"nothing is known", 0, 0, 0, 0, false, 1001, 0},
             Case{"nothing is new", 20010001, 0, 0, 0, false, 2001, 0},
             Case{"a new mission nearby", 10010001, 10010002, 0, 0, false, 1001, 10010002},
             Case{"a new area", 10010006, 20010001, 0, 0, false, 2001, 0},
             Case{"fights are repeated", 10010006, 20010001, 0, 0, true, 1001, 0},
             Case{"another area was chosen", 20010001, 20010002, 0, 1001, false, 1001, 0},
             Case{"a mission was tapped", 10010002, 10010003, 10010001, 0, false, 1001, 0},
             Case{"one of an earlier area was tapped", 10010006, 20010001, 10010001, 0, false, 2001, 0},
         }) {
        // All three are written in each round, or a case would inherit ids from the one before.
        map_.LastFightMissionId = fought;
        map_.UnLockMission = unlocked;
        map_.CurSelectMissionId = tapped;
        const auto opening = OrdinaryOpening(designated, repeating);
        EXPECT_EQ(opening.areaId, area) << what;
        EXPECT_EQ(opening.walkTo, walkTo) << what;
    }
}

TEST_F(MapRules, TheBestMarkerIsInTheShownAreaOrElseInTheNearest) {
    EXPECT_FALSE(FindBestCommMission(1001));
    // The positions lie in the second chapter, in the first, and in the dormitory.
    EventMissionManager::Instance().S2CNotifyEventDungeonInit_init(FakeServer::Parse<pb::S2CNotifyEventDungeonInit>(
        "missions { uid: 1 mission_id: 1 position_id: 2 status: MISSION_STATUS_OPEN }"
        "missions { uid: 2 mission_id: 1 position_id: 1 status: MISSION_STATUS_OPEN }"
        "missions { uid: 3 mission_id: 1 position_id: 3 status: MISSION_STATUS_OPEN }"));
    EXPECT_EQ(FindBestCommMission(2001)->areaId, 2001);
    // Neither 1002 nor 1 holds a marker. By number, 1001 is nearer to both than 2001 is.
    EXPECT_EQ(FindBestCommMission(1002)->areaId, 1001);
    EXPECT_EQ(FindBestCommMission(1)->areaId, 1001);
}

TEST_F(MapRules, TheMapOpensElsewhereWhenAnUpdateHasTakenTheAreaOut) {
    // Only area 1001 is left in the table, so the ids below point to an area that can't be looked
    // up.
    Load<SandTableAreaCSVData>({{{"AreaId", "1001"}, {"Difficulty", "1"}, {"First", "true"}}});
    map_.LastFightMissionId = map_.UnLockMission = 20010001;
    EXPECT_EQ(OrdinaryOpening(0, false).areaId, 1001);
    EXPECT_FALSE(SpotOnMap(EventMissionPositionCSVData::Instance().Lookup(2)));
}

} // namespace
} // namespace game

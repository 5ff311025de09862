/*
 * Walks a player over the three event maps and the trials and bosses on them, through whole fights
 * and back to the page that the fight began from. EnterMap runs its commands and opens a map,
 * Tran_Ensure leads from a mission, trial or boss to the team page, Fight goes from there to the
 * end of the balance page, and LeaveFor returns. These helpers rely on the page that the step
 * before has left in front, so their order matters. Results are read from the pages, the client's
 * managers and the requests received. A separate test covers the geometry of the roads between
 * missions.
 */
#include "PlayFight.h"
#include "TeamPage.h"
#include "activities/Open.h"
#include "activities/maps/MapRules.h"
#include "activities/maps/Page_ActivitySandTable.h"
#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivityTrial2Manager.h"
#include "activities/model/ActivityTrialManager.h"
#include "common/Open.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "player/model/PlayerDataManager.h"
#include "proto/activities.pb.h"
#include "proto/activity_sand_table.pb.h"
#include "proto/activity_trial.pb.h"
#include "proto/login.pb.h"
#include "server/Handler.h"

namespace game {
namespace {

TEST(MapRoad, PointsFromItsStartToItsEnd) {
    // Angles are in degrees, counted from the positive x axis towards positive y, and stay
    // positive: the end {10, -10} gives 315 and not -45.
    const std::pair<Vec2, float> cases[] = {{{0, 10}, 90}, {{10, 0}, 0}, {{-10, 0}, 180}, {{10, -10}, 315}};
    for (const auto& [end, angle] : cases) EXPECT_NEAR(MapRoad::Between({}, end)->angle, angle, 0.01);
    // The ends differ by 3 and 4, so the length is 5.
    EXPECT_FLOAT_EQ(MapRoad::Between({1, 1}, {4, 5})->length, 5);
    // Two equal points have no direction, so there is no road between them, and a caller has to
    // test the result before using it.
    EXPECT_FALSE(MapRoad::Between({3, 3}, {3, 3}));
}

class EventMapWalk : public WalkWithTeam {
protected:
    // The three maps are the activities 3, 101 and 102 in this order, which are the ids that the
    // jumps and the end commands below use.
    static constexpr auto kFair = "Page_ActivitySandTable_1", kHunt = "Page_ActivitySandTable_2",
                          kStar = "Page_ActivitySandTable_3";

    /// The city's building leads to the first map that is still running.
    void EnterMap(const char* page, std::initializer_list<const char*> commands = {}) {
        EnterCity();
        // The commands run before the building is tapped, because they decide which map it opens:
        // after "end 3" it leads to kHunt, and after "end 101" as well to kStar.
        for (const auto* command : commands) Gm(command);
        // Leaves time for a level-up page to come up. It would lie over the building and catch the
        // tap.
        Wait(4.5);
        DismissLevelUp();
        Tap("activityimg");
        ExpectPage(page);
    }
    /// Zooms out first, since the trial is at the end of its map.
    void TapTrial() {
        Tap("Tran_Narrow");
        Tap("Com_ActivitySandMissionTrial");
    }
    /// The mission that opens the trial also opens the next area, so the way there leads back.
    void OpenTrial() {
        Tap("Tran_AreaLeft");
        TapTrial();
        ExpectPage("Page_ActivityTrial_1");
    }
    /// Opens another grade from the team page, as the sources of a material do, and turns back.
    void LookAtTheSecondGrade() {
        ExpectPage("Page_Group");
        // The jump puts the trial page, with its map below, on top of the team page. The two taps
        // on Tran_back take them off again in that order, and the team page is in front as before.
        JumpTo(pb::ACTIVITY_TRIAL_MODEL, {5});
        Settle();
        TapRow("Tran_TabList", SayingKey("GRADE_MIDDLE"));
        Tap("Page_ActivityTrial_1/Tran_back");
        Tap(std::string(kFair) + "/Tran_back");
    }
    // A loop, since another level-up page may follow the one just closed.
    void DismissLevelUp() {
        while (IsOpen("Page_PlayerLevelUp")) Tap("Page_PlayerLevelUp");
    }
    // Expects the team page in front and ends with the balance page continued. The fight need not
    // be won: a test can pass a play that loses, as the one with the boss does.
    void Fight(const Action& play = WinFight) {
        ExpectPage("Page_Group");
        // Goes straight to the player and not through Tap of the fixture, since play has to take
        // over as soon as the fight begins.
        player_.Tap("Page_Group/GO_Fight");
        play();
        ExpectPage("Page_Balance", 20);
        // Level-up pages may appear over the balance page with a delay, and have to be gone before
        // GO_Continue can be tapped.
        Wait(4);
        DismissLevelUp();
        Tap("Page_Balance/GO_Continue");
    }
    void LeaveFor(const char* page) {
        Tap("GO_Next");
        ExpectPage(page, 20);
    }
    static int Currency(int id) { return PlayerDataManager::Instance().GetActivityCurrency(id); }
    // The cast is unchecked and the context is dereferenced, so the page must be one of the three
    // maps and must be open.
    static Vec2 FigureOn(const char* page) {
        return static_cast<Page_ActivitySandTable&>(*UIManagerEx::Instance().GetContextByName(page)->page)
            .GetInitRolePos();
    }
    // Looks the mission up in the table, so it works for missions that the player hasn't reached.
    // An id that isn't in the table must not be passed.
    static Vec2 PlaceOf(int missionId) {
        return ActivitySandTableMissionCSVData::Instance().Lookup(missionId)->PositionFloats();
    }
};

TEST_F(EventMapWalk, AWonMissionOpensTheNext) {
    EnterMap(kFair);
    // Mission 1002 waits for 1001, so the tap gives a toast. The same tap at the end of the test
    // opens the mission's page.
    Tap("1002/GO_Click");
    ExpectToast("UI_MISSION_NOT_OPEN");
    EXPECT_FALSE(MoveToOpenTrial());
    EXPECT_TRUE(player_.WaitFor(std::string(kFair) + "/SkeG_animation")->Get<SkeletonGraphic>()->Data());

    // The amount is read before the fight, so the test checks the gain of 20 and not a total that
    // depends on the sample player.
    const int lanterns = Currency(1);
    Tap("1001/GO_Click");
    Tap("Tran_Ensure");
    Fight();
    LeaveFor(kFair);
    EXPECT_EQ(Currency(1), lanterns + 20);
    // The figure moves on to the mission that the victory has opened.
    EXPECT_EQ(FigureOn(kFair), PlaceOf(1002));
    EXPECT_NE(TextOf("Txt_StarCount"), "0");
    Tap("1002/GO_Click");
    ExpectPage("Page_ActivitySandtableEnter");
}

TEST_F(EventMapWalk, AStarRewardIsClaimedOnce) {
    EnterMap(kFair, {"event 1001"});
    Tap("AreaRewardBox1");
    Dismiss("Page_TaskReward");
    EXPECT_FALSE(Sees("AreaStars/Img_redpoint"));
    // With the reward taken, the box merely shows what was in it. The request count of 1 proves
    // that the second tap asked for nothing.
    Tap("AreaRewardBox1");
    ExpectPage("Page_ItemTips");
    EXPECT_EQ(Received<pb::ReqReceiveActivitySandStarReward>().size(), 1u);
}

TEST_F(EventMapWalk, AWonTrialComesBackWithTheNextGrade) {
    EnterMap(kFair, {"event 1003"});
    OpenTrial();
    // The middle grade is closed until the easy one is won, which the fight below does.
    TapRow("Tran_TabList", SayingKey("GRADE_MIDDLE"));
    ExpectToast("UI_MISSION_NOT_OPEN");
    Tap("Tran_Ensure");
    Fight();
    LeaveFor("Page_ActivityTrial_1");
    EXPECT_TRUE(ActivityTrialManager::Instance().GetActivityTrialMission(1101)->Finished());
    // The parameter is the id of a trial mission, 1101 for the easy grade and 1102 for the middle
    // one. The power shown on the page tells which of them is selected.
    const auto power = [](int grade) {
        return ToText(ActivityTrialMissionCSVData::Instance().Lookup(grade)->RecommendPower);
    };
    // The victory has opened the middle grade, and the page comes back with it selected.
    EXPECT_EQ(TextOf("Txt_Power"), power(1102));
    TapRow("Tran_TabList", SayingKey("GRADE_EASY"));
    Tap("Tran_Ensure");
    Tap("Page_Group/Tran_back");
    EXPECT_EQ(TextOf("Txt_Power"), power(1101)) << "the player comes back to the grade that he has chosen";
    Tap("Tran_Ensure");
    // The page of the trials is left on the middle grade while the team page still belongs to the
    // easy one. The fight must count for the easy one.
    LookAtTheSecondGrade();
    Fight();
    LeaveFor("Page_ActivityTrial_1");
    EXPECT_EQ(TextOf("Txt_Power"), power(1101)) << "and to the one that he has fought, whatever he has looked at since";

    const auto& marker = *ActivityTrialMissionCSVData::Instance().Lookup(1101);
    Tap("Page_ActivityTrial_1/Tran_back");
    EXPECT_TRUE(Sees("Com_ActivitySandMissionTrial")) << "the map shows the area of the trial, not the newest one";
    EXPECT_EQ(FigureOn(kFair), marker.PosPosition());
    // The trial lies in the first area, so there is nothing to its left.
    EXPECT_FALSE(Sees("Tran_AreaLeft"));
    Tap("Tran_AreaRight");
    Wait(3);
    EXPECT_FALSE(Sees("Com_ActivitySandMissionTrial"));
    // Mission 1004 lies in the next area, which the finished 1003 has opened.
    EXPECT_EQ(FigureOn(kFair), PlaceOf(1004));
}

TEST_F(EventMapWalk, ARunStaysWithItsTrial) {
    EnterMap(kFair, {"event 1003"});
    OpenTrial();
    Tap("Tran_Ensure");
    Fight();
    Tap("GO_ContinuousFighting");
    Tap("Tran_Count");
    player_.Tap("Btn_Start");
    WinFight();
    // One request comes from the fight and one from the run. After the victory the page would
    // offer 1102, but the run has to repeat 1101.
    EXPECT_EQ(Missions(Received<pb::ReqEnterActivityTrial>()), (Ints{1101, 1101}));
    Tap("Page_ContinuousFightEnd/Btn_End");

    // The first grade once more, while the page of the trials shows the second.
    TapRow("Tran_TabList", SayingKey("GRADE_EASY"));
    Tap("Tran_Ensure");
    LookAtTheSecondGrade();
    // The two fights of this run bring the requests to four, and they must name 1101 although 1102
    // was looked at in between.
    RepeatTwice();
    EXPECT_EQ(Missions(Received<pb::ReqEnterActivityTrial>()), (Ints{1101, 1101, 1101, 1101}));
}

TEST_F(EventMapWalk, ARunStaysWithWhatItWasBegunForWhateverThePlayerHasLookedAtSince) {
    EnterMap(kFair, {"event 1003"});
    // The map opens with its newest area, and mission 1001 is in the one before.
    Tap("Tran_AreaLeft");
    Tap("1001/GO_Click");
    Tap("Tran_Ensure");
    ExpectPage("Page_Group");
    JumpTo(pb::ACTIVITY_SANDTABLE, {3, 1002}); // as the sources of a material do
    Settle();
    Tap("Page_ActivitySandtableEnter/Img_Close");
    JumpTo(pb::ACTIVITY_TRIAL_MODEL, {5});
    Settle();
    Tap("Page_ActivityTrial_1/Tran_back");
    // The last of three steps back, taken in the reverse order of the jumps. The team page below
    // still belongs to 1001, whatever mission or trial the jumps have selected.
    Tap(std::string(kFair) + "/Tran_back");
    RepeatTwice();
    EXPECT_EQ(Missions(Received<pb::ReqEnterActivitySand>()), (Ints{1001, 1001}));
}

TEST_F(EventMapWalk, ARunOfAMissionEndsWithItsActivity) {
    EnterMap(kFair, {"event 1001"});
    Tap("1001/GO_Click");
    Tap("Tran_Ensure");
    StartRun(3);
    WinFight();
    // Waits until the second of the three fights has been asked for, so that the activity ends in
    // the middle of a fight. That fight is played out, but the third must not be requested, which
    // keeps the count at 2.
    FightUntil([this] { return Received<pb::ReqEnterActivitySand>().size() == 2; });
    Gm("end 3");
    ExpectPage("Page_ContinuousFightEnd", 120);
    EXPECT_EQ(Received<pb::ReqEnterActivitySand>().size(), 2u);
}

TEST_F(EventMapWalk, ABossKeepsItsWoundsUntilItFalls) {
    EnterMap(kHunt, {"end 3", "event 2001"});
    Tap("Boss2102");
    ExpectToast("UI_MISSION_NOT_OPEN");
    Tap("Boss2101");
    Tap("Tran_BossLarge");
    Tap("Page_ActivityBossTips");

    // Both are read before the fight: the ticket count to see the cost, and the full health from
    // the enemy table to work out what is left.
    const int tickets = Currency(2), health = EnemyCSVData::Instance().getInfoByID(2101)->MaxHP;
    Tap("Tran_Ensure");
    ExpectPage("Page_Group");
    JumpTo(pb::ACTIVITY_SANDTABLE_2, {101, 2001}); // the player looks at a mission of the map, and turns back
    Settle();
    Tap("Page_ActivitySandtableEnter/Img_Close");
    Tap(std::string(kHunt) + "/Tran_back");
    Fight([] {
        PlayFight([] {
            // The condition takes the 600 once, even if this callback runs again in the same
            // fight, so the boss is left with exactly health - 600.
            if (auto& boss = *Battle().EnemyData.front(); boss.curShowHp == boss.MaxHp) SettleHealth(boss, -600);
            // Takes away the player's health and shield together, which loses the fight: with 900
            // and 100 the change is -1000.
            SettleHealth(*Battle().CardData.front(), -(Board().CurShowHP + Board().CurShowShield));
        });
    });
    LeaveFor("Page_ActivityBossSandtableEnter");
    // The ticket is spent although the fight was lost.
    EXPECT_EQ(Currency(2), tickets - 1);
    EXPECT_EQ(TextOf("Txt_CurBossHp"), fmt::format("{}/{}", health - 600, health));

    Tap("Tran_Ensure");
    Fight([health] {
        // The health is read when the fight first waits for the player, before a card has changed
        // it. It proves that the boss begins with the wounds of the fight before.
        FightUntil(FightWaitsForPlayer);
        EXPECT_EQ(Battle().EnemyData.front()->curShowHp, health - 600);
        PlayFightOut();
    });
    // A fallen boss has no page to come back to, so the way leads to the map, whereas after the
    // lost fight it led to the page of the boss.
    LeaveFor(kHunt);
    EXPECT_FALSE(IsOpen("Page_ActivityBossSandtableEnter"));
    EXPECT_EQ(ActivityBossManger::Instance().GetActivityBossMission(2101)->KillNum, 1);
    EXPECT_TRUE(ActivityBossManger::Instance().GetActivityBossMission(2102));
}

TEST_F(EventMapWalk, TheThirdMapChecksTheElementAndHasItsOwnTrial) {
    EnterMap(kStar, {"end 3", "end 101", "event 3001"});
    Tap("3004/GO_Click");
    Tap("Tran_Ensure");
    Tap("Page_Group/GO_Fight");
    // The team doesn't suit this mission. The client says so and sends no request, so the player
    // is still on the team page.
    EXPECT_FALSE(TakeToasts().empty());
    EXPECT_TRUE(Received<pb::ReqEnterActivitySand>().empty());
    Tap("Page_Group/Tran_back");

    TapTrial();
    Tap("Tran_Ensure");
    Fight();
    LeaveFor("Page_ActivityTrial_2");
    // The trial of the third map has a manager and a page of its own, separate from those of the
    // first map.
    EXPECT_TRUE(ActivityTrial2Manager::Instance().GetActivityTrialMission(3101)->Finished());
    TapRow("Tran_TabList", SayingKey("GRADE_MIDDLE")); // it needs two missions of the map
    ExpectToast("UI_MISSION_NOT_OPEN");
}

TEST_F(EventMapWalk, ABossIsRefusedWithoutTickets) {
    EnterMap(kHunt, {"end 3", "event 2001"});
    // The message goes to the client alone, so it is the client's count of tickets that stops the
    // player before the team page.
    pb::S2CNotifyActivityCurrencyChange none;
    none.set_currency_id(2);
    none.set_num(0);
    Push(none);
    Tap("Boss2101");
    Tap("Tran_Ensure");
    ExpectToast("UI_Activity_Boss_Not_Enough_Ticket");
    EXPECT_FALSE(IsOpen("Page_Group"));
}

TEST_F(EventMapWalk, TryingAgainKeepsTheTrialThatWasWon) {
    EnterMap(kFair, {"event 1003"});
    OpenTrial();
    Tap("Tran_Ensure");
    Fight();
    Tap("GO_TryAgain");
    ExpectPage("Page_Group", 20);
    Tap("Page_Group/Tran_back");
    // The victory has opened 1102, but trying again was about 1101, and the page has to show that
    // one.
    EXPECT_EQ(TextOf("Page_ActivityTrial_1/Txt_Power"),
              ToText(ActivityTrialMissionCSVData::Instance().Lookup(1101)->RecommendPower));
}

TEST_F(EventMapWalk, NobodyTriesAgainWhatHasEndedDuringTheFight) {
    EnterMap(kFair, {"event 1003"});
    OpenTrial();
    Tap("Tran_Ensure");
    Fight();
    // The trial ends while its result is on the screen, so GO_TryAgain has no team page to open
    // and leads to the city with a toast.
    Gm("end 5");
    Tap("GO_TryAgain");
    ExpectPage("Page_MainCity", 20);
    ExpectToast("UI_MISSION_NOT_OPEN");
    EXPECT_FALSE(IsOpen("Page_Group"));

    Tap("activityimg");
    Tap("1003/GO_Click");
    Tap("Tran_Ensure");
    Fight();
    // The same with a mission of the map, which is refused with a different toast. Map 3 was still
    // running until here, so the building could lead to it.
    Gm("end 3");
    Tap("GO_TryAgain");
    ExpectPage("Page_MainCity", 20);
    ExpectToast("UI_FUNC_NOT_OPEN");
    EXPECT_FALSE(IsOpen("Page_Group"));
}

TEST_F(EventMapWalk, AReconnectThatEndsTheActivityClosesItsPages) {
    EnterMap(kFair);
    Tap("1001/GO_Click");
    // These two messages are a login without activities. Both the mission's page and the map below
    // it have to go.
    Push(pb::S2CNotifyActivityInit());
    Push(pb::S2CNotifyInitOver());
    ExpectClosed("Page_ActivitySandtableEnter");
    ExpectClosed(kFair);
}

TEST_F(EventMapWalk, AReconnectShowsTheNewProgress) {
    EnterMap(kFair);
    // Edits the server's data without telling the client. The open map has to show the new count
    // once the reconnect has brought it.
    for (auto& table : *OnServer().Get<pb::S2CNotifyActivitySandtableInfo>().mutable_sandtable())
        for (auto& area : *table.mutable_area_star()) area.set_star(9);
    CutConnection();
    EXPECT_EQ(TextOf(std::string(kFair) + "/Txt_StarCount"), "9");
}

TEST_F(EventMapWalk, TasksAreClaimedAndLeadToTheOtherMaps) {
    EnterMap(kFair, {"event 1002", "event 3001"});
    Tap("Activity7");
    TapRow("Tran_ListViewNode", SayingKey("ACTIVITY_TASK_701"), "Btn_Claim");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(TextOf("Tran_OneActivityTask/Txt_Progress"), "1/3");

    Tap("Tab2");
    Tap("Tier3");
    EXPECT_TRUE(Sees("Tier3/Tran_Reward"));
    TapRow("Tran_TaskList", SayingKey("ACTIVITY_TASK_708"), "Btn_Claim");
    Dismiss("Page_TaskReward");
    // The tier pays after the task's reward has been claimed, so the order of these taps matters.
    // Tier3 was tapped before just to look at its reward.
    Tap("Tier2");
    Dismiss("Page_TaskReward");
    ScrollTo("Tran_TaskList", SayingKey("ACTIVITY_TASK_708"));
    // Leaving the tab and coming back would show the top of the list if its position were not
    // kept.
    Tap("Tab1");
    Tap("Tab2");
    EXPECT_TRUE(Sees(SayingKey("ACTIVITY_TASK_708"))) << "each list keeps its place";
    // The task belongs to another map, so its button leads from kFair to kHunt.
    TapRow("Tran_TaskList", SayingKey("ACTIVITY_TASK_707"), "Btn_Go");
    ExpectPage(kHunt);
}

TEST_F(EventMapWalk, AJumpShowsItsMission) {
    EnterCity();
    Gm("event 1003");
    JumpTo(pb::ACTIVITY_SANDTABLE, {3, 1001});
    ExpectPage("Page_ActivitySandtableEnter");
    // The figure stands at the mission that was asked for, although 1003 has been finished and
    // newer ones are open.
    EXPECT_EQ(FigureOn(kFair), PlaceOf(1001));
    Tap("Page_ActivitySandtableEnter/Tran_Ensure");
    Tap("Page_Group/Tran_back");
    EXPECT_EQ(FigureOn(kFair), PlaceOf(1001)) << "the map stays where the player has left it";
    JumpTo(pb::ACTIVITY_SANDTABLE_2, {101, 2003});
    ExpectToast("UI_MISSION_NOT_OPEN");

    JumpTo(pb::ACTIVITY_SANDTABLE_3, {102, 3001});
    ExpectPage("Page_ActivitySandtableEnter");
    EXPECT_EQ(FigureOn(kStar), PlaceOf(3001));
}

TEST_F(EventMapWalk, ThePagesCloseWhenTheirActivityEnds) {
    EnterMap(kFair, {"event 1003"});
    OpenTrial();
    Gm("end 5");
    ExpectClosed("Page_ActivityTrial_1");
    // The map stays open, since activity 3 still runs, but the marker of the ended trial has to
    // leave it.
    EXPECT_FALSE(Sees("Com_ActivitySandMissionTrial"));

    Tap("1003/GO_Click");
    Tap("Tran_Ensure");
    Gm("end 3");
    // Clears the toasts that the end of the activity may have brought, so that the one expected
    // next comes from the tap on GO_Fight.
    TakeToasts();
    Tap("Page_Group/GO_Fight");
    ExpectToast("UI_ACTIVITY_NOT_OPEN");
    Tap("Page_Group/Tran_back");
    Wait(1);
    // The map was covered by the team page when its activity ended. It must not come into view
    // again on the way back.
    EXPECT_FALSE(IsOpen(kFair));
    ExpectPage("Page_MainCity");
}

TEST_F(EventMapWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    for (const auto* command : {"event 1003", "event 2003", "event 3003"}) Gm(command);
    int visit = 0;
    // Goes round the maps: with three of them the visits 0, 1, 2, 3 open the maps 0, 1, 2, 0. The
    // counter is captured by reference, so it has to outlive Roam.
    Roam(90, [&] { OpenActivityMap(kEventMaps[visit++ % kEventMaps.size()].module); });
}

} // namespace
} // namespace game

/*
 * Walks through the dungeon pages as a player does, by taps on the real pages, and checks the
 * texts, the toasts and the requests that reached the server. The fixture enters the city, opens a
 * dungeon by the key of its title and carries a fight from the team page through the result back
 * to the dungeon. Prices and locks depend on what the account has won, so the tests choose between
 * the usual account, a changed one and a newcomer of a given level.
 */
#include "PlayFight.h"
#include "TeamPage.h"
#include "activities/model/ActivityManager.h"
#include "common/Open.h"
#include "missions/Open.h"
#include "missions/dungeons/LineRules.h"
#include "missions/dungeons/Page_LineDungoenMission.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/LineDungeonManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/daily_missions.pb.h"
#include "proto/exp_missions.pb.h"
#include "proto/float_island.pb.h"
#include "proto/items.pb.h"
#include "server/Handler.h"

namespace game {
namespace {

// Tasks 3 and 4 have the same status, and their fourth field, 4 against 3, puts task 4 first. Task
// 1 has the lowest values otherwise but goes last, since the status is compared before them.
TEST(LineTasks, ClaimableOnesComeFirstAndClaimedOnesLast) {
    std::vector<int> order;
    for (const auto& task : SortedLineTasks({{1, pb::LINE_TASK_FINISH, 0, 1, {}},
                                             {2, pb::LINE_TASK_ACCEPT, 0, 2, {}},
                                             {3, pb::LINE_TASK_COMPLETE, 0, 4, {}},
                                             {4, pb::LINE_TASK_COMPLETE, 0, 3, {}}}))
        order.push_back(task.TaskId);
    EXPECT_EQ(order, (std::vector{4, 3, 2, 1}));
}

class DungeonWalk : public WalkWithTeam {
protected:
    static constexpr auto kDaily = "DUNGEON_TYPE_2", kLines = "DUNGEON_TYPE_4", kTraining = "DUNGEON_TYPE_11";

    // Finishes the tutorial on the server before the city opens. A raised level brings up its own
    // page, which has to be gone before the next tap can reach the city, so it is awaited and
    // dismissed here.
    void EnterAsNewcomer(int level) {
        EnterCity("ann", [](server::Player& player) { server::FinishTutorial(player); });
        if (level == 1) return;
        Gm(fmt::format("level {}", level));
        Wait(3);
        DismissLevelUp();
    }
    // Taps for as long as the page is open, so it also copes with several in a row, and does
    // nothing when there is none.
    void DismissLevelUp() {
        while (IsOpen("Page_PlayerLevelUp")) Tap("Page_PlayerLevelUp");
    }
    // Starts from the main city; with another page on top the first tap would not find its target.
    void OpenDungeon(const char* titleKey) {
        Tap("Page_MainCity/Tran_Fighting");
        Tap(SayingKey(titleKey));
    }
    /// Starts the fight on the team page, plays it, and returns to the page of the dungeon.
    void FightAndReturnTo(const char* page, const Action& play = WinFight) {
        ExpectPage("Page_Group");
        player_.Tap("Page_Group/GO_Fight");
        play();
        ExpectPage("Page_Balance", 20);
        Wait(4);
        // The reward of a fight can raise the level, and that page would lie over the button to
        // continue.
        DismissLevelUp();
        Tap("Page_Balance/GO_Continue");
        Tap("GO_Next");
        ExpectPage(page, 20);
    }
    static int Stamina() { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_PHYSICAL); }
};

TEST_F(DungeonWalk, TheHubsShowWhatIsLocked) {
    EnterAsNewcomer(1);
    OpenDungeon(kLines);
    ExpectToast("UI_DUNGEON_LOCKED");
    EXPECT_EQ(Count("Txt_lock"), 4);
    Tap("Page_Dungeon/Tran_back");

    OpenChallenges();
    Settle();
    EXPECT_EQ(TextOf("Txt_WorldBossLock"), "Opens at level 4");
    Tap("GO_Fort");
    // The tap on the locked fort gives one toast and leaves the player where he was.
    EXPECT_EQ(TakeToasts().size(), 1u);
    ExpectPage("Page_Challenge");
}

TEST_F(DungeonWalk, TheFloatIslandShowsWhenItOpensAndCloses) {
    EnterCity();
    Tap("Page_MainCity/Tran_WorldBoss");
    // The page is already open when the messages come, so the sign has to follow each of them,
    // first closed and then open.
    for (const bool open : {false, true}) {
        pb::S2CNotifyFISystemChange change;
        change.set_open(open);
        Push(change);
        EXPECT_EQ(Sees("Img_FloatIslandOpen"), open);
    }
}

TEST_F(DungeonWalk, NoFightBeginsWithAFullBag) {
    // One place is too few for what the account already holds, so the bag is full from the
    // beginning.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifyItemInit>().set_box_num(1); });
    const auto openFirstArea = [this] {
        OpenSandTable();
        Settle();
        Tap("Tran_AreaLeft");
        // The mask takes the touches while the map moves, so the next tap waits until it has
        // closed.
        ExpectClosed("Page_backMask");
        Tap("Tran_Narrow");
    };
    const auto openEventMission = [] {
        OpenMissionEntry(EventMissionManager::Instance().GetTypeMissions(EventMissionType::SANDTABLE).at(0));
    };
    // Each pair opens one entry to a fight and names its button. All five lead to the team page
    // first, and the refusal is expected there, when the fight is started.
    const std::pair<Action, const char*> ways[] = {
        {openFirstArea, "Page_SandTable/Explore2"},
        {[] { OpenSandTableMission(10010001); }, "Page_SandtableEnter/Tran_Ensure"},
        {openEventMission, "Page_EventMissionEnter/Tran_Ensure"},
        {OpenExpMission, "Page_ExpMission/Tran_Ensure"},
        {[] { OpenLineDungeon(1); }, "Page_LineDungoenMission/Btn_Fight"},
    };
    for (const auto& [open, button] : ways) {
        // Names the entry in the output when one of the five fails.
        SCOPED_TRACE(button);
        open();
        Settle();
        Tap(button);
        FightWithTheTeam();
        ExpectToast("UI_BAG_NOT_ENOUGH");
        // Leaves the team page, so that the next round does not find the old one still open.
        Tap("Page_Group/Tran_back");
    }
}

TEST_F(DungeonWalk, ADailyMissionIsFreeUntilItIsWonAndOpensTheNext) {
    EnterCity();
    OpenDungeon(kDaily);
    TapRow("Tran_DungeonList", SayingKey("DAILY_2"));
    // The price is 0 while the mission is not won, and 10 after the win, as the last line shows.
    EXPECT_EQ(TextOf("Panel_Mission/Txt_huobi"), "0");
    TapRow("Tran_MissionList", SayingKey("GRADE_HARD"));
    // The hard mission has no button to start until the middle one is won; the fight below opens
    // it.
    EXPECT_FALSE(Sees("Tran_Ensure"));
    TapRow("Tran_MissionList", SayingKey("GRADE_MIDDLE"));
    Tap("Tran_HeadList/Img_pic");
    Tap("Page_BossTips/Img_Head");
    ExpectClosed("Page_BossTips");

    const int stamina = Stamina();
    Tap("Tran_Ensure");
    FightAndReturnTo("Page_DailyMission");
    EXPECT_EQ(Received<pb::ReqEnterFightDailyMission>().back().mission_id(), 202);
    // Only a fall would mean that the fight was paid for; a rise through other causes is allowed.
    EXPECT_GE(Stamina(), stamina);
    // After the win the page has moved on by itself from mission 202 to 203.
    EXPECT_EQ(TextOf("Panel_Mission/Txt_Power"), ToText(DailyMissionCSVData::Instance().Lookup(203)->RecommendPower));
    EXPECT_TRUE(Sees("Tran_Ensure"));
    TapRow("Tran_MissionList", SayingKey("GRADE_MIDDLE"));
    EXPECT_EQ(TextOf("Panel_Mission/Txt_huobi"), "10");
}

TEST_F(DungeonWalk, ADailyMissionIsStillFreeWhenItIsTriedAgain) {
    // Without any stamina the fight can start only if it is free, and after the defeat the price
    // must still be 0, because the mission has not been won.
    EnterCity([](server::Player& player) { server::SetAmount(player, pb::SPECIAL_PHYSICAL, 0); });
    OpenDungeon(kDaily);
    TapRow("Tran_DungeonList", SayingKey("DAILY_2"));
    Tap("Tran_Ensure");
    player_.Tap("Page_Group/GO_Fight");
    LoseFight();
    ExpectPage("Page_Balance", 20);
    Tap("GO_TryAgainAtLose");
    ExpectPage("Page_Group", 20);
    EXPECT_EQ(TextOf("Page_Group/Txt_FightCost"), "0");
}

TEST_F(DungeonWalk, ARunGoesOnThroughTheDailyPage) {
    EnterCity();
    OpenDungeon(kDaily);
    TapRow("Tran_MissionList", SayingKey("GRADE_EASY"));
    const int stamina = Stamina();
    Tap("Tran_Ensure");
    RepeatTwice();
    EXPECT_EQ(Missions(Received<pb::ReqEnterFightDailyMission>()), (Ints{101, 101}));
    // Two fights at 8 each.
    EXPECT_EQ(Stamina(), stamina - 16);
}

TEST_F(DungeonWalk, ADailyFightLeadsBackToItsOwnMissionWhateverThePlayerHasLookedAtSince) {
    EnterCity();
    OpenDungeon(kDaily);
    TapRow("Tran_MissionList", SayingKey("GRADE_EASY"));
    const std::string power = TextOf("Panel_Mission/Txt_Power");
    Tap("Tran_Ensure");
    ExpectPage("Page_Group");
    // Opens another dungeon on the same page while the team page waits. The fight must still lead
    // back to mission 101, whose power was noted before.
    JumpTo(pb::DAILY_DUNGEON_MODEL_2); // as the sources of a material do
    Settle();
    Tap("Page_DailyMission/Tran_back");
    FightAndReturnTo("Page_DailyMission");
    EXPECT_EQ(TextOf("Panel_Mission/Txt_Power"), power);
    EXPECT_EQ(TextOf("Txt_DungeonName"), std::string(DailyMissionCSVData::Instance().Lookup(101)->TypeName));
}

TEST_F(DungeonWalk, ADefeatEndsARunOnTheTrainingPage) {
    EnterCity();
    OpenDungeon(kTraining);
    TapRow("Tran_BtnList", SayingKey("EXP_MISSION_3"));
    ExpectToast("UI_MISSION_NOT_OPEN");
    TapRow("Tran_BtnList", SayingKey("EXP_MISSION_1"));
    const int cost = std::stoi(TextOf("Panel_Mission/Txt_huobi"));
    Tap("Tran_Ensure");
    // The run is set to three fights: the first is won, the second lost, and the third must not
    // begin, hence two requests.
    StartRun(3);
    WinFight();
    // A run plays by itself and never waits for the player, so the cards have to fall before their first turn.
    FightUntil([] { return Board().IsFighting && !Board().BattleEnd && Board().FightStart; }, 0.05);
    // The loss is the whole of the health and the shield; anything less would leave some and the
    // fight would go on.
    SettleHealth(*Battle().CardData.front(), -(Board().CurShowHP + Board().CurShowShield));
    FightUntil([] { return Board().BattleEnd; });
    ExpectPage("Page_ContinuousFightEnd", 30);
    // The result at index 0 belongs to the fight that was won.
    EXPECT_FALSE(Received<pb::C2SNotifyBattleResult>().at(1).win());
    EXPECT_EQ(Missions(Received<pb::ReqEnterFightExpMission>()), (Ints{1, 1}));
    EXPECT_EQ(TextOf("Page_ContinuousFightEnd/Txt_Physical"), std::to_string(2 * cost)) << "a defeat costs as much";
}

// A page that is only covered keeps the chosen mission; one that was left and opened again starts
// with the newest. The two names must differ, or the test would show nothing.
TEST_F(DungeonWalk, TheTrainingPageKeepsItsMissionUntilItIsOpenedAnew) {
    EnterCity();
    OpenDungeon(kTraining);
    const std::string newest = TextOf("Txt_DungeonName");
    TapRow("Tran_BtnList", SayingKey("EXP_MISSION_1"));
    const std::string chosen = TextOf("Txt_DungeonName");
    EXPECT_NE(chosen, newest);
    OpenChallenges();
    Tap("Page_Challenge/Tran_back");
    EXPECT_EQ(TextOf("Page_ExpMission/Txt_DungeonName"), chosen);
    Tap("Page_ExpMission/Tran_back");
    Tap(SayingKey(kTraining));
    EXPECT_EQ(TextOf("Page_ExpMission/Txt_DungeonName"), newest);
}

TEST_F(DungeonWalk, ACardAmongTheDropsHasItsBubbleOnTheMapAlone) {
    EnterCity();
    const auto tapCard = [this](const char* page) {
        Settle();
        ExpectPage(page);
        // Looks for the first card among the drops. A page without one is reported as a failure,
        // as the check would otherwise be skipped in silence.
        for (const auto& icon : player_.All(fmt::format("{}/Tran_ItemDrop/Icon", page)))
            if (icon->Get<Com_Item>()->Shown().Type == pb::RESOURCE_CARD) return Tap(icon);
        ADD_FAILURE() << page << " has no card";
    };
    OpenSandTableMission(10010002);
    tapCard("Page_SandtableEnter");
    ExpectPage("Page_EnemyAndCardTips");
    // Closes the bubble, so that it cannot lie over the training page that follows.
    UIManagerEx::Instance().CloseAllSuperPositionUI();
    OpenExpMission();
    tapCard("Page_ExpMission");
    ExpectPage("Page_ItemTips");
}

TEST_F(DungeonWalk, TheStartersWinTheFirstTraining) {
    EnterAsNewcomer(2);
    OpenDungeon(kDaily);
    TapRow("Tran_DungeonList", SayingKey("DAILY_4"));
    ExpectToast("UI_DUNGEON_NOT_OPEN");
    Tap("Page_DailyMission/Tran_back");

    Tap(SayingKey(kTraining));
    EXPECT_EQ(TextOf("Panel_Mission/Txt_Ensure"), "Train");
    Tap("Tran_Ensure");
    // Replaces the default way of winning, so that the fight is played out with the newcomer's own
    // cards.
    FightAndReturnTo("Page_ExpMission", PlayFightOut);
    EXPECT_EQ(TextOf("Txt_DungeonName"), "The Windy Terrace");
}

TEST_F(DungeonWalk, ALineWaitsForAFloorOfAnotherAndForItsActivity) {
    EnterAsNewcomer(3);
    OpenDungeon(kLines);
    Tap(SayingKey("LINE_2"));
    EXPECT_EQ(TakeToasts(), std::vector<std::string>{"Win floor 1 of the Tower of Dusk first."});

    // The server has opened no floor of this line.
    OpenLineDungeon(2);
    Tap("Btn_Fight");
    ExpectToast("UI_MISSION_NOT_OPEN");
    Tap("Page_LineDungoenMission/Tran_back");

    // An empty message takes all activities away. The first tower is still not won, so the toast
    // also shows that the closed activity is reported before the missing floor.
    Push(pb::S2CNotifyActivityInit());
    Tap(SayingKey("LINE_2"));
    EXPECT_EQ(TakeToasts(), std::vector<std::string>{"This tower is closed now."});
}

TEST_F(DungeonWalk, AFloorIsWonAndItsTaskClaimed) {
    EnterCity();
    OpenDungeon(kLines);
    Tap(SayingKey("LINE_1"));
    EXPECT_EQ(TextOf("Txt_Floor"), "Floor 2");
    TapRow("Tran_MissionList", Saying("Floor 1"));
    // The choice of floor 1 has to survive the loss of the connection; the page would otherwise
    // fall back to floor 2.
    CutConnection();
    EXPECT_EQ(TextOf("Txt_Floor"), "Floor 1");
    Tap("Btn_Fight");
    ExpectToast("MISSION_IS_PASS");
    // Scrolls the list away from the current floor, which brings up the button that leads back.
    // The tap on it selects floor 2 again, and the next fight is fought there.
    Drag("Tran_MissionList", {0, 120});
    Tap("Btn_Locate");
    EXPECT_FALSE(Sees("Btn_Locate"));
    EXPECT_FALSE(Sees("Img_TaskRed"));

    Tap("Btn_Fight");
    FightAndReturnTo("Page_LineDungoenMission");
    EXPECT_EQ(TextOf("Txt_Floor"), "Floor 3");
    EXPECT_EQ(FloorsPassed(1), 2);
    // The win completes a task, so the red dot appears; claiming the reward takes it away again.
    EXPECT_TRUE(Sees("Img_TaskRed"));

    Tap("Btn_Task");
    TapRow("Tran_TaskList", SayingKey("LINE_TASK_1"), "Btn_LookPlayer");
    EXPECT_EQ(Count("Img_Medal"), 3);
    EXPECT_EQ(Count("Txt_Place"), 2);
    Tap("Page_PlayerRank/Img_Close");
    Tap("Btn_Receive");
    ExpectPage("Page_TaskReward");
    EXPECT_TRUE(Sees("Tran_Received"));
    EXPECT_FALSE(Sees("Img_TaskRed"));
}

TEST_F(DungeonWalk, OnlyAFloorThatIsWonCanBeSwept) {
    EnterCity();
    const auto& line = LineDungeonManager::Instance();
    const auto& floors = LineDungeonCSVData::Instance().OfType(1);
    // The sweep is called without its page. The second floor is not won yet and is refused, the
    // first is won and pays.
    Page_LineDungoenMission::SweepMission(*line.GetMission(floors[1]->ID));
    ExpectToast("UI_MISSION_NOT_PASS");
    Page_LineDungoenMission::SweepMission(*line.GetMission(floors[0]->ID));
    ExpectPage("Page_TaskReward");
}

TEST_F(DungeonWalk, TheTowerOfTidesRefusesOtherElements) {
    EnterCity();
    OpenDungeon(kLines);
    Tap(SayingKey("LINE_2"));
    Tap("Btn_Fight");
    FightWithTheTeam();
    EXPECT_EQ(TakeToasts().size(), 1u);
    // The refusal comes from the client itself: no request to fight has reached the server.
    EXPECT_TRUE(Received<pb::ReqEnterFightLineMission>().empty());
}

TEST_F(DungeonWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    // The action opens the hub, so the roaming goes through the dungeon pages and not just the
    // city.
    Roam(60, [this] { Tap("Page_MainCity/Tran_Fighting"); });
}

} // namespace
} // namespace game

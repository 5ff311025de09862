/*
 * Walks through the dormitory as a player does: the courtyard, its rooms, tasks, gifts, dates and
 * fights, and what a new connection or a refusal does to the open pages. A test usually hands
 * EnterDormitory a change to the player on the server, goes into a room over the map and compares
 * the page with DormitoryManager, with the requests that were received or with the server's house.
 * Two tests at the top need no game and check the rules for turning and for the odds of tasks.
 */
#include "PlayFight.h"
#include "TouchFigure.h"
#include "WalkTest.h"
#include "card_detail/Open.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "dormitory/courtyard/DormitorySceneMgr.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRules.h"
#include "player/Open.h"
#include "roles/Open.h"
#include "server/Handler.h"
#include "server/handlers/dormitory/House.h"
#include "server/services/Bag.h"
#include "tables/dormitory/Date.h"

namespace game {
namespace {

using enum DormitoryStatus;

class DormitoryWalk : public WalkTest {
protected:
    static DormitoryManager& Model() { return DormitoryManager::Instance(); }
    static DormitoryStatus Area() { return DormitorySceneMgr::Instance().Controller()->Status(); }

    // The change is handed on to EnterCity, so that the client finds the altered house from the
    // beginning.
    void EnterDormitory(PlayerChange change = {}) {
        EnterCity(std::move(change));
        Tap("dormitoryimg");
        WaitForTheCourtyard();
    }
    void WaitForTheCourtyard() {
        // The scene must be there before Settle, which would otherwise come to rest on the page
        // that is being left.
        player_.WaitUntil("the courtyard", [] { return DormitorySceneMgr::Instance().InDormitory(); });
        Settle();
    }
    // Starts from Page_Dormitory, where the button for the map is. A locked room leaves the map
    // open.
    void EnterRoom(int roomId) {
        Tap("Page_Dormitory/GO_MapEnter");
        Tap(fmt::format("Page_DormitoryMap/Room{}", roomId));
    }
    void SkipStory() { Tap("Page_TalkRoot/Tran_Skipbar"); }
    // Starts on the page of a role and ends when the date is confirmed. The story that follows is
    // left to the caller, because a refused date has none.
    void GoOnDate(std::string_view place) {
        Tap("GO_bg5");
        Tap(SayingKey(place));
        Tap("Img_EnterDate");
        Tap(SayingKey("UI_OK"));
    }
    void AnswerCaptainWren(bool right) {
        player_.WaitUntil("the answers", [this] { return Sees("Com_QuestionItem"); });
        // The table gives all right or all wrong answers, but only some are on the screen in a
        // turn, so the first one that can be seen is taken. Each answer is followed by a story.
        for (const auto* answer : DormitoryDateQuestionCSVData::Instance().GetCurStateList(1, right)) {
            const std::string key = answer->questiontitle.Key();
            if (!Sees(SayingKey(key))) continue;
            Tap(SayingKey(key));
            return SkipStory();
        }
        ADD_FAILURE() << "no such answer is offered";
    }
    void ExpectAnswerToTouch(const std::string& page, std::string_view phrase) {
        TouchFigure(player_, page + "/Area_Belly");
        Wait(6); // the five seconds begin when the line is typed out
        EXPECT_TRUE(Sees(SayingKey(phrase))) << page;
    }
    /// The gift that a date brings, and then its prosperity.
    void SeeDateResults() {
        Dismiss("Page_TaskReward");
        Dismiss("Page_DormitoryProsperity");
        ExpectPage("Page_DormitoryRole");
        // Nothing of the date may stay in the model, since the next one would start with it.
        EXPECT_FALSE(Model().IsEnterDate || Model().LinkingObj || Model().mDateReward || !Model().mTipsItem.empty());
    }
    static PlayerChange WithTask(int taskId, pb::DormitoryTaskStatus status) {
        // Copies the two arguments, because the change is carried out after this function has
        // returned. It overwrites the first task of the house, which must therefore have one, and
        // leaves the others alone.
        return [=](server::Player& player) {
            auto& task = *server::House(player).mutable_tasks(0);
            task.set_task_id(taskId);
            task.set_status(status);
        };
    }
};

TEST(DormitoryRules, TheCourtyardTurnsTheShortWay) {
    // From idle4 to idle1 is 90 degrees forward and not 270 back. Opposite sides are equally far
    // both ways, and there the way back has the opposite sign.
    const std::tuple<DormitoryStatus, DormitoryStatus, float> cases[]{
        {idle1, idle2, 90},   {idle4, idle1, 90},   {idle1, idle4, -90}, {idle1, idle3, 180},
        {idle3, idle1, -180}, {idle2, idle4, -180}, {idle4, idle2, 180}};
    for (const auto& [from, to, angle] : cases) EXPECT_EQ(TurnAngle(from, to), angle);
}

TEST(DormitoryRules, TheLowestQualityHasTheOddsThatAreLeft) {
    // The rates are parts of 10000 and the lowest quality gets the rest: 10000 - 500 - 2800 = 6700
    // now and 10000 - 3000 = 7000 before, a change of -300. Quality 2 falls from 3000 to 2800,
    // hence -200.
    DormitoryLevelExpCSVDataInfo before, now;
    before.MissionRateRank2 = 3000;
    now.MissionRateRank5 = 500;
    now.MissionRateRank2 = 2800;
    EXPECT_EQ(TaskOdds(now, &before)[3], (DailyQuestRatioData{2, 2800, -200}));
    EXPECT_EQ(TaskOdds(now, &before)[4], (DailyQuestRatioData{1, 6700, -300}));
    EXPECT_EQ((LevelProgress{5, 0}.Share()), 0);
}

TEST_F(DormitoryWalk, ACardMovesInDoesATaskAndTheHouseThrives) {
    EnterDormitory([](server::Player& player) {
        WithTask(5, pb::TASK_ACCEPT_AVLIABLE)(player);
        // The task brings 20, and 1490 + 20 = 1510 lifts the house to level 5, which is shown as
        // its highest.
        server::SetAmount(player, pb::SPECIAL_PROSPERITY, 1490);
    });
    Tap(SayingKey("ROOM_1"));
    SkipStory();
    Tap("Page_DormitoryTask/GO_Ensure");
    SkipStory();
    Tap("Page_DormitoryRole/GO_defend");
    TapRow("List_DefendContent", SayingKey("CARD_1001"));
    Tap("Tran_EnsureDefend");
    EXPECT_EQ(Model().GetDormitoryRoom(1)->UnitId, 1001);

    Tap("GO_bg3");
    Tap("GO_LvUp"); // the finest gift comes first, and is enough for a level
    Wait(2);
    Tap("Tran_Click");
    Dismiss("Page_LikingUp");
    Dismiss("Page_TaskReward");
    EXPECT_GT(DormitoryManager::GetUnitLiking(1001).level, 0);
    Tap("GO_GiftSoushuo");

    Tap("GO_Task_Head");
    Tap("Page_DormitoryTask/GO_Finish");
    SkipStory();
    Tap("Page_DormitoryTask/Tran_Mask");
    // The popups wait for each other, so their order is part of the check.
    for (const auto* popup : {"Page_TaskReward", "Page_LikingUp", "Page_TaskReward"}) Dismiss(popup);
    ExpectPage("Page_DormitoryProsperity");
    EXPECT_EQ(TextOf("Txt_AddVal"), "+20");
    EXPECT_EQ(TextOf("Txt_ProsVal"), "MAX");
    Dismiss("Page_DormitoryProsperity");
    EXPECT_TRUE(Sees("GO_ProsLevelUp"));
    // The same page is dismissed a second time: it has first shown the points and then the new
    // level.
    Dismiss("Page_DormitoryProsperity");
    Dismiss("Page_TaskReward");
    ExpectClosed("Page_DormitoryTask");
    EXPECT_EQ(Model().PrrosperityLv(), 5);

    Tap("Page_DormitoryRole/Tran_back");
    Tap("Page_Dormitory/Tran_back");
    ExpectClosed("Page_Dormitory");
    // The city has to take taps again once the dormitory is closed.
    Tap("Page_MainCity/Tran_NameSeting");
    ExpectPage("Page_User");
}

TEST_F(DormitoryWalk, TheCourtyardTurnsAndIsLeftThroughTheClouds) {
    EnterDormitory();
    Drag("Tran_mengban", {900, 0});
    EXPECT_EQ(Area(), idle4);
    // UI_CHENGGUO leads to idle2. The next tap falls into the turn and must be ignored, so the
    // courtyard still ends there.
    player_.Tap(SayingKey("UI_CHENGGUO"));
    player_.Tap(SayingKey("UI_NANYUAN")); // during the turn
    Settle();
    EXPECT_EQ(Area(), idle2);
    EXPECT_TRUE(Sees(SayingKey("ROOM_2")));
    Tap("Btn_Prosbg");

    Tap("Page_Dormitory/Tran_back");
    ExpectClosed("Page_Dormitory");
    ExpectClosed("Page_Transition");
    Wait(5);
    Tap("dormitoryimg");
    WaitForTheCourtyard();
    // A new visit begins at idle1, although the courtyard was left at idle2.
    EXPECT_EQ(Area(), idle1);
    Tap(SayingKey("ROOM_5"));
    ExpectPage("Page_DormitoryRole");
}

TEST_F(DormitoryWalk, ItsMusicGoesOnAfterTheCardsOwn) {
    EnterDormitory();
    const auto courtyard = Music();
    OpenCardInfo(CardManager::Instance().AllCards().front()->Uid);
    Settle();
    EXPECT_NE(Music(), courtyard);
    Tap("Page_CardInfo/Tran_back");
    EXPECT_EQ(Music(), courtyard);
    Tap("Page_Dormitory/Tran_back");
    ExpectClosed("Page_Dormitory");
    EXPECT_EQ(Music(), "ui_sound_music_main_bg");
}

TEST_F(DormitoryWalk, ItsMusicIsNotReplacedByThePageThatLeadsThere) {
    EnterDormitory();
    const auto courtyard = Music();
    ReturnToCity();
    // The role page lies open when the jump leads away from it, and its closing must not bring the
    // city's music back over that of the courtyard.
    OpenRoleInfo();
    Settle();
    JumpTo(pb::DORMITORY_MODEL);
    WaitForTheCourtyard();
    EXPECT_EQ(Music(), courtyard);
}

TEST_F(DormitoryWalk, AVisitorIsMetAndAnotherTaskIsGivenUp) {
    EnterDormitory(WithTask(7, pb::TASK_ACCEPTED));
    EnterRoom(2);
    SkipStory();
    // The visitor of task 7 waits in room 2. Meeting him is all that the task asks for, so he goes
    // and the task is finished.
    EXPECT_TRUE(Model().GetNpcs(2).empty());
    EXPECT_EQ(Model().GetTask(7)->Status, pb::TASK_FINISH);

    EnterRoom(5);
    Tap("GO_bg4");
    SkipStory();
    EXPECT_EQ(TextOf("Txt_Xunwen"), "（2/3）");
    Tap("Page_DormitoryRole/Tran_back");
    // The room of the other task is read from the model instead of being fixed here.
    EnterRoom(Model().TaskList().back().RoomId);
    SkipStory();
    Tap("GO_Giveup");
    Tap(SayingKey("UI_OK"));
    SkipStory();
    ExpectPage("Page_DormitoryRole");
    EXPECT_EQ(Model().TaskList().size(), 1u);
}

TEST_F(DormitoryWalk, ATaskThatHasGoneIsNotOfferedAgainAfterARefusal) {
    EnterDormitory(WithTask(5, pb::TASK_ACCEPT_AVLIABLE));
    EnterRoom(1);
    SkipStory();
    // The task disappears on both sides while its page is still open. Accepting it is then
    // refused, and the page has to close instead of offering it again.
    server::House(OnServer()).clear_tasks();
    pb::S2CNotifyRemoveDormitoryTask gone;
    gone.set_task_id(5);
    Push(gone);
    Tap("Page_DormitoryTask/GO_Ensure");
    ExpectToast("TASK_NOT_EXSIT");
    ExpectClosed("Page_DormitoryTask");
}

TEST_F(DormitoryWalk, TheCourtyardOpensTheTaskThatHasBeenOffered) {
    EnterDormitory();
    const DormitoryTask task = Model().TaskList().at(0);
    // Posted by hand because the player is in the courtyard and not in the room of the task, where
    // the offer would usually be opened.
    EventManager::Instance().PostNotification(SharedEventMsg::DormitoryTaskDramaAcceptAvaliableUI,
                                              OfferedTask{task.TaskId, DrawScenario(task.TaskId, task.UnitId)});
    ExpectPage("Page_DormitoryTask");
}

TEST_F(DormitoryWalk, TheNextDayBringsRewardsAndAMemory) {
    EnterDormitory();
    // There is nothing to collect on the first day, which gives just a toast. After the next day
    // the red point shows that there is, and collecting takes it away.
    Tap("GO_Pick");
    ExpectToast("UI_DORMITORY_NONE_PICK");
    Gm("nextday");
    Dismiss("Page_ExperienceReward");
    EXPECT_TRUE(Sees("GO_PickRedPoint"));
    Tap("GO_Pick");
    Dismiss("Page_DormitoryCardsLikingUp");
    EXPECT_FALSE(Sees("GO_PickRedPoint"));
}

TEST_F(DormitoryWalk, TheCommunicatorLeadsToAUnitWhoGetsItsMemoryBack) {
    EnterDormitory();
    Tap("GO_PrivateLetterEnter");
    Tap("Page_Lounge/Tran_Privateletter");
    TapRow("Tran_ItemList", SayingKey("ROLE_1"));
    Tap("GO_bg2");
    Tap("Img_ExpGive");
    SkipStory();
    Dismiss("Page_TaskReward");
    EXPECT_TRUE(Model().GetExperience(1)->Complete);
    // The one memory has been given back, so a second try finds none to use.
    Tap("Img_ExpGive");
    ExpectToast("NO_CAN_USE_EXPERIENCE");
}

TEST_F(DormitoryWalk, AHeldButtonSendsAllItsGiftsAtOnce) {
    EnterDormitory(WithTask(1, pb::TASK_DRAMA_READ));
    EnterRoom(1);
    TapRow("Tran_HeadList", "Com_BuildRoleHead");
    Tap("GO_bg3");
    Hold("GO_LvUp", 1.5);
    const auto requests = Received<pb::ReqLikingLevelUp>();
    // The hold gives two gifts, but they must be collected and sent in one request when it ends.
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].item(0).num(), 2);
}

TEST_F(DormitoryWalk, GiftsAreGivenAsTheyAreChosenAndNoMoreThanTheHighestLevelTakes) {
    EnterDormitory([](server::Player& player) {
        server::Find(server::House(player).mutable_rooms(), &pb::MsgDormitoryRoom::id, 2)->set_unit_id(1001);
        server::AddUnitLiking(player, 1001, 470); // 510 of the 750 for the highest level
    });
    // Noted before anything is given, since an item that is used up could no longer be found.
    const auto tea = server::FindItemOfKind(OnServer(), 121)->uid();
    const auto fineTea = server::FindItemOfKind(OnServer(), 122)->uid();
    EnterRoom(2);
    Tap("GO_bg3");
    TapRow("List_GiftContent", SayingKey("ITEM_121"));
    Tap("GO_LvUp");
    TapRow("List_GiftContent", SayingKey("ITEM_122"));
    // The shorter hold gives two gifts, as in the test above. The longer one gives just one more,
    // because that reaches the highest level.
    for (const double seconds : {1.5, 4.0}) {
        Hold("GO_LvUp", seconds);
        Wait(1);
    }
    using Gifts = std::vector<std::pair<std::int64_t, int>>;
    Gifts given;
    for (const auto& request : Received<pb::ReqLikingLevelUp>())
        for (const auto& gift : request.item()) given.emplace_back(gift.item_uid(), gift.num());
    EXPECT_EQ(given, (Gifts{{tea, 1}, {fineTea, 2}, {fineTea, 1}}));
}

TEST_F(DormitoryWalk, ARefusedHoldLeavesTheAffectionThatTheUnitHas) {
    EnterDormitory(WithTask(1, pb::TASK_DRAMA_READ));
    EnterRoom(1);
    TapRow("Tran_HeadList", "Com_BuildRoleHead");
    const auto before = TextOf("Txt_LikingVal");
    Tap("GO_bg3");
    Refuse<pb::ReqLikingLevelUp>(pb::ResLikingLevelUp::STRENTHEN_CARD_GOLD_NOT_ENOUGH);
    // Whatever the page shows during the hold, the refusal has to bring back the value noted
    // before.
    Hold("GO_LvUp", 1.5);
    Wait(1);
    EXPECT_EQ(TextOf("Txt_LikingVal"), before);
}

TEST_F(DormitoryWalk, TheWayToAVisitorTurnsTheCourtyardToHisRoom) {
    EnterDormitory(WithTask(7, pb::TASK_ACCEPTED));
    ASSERT_EQ(Area(), idle1);
    EnterRoom(Model().TaskList().at(0).RoomId);
    Tap("GO_Task_Head");
    Tap("Page_DormitoryTask/GO_ToFinish");
    WaitForTheCourtyard();
    // The task was opened in its own room, but its visitor is in room 2, which lies on the side of
    // idle2.
    EXPECT_EQ(Area(), idle2);
}

TEST_F(DormitoryWalk, OnlyTheFirstVisitShowsTheOddsAlsoWhenAWipeLeadsThere) {
    EnterCity();
    // The flag is set in advance to show that it alone must not decide: the first visit below
    // still has to show the odds, and the second must not.
    Model().HadEnterDormitory = true;
    for (const bool first : {true, false}) {
        GoToDormitory();
        WaitForTheCourtyard();
        EXPECT_EQ(Sees("Tran_MoveTaskRatioPanel/Txt_FlushTime"), first);
        ReturnToCity();
        Settle();
    }
}

TEST_F(DormitoryWalk, TheTrackerListsTheAcceptedTasksAndFoldsWithoutLeavingItsMask) {
    EnterCity();
    Wait(4.5);
    pb::S2CNotifyDormitoryTaskInit tasks;
    for (const auto& [id, status, progress] :
         {std::tuple(3, pb::TASK_ACCEPTED, 4), std::tuple(1, pb::TASK_FINISH, 1)}) {
        // The tasks are made up and put into the model without the server: one accepted with a
        // progress of 4 out of 10, and one finished, which alone gets the mark Img_Clear.
        auto& task = *tasks.add_tasks();
        task.set_task_id(id), task.set_status(status), task.set_progress(progress), task.set_unit_id(1001);
    }
    Model().SetAll(tasks);
    ReturnToCity();
    Tap("Tran_Arrows");
    ASSERT_EQ(Count("Com_Task_Item"), 2);
    EXPECT_EQ(Count("Img_Clear"), 1);
    EXPECT_NE(fmt::format("{}", fmt::join(TextsOf("Tran_ListViewNode"), " ")).find("/10)"), std::string::npos);
    // The event arrives while the list is open and folds it. Its mask has to go with it, or it
    // would keep covering the city.
    EventManager::Instance().PostNotification(SharedEventMsg::Fresh_Activity_Data);
    EXPECT_FALSE(Sees("Com_TaskList/Tran_Mask"));
    EXPECT_TRUE(Sees("Tran_Arrows/Img_RedPoint"));
}

TEST_F(DormitoryWalk, OpenPagesShowWhatAReconnectBrings) {
    EnterDormitory(WithTask(1, pb::TASK_ACCEPTED));
    const int roomId = Model().TaskList().at(0).RoomId;
    EnterRoom(roomId);
    Tap("GO_Task_Head");
    // The client is not told. Only the new connection brings the change, and both the task page
    // and the room behind it must follow.
    server::House(OnServer()).clear_tasks();
    CutConnection();
    ExpectClosed("Page_DormitoryTask");
    EXPECT_FALSE(Sees("GO_Task_Head"));
    EXPECT_TRUE(Sees("GO_defend"));

    // Now a card lives in the room, so the button to station one gives way to its name.
    server::Find(server::House(OnServer()).mutable_rooms(), &pb::MsgDormitoryRoom::id, roomId)->set_unit_id(1001);
    CutConnection();
    EXPECT_FALSE(Sees("GO_defend"));
    EXPECT_EQ(TextOf("Txt_RoleName"), "Pip");
    Tap("Page_DormitoryRole/Tran_back");
    EXPECT_TRUE(TextOf("Txt_RoleTaskNum").starts_with("0/"));
}

TEST_F(DormitoryWalk, ALeaderThanksForAGiftThatSheLoves) {
    EnterDormitory();
    EnterRoom(5);
    Tap("GO_bg3");
    // Her words stay for a few seconds only, which may be over when the page has come to rest.
    player_.Tap("GO_LvUp");
    player_.WaitUntil("her thanks", [this] { return Sees(SayingKey("PHRASE_1_GIFT_LIKE")); });
    Settle();
    EXPECT_EQ(TextOf("Txt_LikingVal"), "40/120");
}

TEST_F(DormitoryWalk, AUnitThatIsLeftAloneSpeaksUpAgainAndAgain) {
    EnterDormitory();
    EnterRoom(5);
    // The second round shows that the idle time starts anew after a line has been spoken.
    for (int line = 0; line < 2; ++line) {
        player_.Wait(13);
        player_.WaitUntil("the idle line", [this] { return Sees(SayingKey("PHRASE_1_WAITING")); });
        player_.Wait(6); // it stays for five seconds
        EXPECT_FALSE(Sees(SayingKey("PHRASE_1_WAITING")));
    }
}

TEST_F(DormitoryWalk, AStationedCardIsSwitchedUnlessThePlayerCancels) {
    EnterDormitory([](server::Player& player) {
        server::Find(server::House(player).mutable_rooms(), &pb::MsgDormitoryRoom::id, 2)->set_unit_id(1002);
    });
    EnterRoom(2);
    // The first button cancels, so the check at the start of the second round must still find
    // 1002. Only the second button puts 1006 in its place.
    for (const auto* button : {"Tran_Cancle", "Tran_EnsureDefend"}) {
        EXPECT_EQ(Model().GetDormitoryRoom(2)->UnitId, 1002);
        Tap("GO_bg6");
        TapRow("List_DefendContent", SayingKey("CARD_1006"));
        Tap(button);
    }
    EXPECT_EQ(Model().GetDormitoryRoom(2)->UnitId, 1006);
    player_.Tap("GO_bg1");
    player_.WaitUntil("the chat", [this] { return Sees(SayingKey("PHRASE_1006_CHAT")); });
}

TEST_F(DormitoryWalk, AChatMayHintAtAMemoryThatIsNotFoundYet) {
    EnterDormitory([](server::Player& player) {
        server::Find(server::House(player).mutable_rooms(), &pb::MsgDormitoryRoom::id, 2)->set_unit_id(1001);
    });
    EnterRoom(2);
    // Every other chat is small talk.
    for (int chat = 0; chat < 30 && !IsOpen("Page_TalkRoot"); ++chat) Tap("GO_bg1");
    Tap("Page_TalkRoot/Tran_TouchEvent");
    EXPECT_EQ(TextOf("Txt_Talk"), "I put something between the pages of a book. But which book?");
}

TEST_F(DormitoryWalk, FightsInTheCourtyardLeadBackToIt) {
    EnterDormitory();
    // Has to be called in the courtyard and ends there again. The marker must be gone, since its
    // fight is won.
    const auto win = [this](const char* marker) {
        Tap(marker);
        Tap("Page_EventMissionEnter/Tran_Ensure");
        Tap("Page_Group/GO_Fight");
        WinFight();
        ExpectPage("Page_Balance", 30);
        Wait(6);
        Tap("Page_Balance/GO_Continue");
        Wait(5);
        Tap("Page_Balance/GO_Next");
        WaitForTheCourtyard();
        EXPECT_FALSE(Sees(marker));
    };
    win("Page_Dormitory/Com_EventMission");
    Tap(SayingKey("UI_CHENGGUO"));
    win("Page_Dormitory/Com_HideMission");
    // The second fight was begun from idle2, and the way back has to lead there instead of to
    // idle1, where a new visit begins.
    EXPECT_EQ(Area(), idle2);
}

TEST_F(DormitoryWalk, ALockedRoomNamesTheLevelThatOpensIt) {
    EnterDormitory([](server::Player& player) {
        // A room that the house on the server does not have counts as locked.
        server::Erase(server::House(player).mutable_rooms(), &pb::MsgDormitoryRoom::id, 4);
    });
    EnterRoom(4);
    EXPECT_EQ(TakeToasts(), Strings{"This room opens when the dormitory is Lively."});
    EXPECT_TRUE(IsOpen("Page_DormitoryMap"));
}

TEST_F(DormitoryWalk, ThreeRightAnswersLeadOnAndAWrongOneEndsTheDate) {
    EnterDormitory();
    EnterRoom(5);
    ExpectAnswerToTouch("Page_DormitoryRole", "PHRASE_1_BODY");
    GoOnDate("DATE_PLACE_1");
    SkipStory();
    // The connection is cut once among the questions and once on the next page, and the date has
    // to go on both times.
    CutConnection();
    for (int turn = 0; turn < 3; ++turn) AnswerCaptainWren(true);
    ExpectPage("Page_DormitoryInteraction");
    CutConnection();
    ExpectAnswerToTouch("Page_DormitoryInteraction", "PHRASE_1_BODY");
    Tap("Page_DormitoryInteraction/Tran_gaze");
    Wait(4);
    EXPECT_TRUE(Sees(SayingKey("PHRASE_1_GAZE")));
    Tap("Page_DormitoryInteraction/Img_Bg");
    Tap(SayingKey("UI_OK"));
    SeeDateResults();

    // The place is still chosen from the first date, so it can be entered directly.
    Tap("Img_EnterDate");
    Tap(SayingKey("UI_OK"));
    SkipStory();
    // After the wrong answer one more question is asked, and then the results follow without the
    // interaction page.
    AnswerCaptainWren(false);
    AnswerCaptainWren(true);
    SeeDateResults();
}

TEST_F(DormitoryWalk, ACakeIsBuiltAndAnotherIsSkipped) {
    EnterDormitory();
    EnterRoom(5);
    GoOnDate("DATE_PLACE_2");
    SkipStory();
    for (const auto* piece : {"CAKE_1", "CAKE_2", "CAKE_1", "CAKE_4", "CAKE_5"}) {
        Wait(8);
        // The names are compared as text, because two plain character pointers would be compared
        // by address. The cut falls between the first and the second piece, and the cake must keep
        // what has been built.
        if (piece == std::string_view("CAKE_2")) CutConnection();
        Tap(SayingKey(piece));
    }
    SeeDateResults();

    Tap("GO_dormitoryDateClose");
    GoOnDate("DATE_PLACE_2");
    SkipStory();
    player_.Tap(SayingKey("CAKE_1"));
    Tap("Page_DormitoryDateCake/Tran_Skipbar");
    SeeDateResults();
    // The cake was skipped halfway. If it still ran on behind the page, it would bring its results
    // a second time within these seconds.
    Wait(10);
    EXPECT_FALSE(IsOpen("Page_TaskReward") || IsOpen("Page_DormitoryProsperity"));
}

TEST_F(DormitoryWalk, ARefusedDateHoldsNothingBack) {
    EnterDormitory();
    EnterRoom(5);
    // The refusal comes after the date has been confirmed, so IsEnterDate has to be taken back.
    Refuse<pb::ReqDormitoryDate>(pb::ResDormitoryDate::EXECUTION_NOT_ENOUGH);
    GoOnDate("DATE_PLACE_1");
    ExpectToast("UI_EXECUTION_NOT_ENOUGH");
    EXPECT_FALSE(Model().IsEnterDate);
}

TEST_F(DormitoryWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    // The callback gives the way from the city into the courtyard, including the wait until it is
    // there.
    Roam(80, [this] {
        GoToDormitory();
        WaitForTheCourtyard();
    });
}

} // namespace
} // namespace game

/*
 * Plays the tutorial from the login page on by tapping what the guide points at, and checks how it
 * copes with lost fights, refused requests, broken connections and new logins. TutorialWalk
 * follows the game's own steps as a new player, while GuideWalk puts a few made-up rows into the
 * guide table once the city is entered and starts them by a notification. Both read the progress
 * from PlayerGuideManager: GuideInfo is the step on the screen and is null when there is none, and
 * Steps holds the guides that are still to be done, under the ID of their head.
 */
#include "PlayFight.h"
#include "WalkTest.h"
#include "app/Tour.h"
#include "cards/model/CardManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/tutorial/PlayerGuideUtil.h"
#include "engine/draw/Screen.h"
#include "framework/audio/GameAudioMgr.h"
#include "net/connection/Transport.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "player/city/CityPopups.h"
#include "proto/cards.pb.h"
#include "proto/guide.pb.h"
#include "proto/sand_table.pb.h"
#include "tables/TableTest.h"

namespace game {
namespace {

PlayerGuideManager& Guides() { return PlayerGuideManager::Instance(); }

// Every login uses the account "ann", so a second login in the same test meets the progress that
// the server has kept for her.
class TutorialWalk : public WalkTest {
protected:
    TutorialWalk() { server_.ChangeNewPlayers({}); }

    /// Unlike EnterGame, it doesn't wait for the city.
    void LogInAsNewcomer() {
        CityPopups::Instance().muted = true;
        // Logon may only be tried on a login page that is there and not covered by the net mask.
        Until([this] { return pages_.GetContextByName("Page_Login") && !IsOpen("Page_NetMask"); });
        QXEditor::SetAccountId("ann");
        QXBridge::Instance().Logon();
        // The button to enter appears when the logon is answered; before that there is no use in
        // asking for the game server.
        Until([this] { return !IsOpen("Page_NetMask") && !Thing("Page_Login/GO_EnterGamebtn").Find().empty(); });
        LoginDataManager::Instance().SendHttpGameServer();
        // Steps is filled during the login, so this is the sign that it went through. It also
        // means that the player must have a guide left: with all of them done, the wait could not
        // succeed.
        Until([] { return !Guides().Steps.empty(); });
    }
    void LogInAgain() {
        QXBridge::Instance().LogOut();
        // The page may still be open from before, and what is logged in too soon is cleared with the scene.
        Until([this] { return IsOpen("Page_Login") && !LoginDataManager::Instance().EnterGame(); });
        LogInAsNewcomer();
    }
    /// Taps what is pointed at until it is this step's turn.
    void FollowTutorialTo(int step) {
        // The tour stops before it taps for this step, so the caller finds the step still open.
        // GuideInfo is checked first because there may be no step at that moment.
        tour_.FollowTutorial([step] { return Guides().GuideInfo && Guides().GuideInfo->ID == step; });
        // With no guide left, the tour has run to the end without meeting the step. The assertion
        // leaves only this method, so the test that called it runs on.
        ASSERT_FALSE(Guides().Steps.empty()) << "step " << step << " has not come";
        Settle();
    }
    // Counts finished guides, not steps, and asks the server's record of the player instead of the
    // client.
    int CompletedOnServer() { return server_.PlayerOf("ann").Get<pb::S2CNotifyPlayerGuideInit>().guides_size(); }

    app::Tour tour_{[this](const std::string&) { Settle(); }};
};

TEST_F(TutorialWalk, ANewcomerGetsThroughByTappingOnlyWhatIsPointedAt) {
    LogInAsNewcomer();
    // Has to be counted before the first tap, since a guide leaves Steps when it is done. In the
    // end the server must know just as many.
    const auto heads = std::ssize(Guides().Steps);
    ExpectPage("Page_Caption");
    player_.WaitForText("Page_Caption/time", "(1S Skip)");
    player_.WaitFor(SayingKey("CAPTION_2"));
    Settle();
    tour_.FollowTutorial();
    Settle();
    EXPECT_EQ(CompletedOnServer(), heads);
    // The whole tutorial enters a fight twice; a third request would mean that one of them was
    // entered again.
    EXPECT_EQ(Received<pb::ReqEnterFightSandTable>().size(), 2u);
    EXPECT_TRUE(CardManager::Instance().CheckCardLevel(-1, 3));

    // The last hint blocks nothing, and goes with a press.
    EXPECT_TRUE(Sees("playerTipNode"));
    Tap("Page_MainCity/Tran_Store");
    ExpectPage("Page_CardList");
    EXPECT_FALSE(Sees("playerTipNode"));
}

TEST_F(TutorialWalk, TheOpeningIsHeardThoughThePlayerBeforeHadMutedHisGame) {
    auto& audio = GameAudioMgr::Instance();
    // Stands for what the player before has left in the audio manager. The login of a newcomer has
    // to clear all three switches, or the opening would be silent.
    audio.GameBGSoundSlience = audio.GameSoundSlience = audio.GameCvSlience = true;
    LogInAsNewcomer();
    ExpectPage("Page_Caption");
    EXPECT_EQ(Music(), "ui_sound_music_login_bg");
    EXPECT_FALSE(audio.GameBGSoundSlience || audio.GameSoundSlience || audio.GameCvSlience);
}

TEST_F(TutorialWalk, WhoIsThrownOutInTheMiddleOfAnyGuideGoesOn) {
    LogInAsNewcomer();
    // The steps stand in the order in which the tour meets them, because it can only tap its way
    // on. If a login lost the place, the next number would not be reached.
    for (const int step : {111, 201, 303, 311, 403, 504, 601, 705, 721}) {
        FollowTutorialTo(step);
        LogInAgain();
    }
    tour_.FollowTutorial();
}

TEST_F(TutorialWalk, TheFirstResultListsTheRewardsOfItsStars) {
    LogInAsNewcomer();
    FollowTutorialTo(202);
    EXPECT_EQ(Count("Tran_Rewards/Img_StarReward"), 2);
}

TEST_F(TutorialWalk, WhoLosesTheFirstFightIsLedBackToItWithoutTheOpening) {
    LogInAsNewcomer();
    const auto heads = std::ssize(Guides().Steps);
    FollowTutorialTo(111);
    LoseFight();
    // Losing at step 111 leads to step 133 on the sand table, and from there the tour gets into
    // the fight and to step 111 again. The second loss shows that this way can be taken more than
    // once.
    FollowTutorialTo(133);
    ExpectPage("Page_SandTable");
    FollowTutorialTo(111);
    LoseFight();
    FollowTutorialTo(133);

    LogInAgain();
    // The login after the losses ends in the city, not on Page_Caption with which a newcomer
    // begins.
    ExpectPage("Page_MainCity");
    tour_.FollowTutorial();
    Settle();
    EXPECT_EQ(CompletedOnServer(), heads);
}

TEST_F(TutorialWalk, TheFirstFightTakesNoTapsBeforeItsFirstHint) {
    LogInAsNewcomer();
    // Step 104 comes before step 103, so the numbers do not give the order. The tour is called
    // directly because FollowTutorialTo would settle afterwards, and the tap has to fall in before
    // the first hint.
    tour_.FollowTutorial([] { return Guides().GuideInfo && Guides().GuideInfo->ID == 104; });
    player_.Tap("Page_Battle/Tran_AutoFight");
    EXPECT_EQ(Board().CurOperation, eBattleOperation::Manual);
    FollowTutorialTo(103);
}

TEST_F(TutorialWalk, TheAutomaticFightIsOfferedOnlyWhenItIsExplained) {
    LogInAsNewcomer();
    FollowTutorialTo(103);
    EXPECT_FALSE(Sees("Page_Battle/Tran_AutoFight"));
    FollowTutorialTo(111);
    // The login interrupts the fight, and the next try must hide the button again until step 122
    // explains it.
    LogInAgain();
    FollowTutorialTo(111);
    EXPECT_FALSE(Sees("Page_Battle/Tran_AutoFight")) << "in the next try";
    FollowTutorialTo(122);
    EXPECT_TRUE(Sees("Page_Battle/Tran_AutoFight"));
}

TEST_F(TutorialWalk, WhoIsQuickerThanTheHintsKeepsTheAutomaticFight) {
    LogInAsNewcomer();
    FollowTutorialTo(103);
    // These taps go straight to the player, without settling in between, so that he is ahead of
    // the hints.
    player_.Tap("Page_PlayerGuide/clickTag");
    player_.Tap("Page_Battle/Rect_turn");
    FollowTutorialTo(121);
    player_.Tap("Page_PlayerGuide/mask");
    player_.Tap("Page_Battle/Tran_AutoFight");
    // Gives late hints the time to switch the fight back; the choice has to last, not just be
    // taken.
    player_.Wait(3);
    EXPECT_EQ(Board().CurOperation, eBattleOperation::Auto);
    EXPECT_FALSE(Guides().Steps.contains(111) || Guides().Steps.contains(121));
}

TEST_F(TutorialWalk, WhoReadsASkillHasNotStruck) {
    LogInAsNewcomer();
    FollowTutorialTo(103);
    // A press of a second on the target shows the skill instead of using it, so step 103 must
    // stay. The tour then gets to step 111 with an ordinary tap.
    player_.Hold("Page_PlayerGuide/clickTag", 1);
    Settle();
    ASSERT_TRUE(Guides().GuideInfo);
    EXPECT_EQ(Guides().GuideInfo->ID, 103);
    FollowTutorialTo(111);
}

TEST_F(TutorialWalk, AStepBeginsAgainWhenItsRequestIsRefused) {
    LogInAsNewcomer();
    FollowTutorialTo(304);
    // The refusal is for one request only: when the tour taps the same step again, it succeeds and
    // leads on to step 401.
    Refuse<pb::ReqExtractCard>(pb::ResExtractCard::ITEM_NOT_ENOUGH);
    Tap("Page_PlayerGuide/clickTag");
    ASSERT_TRUE(Guides().GuideInfo);
    EXPECT_EQ(Guides().GuideInfo->ID, 304);
    FollowTutorialTo(401);
}

TEST_F(TutorialWalk, AStepThatIsAlwaysRefusedDoesNotHoldThePlayer) {
    LogInAsNewcomer();
    FollowTutorialTo(705);
    // The step is still there after one, two and three refusals, and the fourth one makes the
    // guide give up.
    for (int taps = 0; taps < 4; ++taps) {
        ASSERT_TRUE(Guides().GuideInfo && Guides().GuideInfo->ID == 705) << "after " << taps;
        // Has to be set anew in each round, as it is used up by a single request.
        Refuse<pb::ReqStrengthenCard>(pb::ResStrengthenCard::STRENTHEN_CARD_GOLD_NOT_ENOUGH);
        Tap("Page_PlayerGuide/clickTag");
    }
    EXPECT_FALSE(Guides().GuideInfo);
    // Step 705 belongs to the guide with the head 701, and it is the head under which Steps keeps
    // it.
    EXPECT_FALSE(Guides().Steps.contains(701));
}

TEST_F(TutorialWalk, AStepWhoseAnswerWasLostIsDoneWhenNothingIsLeftToTap) {
    LogInAsNewcomer();
    FollowTutorialTo(705);
    // The refusal leaves the client at step 705 while the cards on the server are raised below.
    // For the client this looks like a success whose answer never came.
    Refuse<pb::ReqStrengthenCard>(pb::ResStrengthenCard::STRENTHEN_CARD_GOLD_NOT_ENOUGH);
    Tap("Page_PlayerGuide/clickTag");
    // Cards at this level have to break through first.
    for (auto& card : *server_.PlayerOf("ann").Get<pb::S2CNotifyCardInit>().mutable_card()) card.set_level(10);
    // The new connection brings the cards at level 10, for which the button of this step is not
    // shown. With nothing to tap, the guide has to count as done.
    CutConnection();
    EXPECT_FALSE(Sees("Tran_StrengthenLvUp"));
    EXPECT_FALSE(Guides().Steps.contains(701));
}

TEST_F(TutorialWalk, TheFirstDrawGoesOnWhenItsAnswerWasLost) {
    LogInAsNewcomer();
    FollowTutorialTo(304);
    TapAndLoseAnswer("Page_PlayerGuide/clickTag");
    // Getting to the end is the whole check, since a step that still waited for its answer would
    // hold up the tour.
    tour_.FollowTutorial();
}

/// A connection that never comes about.
struct DeadLine final : Transport {
    // The completion is dropped without being called, so an attempt neither succeeds nor fails
    // until the client's own timeout ends it.
    void Connect(std::string, int, TcpSocket::Completion) override {}
    void Read(TcpSocket::Received) override {}
    void Write(std::string, TcpSocket::Completion) override {}
    void Close() override {}
};

TEST_F(TutorialWalk, AStepWaitsForTheConnectionUnlessItIsOneOfAFight) {
    LogInAsNewcomer();
    for (const int step : {103, 705}) {
        FollowTutorialTo(step);
        // Must be in place before the connection is closed, so that the attempts to connect again
        // get a dead line. Each attempt gets a new one.
        otherTransport.Set([] { return std::make_unique<DeadLine>(); });
        NetworkManager::Instance().Disconnect(true);
        player_.Wait(11);
        EXPECT_FALSE(IsOpen("Page_NetMask")); // from the second attempt on
        player_.Tap("Page_PlayerGuide/clickTag");
        const auto* next = Guides().GuideInfo;
        // Both cases in one line: in the fight, step 103 is left by the tap although there is no
        // connection, while step 705 must still be there. A missing step counts as left.
        EXPECT_EQ(next && next->ID == step, step == 705);
        // An empty setting brings back the usual transport, and the next attempt can succeed.
        otherTransport.Set({});
        player_.WaitUntil({"The new connection"}, [] { return NetworkManager::Instance().Connected(); });
        ExpectError("Socket connect timeout");
    }
    Settle();
    ASSERT_TRUE(Guides().GuideInfo);
    EXPECT_EQ(Guides().GuideInfo->ID, 705);
}

TEST_F(TutorialWalk, WhatWasLearnedInAFightWithoutAConnectionIsNotTaughtAgain) {
    LogInAsNewcomer();
    FollowTutorialTo(103);
    otherTransport.Set([] { return std::make_unique<DeadLine>(); });
    NetworkManager::Instance().Disconnect(true);
    player_.Wait(11);
    tour_.FollowTutorial([] { return Guides().GuideInfo && Guides().GuideInfo->ID == 121; });
    otherTransport.Set({});
    player_.WaitUntil({"The new connection"}, [] { return NetworkManager::Instance().Connected(); });
    // Step 201 is reached after the fight, when the guides that were finished without a connection
    // must have been reported too.
    FollowTutorialTo(201);
    EXPECT_EQ(CompletedOnServer(), 4); // the opening, 101, 111 and 121
    ExpectError("Socket connect timeout");
}

TEST_F(TutorialWalk, ALostConnectionDoesNotBreakAGuideOff) {
    LogInAsNewcomer();
    for (const int step : {103, 304, 403, 705}) {
        FollowTutorialTo(step);
        CutConnection();
    }
    tour_.FollowTutorial();
}

/// Guides that the test makes up, on the city of the veteran.
class GuideWalk : public WalkTest {
protected:
    // The order matters: the rows replace the whole guide table when the city is already there,
    // the empty message then says that no guide is completed, and only after that does the
    // notification start the first head. The second at the end lets its step appear.
    void Begin(const std::vector<TestRow>& steps) {
        EnterCity();
        LoadRows(PlayerGuideCSVData::Instance(), steps);
        Push(pb::S2CNotifyPlayerGuideInit());
        EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow);
        Wait(1);
    }
    // The mask can be found only while a step is on the screen, so this tells whether a guide is
    // running.
    bool Covered() const { return !Thing("Page_PlayerGuide/mask").Find().empty(); }
};

TEST_F(GuideWalk, AMissingTargetDoesNotLeaveTheScreenCovered) {
    // Operations are pairs of number and value, parted by semicolons. Here 1,1 stops the time
    // before the target turns out to be missing, so giving up has to let it run again. Step 6
    // leads back to step 5, which must not make the guide go round.
    Begin({{{"ID", "5"},
            {"Head", "true"},
            {"Path", "Nowhere"},
            {"FinishCondition", "2"},
            {"PreOperation", "1,1;6,1"},
            {"Next", "6"}},
           {{"ID", "6"}, {"FinishCondition", "1"}, {"PostOperation", "6,0"}, {"Next", "5"}}});
    ExpectError("Page_MainCity : Find <Nowhere> Error!");
    EXPECT_FALSE(Covered());
    EXPECT_FALSE(Guides().StopTouch);
    EXPECT_EQ(engine_.TimeScale(), 1);
    EXPECT_EQ(Received<pb::ReqCompleteGuide>().size(), 1u);
}

TEST_F(GuideWalk, StepsThatRunInACircleEnd) {
    // Neither step has a finish condition, so they run through without a tap and would follow each
    // other forever.
    Begin({{{"ID", "5"}, {"Head", "true"}, {"PostOperation", "14,999;5,0"}, {"Next", "6"}},
           {{"ID", "6"}, {"Next", "5"}}});
    EXPECT_NE(TakeLog().find("in a circle"), std::string::npos);
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(Guides().Steps.empty());
}

TEST_F(GuideWalk, OnlyTheTargetTakesTapsAndThePauseWorksAgainAfterTheOverlayWasClosed) {
    Begin({{{"ID", "5"}, {"Head", "true"}, {"Path", "Tran_Store"}, {"FinishCondition", "2"}, {"PreOperation", "1,1"}}});
    // Closing the overlay must release the pause, or the game would stand still with nothing to
    // tap. When the overlay is opened again, the step is still there and stops the time once more.
    pages_.closeUIInRoot("Page_PlayerGuide");
    EXPECT_EQ(engine_.TimeScale(), 1);
    pages_.OpenUI("Page_PlayerGuide");
    Wait(1);
    EXPECT_EQ(engine_.TimeScale(), 0);
    // The mask lies beside the target, so this tap must neither finish the step nor get through to
    // the page below.
    Tap("Page_PlayerGuide/mask");
    EXPECT_TRUE(Covered());
    Hold("Page_PlayerGuide/clickTag");
    ExpectPage("Page_CardList");
    EXPECT_EQ(engine_.TimeScale(), 1);
}

TEST_F(GuideWalk, ATapOnTheTargetCountsOnlyWhenTheTargetTakesIt) {
    Begin({{{"ID", "5"}, {"Head", "true"}, {"Path", "Tran_Store"}, {"FinishCondition", "2"}}});
    constexpr int kThumb = 1;
    // While the thumb rests elsewhere, the target does not take the tap of a second finger. If the
    // guide counted that tap, it would go on although Page_CardList had not opened.
    player_.Down(Vec2{1, 270}, kThumb);
    Tap("Page_PlayerGuide/clickTag");
    EXPECT_TRUE(Covered());
    player_.Up(kThumb);
    Tap("Page_PlayerGuide/clickTag");
    ExpectPage("Page_CardList");
    EXPECT_FALSE(Covered());
}

TEST_F(GuideWalk, AGuideIsDoneWhenTheTargetOfALaterStepStaysHidden) {
    // Step 5 sets OpenToolFlag with 15,1. Step 6 hides the very node that it points at and so can
    // never be tapped; the guide has to end by itself, with the flag cleared as 15,0 demands.
    Begin({{{"ID", "5"}, {"Head", "true"}, {"FinishCondition", "1"}, {"PreOperation", "15,1"}, {"Next", "6"}},
           {{"ID", "6"},
            {"HidePath", "Tran_Store"},
            {"Path", "Tran_Store"},
            {"FinishCondition", "2"},
            {"PostOperation", "15,0"}}});
    Tap("Page_PlayerGuide/mask");
    Wait(1);
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(Guides().Steps.empty());
    EXPECT_FALSE(Guides().OpenToolFlag);
}

TEST_F(GuideWalk, ThirtyOneTapsBesideTheTargetSkipTheGuide) {
    Begin({{{"ID", "5"}, {"Head", "true"}, {"Path", "Tran_Store"}, {"FinishCondition", "2"}, {"Next", "6"}},
           {{"ID", "6"}, {"FinishCondition", "1"}, {"PreOperation", "15,1"}}});
    for (int taps = 0; taps < 31; ++taps) player_.Tap("Page_PlayerGuide/mask");
    EXPECT_FALSE(Covered());
    // Step 6 was never shown, but its operation 15,1 has been carried out: skipping a guide still
    // applies what its later steps would have set.
    EXPECT_TRUE(Guides().OpenToolFlag);
}

TEST_F(GuideWalk, TheWordsStayOnTheScreenWhenTheWindowGetsLower) {
    // The guide begins in the taller window, so its words are placed for a height of 768 and have
    // to move when only 540 are left.
    Screen::Get().Resize(1024, 768);
    Begin({{{"ID", "5"},
            {"Head", "true"},
            {"FinishCondition", "1"},
            {"Left", "true"},
            {"Info", "UI_OK"},
            {"Position", "73;-400"}}});
    Screen::Get().Resize(1171, 540);
    Settle();
    const auto words = Thing("Page_PlayerGuide/leftInfo").Find().at(0);
    // The visible part is equal to the whole rectangle only if no edge of the words is cut off.
    EXPECT_EQ(sight::VisiblePart(*words), sight::ScreenRect(*words));
}

TEST_F(GuideWalk, OperationsSetTheirSwitchesAndAStepHidesItsNodes) {
    // A number without a value takes a switch back: 4,1009 sets GuideBoost to 1009 and a bare 4
    // sets it to 0. Operation 8 works the other way round, as 8,1 turns SceneTouch off. 10,-3
    // leaves ExtrApRecover at 0 and not below.
    Begin({{{"ID", "5"},
            {"Head", "true"},
            {"HidePath", "Tran_Store"},
            {"PreOperation", "2,1;3,2;4,1009;7,1;8,1;10,-3;13,0;16,2;17,1;99"},
            {"FinishCondition", "1"},
            {"PostOperation", "2;3;4;7;8;10,2;13,1;16"},
            {"Next", "6"}},
           {{"ID", "6"}, {"ShowPath", "Tran_Store"}, {"FinishCondition", "1"}}});
    // Reads the switches anew at each call, in the order of the operations 2, 3, 4, 7, 8, 10, 13
    // and 16.
    const auto switches = [&guide = Guides()] {
        return std::tuple(guide.StopSkill, guide.GuideSkillRate, guide.GuideBoost, guide.DormitoryTouch,
                          guide.SceneTouch, Board().ExtrApRecover, guide.OpenTryAgain, guide.TaskType);
    };
    EXPECT_EQ(switches(), std::tuple(true, GuideSkillRate::MISS, 1009, true, false, 0, false, pb::TASK_TYPE_WEEK));
    EXPECT_FALSE(Sees("Tran_Store"));
    Tap("Page_PlayerGuide/mask");
    EXPECT_EQ(switches(), std::tuple(false, GuideSkillRate::NONE, 0, false, true, 2, true, pb::TASK_TYPE_NONE));
    EXPECT_TRUE(Sees("Tran_Store"));
}

TEST_F(GuideWalk, AHeadThatTheGuideAppendsIsReportedWithIt) {
    Begin({{{"ID", "5"}, {"Head", "true"}, {"Append", "6"}, {"FinishCondition", "1"}, {"Next", "6"}},
           {{"ID", "6"}, {"Head", "true"}, {"FinishCondition", "1"}}});
    // Step 5 is done, but nothing may be sent yet: the guide appends head 6, which is still to be
    // tapped, and both belong in one report.
    Tap("Page_PlayerGuide/mask");
    EXPECT_TRUE(Received<pb::ReqCompleteGuide>().empty());
    Tap("Page_PlayerGuide/mask");
    const auto reports = Received<pb::ReqCompleteGuide>();
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(Ints(reports[0].guide().begin(), reports[0].guide().end()), (Ints{5, 6}));
}

TEST_F(GuideWalk, AnIdlePlayerGetsAHintThatMovesOnAndGoesAtAPress) {
    // The only row is no head, so no guide runs that could get in the way of the hint.
    Begin({{{"ID", "5"}}});
    LoadRows(PlayerTipCSVData::Instance(), {{{"ID", "1"},
                                             {"Head", "true"},
                                             {"TriggerCondition", "1,6"},
                                             {"Window", "Page_MainCity"},
                                             {"Path", "Tran_Store"},
                                             {"Time", "3"},
                                             {"Next", "2"}},
                                            {{"ID", "2"}, {"Path", "Tran_Adventure"}}});
    // Looks for the finger again at each call, because it comes, moves and goes. Without a finger
    // the answer is false and the widget is not looked up.
    const auto pointsAt = [](const Thing& widget) {
        const auto finger = Thing("playerTipNode").Find();
        return !finger.empty() && finger[0]->Position() == PlayerGuideUtil::GetTargetPosition(*widget.Find().at(0));
    };
    Tap("Page_MainCity/GO_FuncTool");
    EXPECT_FALSE(pointsAt("Tran_Store"));
    Until([&] { return pointsAt("Tran_Store"); });
    Until([&] { return pointsAt("Tran_Adventure"); });
    Tap("Page_MainCity/GO_FuncTool");
    EXPECT_FALSE(pointsAt("Tran_Adventure"));
}

TEST_F(GuideWalk, TriggersHoldAsTheirNumbersSay) {
    // Conditions in a cell are parted by semicolons and must all hold: 9,2 is met, but 9,2;9,999
    // is not. A condition with too few numbers, such as 5 or 6,-1, does not hold.
    const std::vector<std::pair<std::string, bool>> cases{
        {"17;1", true},  {"2", false},    {"4", false},         {"5,10010001", true}, {"5,10010001,1", false},
        {"5,7", false},  {"5", false},    {"6,-1,2", true},     {"6,-1", false},      {"6,1012,1", false},
        {"7", true},     {"9,2", true},   {"9,2;9,999", false}, {"10", true},         {"11,-1", true},
        {"11,2", false}, {"12,4", true},  {"13,0", true},       {"13,1", true},       {"13,9999", false},
        {"14,1", false}, {"15,1", false}, {"16", false}};
    std::vector<TestRow> steps;
    // The first case gets the ID 2, and no row is a head, so none of them starts as a guide.
    for (const auto& [cell, holds] : cases)
        steps.push_back({{"ID", ToText(steps.size() + 2)}, {"TriggerCondition", cell}});
    Begin(steps);
    Wait(5);
    for (size_t index = 0; const auto& step : PlayerGuideCSVData::Instance().mDataInfoList()) {
        const auto& [cell, holds] = cases[index++];
        EXPECT_EQ(PlayerGuideUtil::CheckTriggerCondition(step, pages_.GetTopUI()), holds) << cell;
    }
}

TEST_F(WalkTest, AFightWaitsForItsStory) {
    EnterCity();
    Gm("fight 3004");
    ExpectPage("Page_TalkRoot", 30);
    // Leaves the fight ample time to start behind the open story, which it must not do.
    Wait(8);
    EXPECT_FALSE(Board().FightStart);
    Tap("Page_TalkRoot/Tran_Skipbar");
    WinFight();
    ExpectPage("Page_Balance");
}

} // namespace
} // namespace game

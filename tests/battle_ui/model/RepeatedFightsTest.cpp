/*
 * Checks the run that repeats a stage by itself: when it starts the next fight, what ends it, and
 * what it holds back until it is over. A test begins a run, plays the part of the pages by calling
 * the run's methods, and sends the server's answers by hand. Steps of the run are delayed, so a
 * test calls Wait before it expects their effect. No fight is played; the callbacks merely count
 * how often one would have started.
 */
#include "ModelTest.h"
#include "battle/BattleDataBorad.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "cards/model/CardManager.h"
#include "common/model/Screens.h"
#include "proto/items.pb.h"
#include "proto/player.pb.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/Group.h"
#include "startup/StartupPorts.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

constexpr int kFightCost = 10, kStaminaItem = 171;

class RepeatedFightsTest : public ModelTest {
protected:
    // Starts with room in both boxes, two stamina items and stamina for exactly one fight, so that
    // a test has to add just the obstacle it is about.
    RepeatedFightsTest() {
        screens::openRepeatEnd.Set([this] { ++endPages_; });
        CardManager::Instance().BoxNum = 10;
        server_.Send<pb::S2CNotifyItemInit>(
            fmt::format("box_num: 10 info {{ uid: 5 def_id: {} num: 2 }}", kStaminaItem));
        SetStamina(kFightCost);
    }

    void SetStamina(int stamina) {
        server_.Send<pb::S2CNotifyPlayerSpecailChange>(
            fmt::format("currencies {{ type: SPECIAL_PHYSICAL num: {} }}", stamina));
    }
    // The run is first given its team, cost and way to start a fight, and then its settings. The
    // default team has a leader and a living card.
    void Begin(const ContinuousFightData& settings, const IGroup& team = {1, 70, {{1, 100}}}) {
        run_.StartContinuousFight([this](const IGroup&) { ++fights_; }, std::make_shared<IGroup>(team), kFightCost);
        run_.StartFight(settings);
    }
    // Counts into the same fights_ as Begin, so the total does not tell which page started a
    // fight.
    void ReachMissionPage() {
        run_.ContinueFromMissionPage([this] { ++fights_; });
    }
    // Slightly longer than the delay before a step of the run.
    void Wait() { player_.Wait(1.1); }
    // Takes the toasts away while comparing them, so the next call sees new ones alone. If the run
    // has not ended, they stay where they are.
    bool EndedWith(std::string_view key) {
        return run_.State == ContinuousFightType::FightResult &&
               std::exchange(shown_.toasts, {}) == Strings{LocalizationManager::GetLocalString(key)};
    }

    BattleContinuousfighting& run_ = BattleContinuousfighting::Instance();
    int fights_ = 0, endPages_ = 0;
};

TEST_F(RepeatedFightsTest, ARunEndsWithItsLastVictory) {
    Begin({.ChallengeCount = 1});
    EXPECT_EQ(fights_, 0);
    Wait();
    EXPECT_EQ(fights_, 1);
    // Stands in for the victory, which would use up one of the challenges.
    --run_.mCurFightData->ChallengeCount;
    ReachMissionPage();
    Wait();
    EXPECT_EQ(fights_, 1);
    EXPECT_TRUE(EndedWith("ui_continuous_result_no_challenge_count"));
    EXPECT_EQ(endPages_, 1);
}

// Each obstacle stays in place when the next is added, so the messages also prove the order of the
// checks: leader, then cards, card box, bag and finally stamina.
TEST_F(RepeatedFightsTest, TheFirstObstacleEndsARun) {
    const ContinuousFightData all{.IsUseAllStrength = true};
    SetStamina(kFightCost - 1);
    Begin(all);
    EXPECT_TRUE(EndedWith("ui_continuous_result_no_enough_physical"));
    BackpackManager::Instance().BoxNum = 1;
    Begin(all);
    EXPECT_TRUE(EndedWith("UI_BAG_NOT_ENOUGH"));
    CardManager::Instance().BoxNum = 0;
    Begin(all);
    EXPECT_TRUE(EndedWith("CARD_BOX_NOT_EXSIT"));
    Begin(all, {1, 70, {{1, 0}}});
    EXPECT_TRUE(EndedWith("UI_GROUP_CARD_CANNOT_NONE"));
    Begin(all, {});
    EXPECT_TRUE(EndedWith("ROLE_NOT_SET"));
}

TEST_F(RepeatedFightsTest, ARunCountsTheStaminaItemsItNeedsAndEndsWhenOneIsNotEnough) {
    Begin({.IsUseAllStrength = true, .UseStone = true});
    // No item was asked for, so this answer must not be counted.
    server_.Send<pb::ResItemUse>();
    Wait();
    EXPECT_EQ(run_.mBattleResultData.UsePhysicalStoneCount, 0);

    // The first item restores 10, enough for the second fight. The next restores only 5 of the 10
    // needed, so the count of fights stays at 2 and the run ends.
    for (const int stamina : {kFightCost, kFightCost / 2}) {
        EXPECT_TRUE(run_.IsFighting());
        SetStamina(0);
        ReachMissionPage();
        server_.Take<pb::ReqItemUse>();
        SetStamina(stamina);
        server_.Send<pb::ResItemUse>();
        Wait();
        EXPECT_EQ(fights_, 2);
    }
    EXPECT_EQ(run_.State, ContinuousFightType::FightResult);
    // An answer after the end does not count either: the total remains at the two items that the
    // run requested.
    server_.Send<pb::ResItemUse>();
    EXPECT_EQ(run_.mBattleResultData.UsePhysicalStoneCount, 2);
}

TEST_F(RepeatedFightsTest, ARefusedRequestBetweenFightsEndsARunAndALostOneIsRepeated) {
    Begin({.IsUseAllStrength = true, .UseStone = true});
    Wait();
    SetStamina(0);
    ReachMissionPage();
    server_.Take<pb::ReqItemUse>();
    // The request is lost with the connection, so it must be sent again after the reconnection;
    // the second Take finds it.
    NetworkManager::Instance().Disconnect(false);
    Wait();
    server_.Connect();
    Wait();
    server_.Take<pb::ReqItemUse>();
    EXPECT_TRUE(run_.IsFighting());

    // While a battle is under way, a refused request has some other cause, and the run must go on.
    Board().BattleEnd = false;
    server_.Send<pb::ResItemUse>("result: 1");
    EXPECT_TRUE(run_.IsFighting()) << "what is refused during a fight is not the run's";
    Board().BattleEnd = true;
    server_.Send<pb::ResItemUse>("result: 1");
    EXPECT_EQ(run_.State, ContinuousFightType::FightResult);
    EXPECT_EQ(endPages_, 1);
}

TEST_F(RepeatedFightsTest, OnlyARefusalOfTheNextFightEndsARun) {
    Begin({.ChallengeCount = 5});
    // The fight is only scheduled here. Until Wait has let it be requested, a refusal cannot refer
    // to it.
    run_.EnterBattleGame([this] { ++fights_; });
    server_.Send<pb::ResItemUse>("result: 1");
    EXPECT_TRUE(run_.IsFighting()) << "the fight was not asked for yet";
    Wait();
    server_.Send<pb::ResItemUse>("result: 1");
    EXPECT_EQ(run_.State, ContinuousFightType::FightResult);
}

TEST_F(RepeatedFightsTest, AMapThatShowsForAMomentBeginsNoSecondFight) {
    Begin({.ChallengeCount = 5});
    Wait();
    ReachMissionPage(); // as when the team page above it opens anew
    // Replaces the step that the mission page has scheduled. If both ran, the count would be 3.
    run_.EnterBattleGame([this] { ++fights_; });
    Wait();
    EXPECT_EQ(fights_, 2);
}

TEST_F(RepeatedFightsTest, OnlyADefeatDuringTheRunEndsIt) {
    // A defeat left over from before the run must not end it at its first return to the mission
    // page.
    run_.BattleFaild = true;
    Begin({.ChallengeCount = 5});
    ReachMissionPage();
    EXPECT_TRUE(run_.IsFighting());
    run_.BattleFaild = true;
    ReachMissionPage();
    EXPECT_EQ(run_.State, ContinuousFightType::FightResult);
}

TEST_F(RepeatedFightsTest, NoFightStartsAfterTheRunHasEnded) {
    Begin({.ChallengeCount = 5});
    bool left = false;
    run_.EnterBattleOverResult([&] { left = true; });
    // Cancels both waiting steps, the first fight and the way out of the result page.
    run_.EndContinousFight(false);
    Wait();
    EXPECT_EQ(fights_, 0);
    EXPECT_FALSE(left) << "the player stays where he has ended the run";
}

TEST_F(RepeatedFightsTest, OnlyARunUnderWayOutlastsItsScene) {
    int progressPages = 0;
    screens::openRepeatProgress.Set([&] { ++progressPages; });
    Begin({.ChallengeCount = 5});
    // With true the run is merely held while the player is asked, so Resume continues it and shows
    // its progress again; with false it is over, and Resume resets it to None.
    run_.EndContinousFight(true);
    run_.Resume(); // as when a scene has loaded, which closes all pages
    EXPECT_TRUE(run_.IsFighting());
    EXPECT_EQ(progressPages, 2);

    run_.mBattleResultData.mFightCount = 3;
    run_.EndContinousFight(false);
    run_.Resume();
    EXPECT_EQ(run_.State, ContinuousFightType::None);
    EXPECT_EQ(endPages_, 2);
    Begin({.ChallengeCount = 5});
    EXPECT_EQ(run_.mBattleResultData.mFightCount, 0);
}

TEST_F(RepeatedFightsTest, WhatNeedsATapWaitsForTheEndOfTheRunAndComesOnceInItsOrder) {
    std::string shown;
    const auto show = [&](char what) { run_.ShowAfterRun([&shown, what] { shown += what; }); };
    show('a');
    EXPECT_EQ(shown, "a") << "there is no run";

    Begin({.ChallengeCount = 5});
    show('b');
    run_.EndContinousFight(true);
    show('c');
    run_.Resume(); // the next scene
    run_.EndContinousFight(false);
    // The run has ended but its closing page is not finished, so this one still has to wait.
    show('d');
    Wait();
    EXPECT_EQ(shown, "a");
    run_.Finish();
    // After Finish a new entry shows at once, ahead of b, c and d, which follow in their own order
    // after a delay.
    show('e');
    Wait();
    EXPECT_EQ(shown, "aebcd");
    run_.Finish();
    Wait();
    EXPECT_EQ(shown, "aebcd");

    Begin({.ChallengeCount = 5});
    show('f');
    // Logging out discards what was held back, so 'f' never appears for the next player.
    startupPorts::releaseRepeatBattle(); // the player has logged out
    run_.Resume();
    Wait();
    EXPECT_EQ(shown, "aebcd");
}

TEST_F(RepeatedFightsTest, AStepThatHasWaitedForTheConnectionAlsoWaitsForTheStopDialog) {
    Begin({.ChallengeCount = 5});
    NetworkManager::Instance().Disconnect(false);
    Wait();
    // The step is now blocked twice, by the connection and by the dialog. Reconnecting removes one
    // reason, and the fight must not start until the state is Fighting again.
    run_.EndContinousFight(true);
    server_.Connect();
    Wait();
    EXPECT_EQ(fights_, 0);
    run_.State = ContinuousFightType::Fighting; // as when the dialog is closed
    Wait();
    EXPECT_EQ(fights_, 1);
}

TEST_F(RepeatedFightsTest, AStepWaitsForTheConnectionButNotForAnotherPlayer) {
    for (const bool logsOut : {false, true}) {
        int steps = 0;
        Begin({.ChallengeCount = 5});
        run_.EnterBattleOverResult([&] { ++steps; });
        NetworkManager::Instance().Disconnect(false);
        Wait();
        EXPECT_EQ(steps, 0);
        // Releasing the run drops the waiting step, so the reconnection, perhaps by another
        // player, does not carry it out.
        if (logsOut) startupPorts::releaseRepeatBattle();
        server_.Connect();
        Wait();
        EXPECT_EQ(steps, logsOut ? 0 : 1);
    }
}

} // namespace
} // namespace game

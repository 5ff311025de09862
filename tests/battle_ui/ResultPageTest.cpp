/*
 * Walks the client from the city through a fight to its result page and checks the texts, counts
 * and buttons found there. A test calls Fight, then ends the battle with End or EndWith, and
 * ToRewards passes from the first panel to the rewards. Singletons such as
 * BattleGlobalCacheManager and ModelManager carry the mission and the source of the fight between
 * these steps, so several tests overwrite them after Fight and before the end. The later tests
 * drive a run of repeated fights through BattleContinuousfighting and check that pages and
 * requests wait until the run is closed.
 */
#include <google/protobuf/text_format.h>

#include "PlayFight.h"
#include "WalkTest.h"
#include "activities/model/ActivityBossManger.h"
#include "battle/BattleDataBorad.h"
#include "battle/BattleManager.h"
#include "battle/server/BattleNetManager.h"
#include "battle/units/Units.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "battle_ui/result/ExpGain.h"
#include "battle_ui/result/ResultRules.h"
#include "cards/model/AssistCard.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "player/Open.h"
#include "player/model/PlayerDataManager.h"
#include "proto/dormitory.pb.h"
#include "proto/friends.pb.h"
#include "roles/model/GroupManager.h"
#include "server/services/Fights.h"
#include "server/services/Profile.h"

namespace game {
namespace {

// A text that does not parse is recorded as a failure but does not stop the test, since the fatal
// assertions of the framework cannot stand in a function that returns a value. The caller then
// goes on with whatever was read so far.
template <class Parsed>
Parsed FromText(const std::string& text) {
    Parsed message;
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &message));
    return message;
}

// The last three numbers are the experience and the bounds of its level: (150 - 100) / (300 - 100)
// gives 0.25. An absent upper bound counts as full, and equal bounds give 0 instead of a division
// by zero. The extra parentheses keep the commas inside the braces from splitting the macro's
// arguments.
TEST(LevelStandTest, ABarIsFullAtTheTopAndEmptyWithoutASpan) {
    EXPECT_FLOAT_EQ((LevelStand{2, 150, 100, 300}.Fraction()), 0.25f);
    EXPECT_EQ((LevelStand{60, 900, 900, {}}.Fraction()), 1);
    EXPECT_EQ((LevelStand{2, 100, 100, 100}.Fraction()), 0);
}

class ResultWalk : public WalkTest {
protected:
    // kMission picks the table row that the server fights, while kDailyMission is what the client
    // remembers as its last mission. kStamina is handed to each run and is the total its summary
    // shows after one victory.
    static constexpr int kMission = 10010001, kDailyMission = 101, kStamina = 6;
    /// A fight of this feature leads back to the bare city.
    static constexpr auto kNoPage = pb::SPEED_UP;
    /// The first place where it is found is kMission.
    const ResourceItem kSought{pb::RESOURCE_ITEM, 101, 5};

    /// Begins the fight of a mission as the team page would, with the first-clear and star rewards still to be won.
    void Fight(pb::ModelType source, int missionId = kMission) {
        // The row is dereferenced at once, so missionId has to exist in the table.
        const auto& row = *SandTableMissionCSVData::Instance().getInfoByID(missionId);
        // The remembered mission is kDailyMission whatever missionId was passed. A test that needs
        // another dungeon or mission has to set it after Fight, or it would be overwritten here.
        auto& last = BattleGlobalCacheManager::Instance();
        last.group = GroupManager::Instance().GetGroup(GroupManager::Instance().DefaultGroupId());
        last.DungeonType = pb::DUNGEON_DAILY;
        last.MissionId = kDailyMission;
        ModelManager::Instance().FightSource = source;
        server::BeginFight(OnServer(), server::FightOf(pb::DUNGEON_DAILY, row, server::DefaultLineup(OnServer())));
        // A repeated fight is automatic, and would be over before the screen comes to rest.
        FightUntil([] { return Board().FightStart; });
    }

    void End(bool win) {
        Battle().BattleOver(win);
        ExpectPage("Page_Balance");
    }

    // Ends the fight with a balance written by the test instead of one that follows from the
    // battle, so that guild, boss and ranking fields can be chosen freely. The fight_id is already
    // put in front of the text.
    void EndWith(const std::string& balance) {
        Push(FromText<pb::S2CNotifyBalance>("fight_id: 1 " + balance));
        ExpectPage("Page_Balance");
    }

    // Some fights raise the player's level, and the page that announces it would lie over the
    // button. It is therefore closed directly, if it is open, before GO_Continue is tapped.
    void ToRewards() {
        Wait(4);
        if (IsOpen("Page_PlayerLevelUp")) UIManagerEx::Instance().closeUIInRoot("Page_PlayerLevelUp");
        Tap("Page_Balance/GO_Continue");
        Wait(5);
    }

    BattleContinuousfighting& Repeats() { return BattleContinuousfighting::Instance(); }
};

TEST_F(ResultWalk, AVictoryShowsStarsExperienceAndRewardsAndLeadsToTheCity) {
    EnterCity();
    // The sought item is tied to kMission, but the fight below is remembered as kMission + 1. That
    // difference is what keeps Txt_SingleCount hidden on the rewards.
    BattleNetManager::Instance().GetExtraItem = {kSought, kMission};
    Fight(kNoPage);
    BattleGlobalCacheManager::Instance().DungeonType = pb::DUNGEON_SANDTABLE;
    BattleGlobalCacheManager::Instance().MissionId = kMission + 1;
    End(true);
    Wait(4);
    EXPECT_GE(Count("GO_Star/Img_Star"), 1);
    EXPECT_GE(Count("SkeG_Card"), 4);
    const auto& player = PlayerDataManager::Instance();
    // The player's experience is a running total, while the page shows the part gathered within
    // the level. With a total of 150 and a level whose row says 100, the text would be 50.
    const int gathered =
        player.GetSpecail(pb::SPECIAL_EXP) - PlayerLevelExpCSVData::Instance().getInfoByID(player.Level)->Exp;
    EXPECT_EQ(TextOf("GO_PlayerExpPanel/Txt_Curr"), std::to_string(gathered));
    Tap("GO_Hurt");
    EXPECT_EQ(TextOf("Txt_MaxTurn"), "0");
    Tap("GO_Tips");

    ToRewards();
    EXPECT_EQ(Count("Tran_StarContent/Txt_Desc"), 3);
    EXPECT_GE(Count("Tran_Rewards/Icon"), 2);
    EXPECT_FALSE(Sees("Txt_SingleCount")) << "the item is sought elsewhere";
    EXPECT_FALSE(Sees("GO_TryAgain") || Sees("GO_ContinuousFighting"));
    Tap("GO_Next");
    ExpectPage("Page_MainCity");
}

TEST_F(ResultWalk, AMissionOfTheMapIsSweptFromItsResultWhichFollowsLevelAndStamina) {
    EnterCity();
    // The item is chosen through its own pages here, where the first test writes GetExtraItem
    // directly. The tip leads to kMission, the mission fought next, so the count of the item
    // appears on the result.
    OpenItemSources(kSought);
    Tap("Com_ItemGoTips");
    Fight(pb::SAND_TABLE_MODEL);
    BattleGlobalCacheManager::Instance().DungeonType = pb::DUNGEON_SANDTABLE;
    BattleGlobalCacheManager::Instance().MissionId = kMission;
    End(true);
    ToRewards();
    // The 5 is the amount wanted by kSought.
    EXPECT_TRUE(TextOf("Txt_SingleCount").ends_with("/5)")) << "the player has come for an item";
    EXPECT_FALSE(Sees("GO_ContinuousFighting"));
    Tap("GO_Sweep");
    Tap("Page_SweepMission/Img_StartSweep");
    ExpectPage("Page_SweepReward");

    // Read after the fight and the sweep, so that a level gained by either does not shift the
    // numbers expected below.
    const int level = PlayerDataManager::Instance().Level;
    // Each announcement is tapped away before the next level comes, so both say +1. Levels that
    // pile up while the page has to wait are added together instead, as the last test shows.
    for (const int next : {level + 1, level + 2}) {
        server::RaiseToLevel(OnServer(), next);
        ExpectPage("Page_PlayerLevelUp");
        EXPECT_EQ(TextOf("Txt_LvUpVal"), fmt::format("LV.{}", next));
        EXPECT_EQ(TextOf("Txt_LvUpMax"), "+1");
        Tap("Page_PlayerLevelUp");
    }
    EXPECT_TRUE(Sees("GO_TryAgain"));
    // The result page is still open underneath and has to follow the change: without stamina its
    // offer of another try goes away.
    server::SetAmount(OnServer(), pb::SPECIAL_PHYSICAL, 0);
    Settle();
    EXPECT_FALSE(Sees("GO_TryAgain"));
}

TEST_F(ResultWalk, ANewLevelIsCountedUpAndThenAnnounced) {
    EnterCity("ann");
    Fight(kNoPage);
    Battle().BattleOver(true);
    // Stops as soon as the result page is open, to catch the moment when the experience is still
    // being counted and the new level has not been announced.
    FightUntil([this] { return IsOpen("Page_Balance"); });
    EXPECT_FALSE(IsOpen("Page_PlayerLevelUp"));
    ExpectPage("Page_PlayerLevelUp");
    EXPECT_EQ(TextOf("GO_PlayerExpPanel/Txt_Lv"), "2");
}

// No check follows the walk, so a failure has to come from within Roam or from the steps before
// it. The daily source is one whose result offers another try, which gives Roam that button to
// meet as well.
TEST_F(ResultWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Fight(pb::DAILY_DUNGEON_MODEL);
    End(true);
    Roam(15);
}

TEST_F(ResultWalk, RewardsAreOrderedWithoutExperienceAndALongRowScrollsToItsEnd) {
    EnterCity();
    // The first condition was met in an earlier fight and the second is met for the first time, so
    // just the second star still pays: the 20 of the second row of ofStars, not the 10 of the
    // first.
    pb::S2CNotifyBalance balance = FromText<pb::S2CNotifyBalance>(
        "fight_id: 1 win: true pass_condition {id: 1 first: false complete: true} "
        "pass_condition {id: 2 first: true complete: true} addition {pro: AP val: 1250}");
    const auto reward = [&](const Resource& bundle) { return server::Grant(OnServer(), bundle); };
    *balance.mutable_first_reward() = reward(Resource().AddSpecail(pb::SPECIAL_GOLD, 1));
    *balance.mutable_fixed_reward() = reward(Resource().AddSpecail(pb::SPECIAL_GOLD, 2).AddSpecail(pb::SPECIAL_EXP, 1));
    *balance.mutable_drop_reward() = reward(Resource().AddItem(5001, 12));
    const auto ofStars = MiscUtil::ParseMatrix("1,3,10|1,3,20");

    const auto rows = resultRules::RewardRows(balance, ofStars);
    // One row for the first gold, one for the star, one for the fixed gold and twelve for item
    // 5001, which takes a row per piece: 1 + 1 + 1 + 12 = 15. Experience gets no row. A wrong size
    // must stop the test here, since the rows are indexed next.
    ASSERT_EQ(rows.size(), 15u);
    // First-clear rewards lead, followed by those of the stars. The last two flags mark these two
    // kinds.
    EXPECT_EQ(rows[0], ResourceItem(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 1, true));
    EXPECT_EQ(rows[1], ResourceItem(pb::RESOURCE_SPECIAL, pb::SPECIAL_DIAMOND, 20, false, true));

    Fight(pb::DAILY_DUNGEON_MODEL);
    Push(balance);
    ToRewards();
    // The addition is kept in hundredths of a percent, so 1250 is written as 12.5.
    EXPECT_EQ(TextOf("Tran_Additions/Txt_Value"), "12.5 %");
    // A position of 1 is the far end of the row, which the page has reached without any drag by
    // the test.
    EXPECT_NEAR(player_.All("Scr_Rewards").at(0)->Get<ScrollView>()->Position().x, 1, 0.01);
    Tap("GO_TryAgain");
    ExpectClosed("Page_Balance");
}

TEST_F(ResultWalk, ADefeatOffersWaysToGrowAndAFriendshipWithTheLender) {
    EnterCity();
    Fight(pb::DAILY_DUNGEON_MODEL);
    const auto lent = std::make_shared<AssistCard>();
    lent->nickName = "<b>Ann";
    lent->robotId = 77;
    // Set between the beginning of the fight and its end, because the offer of friendship is made
    // when the result appears. Accepting it sends no request here, as the card carries a robotId;
    // a later test lends one with a playerid and does expect a request.
    PlayerDataManager::Instance().mAssistData = lent;
    End(false);
    ExpectPage("Page_Dialog");
    Tap(SayingKey("UI_OK"));
    EXPECT_TRUE(Received<pb::ReqApplyAddFriend>().empty()) << "a robot is not asked";
    EXPECT_NE(TextOf("Txt_Dialogue"), "");
    EXPECT_TRUE(Sees("GO_TryAgainAtLose"));
    Tap("GO_Role");
    ExpectPage("Page_RoleInfo");
}

TEST_F(ResultWalk, AfterADefeatTheFirstDrawOpensWhereverThePlayerHasLost) {
    EnterCity();
    Fight(pb::LINE_DUNGEON_MODEL);
    // The source and this parameter name a place to return to, yet the tap on GO_extract must open
    // the draw and not that line.
    ModelManager::Instance().param = {2}; // the line to which the fight would lead back
    End(false);
    Tap("GO_extract");
    ExpectPage("Page_ExtractCard");
    EXPECT_FALSE(Sees("GO_left"));
}

TEST_F(ResultWalk, ALostGuildFightIsShownAsAVictoryWithItsRanks) {
    EnterCity();
    Fight(pb::GUILD_MODEL);
    // Ranks are counted from 0 in the message and from 1 on the page, so guild_rank 4 is read as
    // 5. Of the two statuses, 1 and 2, exactly one shows an arrow up and neither an arrow down.
    EndWith("win: false guild {fort_rank: 0 fork_status: 1 guild_rank: 4 guild_status: 2}");
    ToRewards();
    EXPECT_EQ(TextsOf("Tran_Figures").back(), "5");
    EXPECT_EQ(Count("Img_Up"), 1);
    EXPECT_EQ(Count("Img_Down"), 0);
    EXPECT_FALSE(Sees("Tran_RewardBlock") || Sees("GO_TryAgain"));
}

TEST_F(ResultWalk, TheWorldBossListsBothAttemptsAndTheRank) {
    EnterCity();
    Fight(pb::WORLD_BOSS_MODEL);
    // The message has no earlier attempt, which is listed as a damage of 0 beside the 900 of now.
    // A rank of -1 stands for none and is replaced by a text.
    EndWith("win: true world_boss {now {hurt: 900 layer: 2} rank: -1 rank_status: 1 pass: false}");
    ToRewards();
    EXPECT_TRUE(Sees(Saying("Damage: 0")) && Sees(Saying("Damage: 900")) && Sees(SayingKey("WORLD_BOSS_NOT_RANK")));
    EXPECT_EQ(Count("Img_Up"), 0);
}

TEST_F(ResultWalk, AnEventBossThatSurvivesIsShownInPlaceOfRewards) {
    EnterCity();
    ActivityBossManger::Instance().mSelectMissionDataInfo = ActivityBossMissionCSVData::Instance().getInfoByID(2101);
    Fight(pb::ACTIVITY_TRIAL_MODEL_2);
    BattleGlobalCacheManager::Instance().DungeonType = pb::DUNGEON_ACTIVITY_BOSS;
    BattleGlobalCacheManager::Instance().MissionId = 2101;
    // The last enemy of the running fight is made the boss by hand, so there has to be at least
    // one enemy. It must happen before the balance arrives and the page is built.
    Battle().EnemyData.back()->IsBoss = true;
    EndWith("win: false boss {count: 2 total_hurt: 4321}");
    ToRewards();
    EXPECT_EQ(TextOf("Txt_TotalHurt"), "4321");
    EXPECT_TRUE(Sees("GO_TryAgain"));
    EXPECT_FALSE(Sees("GO_RewardPanel"));
}

// No fight is begun here: the rule is asked directly, so the memory that Fight would fill is
// written out. The pushed count decides alone, as 1 allows another try and 0 forbids it. Doubled
// braces are the way to write single ones in a format string.
TEST_F(ResultWalk, AnEventBossIsOfferedAgainOnlyWhileAChallengeIsLeft) {
    EnterCity();
    auto& last = BattleGlobalCacheManager::Instance();
    last.group = GroupManager::Instance().GetGroup(GroupManager::Instance().DefaultGroupId());
    last.DungeonType = pb::DUNGEON_ACTIVITY_BOSS;
    last.MissionId = 2103;
    ModelManager::Instance().FightSource = pb::ACTIVITY_TRIAL_MODEL_2;
    for (const int left : {1, 0}) {
        Push(FromText<pb::S2CNotifyActivityBossInfo>(fmt::format(
            "bosses {{activity_id: 9 mission {{mission_id: 2103 status: MISSION_STATUS_OPEN count: {} kill_num: 0 "
            "hp: 1}}}}",
            left)));
        EXPECT_EQ(resultRules::CheckTryAgainBySource(), left > 0);
    }
}

TEST_F(ResultWalk, ARunIsSetUpPausedResumedAndEnded) {
    EnterCity();
    const auto team = GroupManager::Instance().GetGroup(GroupManager::Instance().DefaultGroupId());
    Repeats().StartContinuousFight({}, team, kStamina);
    // The count starts at 1 and stays within 1 and 99: Btn_Reduce does not go below the one, and
    // Btn_Add after Btn_Max does not pass the other.
    Tap("Btn_Reduce");
    EXPECT_EQ(TextOf("Txt_Count"), "1");
    Tap("Btn_Max");
    Tap("Btn_Add");
    EXPECT_EQ(TextOf("Txt_Count"), "99");
    Tap("Page_ContinuousFightStart/Btn_Close");
    EXPECT_EQ(Repeats().State, ContinuousFightType::None);

    Repeats().StartContinuousFight({}, team, kStamina);
    Tap("Btn_Add");
    Tap("Tran_Count");
    // The tap is a switch, on the first time and off the second, so the run starts without stones.
    for (const bool uses : {true, false}) {
        Tap("Tran_UseStone");
        EXPECT_EQ(Sees("Img_UseStone"), uses);
    }
    Tap("Btn_Start");
    EXPECT_EQ(Repeats().mCurFightData->ChallengeCount, 2);
    Tap("Page_ContinuousFighting/Tran_Bg");
    ExpectToast("ui_continuous_fighting");
    // Stopping opens the end page and freezes time with a scale of 0. Closing that page resumes
    // the run, while its Btn_End would lead on to the summary.
    Tap("Btn_Stop");
    EXPECT_EQ(engine_.TimeScale(), 0);
    Tap("Page_ContinuousFightEnd/Btn_Close");
    EXPECT_EQ(engine_.TimeScale(), 1);

    // A victory is counted once, also when the server repeats it, and the page leaves by itself.
    Fight(kNoPage);
    const auto lent = std::make_shared<AssistCard>();
    lent->playerid = 77;
    PlayerDataManager::Instance().mAssistData = lent;
    EXPECT_EQ(Board().CurOperation, eBattleOperation::Auto) << "the page of the run takes all taps";
    End(true);
    // The second call stands for the repeated result. The run must still hold one counted fight,
    // and ChallengeCount must go from 2 to 1, not to 0.
    Battle().BattleOver(true);
    ExpectClosed("Page_Balance", 20);
    EXPECT_EQ(Repeats().mBattleResultData.mFightCount, 1);
    EXPECT_EQ(Repeats().mCurFightData->ChallengeCount, 1);

    Fight(kNoPage);
    // The second fight has begun but is not over, so the summary counts the stamina of one fight,
    // 6. The request to the lender is held back until Btn_End is tapped again and closes the
    // summary.
    Tap("Btn_Stop");
    Tap("Btn_End");
    EXPECT_EQ(TextOf("Page_ContinuousFightEnd/Txt_Physical"), std::to_string(kStamina));
    EXPECT_GE(Count("Tran_Awards/Icon"), 1);
    EXPECT_FALSE(IsOpen("Page_Dialog"));
    Tap("Btn_End");
    EXPECT_EQ(Repeats().State, ContinuousFightType::None);
    EXPECT_EQ(engine_.TimeScale(), Board().CurTime) << "the fight goes on";
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(Received<pb::ReqApplyAddFriend>().size(), 1u) << "the lender of the first fight";
}

TEST_F(ResultWalk, NothingThatNeedsATapOpensBelowThePageOfARun) {
    EnterCity("ann", [](server::Player& player) { server::FinishTutorial(player); });
    Repeats().StartContinuousFight({}, GroupManager::Instance().GetGroup(1), kStamina);
    Tap("Btn_Start");
    // Each of these four messages opens a page of its own outside a run. During the run, and under
    // its summary after the first Btn_End, they have to wait; the second Btn_End lets all four
    // open.
    Push(FromText<pb::S2CNotifyPlayerLevelChange>("level: 2"));
    Push(FromText<pb::S2CNotifyAddExperience>("exp { exp_id: 3 complete: false }"));
    Push(FromText<pb::S2CNotifyCardRecruitList>("infos { uid: 1 card_id: 1001 new_data: true }"));
    Push(FromText<pb::S2CNotifyAddCardSkin>("card_skin_id: 21013"));
    const Strings pages{"Page_PlayerLevelUp", "Page_ExperienceReward", "Page_CardRecruit", "Page_CardSkinDetail"};
    const auto isOpen = [this](const std::string& page) { return IsOpen(page); };
    EXPECT_TRUE(std::ranges::none_of(pages, isOpen));
    Tap("Btn_Stop");
    Tap("Btn_End");
    EXPECT_TRUE(std::ranges::none_of(pages, isOpen));
    Tap("Btn_End");
    EXPECT_TRUE(std::ranges::all_of(pages, isOpen));
    // Tapped in the reverse order of the messages, because the page of the last message lies on
    // top of the others.
    for (const auto* way :
         {"Page_CardSkinDetail/Raw_Bg", "Page_CardRecruit/Raw_Bg", "Page_ExperienceReward", "Page_PlayerLevelUp"})
        Tap(way);
    EXPECT_TRUE(std::ranges::none_of(pages, isOpen));
}

TEST_F(ResultWalk, WhatWaitsForATapComesWhenTheSummaryOfTheRunIsClosed) {
    constexpr int kStaminaOfALevel = 20;
    const std::pair<const char*, Action> ways[] = {
        {"its button", [this] { Tap("Page_ContinuousFightEnd/Btn_End"); }},
        {"a jump", [] { JumpTo(pb::CARD_MODEL); }},
        {"the way to the city", [] { ReturnToCity(); }},
    };
    EnterCity("ann", [](server::Player& player) { server::FinishTutorial(player); });
    for (const auto& [way, close] : ways) {
        SCOPED_TRACE(way);
        Repeats().StartContinuousFight({}, GroupManager::Instance().GetGroup(1), kStamina);
        Tap("Btn_Start");
        // Read anew in each round, since the three ways share one client and the round before has
        // raised the level by two.
        const int level = PlayerDataManager::Instance().Level;
        for (int levels = 1; levels <= 2; ++levels) {
            const int stamina = server::Amount(OnServer(), pb::SPECIAL_PHYSICAL);
            // Stamina rises by 20 with each level and falls back before the next. From 50 it would
            // go 70, 50, 70, 50, so comparing the start with the end would give 0. The page has to
            // add up the gains and show +40.
            server::SetAmount(OnServer(), pb::SPECIAL_PHYSICAL, stamina + kStaminaOfALevel);
            Settle();
            Push(FromText<pb::S2CNotifyPlayerLevelChange>(fmt::format("level: {}", level + levels)));
            server::SetAmount(OnServer(), pb::SPECIAL_PHYSICAL, stamina); // the cost of the next fight
            Settle();
        }
        EXPECT_FALSE(IsOpen("Page_PlayerLevelUp"));
        Tap("Btn_Stop");
        Tap("Btn_End");
        EXPECT_FALSE(IsOpen("Page_PlayerLevelUp"));

        // Each way out has to end the run and release the waiting announcement, which then covers
        // both levels at once.
        close();
        ExpectPage("Page_PlayerLevelUp");
        EXPECT_EQ(TextOf("Txt_LvUpMax"), "+2");
        EXPECT_EQ(TextOf("Txt_Physical2"), fmt::format("+{}", 2 * kStaminaOfALevel));
        EXPECT_EQ(Repeats().State, ContinuousFightType::None);
        Tap("Page_PlayerLevelUp");
        EXPECT_FALSE(IsOpen("Page_PlayerLevelUp"));
    }
}

} // namespace
} // namespace game

/*
 * Walks through the pages of the world boss and the leader boards and checks that they follow the
 * server. Commands and a movable clock make the boss leave and return while its pages are open,
 * and the number of requests shows when a ranking is fetched and when a kept one is used. The
 * tests begin in the main city, from where the helper opens the boss page by way of the
 * challenges.
 */
#include "PlayFight.h"
#include "TeamPage.h"
#include "missions/model/WorldBossManager.h"
#include "proto/ranks.pb.h"

namespace game {

namespace {

class WorldBossWalk : public WalkWithTeam {
protected:
    void OpenBoss() {
        Tap("Page_MainCity/Tran_WorldBoss");
        Tap("Page_Challenge/GO_WorldBoss");
    }
};

TEST_F(WorldBossWalk, AWinIsRankedAndLeadsToTheNextLayer) {
    EnterCity();
    OpenBoss();
    EXPECT_EQ(TextOf("Mine/Txt_Place"), "Unranked");
    Tap("GO_Enter");
    Tap("Page_Group/GO_Fight");
    WinFight();
    ExpectPage("Page_Balance");
    Wait(4);
    Tap("Page_Balance/GO_Continue");
    // The result can take one tap or two to close, so the second is made only if the page is still
    // there.
    if (IsOpen("Page_Balance")) Tap("GO_Next");
    ExpectPage("Page_WorldBoss");
    Settle();
    EXPECT_EQ(TextOf("Page_WorldBoss/Txt_Layer"), "Floor 2");
    // Stops the test here, because the next line reads the rank and must not do so when there is
    // none.
    ASSERT_TRUE(WorldBossManager::Instance().mineRank);
    // The rank of the message counts from 0, the page from 1.
    EXPECT_EQ(TextOf("Mine/Txt_Place"), std::to_string(WorldBossManager::Instance().mineRank->rank() + 1));
    Tap("Page_WorldBoss/Tran_back");
    ExpectPage("Page_MainCity");
}

TEST_F(WorldBossWalk, ThePagesFollowTheBossAsItLeavesAndComes) {
    EnterCity();
    OpenBoss();
    Gm("boss_close");
    // One request came from opening the page, the second from the boss leaving while it was open.
    EXPECT_EQ(Received<pb::ReqWorldBossRank>().size(), 2u);
    Tap("GO_Enter");
    ExpectToast("WORLD_BOSS_CLOSE");
    Tap("Page_WorldBoss/Tran_back");
    Tap("Page_Challenge/GO_WorldBoss");
    ExpectPage("Page_WorldBossRankLith");
    EXPECT_EQ(TextOf("Tran_Players/1/Txt_Name"), "Marigold");
    Tap("GO_Rank");
    EXPECT_EQ(Received<pb::ReqWorldBossRank>().size(), 2u) << "the ranking is kept for two minutes";
    Tap("Page_WorldBoss/Tran_back");
    Gm("boss_open 201");
    // The return of the boss closes the page of the final ranking and leads back to the
    // challenges.
    ExpectPage("Page_Challenge");
    Tap("Page_Challenge/GO_WorldBoss");
    EXPECT_EQ(TextOf("Txt_Element"), "Lair of Earth");
}

TEST_F(WorldBossWalk, ABossLeavesOnSundayAndTheNextComesOnMonday) {
    EnterCity();
    OpenBoss();
    // The boss leaves an hour before the week ends. With the hour added, a test that starts within
    // that last hour counts as being in the next week, and the loop then passes whole days up to
    // the last day of that week.
    const auto week = server::WeekOf(server::Now() + server::kHour);
    while (server::WeekOf(server::NextMidnight()) == week) PassTo(server::NextMidnight());
    EXPECT_EQ(TextOf("Txt_Element"), "Lair of Wind");
    // The last hour of Sunday has no boss; at midnight the next one is there.
    PassTo(server::NextMidnight() - server::kHour);
    Tap("GO_Enter");
    ExpectToast("WORLD_BOSS_CLOSE");
    PassTo(server::NextMidnight());
    EXPECT_EQ(TextOf("Txt_Element"), "Lair of Earth");
}

TEST_F(WorldBossWalk, TheGuideShowsEnemiesAndRewards) {
    EnterCity();
    OpenBoss();
    Tap("GO_FirstReward");
    EXPECT_EQ(Count("List_Items/Com_Item"), 2);
    Tap(SayingKey("UI_WORLD_BOSS_FIRST_NOTE"));
    Tap("Page_WorldBoss/GO_Help");
    EXPECT_EQ(Count("Com_EnemyHead"), 4);
    EXPECT_EQ(Count("Com_ReconmmendTag"), 3);
    Tap("TogGr_Menu/Tab1");
    EXPECT_EQ(Count("Com_GuildFightRewardPreview"), 4);
    // The skills of the enemies are on the first tab, so it has to be chosen again before the tap.
    Tap("TogGr_Menu/Tab0");
    Tap("Com_EnemySkill");
    ExpectPage("Page_SkillTip");
}

TEST_F(WorldBossWalk, ThePodiumOfTheLeaderBoardsFollowsTheKindThatWasChosenInTheList) {
    EnterCity();
    Tap("Page_MainCity/Tran_Ranks");
    EXPECT_EQ(Count("Com_WorldBossRankPlayer"), 5);
    Tap("GO_Rank");
    Tap("Page_Rank/Tran_Rank");
    Tap("Tran_RankList/4");
    EXPECT_EQ(TextOf("Mine/Txt_Place"), "Unranked");
    Tap("Page_Rank/Tran_back");
    // The podium has changed with the list, from five players to four.
    EXPECT_EQ(Count("Com_WorldBossRankPlayer"), 4);
    EXPECT_EQ(TextOf("Tran_Players/1/Txt_Power"), "120");
    Tap("Page_Rank/Tran_Rank");
    Tap("Tran_RankList/2");
    // Two requests serve the whole walk: the last choice shows a ranking that was fetched before.
    EXPECT_EQ(Received<pb::ReqRankList>().size(), 2u);
    Tap("Page_Rank/Tran_back");
    ExpectClosed("Page_Rank");
}

TEST_F(WorldBossWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(40, [this] { OpenBoss(); });
    Roam(20, [this] { Tap("Page_MainCity/Tran_Ranks"); });
}

} // namespace

} // namespace game

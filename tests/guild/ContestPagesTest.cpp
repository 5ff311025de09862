/*
 * Walks a player through the fort and island contests by tapping the pages, and checks what the
 * pages show, what the managers hold, which requests went out and which mails came. A walk enters
 * the city first and then opens a contest from there, since the taps need the page before them to
 * be open. Gm commands and PassTo end or begin a contest without waiting for its real hours. The
 * first test needs no pages and checks the plain rules for station pages and moorings.
 */
#include "WalkTest.h"
#include "guild/Open.h"
#include "guild/float_island/Boats.h"
#include "guild/fort/Page_FortPlayerInfo.h"
#include "guild/model/FloatIslandManager.h"
#include "guild/model/FortFightManager.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/MailManager.h"

namespace game {
namespace {

TEST(StationRules, PagesAndMoorings) {
    // Six stations fill a page, so the seventh opens a second one.
    EXPECT_EQ(StationPagesFor(6), 1);
    EXPECT_EQ(StationPagesFor(7), 2);
    // There is always a page 1, even when the count is 0.
    EXPECT_EQ(ClampStationPage(2, 0), 1);
    EXPECT_EQ(ClampStationPage(0, 3), 1);
    // A boat moors 120 to the side and 20 below the first point: left, at 500 - 120 = 380, when
    // the second point lies further left, and right, at 620, when both have the same x.
    EXPECT_EQ(MooringAt({500, 100}, {0, 0}), (Vec2{380, 80}));
    EXPECT_EQ(MooringAt({500, 100}, {500, 0}), (Vec2{620, 80}));
}

class ContestWalk : public WalkTest {
protected:
    void OpenContest(const std::string& card) {
        Tap("Page_MainCity/Tran_WorldBoss");
        Tap("Page_Challenge/" + card);
    }
    // Counts by a part of the title, with upper and lower case as written.
    static auto MailsAbout(std::string_view what) {
        return std::ranges::count_if(MailManager::Instance().Mails(),
                                     [what](const auto& mail) { return mail.Title.find(what) != std::string::npos; });
    }
    // Needs the island map to be open, and ends with the page of the island in front.
    void FlyTo(const std::string& island) {
        const auto picture = "Tran_Islands/" + island + "/Img_Island";
        if (!Sees(picture)) Drag("Page_FloatIslandMain/Tran_Map", {-300, 0}); // on a narrow screen
        Tap(picture);
        ExpectPage("Page_FightFloatIslandInfo");
    }
};

TEST_F(ContestWalk, AStationInAFortIsTakenAndARivalChallenged) {
    EnterCity();
    OpenContest("GO_Fort");
    Tap("Tran_missons/2/Img_Icon");
    // Without a station of his own the player gets a toast here; after the next tap the same role
    // opens the page of the rival.
    Tap("Page_FightFortInfo/Tran_Role");
    ExpectToast("FORT_L_14");
    Tap("Page_FightFortInfo/Tran_Ensure");
    EXPECT_EQ(FortFightManager::Instance().FortInitInfo().fort_id(), 2);
    EXPECT_EQ(
        std::ranges::count(TextsOf("Page_FightFortInfo/Tran_Positions"), PlayerDataManager::Instance().PlayerName), 1);

    Tap("Page_FightFortInfo/Tran_Role");
    // Kept to see that the same rival comes back after the detour to the team, for which his page
    // closes.
    const auto rival = TextOf("Page_FortPlayerInfo/Txt_PlayerName");
    Tap("Page_FortPlayerInfo/GO_MyTeam");
    ExpectClosed("Page_FortPlayerInfo");
    Tap("Page_SinglePvpGroup/Tran_back");
    EXPECT_EQ(TextOf("Page_FortPlayerInfo/Txt_PlayerName"), rival) << "he waits while the player looks at his own team";
    Tap("Page_FortPlayerInfo/Tran_Ensure");
    Tap("Page_SinglePvpOver/GO_NextAtLose");
    ExpectClosed("Page_FortPlayerInfo");
    // The stations are asked for again after the fight, so that the page does not show the old
    // ones.
    EXPECT_EQ(Received<pb::ReqSlipStations>().size(), 1u);
    Tap("Page_FightFortInfo/Img_Close");
    Tap("GO_FightInfo");
    EXPECT_EQ(Count("Page_FortRecord/Txt_Status"), 1);
    // Taken right before the settlement, so that the difference holds its mails and no earlier
    // ones.
    const auto mails = MailManager::Instance().Mails().size();
    Gm("fort_settle");
    ExpectClosed("Page_FortRecord");
    ExpectClosed("Page_FortMain");
    EXPECT_EQ(MailManager::Instance().Mails().size(), mails + 2) << "for his own place, and for that of his guild";
    // The settlement has closed the pages of the fort, so the way to the ranks begins anew.
    OpenFort();
    Tap("GO_Rank");
    ExpectPage("Page_FortRank");
}

TEST_F(ContestWalk, ThePlainResultOfAFortFightLeadsBackToFreshStations) {
    EnterCity();
    OpenContest("GO_Fort");
    Tap("Tran_missons/2/Img_Icon");
    for (const bool win : {true, false}) {
        // The page is opened by hand, so both results can be shown without a fight. The button
        // named for a defeat is also the one that closes a victory.
        pages_.OpenUI<Page_FortOver>([win](auto& page) { page.Init(win); });
        Settle();
        EXPECT_EQ(Sees("Page_FortOver/GO_Lose"), !win);
        Tap("Page_FortOver/GO_NextAtLose");
        ExpectClosed("Page_FortOver");
    }
    // One request for each closing, whether won or lost.
    EXPECT_EQ(Received<pb::ReqSlipStations>().size(), 2u);
}

TEST_F(ContestWalk, AFortIsPagedAndItsRanksAreFetchedOnce) {
    EnterCity();
    OpenContest("GO_Fort");
    Tap("Tran_missons/4/Img_Icon");
    Tap("GO_Next");
    // The second page must still be there after the connection is back, instead of a jump to the
    // first.
    CutConnection();
    EXPECT_EQ(TextOf("Txt_Page"), "2/2");
    EXPECT_TRUE(Sees("Page_FightFortInfo/Tran_Role"));
    Tap("GO_Prev");
    // The filter leaves out stations of the own guild, which here empties the first page.
    Tap("Tog_CanAttack");
    EXPECT_EQ(Count("Page_FightFortInfo/Tran_Role"), 0) << "all six are of the own guild";
    Tap("Page_FightFortInfo/Img_Close");

    Tap("Page_FortMain/GO_Rank");
    Tap("UITGP_BigMenu/Tab1");
    Tap("UITGP_BigMenu/Tab0");
    // One request for the tab that opens first and one for Tab1; going back to Tab0 uses what is
    // already there.
    EXPECT_EQ(Received<pb::ReqFortRanks>().size(), 2u);
    Gm("fort_close");
    ExpectClosed("Page_FortRank");
}

TEST_F(ContestWalk, AnIslandIsWonItsTaskClaimedAndTheContestSettled) {
    EnterCity();
    OpenContest("GO_FloatIsland");
    FlyTo("3");
    Tap("Page_FightFloatIslandInfo/Tran_Role");
    Tap("Page_FloatIslandPlayerInfo/GO_MyTeam");
    Tap("Page_SinglePvpGroup/Tran_back");
    Tap("Page_FloatIslandPlayerInfo/Tran_Ensure");
    ExpectClosed("Page_FloatIslandPlayerInfo");
    // Nobody taps the page of the victory: it has to go away by itself within this time.
    Wait(2);
    ExpectClosed("Page_FloatIslandFightWin");
    EXPECT_EQ(FloatIslandManager::Instance().MyFiId(), 3);
    Tap("Page_FightFloatIslandInfo/Img_Close");

    Tap("Page_FloatIslandMain/GO_Rank");
    Tap("Page_FloatIslandRank/GO_Close");
    const auto mails = MailManager::Instance().Mails().size();
    Gm("island_settle");
    EXPECT_EQ(TextOf("Txt_MyScore"), "Points: 50");
    EXPECT_EQ(MailManager::Instance().Mails().size(), mails + 2) << "for both rankings";
    // The new contest closes the page with the score, yet the task earned in the old one can still
    // be claimed.
    Gm("island_open");
    ExpectClosed("Page_FloatIslandCount");
    Tap("GO_Achievement");
    Tap("Page_FloatIslandTask/Btn_Claim");
    ExpectPage("Page_TaskReward");
}

TEST_F(ContestWalk, ADefeatOnAnIslandCountsDownToTheRebirth) {
    EnterCity();
    OpenContest("GO_FloatIsland");
    Tap("Page_FloatIslandMain/Tran_Help");
    Tap("TogGr_Menu/Tab2");
    EXPECT_NE(TextOf("Txt_Rules"), "");
    Tap("Page_FloatIslandHelper/GO_Close");
    FlyTo("2");
    Tap("Tran_Ensure");
    EXPECT_TRUE(Sees("Page_FightFloatIslandInfo/Img_Self"));

    // The defeat comes as a message and not from a fight, so the test does not hang on how a fight
    // ends.
    pb::S2CNotifyEnterFI defeat;
    defeat.set_fi_id(1);
    defeat.set_fail(true);
    defeat.set_hp_percent(10000);
    Push(defeat);
    ExpectClosed("Page_FightFloatIslandInfo");
    EXPECT_TRUE(FloatIslandManager::Instance().IsReborning());
    // Longer than the countdown; after it the player can fly to an island again.
    Wait(6);
    EXPECT_FALSE(FloatIslandManager::Instance().IsReborning());
    FlyTo("3");
}

TEST_F(ContestWalk, ACrowdedIslandHasASecondPage) {
    EnterCity();
    OpenContest("GO_FloatIsland");
    FlyTo("5");
    // Here the text tells seven stations taken out of eight, not the page as in a fort. The first
    // page shows six names.
    EXPECT_EQ(TextOf("Page_FightFloatIslandInfo/Txt_Page"), "7/8");
    EXPECT_EQ(Count("Page_FightFloatIslandInfo/Txt_PlayerName"), 6);
    Tap("Tran_Ensure");
    EXPECT_TRUE(Sees("Page_FightFloatIslandInfo/Img_Self")) << "the page has turned to his station, the eighth";
    // The seventh player and himself, the two beyond the first six.
    EXPECT_EQ(Count("Page_FightFloatIslandInfo/Txt_PlayerName"), 2);
    Tap("GO_Prev");
    EXPECT_EQ(Count("Page_FightFloatIslandInfo/Txt_PlayerName"), 6);

    // Unlike in a fort, a cut leads back to the map, from which the island can be opened again.
    CutConnection();
    ExpectPage("Page_FloatIslandMain");
    FlyTo("5");
}

TEST_F(ContestWalk, FiveOtherBoatsAreSeenAtATime) {
    EnterCity();
    OpenContest("GO_FloatIsland");
    for (int player = 1; player <= 6; ++player) {
        // Six landings are handed straight to the manager within one frame, one more than there
        // are boats to show them.
        pb::S2CNotifyPlayerEnterFI landed;
        landed.set_fi_id(3);
        landed.mutable_station()->set_player_id(player);
        FloatIslandManager::Instance().S2CNotifyPlayerEnterFI(landed);
    }
    player_.Frames();
    EXPECT_EQ(Count("Tran_OtherFlyBoats/GoFlyBoat"), 5);
    Wait(3);
    EXPECT_EQ(Count("Tran_OtherFlyBoats/GoFlyBoat"), 0);
}

TEST_F(ContestWalk, TheIslandsEndInTheEveningAndBeginAnewAtMidnight) {
    EnterCity();
    OpenContest("GO_FloatIsland");
    FlyTo("2");
    Tap("Tran_Ensure");
    EXPECT_EQ(FloatIslandManager::Instance().GetFloatIsland(3)->status(), pb::FI_ONE);
    // The status of an island changes with the flush while the contest goes on.
    PassTo(FloatIslandManager::Instance().NextFlushTime());
    EXPECT_EQ(FloatIslandManager::Instance().GetFloatIsland(3)->status(), pb::FI_DOUBLE);
    PassTo(server::NextMidnight());
    // SwitchTime is read after midnight has passed, as each switch sets the next: this one ends
    // the contest, the one further down begins a new one.
    PassTo(FloatIslandManager::Instance().SwitchTime());
    ExpectPage("Page_FloatIslandCount");
    EXPECT_NE(TextOf("Txt_MyScore"), "Points: 0") << "the time on the island counts";
    EXPECT_EQ(MailsAbout("The islands"), 2);
    Tap("Page_FloatIslandCount/GO_MASK");
    EXPECT_TRUE(Sees("Page_FloatIslandMain/GO_NextTime"));

    PassTo(FloatIslandManager::Instance().SwitchTime());
    EXPECT_TRUE(Sees("Page_FloatIslandMain/GO_RemainTime"));
    // The new contest puts him on island 1, not on the 2 he held, and its beginning sends no
    // mails.
    EXPECT_EQ(FloatIslandManager::Instance().MyFiId(), 1);
    EXPECT_EQ(MailsAbout("The islands"), 2);
}

TEST_F(ContestWalk, TheFortsEndInTheEveningAndBeginAnewAtMidnight) {
    EnterCity();
    OpenContest("GO_Fort");
    Tap("Tran_missons/2/Img_Icon");
    Tap("Page_FightFortInfo/Tran_Ensure");
    PassTo(FortFightManager::Instance().FortInitInfo().close_time());
    ExpectClosed("Page_FortMain");
    EXPECT_EQ(MailsAbout("forts"), 2);
    Tap("Page_Challenge/GO_Fort");
    ExpectToast("UI_ACTIVITY_NOT_OPEN");

    // The same field now holds another time: while the forts are closed it tells when they open,
    // so it has to be read again.
    PassTo(FortFightManager::Instance().FortInitInfo().close_time());
    Tap("Page_Challenge/GO_Fort");
    ExpectPage("Page_FortMain");
    EXPECT_EQ(FortFightManager::Instance().FortInitInfo().fort_id(), 0);
}

TEST_F(ContestWalk, AContestThatEndsUnderAnotherPageIsOverWhenThatCloses) {
    EnterCity();
    // The contest ends while the team page covers it, so its pages must notice once they are back
    // in front.
    const auto endUnderTheTeam = [this](const std::string& command) {
        pages_.OpenUI("Page_SinglePvpGroup");
        Settle();
        Gm(command);
        Tap("Page_SinglePvpGroup/Tran_back");
    };
    OpenContest("GO_Fort");
    Tap("Tran_missons/2/Img_Icon");
    ExpectPage("Page_FightFortInfo");
    endUnderTheTeam("fort_close");
    // Both pages of the fort are gone, as there is nothing to see without a contest.
    ExpectPage("Page_Challenge");
    EXPECT_FALSE(IsOpen("Page_FightFortInfo"));

    Tap("Page_Challenge/GO_FloatIsland");
    FlyTo("3");
    endUnderTheTeam("island_close");
    // The map stays open between two contests, so just the page of the single island goes.
    ExpectPage("Page_FloatIslandMain");
    EXPECT_FALSE(IsOpen("Page_FightFloatIslandInfo"));
}

TEST_F(ContestWalk, WhoHasNoRankOnTheIslandsSeesThePowerOfHisTeam) {
    EnterCity();
    OpenContest("GO_FloatIsland");
    Tap("Page_FloatIslandMain/GO_Rank");
    EXPECT_TRUE(Sees("Tran_MyRank/Txt_OutRank"));
    EXPECT_NE(TextOf("Tran_MyRank/Txt_Power"), "0");
}

TEST_F(ContestWalk, TheRestlessPlayerFindsNothingAtTheForts) {
    EnterCity();
    // Nothing is expected here directly: Roam gets forty as its measure and, as an action, the way
    // into the contest.
    Roam(40, [this] { OpenContest("GO_Fort"); });
}

TEST_F(ContestWalk, TheRestlessPlayerFindsNothingOnTheIslands) {
    EnterCity();
    Roam(40, [this] { OpenContest("GO_FloatIsland"); });
}

} // namespace
} // namespace game

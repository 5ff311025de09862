/*
 * Plays the guild fight by tapping through its pages, and checks both what they show and what
 * GuildManager holds afterwards. A test opens the fight tab and moves the cycle on with NextPhase,
 * so the number of phases passed decides which controls are there: crews are sent after one,
 * opponents are found after two, fights run after three, results stand after four, and the fifth
 * leads back to sign-up. Some states are set by a pushed server message or by a request sent
 * without its page.
 */
#include "PlayFight.h"
#include "TeamPage.h"
#include "battle_ui/result/ResultRules.h"
#include "engine/ui/Canvas.h"
#include "guild/fight/AllocationPages.h"
#include "guild/fight/FightStanding.h"
#include "guild/fight/FortViews.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"

namespace game {
namespace {

class GuildFightWalk : public WalkWithTeam {
protected:
    void OpenTab() {
        EnterCity();
        Tap("guildimg");
        Tap("TogGr_Opreate/Tab3");
    }
    // The count is relative to the phase the cycle is in: a 2 after an earlier 1 ends at the
    // fights, just as a 3 from sign-up does. Settle runs once, after the last command.
    void NextPhase(int count = 1) {
        for (int i = 0; i < count; ++i) Gm("guildfight");
        Settle();
    }
    // The first tap brings up a question, and the sign-up needs the OK that answers it.
    void SignUp() {
        Tap("Img_SignUp_SignUp");
        Tap(SayingKey("UI_OK"));
    }
};

// The blocks build on one another: he signs up, is sent to a fort, and can therefore fight there
// two phases later. A step that the rest stands on is checked with ASSERT, so that a failure stops
// the walk at its cause.
TEST_F(GuildFightWalk, TheLeaderGoesThroughAWholeCycle) {
    OpenTab();
    SignUp();
    ASSERT_TRUE(guildFight::IsSignedUp());

    NextPhase();
    Tap("GO_Manage");
    TapRow("Page_GuildAllocationNew/List_People", Saying(GuildManager::Instance().SelfGuildPlayerInfo()->name()));
    Tap("GO_Allocation");
    // No fort was tapped before the crew was sent, so this also shows that the page starts with
    // the first fort chosen.
    ASSERT_EQ(guildFight::OwnFort(), guildFight::FortAt(0));
    Tap("Page_GuildAllocationNew/Fort1");
    TapRow("Page_GuildAllocationNew/List_People", Saying(GuildManager::Instance().SelfGuildPlayerInfo()->name()));
    Tap("GO_Allocation"); // he is taken, so nothing has changed
    ExpectClosed("Page_GuildAllocationNew");

    NextPhase();
    Tap("Img_Divied_Divied");
    ExpectToast("GUILD_FIGHT_WAIT_DIVIDE");

    NextPhase();
    Tap("Tran_Fort0");
    Wait(1);
    // The ranking may still be absent, which gives a null pointer, so it is asserted before it is
    // read. He has not fought yet and is expected in the last place.
    const auto* ranks = GuildManager::Instance().FortRanks(guildFight::OwnFort());
    ASSERT_TRUE(ranks);
    EXPECT_EQ(ranks->Ranks.back().player_id(), guildFight::OwnId());
    Tap("Img_FortAllocation_fight");
    FightWithTheTeam();
    WinFight();
    ExpectPage("Page_Balance", 30);
    Tap("Page_Balance/GO_Continue");
    // The rise comes some time after the page itself. Looking for the fall only once the rise is
    // there keeps that check from passing merely because nothing has been drawn yet.
    player_.WaitUntil("the rise at the fort", [this] { return Sees("Page_Balance/Img_Up"); });
    EXPECT_FALSE(Sees("Page_Balance/Img_Down"));
    Tap("GO_Next");
    ExpectPage("Page_GuildHall");
    EXPECT_EQ(guildFight::StatusInfo().left_fight_count(), 2);
    EXPECT_GT(GuildManager::Instance().SelfGuildPlayerInfo()->hurt(), 0) << "his record for the next fight";
    Tap("GO_Ranks");
    const auto guildRanks = GuildManager::Instance().GuildFightOutRanks().value();
    const auto ownGuild = GuildManager::Instance().GuildInfo()->uid();
    EXPECT_GT(std::ranges::find(guildRanks, ownGuild, &pb::MsgGuildFightRank::guild_id)->score(), 0);
    Tap("TogGr_Rank/Tab1");
    EXPECT_GT(GuildManager::Instance().SelfGuildPlayerInfo()->score(), 0);
    Tap("Page_GuildHall/Tran_back");
    Tap("guildimg");
    EXPECT_TRUE(Sees("GO_Fight/GO_Ranks")) << "the last fight was that at his fort";

    // The same question is asked on both sides of the phase change, so that the end of the fights
    // is what turns the answer.
    EXPECT_TRUE(resultRules::CheckTryAgainBySource());
    NextPhase();
    EXPECT_FALSE(resultRules::CheckTryAgainBySource()) << "the time of the fights is over";
    Tap("GO_HelpInfo");
    Tap("TogGr_Menu/Tab1");
    // The cycle whose fights have just ended is the one entry of the history.
    EXPECT_EQ(GuildManager::Instance().GuildFightHistory().value().size(), 1u);
    Tap("TogGr_Menu/Tab2");
    Tap("Page_GuildFortHelper/GO_Close");

    NextPhase();
    EXPECT_FALSE(guildFight::IsSignedUp());
    EXPECT_TRUE(Sees("Img_SignUp_SignUp"));
}

TEST_F(GuildFightWalk, AnOpenTabFollowsThePhasesAsTheirTimeIsOver) {
    OpenTab();
    for (const auto* phase : {"Sending crews", "Finding opponents", "Fighting", "Results", "Sign-up"}) {
        // The time is read anew in each pass, as it is the end of the phase that is running then.
        // The clock is moved there and no command is sent, so the five passes lead from sign-up
        // round to sign-up again.
        PassTo(guildFight::StatusInfo().time());
        // Only the start of the text is compared, over the length of the phase's name; what
        // follows the name is left open.
        EXPECT_EQ(TextOf("Txt_GuildFightTime").substr(0, std::strlen(phase)), phase);
    }
    EXPECT_TRUE(Sees("Img_SignUp_SignUp"));
    EXPECT_EQ(TakeToasts(), std::vector<std::string>{});
}

TEST_F(GuildFightWalk, ANewPhaseEndsTheViewsOfAFort) {
    OpenTab();
    NextPhase(3);
    Tap("Tran_Fort1");
    // Opened, closed and opened again, the monster view lies over the fort view when the phase
    // ends, so both have to go.
    Tap("GO_FortAllocation_MonsterInfo");
    Tap("GO_FortMonsterClose");
    Tap("GO_FortAllocation_MonsterInfo");
    NextPhase();
    EXPECT_TRUE(Sees("Img_Rank_Fight"));
    EXPECT_FALSE(Sees("GO_FortAllocation_Close"));
    EXPECT_FALSE(Sees("GO_FortMonsterClose"));
}

TEST_F(GuildFightWalk, AnOpenRankingStaysWhenTheFightsEnd) {
    OpenTab();
    NextPhase(3);
    Tap("TogGr_Rank/Tab1");
    NextPhase();
    EXPECT_TRUE(Sees("GO_Rank/Tran_Members"));
    EXPECT_FALSE(player_.WaitFor("Img_Rank_Fight")->Get<FadeGroup>()->BlocksHits()) << "the button takes no taps";
    Tap("GO_Ranks");
    EXPECT_TRUE(Sees("GO_Rank/Tran_Guilds"));
}

TEST_F(GuildFightWalk, TheOwnRowCanBeLocatedWhileItIsOutOfSight) {
    OpenTab();
    NextPhase(3);
    pb::ResGuildFightRank ranking;
    // Every entry is a copy of one the server sent, with its id and name replaced. Place 0 gets
    // the id of the own guild and the name "Guild 0"; places 1 to 29 use their number as id.
    // Thirty rows are enough for the first to scroll out of sight.
    for (int place = 0; place < 30; ++place) {
        auto& guild = *ranking.add_ranks() = GuildManager::Instance().GuildFightOutRanks()->front();
        guild.set_guild_id(place == 0 ? GuildManager::Instance().GuildInfo()->uid() : place);
        guild.set_name(fmt::format("Guild {}", place));
    }
    Push(ranking);
    EXPECT_FALSE(Sees("GO_Rank_Location"));
    ScrollTo("List_Rank_Guild", Saying("Guild 29"));
    Tap("GO_Rank_Location");
    EXPECT_TRUE(Sees(Saying("Guild 0")));
}

TEST_F(GuildFightWalk, TheEditorOfOneFortClosesWhenItsCrewIsAccepted) {
    OpenTab();
    NextPhase();
    const int fort = guildFight::FortAt(2);
    // The page is opened without a tap, and the callback tells it which fort it edits.
    UIManagerEx::Instance().OpenUI<Page_GuildFortAllocation>([fort](auto& page) { page.Refresh(fort); });
    TapRow("Page_GuildFortAllocation/List_People", Saying("Juniper"));
    Tap("GO_Allocation");
    ExpectClosed("Page_GuildFortAllocation");
    EXPECT_EQ(GuildManager::Instance().GetFortAllocationInfoByMissionId(fort).size(), 1u);
}

TEST_F(GuildFightWalk, AMemberWhoLeavesTheGuildIsNotOfferedForTheCrews) {
    OpenTab();
    // Takes the first of those signed up, so each call removes another member. The name is fetched
    // before the push, since the member can't be looked up afterwards. The check before the push
    // proves that the list is the right one; otherwise a wrong path would pass as "not listed".
    const auto leave = [this](const std::string& list) {
        pb::S2CNotifyRemoveGuildPlayer gone;
        gone.set_player_id(guildFight::SignUps().front());
        const auto name = GuildManager::Instance().GetGuildPlayer(gone.player_id())->name();
        const auto isListed = [&] { return std::ranges::count(TextsOf(list), name) > 0; };
        EXPECT_TRUE(isListed()) << list;
        Push(gone);
        EXPECT_FALSE(isListed()) << list;
    };
    leave("Page_GuildHall/GO_SignUp");
    NextPhase();
    Tap("GO_Manage");
    leave("Page_GuildAllocationNew");
    Tap("Page_GuildAllocationNew/GO_Cancel");
    UIManagerEx::Instance().OpenUI<Page_GuildFortAllocation>([](auto& page) { page.Refresh(guildFight::FortAt(0)); });
    Settle();
    leave("Page_GuildFortAllocation");
}

TEST_F(GuildFightWalk, WhoIsThrownOutWhileHeSendsCrewsIsOutOfThatPageToo) {
    OpenTab();
    NextPhase();
    Tap("GO_Manage");
    pb::S2CNotifyRemoveGuildPlayer gone;
    gone.set_player_id(guildFight::OwnId());
    Push(gone);
    ExpectPage("Page_MainCity");
    EXPECT_FALSE(IsOpen("Page_GuildAllocationNew"));
}

TEST_F(GuildFightWalk, AFullCrewStaysAsItIs) {
    OpenTab();
    NextPhase();
    auto people = guildFight::SignUps();
    // Fills the sign-ups up to ten. The step of the loop adds the id after the body has pushed it,
    // so both use the same one: with three people at the start, ids 1 to 7 would follow.
    for (std::int64_t id = 1; people.size() < 10; people.push_back(id++)) {
        pb::S2CNotifyGuildPlayerSignUp signUp;
        signUp.set_player_id(id);
        Push(signUp);
    }
    pb::S2CNotifyDipatchChange full;
    auto& crew = *full.add_dispatch();
    crew.set_mission_id(guildFight::FortAt(0));
    crew.mutable_dispatchs()->Add(people.begin(), people.end());
    Push(full);

    Tap("GO_Manage");
    EXPECT_EQ(TextOf("Txt_AllocationPeople"), "10/10");
    TapRow("Page_GuildAllocationNew/List_People", Saying("Juniper"));
    ExpectToast("GUILD_FIGHT_FORT_MAX_ALLOC_PEOPLE_TIPS");
    // The toast alone would not show that the crew was left as it was, so the count is read once
    // more.
    EXPECT_EQ(TextOf("Txt_AllocationPeople"), "10/10");
}

TEST_F(GuildFightWalk, AnOfficerRecallsAMemberFromTheCrewOfAFort) {
    OpenTab();
    NextPhase();
    const int fort = guildFight::FortAt(0);
    GuildRequestDispatcher::Instance().ReqSetDispatch(fort, {guildFight::SignUps().front()});
    Settle();
    const auto view = player_.WaitFor("GO_Fight")->GetBelow<GuildFight_FortInfo>().front();
    // The view is set up by hand, with the fort named before Fill puts its crew on show.
    view->MissionId = fort;
    view->Active(true);
    view->Fill();
    EXPECT_EQ(TextOf("Txt_FortAllocation_AllocationPeople"), "1/10");
    Tap("List_FortAllocation_AllocationPeople/GO_Remove");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(guildFight::CrewText(GuildManager::Instance().GetFortAllocationInfoByMissionId(fort).size()), "0/10");
}

TEST_F(GuildFightWalk, TheTipsTellOfTheMonstersAtTheOwnFort) {
    OpenTab();
    SignUp();
    NextPhase();
    GuildRequestDispatcher::Instance().ReqSetDispatch(guildFight::FortAt(0), {guildFight::OwnId()});
    NextPhase(2);
    // With no fort chosen the tips open the helper page. Once a fort is chosen they open the
    // monster view, and that shows his own fort, the first, although the second was tapped.
    Tap("GO_Fight_Tips");
    Tap("Page_GuildFortHelper/GO_Close");
    Tap("Tran_Fort1");
    Tap("GO_Fight_Tips");
    EXPECT_EQ(player_.WaitFor("GO_Fight")->GetBelow<GuildFight_FortMonster>().front()->MissionId,
              guildFight::FortAt(0));
    Tap("GO_FortMonsterClose");
    EXPECT_FALSE(Sees("Txt_FortAllocation_Name") || Sees("GO_Select")) << "the map alone is left";
}

TEST_F(GuildFightWalk, AFortLosesItsMarkOnlyOnTheWayBackToTheMapAlone) {
    OpenTab();
    Tap("Tran_Fort1");
    Tap("GO_FortMonsterClose");
    EXPECT_TRUE(Sees("Tran_Fort1/GO_Select"));
    NextPhase(3);
    Tap("Tran_Fort2");
    Tap("GO_FortAllocation_Close");
    EXPECT_TRUE(Sees("Img_Rank_Fight") && Sees("Tran_Fort2/GO_Select"));

    // Leaving the tab and coming back starts it afresh. Closing a fort then leads to the map with
    // no ranking beside it, and there the mark goes too, unlike in the two cases above.
    Tap("TogGr_Opreate/Tab0");
    Tap("TogGr_Opreate/Tab3");
    Tap("Tran_Fort0");
    Tap("GO_FortAllocation_Close");
    EXPECT_FALSE(Sees("Img_Rank_Fight") || Sees("GO_Select"));
}

TEST_F(GuildFightWalk, AMemberTakenOutOfACrewBelongsToItUntilThatIsSent) {
    OpenTab();
    NextPhase();
    const int fort = guildFight::FortAt(0);
    const auto member = guildFight::SignUps().front();
    const auto row = Saying(GuildManager::Instance().GetGuildPlayer(member)->name());
    GuildRequestDispatcher::Instance().ReqSetDispatch(fort, {member});
    Settle();
    Tap("GO_Manage");
    // He starts in the crew, 1/10. The first tap takes him out, the second puts him back and the
    // third takes him out again, all without sending anything.
    for (const auto* crew : {"0/10", "1/10", "0/10"}) {
        TapRow("Page_GuildAllocationNew/List_People", row);
        EXPECT_EQ(TextOf("Page_GuildAllocationNew/Txt_AllocationPeople"), crew);
    }
    CutConnection(); // which fills the rows anew
    // Drops the toasts of the reconnect, so that the first one read below comes from the tap. It
    // names the fort because the server still has him there.
    TakeToasts();
    TapRow("Page_GuildAllocationNew/List_People", row);
    EXPECT_NE(TakeToasts().at(0).find(guildFight::FortName(fort)), std::string::npos);
}

TEST_F(GuildFightWalk, AMemberAtNoFortCannotFight) {
    OpenTab();
    SignUp();
    NextPhase(3);
    Tap("Img_Rank_Fight");
    ExpectToast("GUILD_FIGHT_NO_FORT");
    Roam(60);
}

} // namespace
} // namespace game

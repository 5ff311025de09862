/*
 * Walks through the arena pages as a player would: taps and drags act, and the checks read the
 * shown texts, the client's singletons and the messages that the test server received. EnterCity
 * comes first and may take a lambda that alters the server's player, so a walk can start without a
 * leader or without challenges left. Most walks then open the arena page, while others push a
 * finished duel straight to the client and watch its replay. The price rule is tested on its own,
 * without any page.
 */
#include "PlayFight.h"
#include "WalkTest.h"
#include "battle_ui/arena/ArenaRules.h"
#include "battle_ui/arena/SinglePvpBattleManager.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "net/HeatBeatThread.h"
#include "roles/model/GroupManager.h"
#include "server/services/Duels.h"

namespace game {

namespace {

class ArenaWalk : public WalkTest {
protected:
    void OpenArenaPage() {
        Tap("Page_MainCity/Tran_WorldBoss");
        Tap("Page_Challenge/GO_SinglePvp");
        ExpectPage("Page_SinglePvpMain");
    }
    // Taps the button in the row that shows the rival's name, so the list of opponents has to be
    // on screen. It checks nothing itself: the callers go on to expect either the battle page or a
    // toast that refuses the challenge.
    void Challenge(const std::string& rival) { TapRow("List_RivalItem", Saying(rival), "GO_Challenge"); }
    static const SinglePvpManager& Arena() { return SinglePvpManager::Instance(); }
    static SinglePvpBattleManager& Replay() { return SinglePvpBattleManager::Instance(); }

    // Builds one side of a duel, with the same power for each unit. An empty inner list still adds
    // a line without units, whereas an empty outer list gives no line at all.
    static pb::MsgSFightFormation Lanes(const std::vector<std::vector<int>>& cardIds, int power) {
        pb::MsgSFightFormation lanes;
        for (const auto& cards : cardIds) {
            auto& line = *lanes.add_line();
            // The line is already added here, so the size less one is its own index, counted from
            // 0.
            line.set_index(lanes.line_size() - 1);
            for (const int cardId : cards) {
                auto& unit = *line.add_unit();
                unit.set_card_id(cardId);
                unit.set_power(power);
            }
        }
        return lanes;
    }
};

TEST(ArenaPrices, TheLastPriceHoldsForAllLaterChallenges) {
    // The arguments are the prices, the number already bought and the number wanted. With none
    // bought, two cost 10 + 20 = 30.
    EXPECT_EQ(PriceOfChallenges({10, 20, 50}, 0, 2), 30);
    // The third costs 50, and the fourth and fifth, which are past the end of the list, repeat
    // that last price: 3 * 50 = 150.
    EXPECT_EQ(PriceOfChallenges({10, 20, 50}, 2, 3), 150);
    EXPECT_EQ(PriceOfChallenges({10}, 4, 2), 20);
    EXPECT_EQ(PriceOfChallenges({10}, 0, 0), 0);
    EXPECT_EQ(PriceOfChallenges({}, 0, 1), 0);
}

TEST_F(ArenaWalk, CardsArePlacedByTapAndDragAndSlotsAreSwapped) {
    EnterCity();
    OpenArenaPage();
    Tap("GO_Team");
    // A copy, because the drags below change GroupLines and are compared with this state.
    const auto before = Arena().GroupLines;
    const int count = Arena().CardCount(), power = Arena().CalculateTotalPower();
    DragOnto("Tran_Line1/Pos1/CardHead", "Tran_Line2/Pos1/CardHead");
    EXPECT_EQ(Arena().GroupLines[0][0], before[1][0]);
    EXPECT_EQ(Arena().GroupLines[1][0], before[0][0]);

    DragOnto("Tran_Line1/Pos1/CardHead", "Tran_Line3/Pos6/CardHead");
    EXPECT_EQ(Arena().GroupLines[2][5], before[1][0]);
    EXPECT_EQ(Arena().CardCount(), count);

    Tap(Saying("Solenne"));
    EXPECT_NE(Arena().GroupLines[0][0], 0);
    DragOnto(Saying("Moss"), "Tran_Line1/Pos5/CardHead");
    EXPECT_NE(Arena().GroupLines[0][4], 0);
    EXPECT_GT(Arena().CalculateTotalPower(), power);

    const auto shown = Arena().GroupLines;
    // The power text is no slot, so this drop must change nothing. The comparison comes after the
    // connection was cut, so it also covers the line-up that the client has then.
    DragOnto(Saying("Burdock"), "Page_SinglePvpGroup/Txt_TeamPower");
    CutConnection();
    EXPECT_EQ(Arena().GroupLines, shown);
}

TEST_F(ArenaWalk, WhoHasNoLeaderForTheArenaChoosesOneAndFights) {
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifySinglePvpGroupInit>().set_role_id(0); });
    OpenArenaPage();
    Tap("GO_Team");
    Tap("Page_SinglePvpGroup/Leader");
    Tap("Page_RoleSelect/GO_Like");
    Tap("Page_SinglePvpGroup/Tran_back");
    Challenge("Clover");
    ExpectPage("Page_SinglePvpBattle");
}

TEST_F(ArenaWalk, TheServerReckonsThePowerThatTheClientShows) {
    EnterCity();
    OpenArenaPage();
    EXPECT_EQ(server::PowerOf(server::ArenaLanes(OnServer())), Arena().CalculateTotalPower());
    const auto team = GroupManager::Instance().GetGroup(GroupManager::Instance().DefaultGroupId());
    EXPECT_EQ(server::PersonOf(OnServer()).power, GroupManager::TeamPower(*team));
}

TEST_F(ArenaWalk, AWatchedWinRaisesTheScoreAndLeadsBackToTheArena) {
    EnterCity();
    OpenArenaPage();
    // Read before the fight, since the page must later show this value plus the score from the
    // fight's balance.
    const int score = Arena().BCInfo.score();
    Challenge("Clover");
    ExpectPage("Page_SinglePvpBattle");
    ExpectPage("Page_SinglePvpOver", 120);
    Wait(1);
    EXPECT_EQ(Music(), "ui_sound_music_battle_bg");
    const auto fight = *Arena().BattleInfo;
    ASSERT_TRUE(fight.win());
    EXPECT_EQ(TextOf("Page_SinglePvpBattle/Txt_SelfScore"), std::to_string(fight.atker_num()));
    EXPECT_EQ(TextOf("Page_SinglePvpBattle/Txt_EnemyScore"), std::to_string(fight.defer_num()));
    Tap("GO_NextAtLose");
    ExpectPage("Page_SinglePvpMain");
    EXPECT_EQ(TextOf("Page_SinglePvpMain/Txt_Score"), std::to_string(score + fight.balance().score()));
    EXPECT_EQ(TextOf("Txt_Challenge"), "4/5");

    Gm("arena_attack 1");
    Tap("UITGP_BigMenu/Tab2");
    EXPECT_TRUE(Sees(SayingKey("BCF_SUCCESS")));
    // One record is the player's own challenge, the other the attack that the command made. Both
    // must outlast the end of the season below.
    EXPECT_EQ(Count("Com_PvpRecordItem"), 2);
    Gm("arena_settle");
    EXPECT_EQ(TextOf("Txt_Season"), "Season 2");
    EXPECT_EQ(Count("Com_PvpRecordItem"), 2);
    Tap("Page_SinglePvpMain/Tran_back");
    ExpectPage("Page_MainCity");
}

TEST_F(ArenaWalk, ASeasonEndsOnMonday) {
    EnterCity();
    OpenArenaPage();
    // Seven midnights in a row include exactly one Monday, whichever day the walk starts on, so
    // the season goes up by one and not by two.
    for (int day = 0; day < 7; ++day) PassTo(server::NextMidnight());
    EXPECT_EQ(TextOf("Txt_Season"), "Season 2");
}

TEST_F(ArenaWalk, ReservesStepUpAndASkipIsFinal) {
    EnterCity();
    // The player's weak cards fall at once to rivals of nine times their power, which brings up
    // the reserves. The third lane has a card but no rival.
    Push(server::Duel(Lanes({{1001, 1002, 1003, 1004}, {1005, 1006}, {1007}}, 100),
                      Lanes({{1011, 1012}, {1013, 1014, 1015}, {}}, 900), pb::SP_BATTLE_CLOUD));
    ExpectPage("Page_SinglePvpBattle");
    // Lanes one and two have cards waiting, lane three has none. After the first turn 1002 has
    // stepped up in lane one with others behind it, while 1006 was the last of lane two, so one
    // head is left.
    EXPECT_EQ(Count("Tran_Self/Head"), 2);
    FightUntil([&] { return Replay().TurnCount == 1; }, 0.05);
    Wait(2.9);
    EXPECT_EQ(Count("Tran_Self/Head"), 1);
    EXPECT_EQ(Replay().GetLineCurrFightCardAnimationController(eCamp::Player, 0)->cardData.ID, 1002);
    EXPECT_FALSE(Replay().GetLineCurrFightCardAnimationController(eCamp::Player, 2)) << "it has no opponent";

    Tap("GO_Skip");
    ExpectPage("Page_SinglePvpOver");
    const int turn = Replay().TurnCount;
    // A replay that still ran behind the result page would raise TurnCount during this wait.
    Wait(10);
    EXPECT_EQ(Replay().TurnCount, turn);
    EXPECT_FALSE(Sees("Txt_Change"));
    Tap("GO_NextAtLose");
    ExpectPage("Page_SinglePvpMain");
}

TEST_F(ArenaWalk, AFightWithoutCardsOrScoreStillEnds) {
    EnterCity();
    auto fight = server::Duel(Lanes({}, 0), Lanes({}, 0), pb::SP_BATTLE_CLOUD);
    // The message claims a win although there are no units that could have fought for it.
    fight.set_win(true);
    Push(fight);
    ExpectPage("Page_SinglePvpOver", 20);
    Wait(1);
    EXPECT_EQ(Arena().BCInfo.score(), 1280);
}

TEST_F(ArenaWalk, ChallengesAreBoughtAtRisingPricesUpToTheLimit) {
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifyBCInit>().set_chanlenge_count(0); });
    OpenArenaPage();
    Challenge("Clover");
    ExpectToast("CHANLLENGE_COUNT_NOT_ENOUGH");
    Tap("GO_Buy");
    // Four taps ask for more than the limit allows. The choice stops at 3, as the count of 3/5
    // after the purchase shows, for it started at 0.
    for (int i = 0; i < 4; ++i) Tap("Tran_add");
    CutConnection(); // keeps the choice
    EXPECT_EQ(TextOf("Txt_diamond"), "120");
    Tap("Tran_Sure");
    ExpectToast("BUY_SUCCESS");
    EXPECT_EQ(TextOf("Txt_Challenge"), "3/5");
    Tap("Tran_Sure");
    ExpectToast("UI_BC_CHANLLENGE_COUNT_MAX");
}

TEST_F(ArenaWalk, ListsAreAskedForOnceAndStayInTheirTabs) {
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifySinglePvpGroupInit>().set_role_id(0); });
    OpenArenaPage();
    for (const auto* tab :
         {"UITGP_BigMenu/Tab1", "UITGP_RankToggle/Tab1", "UITGP_RankToggle/Tab0", "UITGP_BigMenu/Tab0"})
        Tap(tab);
    // One request for each of the two rankings. Going back to the first ranking and to the
    // opponents must use the lists that are already there.
    EXPECT_EQ(Received<pb::ReqBCRankList>().size(), 2u);
    EXPECT_EQ(Received<pb::ReqBCBuyFightPlayers>().size(), 1u);
    EXPECT_EQ(Count("Com_PvpRivalItem"), 5);
    Challenge("Clover");
    ExpectToast("PVP_NO_CARD");
    Tap("Page_SinglePvpMain/GO_Help");
    EXPECT_NE(TextOf("Txt_Rules"), "");
    Tap("TogGr_Menu/Tab1");
    EXPECT_EQ(Count("Com_GuildFightRewardPreview"), 4);
}

TEST_F(ArenaWalk, OpponentsStayFor5MinutesAfterTheyWereLastShown) {
    EnterCity();
    OpenArenaPage();
    // Moves the clock on, leaves the tab and returns to it. The result is the number of requests
    // since the walk began, not just the new ones.
    const auto showAgain = [this](int minutesLater) {
        setServerTime(serverTime() + minutesLater * MiscUtil::MILLIS_PER_MINUTE);
        Tap("UITGP_BigMenu/Tab2");
        Tap("UITGP_BigMenu/Tab0");
        return Received<pb::ReqBCBuyFightPlayers>().size();
    };
    EXPECT_EQ(showAgain(4), 1u);
    // Eight minutes have passed since the list was fetched, but only four since it was last shown,
    // so it is still kept.
    EXPECT_EQ(showAgain(4), 1u);
    EXPECT_EQ(showAgain(5), 2u);
    // An empty answer is not kept for five minutes: the next look asks again, even with no time
    // passed.
    Push(pb::ResBCBuyFightPlayers());
    EXPECT_EQ(showAgain(0), 3u) << "there were none";
}

TEST_F(ArenaWalk, TheTabStaysWhileThePlayerIsAtHisLineUpButNotForTheNextVisit) {
    EnterCity();
    OpenArenaPage();
    Tap("UITGP_BigMenu/Tab1");
    Tap("GO_Team");
    // Coming back from the line-up must still show the ranking, while leaving the arena itself
    // resets the tab to the opponents.
    Tap("Page_SinglePvpGroup/Tran_back");
    EXPECT_GT(Count("Com_PvpRankItem"), 3);
    Tap("Page_SinglePvpMain/Tran_back");
    Tap("Page_Challenge/GO_SinglePvp");
    EXPECT_EQ(Count("Com_PvpRivalItem"), 5);
}

TEST_F(ArenaWalk, ANewConnectionAsksForTheShownRankingAgain) {
    EnterCity();
    OpenArenaPage();
    Tap("UITGP_BigMenu/Tab1");
    CutConnection();
    // One request came from opening the tab and the second from the new connection.
    EXPECT_EQ(Received<pb::ReqBCRankList>().size(), 2u);
    EXPECT_GT(Count("Com_PvpRankItem"), 3);
}

TEST_F(ArenaWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(60, [this] { OpenArenaPage(); });
}

} // namespace

} // namespace game

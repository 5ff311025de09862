/*
 * Plays the maze mode through its pages, from the city over the team page to the map and its
 * boxes, and compares what the pages show with the client's model and the server's state. The
 * fixture's helpers each assume a certain page is open and leave another one open, so their order
 * in a test follows the player's path. A move is sent to the server when the walk has ended, not
 * when the box is tapped; tests that act during a walk therefore use player_ directly. Several
 * tests cut the connection or change the server's state in between, to check that pages recover
 * from it.
 */
#include "PlayFight.h"
#include "TeamPage.h"
#include "battle/record/BattleCaches.h"
#include "cards/model/AssistCard.h"
#include "maze/Open.h"
#include "maze/boxes/MazeCamp.h"
#include "maze/model/MarzeManager.h"
#include "missions/Open.h"
#include "player/model/PlayerDataManager.h"
#include "server/handlers/maze/Exploration.h"
#include "tables/maze/MazeContent.h"

namespace game {

namespace {

/// Gives the first maze team a leader and four cards.
void FormAMazeTeam(server::Player& player) {
    // The team refers to the player's own roles and cards by uid, so the player must already own
    // one of each kind named here.
    auto& team = *server::Mazes(player).add_group();
    team.set_index(0);
    team.set_role_id(server::FindRoleOfKind(player, 1)->uid());
    for (const int card : {1001, 1002, 1003, 1004}) team.add_card_uids(server::FindCardOfKind(player, card)->uid());
}

// Holds the steps shared by the maze tests. Page changes are checked inside the helpers, so a test
// that goes astray fails at the step where it did.
class MazeWalk : public WalkWithTeam {
protected:
    // Looks the map up anew on each call, so a check after a reconnect sees the current one. It
    // needs a running exploration, as the pointer is dereferenced.
    static const MarzeMap& Map() { return *MarzeManager::Instance().Map(); }
    static int Owned(int itemId) { return MarzeManager::Instance().GetMarzeItem(itemId)->Num; }

    void OpenEntrance() {
        Tap("Page_MainCity/Tran_Fighting");
        Tap(SayingKey("DUNGEON_TYPE_5"));
        ExpectPage("Page_MarzeInfo");
    }
    // Waits for the dialog before tapping, so the tap can't land on a page beneath it. The key is
    // that of the choice to take.
    void Answer(std::string_view key) {
        ExpectPage("Page_Dialog");
        Tap(SayingKey(key));
    }
    // Expects the team page with a valid team. Two dialogs follow each other with the same key,
    // and both must be answered before the map opens.
    void SetOut() {
        Tap("Page_MarzeGroup/GO_Fight");
        Answer("ui_marze_group_enter_marze");
        Answer("ui_marze_group_enter_marze");
        ExpectPage("Page_MarzeMap");
        ExpectClosed("Page_backMask");
    }
    /// Starts the furthest maze, whose map is 102, or the first, whose map is 101.
    void Explore(bool first = false) {
        // The team is given to the player as part of entering the city, so the team page finds it
        // filled.
        EnterCity(FormAMazeTeam);
        OpenEntrance();
        if (first) TapRow("List_Layers", SayingKey("MAZE_LAYER_1"));
        Tap("Tran_SelectTeam");
        SetOut();
    }
    void TapBox(int boxId) { Tap(fmt::format("Page_MarzeMap/Box{}", boxId)); }
    // Set asks for a box that wants a confirmation, since the walk starts only after it. The wait
    // then covers the walk, and settling covers the request that follows it.
    void WalkTo(int boxId, bool asks = false) {
        TapBox(boxId);
        if (asks) Answer("UI_OK");
        Wait(2.5);
        Settle();
    }
    // Expects the mission team page and returns to the map, whichever way the fight ends. Losing a
    // fight is a normal outcome here, with its own button on the balance page.
    void Fight(bool win) {
        // Read before the tap, because the fight takes the place of this page.
        const int points = std::stoi(TextOf("Page_MarzeMissionTeam/Txt_Ap"));
        // This fight doesn't go through the team page, so it must not keep what that has noted for another one.
        PlayerDataManager::Instance().mAssistData = std::make_shared<AssistCard>();
        BattleGlobalCacheManager::Instance().StageConf = nullptr;
        Tap("Page_MarzeMissionTeam/GO_Fight");
        // The board is checked only once the fight has started.
        FightUntil([] { return Board().FightStart; });
        EXPECT_FALSE(PlayerDataManager::Instance().mAssistData);
        EXPECT_TRUE(BattleGlobalCacheManager::Instance().StageConf);
        // The points shown for the team gain the recovery but stop at the maximum. For example, 5
        // points with a recovery of 3 and a maximum of 6 give 6.
        EXPECT_EQ(Board().CurAp, std::min(points + Board().Sent().ApRecover, Board().MaxAp));
        // Each blessing on the map must reach every card in the battle; its effect is stored as
        // text in the table, hence the conversion.
        for (const auto& blessing : Map().Buffs) {
            const int effect = std::stoi(MarzeBuffCSVData::Instance().getInfoByID(blessing.BuffId)->Effect);
            for (const auto* card : Battle().CardData) EXPECT_TRUE(card->CheckContainBuff(effect)) << card->Pos;
        }
        win ? WinFight() : LoseFight();
        ExpectPage("Page_Balance", 30);
        Wait(6);
        // A victory needs one more tap than a defeat before the way back to the map appears.
        if (win) {
            Tap("Page_Balance/GO_Continue");
            Wait(5);
        }
        Tap(win ? "Page_Balance/GO_Next" : "Page_Balance/GO_NextAtLose");
        ExpectPage("Page_MarzeMap", 30);
        ExpectClosed("Page_backMask");
    }
    // Uses up one talk. Whether the dialogue page stays open afterwards depends on the talks left,
    // so that check is for the caller.
    void TalkAtTheCamp() {
        Tap("Page_MarzeDialogue/Tran_Ensure");
        ExpectPage("Page_TalkRoot");
        Tap("Page_TalkRoot/Tran_Skipbar");
        Tap("Page_MarzeDialogueReward/Tran_CloseBtn");
    }
    // Reports 8 of 8 boxes done for the maze being explored, without walking them. An exploration
    // must be running, as its id is taken from the manager.
    void CompleteTheMaze() {
        pb::S2CNotifyMarzeInfoChange change;
        change.mutable_marze_info()->set_marze_id(MarzeManager::Instance().ExploreMarzeId);
        change.mutable_marze_info()->set_complete_max_box(8);
        change.mutable_marze_info()->set_current_complete_box_count(8);
        Push(change);
    }
    // Starts from the map. What follows depends on the item: MAZE_ITEM_3 has to be aimed at a box
    // on the map, while MAZE_ITEM_2 and MAZE_ITEM_5 open a page to pick a team.
    void UseItem(std::string_view nameKey) {
        Tap("Page_MarzeMap/Tran_Bg");
        TapRow("Page_MarzeBackpack/Tran_ItemList", SayingKey(nameKey));
        Tap("Page_MarzeItemTips/Tran_Ensure");
    }
    // Takes the same way as UseItem, but through player_, so that the teams are still walking when
    // it is done.
    void AimDuringTheWalk(std::string_view nameKey) {
        player_.Tap("Page_MarzeMap/Tran_Bg");
        player_.Tap(SayingKey(nameKey));
        player_.Tap("Page_MarzeItemTips/Tran_Ensure");
    }
};

TEST_F(MazeWalk, AMazeIsCrossedThoughTheConnectionBreaksOnEachPage) {
    Explore();
    WalkTo(10207, true);
    EXPECT_TRUE(Received<pb::ReqMarzeMoveToBox>().empty()) << "the move waits for the decision about the trap";
    // Accepts the use of an item against the trap. Declining would enter it without one, as a
    // later test does.
    Answer("UI_OK");
    Tap("Page_MarzeItemTips/Tran_Ensure");
    EXPECT_EQ(Received<pb::ReqMarzeMoveToBox>().size(), 1u);
    EXPECT_EQ(TextOf("Page_MarzeMap/Txt_Morale"), "Morale 56");

    WalkTo(10202);
    // The choice of a blessing is still open when the connection breaks, and it must be possible
    // to make it afterwards.
    CutConnection();
    Tap("Page_MarzeSelectBuff/Tran_Ensure");
    ExpectToast("please_select_one_buff");
    Tap(SayingKey("MAZE_BUFF_2"));
    Tap("Page_MarzeSelectBuff/Tran_Ensure");
    Tap("Page_MarzeMap/Tran_Buffs/Img_Buff");
    Tap("Page_MarzeBuffDesc/Img_Close");
    // The trap has been dealt with, so this time the box asks nothing.
    WalkTo(10207);
    WalkTo(10212);
    Tap("Page_MarzeBoxReward/Tran_Ensure");
    WalkTo(10207);

    WalkTo(10209, true);
    EXPECT_EQ(Map().CurBoxId, 10208) << "the monster on the way stops the walk";
    CutConnection();
    Fight(true);
    EXPECT_EQ(Map().Buffs.at(0).Turn, 2);

    // With the monster beaten, the same target is now reached without a stop or a question.
    WalkTo(10209);
    CutConnection();
    TalkAtTheCamp();
    EXPECT_EQ(TextOf("Txt_DialogCount"), "Talks left: 1");
    // Saving and loading again makes a separate copy of the player, which shows that the open camp
    // and its remaining talk are part of the saved state.
    auto saved = server::Player::Load(OnServer().Save());
    EXPECT_EQ(server::CurrentMazeBox(saved, 1).camp().count(), 1) << "a saved player is still at the camp";
    // The second talk is the last one, so the page closes by itself.
    TalkAtTheCamp();
    ExpectClosed("Page_MarzeDialogue");

    WalkTo(10204);
    TapRow("Tran_Goods", SayingKey("MAZE_ITEM_5"));
    CutConnection();
    // Must be set before the purchase is tapped. The refusal leaves the confirmation open, so the
    // same button can be used again after the reconnect.
    Refuse<pb::ReqBuyMyteryGoods>(pb::ResBuyMyteryGoods::GOODS_SELL_OUT);
    Tap("Page_MarzeGoodsSureBuy/Tran_Sure");
    CutConnection();
    Tap("Page_MarzeGoodsSureBuy/Tran_Sure");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Owned(5), 4);
    EXPECT_TRUE(Sees(SayingKey("SHOP_SELL_OUT_OF")));
    TapRow("Tran_Goods", SayingKey("MAZE_ITEM_4"));
    // The answer to this purchase gets lost, yet the confirmation must not stay open waiting for
    // it.
    TapAndLoseAnswer("Page_MarzeGoodsSureBuy/Tran_Sure");
    ExpectClosed("Page_MarzeGoodsSureBuy");
    UIManagerEx::Instance().closeUIInRoot("Page_MarzeMysteryShop");

    WalkTo(10209);
    WalkTo(10210);
    Answer("UI_OK");
    // Taken before the last box, so that the difference afterwards is the reward alone.
    const auto tokens = server::Amount(OnServer(), pb::SPECIAL_MAZE);
    WalkTo(10215);
    Tap("Page_MarzeBoxReward/Tran_Ensure");
    Answer("ui_marze_end_explore");
    ExpectPage("Page_DormitoryCardsLikingUp");
    UIManagerEx::Instance().closeUIInRoot("Page_DormitoryCardsLikingUp");
    Wait(3);
    EXPECT_EQ(TextOf("Page_MarzeEnd/Txt_Progress"), "100 %");
    EXPECT_TRUE(Sees("Page_MarzeEnd/Img_New"));
    // The reward is compared with the table entry of maze 2 and against the amount on the server,
    // not the one the client shows.
    const auto& promised = *MarzeCSVData::Instance().Lookup(2)->GetReward();
    EXPECT_EQ(server::Amount(OnServer(), pb::SPECIAL_MAZE),
              tokens + promised.FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_MAZE));
    Tap("Page_MarzeEnd/Tran_Ensure");
    EXPECT_TRUE(Sees("Page_MarzeInfo/Img_Clear"));
    EXPECT_FALSE(IsOpen("Page_MarzeMap"));
}

TEST_F(MazeWalk, TeamsAreFormedAndAnExplorationIsLeftAndGivenUp) {
    // No team is prepared here, so the first attempt to set out is turned down.
    EnterCity();
    OpenEntrance();
    Tap("Tran_SelectTeam");
    Tap("Page_MarzeGroup/GO_Fight");
    ExpectToast("marze_please_set_one_least");
    Tap(Saying("Team 2"));
    Tap("Page_MarzeGroup/List_Content/Img_card");
    // Groups counts from 0, so Team 2 is at index 1. Tapping the placed card takes it out again.
    EXPECT_EQ(MarzeManager::Instance().Groups[1].CardNum(), 1);
    Tap("Page_MarzeGroup/Com_GroupRole");
    EXPECT_EQ(MarzeManager::Instance().Groups[1].CardNum(), 0);
    Tap(Saying("Team 1"));
    Tap("Page_MarzeGroup/List_Content/Img_card");
    Tap("Page_MarzeGroup/GO_Fight");
    // One card is enough to count as a team, but not to set out: the leader is still missing, and
    // the message names the team concerned.
    EXPECT_EQ(TakeToasts(), std::vector<std::string>{"Team 1 needs a leader."});
    Tap("GO_HeadAdd");
    Tap("Page_RoleSelect/Com_RoleBack");
    SetOut();

    // Leaving keeps the exploration, so the next tap on the team button goes straight to the map.
    // Giving up ends it, and the used attempt isn't returned: with 0/1 left no new one can start.
    Tap("Page_MarzeMap/Tran_Btn");
    Tap("Tran_leave");
    ExpectClosed("Page_backMask");
    EXPECT_EQ(TextOf("Txt_Count"), "0/1");
    Tap("Tran_SelectTeam");
    ExpectPage("Page_MarzeMap");
    Tap("Page_MarzeMap/Tran_Btn");
    Tap("Tran_giveup");
    Answer("ui_marze_giveup_explore");
    ExpectClosed("Page_MarzeMap");
    Tap("Tran_SelectTeam");
    ExpectToast("ui_marze_group_count_not_enough");
}

TEST_F(MazeWalk, AFallenTeamIsRevivedAndPortalsAndDoorsWork) {
    Explore(true);
    UseItem("MAZE_ITEM_3");
    // A wrong target is refused but the item stays aimed, so the next tap can still use it on
    // 10107.
    TapBox(10108);
    ExpectToast("please_select_correct_func");
    TapBox(10107);
    EXPECT_TRUE(Map().Boxs.Find(10107)->MonsterReduce);
    WalkTo(10107, true);
    Fight(false);
    EXPECT_EQ(TextOf("Txt_Progress1"), "0 %");

    // This item can't be used on a team whose health is 0, as the other ways to close and reopen
    // pages around it show; such a team needs the revival below.
    UseItem("MAZE_ITEM_2");
    CutConnection();
    Tap("Page_MarzeItemTeam/Com_TeamHp");
    ExpectToast("ui_marze_item_team_cannot_hp_recover");
    Tap("Page_MarzeItemTeam/Tran_CloseBtn");
    Tap("Page_MarzeBackpack/Tran_CloseBtn");
    Tap("Tran_Revive");
    Tap("Page_MarzeTeamRevive/Com_TeamHp");
    Tap("Page_MarzeTeamRevive/Tran_Ensure");
    Answer("UI_OK");
    EXPECT_EQ(TextOf("Page_MarzeTeamRevive/Txt_Diamond"), "50");
    Tap("Page_MarzeTeamRevive/Tran_CloseBtn");
    // After the defeat the teams already stand at this box, so a tap opens the mission page
    // without a walk.
    TapBox(10107);
    Fight(true);

    WalkTo(10108, true);
    WalkTo(10109);
    TapBox(10110);
    Answer("UI_CLOSE");
    // Choosing a box on the small map takes the teams from 10109 back to 10108 after a
    // confirmation.
    Tap("Tran_MiniMap");
    Tap("Page_MarzeMiniMap/MiniBox10108");
    Answer("UI_OK");
    EXPECT_EQ(Map().CurBoxId, 10108);
    EXPECT_EQ(Map().Morale, 52);
}

TEST_F(MazeWalk, ItemsHealATeamAndReviveAFallenOne) {
    Explore();
    // The first item adds 30 points to a half-full team, giving 80 %. The second brings a fallen
    // team from 0 to 50 %.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"MAZE_ITEM_2", server::kFullTeamHealth / 2, "80 %"},
        {"MAZE_ITEM_5", 0, "50 %"},
    };
    for (const auto& [item, before, after] : cases) {
        // Health is set anew for each case, otherwise the second would start from the healed team
        // of the first.
        server::SetTeamHealth(OnServer(), server::MazeTeamState(OnServer(), 0, 0), before);
        UseItem(item);
        Tap("Page_MarzeItemTeam/Com_TeamHp");
        Tap("Page_MarzeItemTeam/Tran_Ensure");
        EXPECT_EQ(TextOf("Page_MarzeMap/Txt_Progress1"), after);
        // Back to the map, where the next UseItem has to begin.
        Tap("Page_MarzeBackpack/Tran_CloseBtn");
    }
}

TEST_F(MazeWalk, ACardMakesWayForAnotherOfItsKind) {
    EnterCity([](server::Player& player) {
        FormAMazeTeam(player);
        // A second card of kind 1001, besides the one already in the team.
        server::AddCards(player, 1001);
    });
    OpenEntrance();
    Tap("Tran_SelectTeam");
    // Place 2 would put two cards of one kind into the team, so it is refused. At place 1 the new
    // card takes the place of its twin and no repeat arises.
    DragCardTo(ScrollTo("List_Content", SayingKey("CARD_1001")), 2);
    ExpectToast("CARD_CONF_CANNOT_REPEAT");
    const auto first = MarzeManager::Instance().Groups[0].CardAt(1);
    DragCardTo(ScrollTo("List_Content", SayingKey("CARD_1001")), 1);
    EXPECT_EQ(TakeToasts().size(), 0u);
    EXPECT_NE(MarzeManager::Instance().Groups[0].CardAt(1), first);
}

TEST_F(MazeWalk, TheEndIsOfferedWhenTheMapComesBackIntoView) {
    Explore();
    // Another page covers the map when the completion arrives, so the offer has to wait until the
    // map is visible again.
    OpenChallenges();
    Settle();
    CompleteTheMaze();
    EXPECT_FALSE(IsOpen("Page_Dialog"));
    Tap("Page_Challenge/Tran_back");
    Answer("UI_CANCLE");
    // Using an item brings activity to the map once more, which must not repeat the offer that was
    // declined.
    UseItem("MAZE_ITEM_3");
    EXPECT_FALSE(IsOpen("Page_Dialog")) << "it is offered once";
}

TEST_F(MazeWalk, TheEndIsNotOfferedToWhoHasJustChosenIt) {
    Explore();
    Tap("Page_MarzeMap/Tran_Btn");
    // The completion arrives while the pause page is open. The player then chooses the end there,
    // so a second question about it would be left over on the end page.
    CompleteTheMaze();
    Tap("Page_MarzeMapPause/Tran_End");
    Answer("ui_marze_end_explore");
    ExpectPage("Page_MarzeEnd");
    EXPECT_FALSE(IsOpen("Page_Dialog"));
}

TEST_F(MazeWalk, ACampWhereNobodyTalksLetsTheTeamsGo) {
    Explore();
    pb::S2CNotifyMarzeCamp camp;
    // The camp is placed on the box where the teams stand, with two talks left, and its page is
    // opened by hand instead of by a walk.
    camp.set_box_id(Map().CurBoxId);
    camp.mutable_camp()->set_count(2);
    Push(camp);
    UIManagerEx::Instance().OpenUI<Page_MarzeDialogue>([](auto& page) { page.InitData(Map().CurBoxId); });
    Settle();
    ExpectToast("marze_camp_nobody_talks");
    ExpectPage("Page_MarzeMap");
}

TEST_F(MazeWalk, ARefusedWalkIsTakenBack) {
    Explore(true);
    // Looks up the figure on each call, so both positions come from what is on the map at that
    // moment.
    const auto place = [this] { return player_.All("Page_MarzeMap/Com_MarzeRole").at(0)->LocalPosition(); };
    const auto start = place();
    const std::string morale = TextOf("Page_MarzeMap/Txt_Morale");
    // Set before the walk, whose request goes out only at its end. By then the figure has moved,
    // so both its place and the morale must be put back.
    Refuse<pb::ReqMarzeMoveToBox>(pb::ResMarzeMoveToBox::BOX_LINE_ERROR);
    WalkTo(10107, true);
    ExpectToast("BOX_LINE_ERROR");
    EXPECT_EQ(place(), start);
    EXPECT_EQ(TextOf("Page_MarzeMap/Txt_Morale"), morale);
}

TEST_F(MazeWalk, WhoLeavesDuringAWalkHasWalked) {
    Explore(true);
    player_.Tap("Page_MarzeMap/Box10107");
    player_.Tap(SayingKey("UI_OK"));
    // The teams are still on their way, so opening another page now has to finish the walk instead
    // of dropping it.
    EXPECT_TRUE(Received<pb::ReqMarzeMoveToBox>().empty());
    OpenChallenges();
    Settle();
    EXPECT_EQ(Map().CurBoxId, 10107);
    Tap("Page_Challenge/Tran_back");
    TapBox(10107);
    ExpectPage("Page_MarzeMissionTeam");
}

TEST_F(MazeWalk, TheFigureOnTheMapIsTheAssistantOfNow) {
    Explore(true);
    // The same figure is read before and after, so its skin must be changed in place when the map
    // returns.
    const auto figure = player_.WaitFor("Com_MarzeRole/SkeG_Role")->Get<SkeletonGraphic>();
    const std::string skin = figure->Skin();
    OpenChallenges();
    Settle();
    PlayerDataManager::Instance().AssistorId = 1002;
    Tap("Page_Challenge/Tran_back");
    EXPECT_NE(figure->Skin(), skin);
}

TEST_F(MazeWalk, AnItemStaysAimedAndTheMapCanBeReadWhileTheTeamsWalk) {
    Explore(true);
    player_.Tap("Page_MarzeMap/Box10107");
    player_.Tap(SayingKey("UI_OK"));
    player_.Tap("Tran_MiniMap");
    player_.WaitFor("Page_MarzeMiniMap/Tran_Close");
    const auto marker = [this] { return player_.All("Page_MarzeMiniMap/Com_MarzeMiniRole").at(0)->LocalPosition(); };
    // The marker is compared over a short wait, while the walk is still going on.
    const auto before = marker();
    player_.Wait(0.1);
    EXPECT_NE(marker(), before) << "it walks along";
    player_.Tap("Page_MarzeMiniMap/Tran_Close");
    AimDuringTheWalk("MAZE_ITEM_3");
    EXPECT_TRUE(Received<pb::ReqMarzeMoveToBox>().empty()) << "the teams still walk";
    // Lets the walk end and its request go out. The cancel button then shows that the item is
    // still aimed.
    Wait(3);
    EXPECT_EQ(Received<pb::ReqMarzeMoveToBox>().size(), 1u);
    EXPECT_TRUE(Sees("Page_MarzeMap/Tran_Cancle"));
}

TEST_F(MazeWalk, AnItemStaysAimedWhenATrapIsEnteredWithoutOne) {
    Explore();
    player_.Tap("Page_MarzeMap/Box10207");
    player_.Tap(SayingKey("UI_OK"));
    AimDuringTheWalk("MAZE_ITEM_3");
    Wait(3);
    // Declining an item for the trap doesn't stop the move, and it must not drop the other item
    // aimed during the walk.
    Answer("UI_CANCLE");
    EXPECT_EQ(Received<pb::ReqMarzeMoveToBox>().size(), 1u);
    EXPECT_TRUE(Sees("Page_MarzeMap/Tran_Cancle"));
}

TEST_F(MazeWalk, TheMapGivesWayWhenTheExplorationEndedElsewhere) {
    Explore();
    // Both the map and the explored id are cleared on the server alone; the client learns of it
    // through the reconnect.
    server::Mazes(OnServer()).clear_map();
    server::Mazes(OnServer()).set_explore_marze_id(0);
    CutConnection();
    ExpectClosed("Page_MarzeMap");
    ExpectPage("Page_MarzeInfo");
}

TEST_F(MazeWalk, AnExplorationWhoseMazeIsNoMoreIsGivenUpAtTheEntrance) {
    EnterCity();
    // The id has no maze behind it, and the map is created empty so that an exploration still
    // seems to be running. The only way on is to give it up, after which a team can be chosen
    // again.
    server::Mazes(OnServer()).set_explore_marze_id(404);
    server::Mazes(OnServer()).mutable_map();
    Push(server::Mazes(OnServer()));
    OpenEntrance();
    Tap("Tran_SelectTeam");
    Answer("ui_marze_giveup_explore");
    Tap("Tran_SelectTeam");
    ExpectPage("Page_MarzeGroup");
}

TEST_F(MazeWalk, TheTeamPageGivesWayWhenTheExplorationHasBegun) {
    EnterCity();
    OpenEntrance();
    Tap("Tran_SelectTeam");
    ExpectPage("Page_MarzeGroup");
    // The exploration begins on the server without the client being told, so the open team page is
    // out of date until the reconnect.
    server::Mazes(OnServer()).set_explore_marze_id(1);
    CutConnection();
    ExpectPage("Page_MarzeInfo");
}

TEST_F(MazeWalk, TheRestlessPlayerFindsNothing) {
    Explore(true);
    // Nothing is checked after this call, so a failure has to show itself while roaming.
    Roam(100, OpenMazeMap);
}

} // namespace

} // namespace game

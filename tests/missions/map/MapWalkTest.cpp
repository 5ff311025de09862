/*
 * Plays the map the way a player does, with taps and drags on the pages, while a server in the
 * same process answers. Each test enters the city first, goes on to the map or jumps to a mission,
 * and then compares what the pages show with the tables, the client's managers and the requests
 * the server has received. A wipe covers the map whenever it opens or changes its area, so the
 * helpers wait until that mask is closed before the next tap. Amounts are read before the step
 * under test, because earlier fights and rewards change them too.
 */
#include "PlayFight.h"
#include "TeamPage.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "card_detail/Open.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "engine/draw/Screen.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "missions/Open.h"
#include "missions/map/Page_SandTable.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/SandTableManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/system.pb.h"
#include "roles/model/GroupManager.h"
#include "server/Handler.h"
#include "tables/cards/CardSkin.h"

namespace game {
namespace {

class MapWalk : public WalkWithTeam {
protected:
    // Starts from the city. The wait for the mask matters as much as the one for the page, since
    // the map already exists while the wipe still covers it.
    void OpenMap() {
        Tap("Page_MainCity/Tran_Adventure");
        ExpectPage("Page_SandTable");
        ExpectClosed("Page_backMask");
    }
    // For buttons that swap the area: the new one is built behind the mask, and a tap or a check
    // made too early would meet the wipe.
    void TapBehindTheWipe(const Thing& thing) {
        Tap(thing);
        ExpectClosed("Page_backMask");
    }
    /// Zooms out first, and then drags the map, since a narrow screen still doesn't show both of its ends.
    void OpenMission(int id) {
        Tap("Tran_Narrow");
        // A mission with a negative x lies in the left half, so the map is pulled 300 to the right
        // to bring it into view; the others need the opposite direction.
        Drag("Page_SandTable/Tran_Map", {PositionOf(id).x < 0 ? 300.f : -300.f, 0});
        Tap(fmt::format("Page_SandTable/{}/Img_build", id));
        ExpectPage("Page_SandtableEnter");
    }
    /// Has the server win the story up to a mission, and closes the page of the new level.
    void Pass(int mission) {
        Gm(fmt::format("pass {}", mission));
        UIManagerEx::Instance().CloseAllSuperPositionUI();
    }
    /// Taps through the result page of a victory.
    void LeaveResult(const std::string& button = "GO_Next", const std::string& nextPage = "Page_SandTable") {
        ExpectPage("Page_Balance", 30);
        Wait(6);
        // The page of a new level lies over the result, but it only comes when the fight has
        // raised the level, so it can't be expected outright.
        if (IsOpen("Page_PlayerLevelUp")) Tap("Page_PlayerLevelUp");
        Tap("Page_Balance/GO_Continue");
        Wait(5);
        Tap("Page_Balance/" + button);
        ExpectPage(nextPage, 30);
        ExpectClosed("Page_backMask");
    }
    // Only sends the team off from the team page. The caller has to play the fight, with
    // PlayFightOut or WinFight.
    void StartFight() {
        ExpectPage("Page_Group");
        player_.Tap("Page_Group/GO_Fight");
    }
    std::string Chapter() const { return TextOf("Txt_ChapterName"); }
    // Asks the page object itself, so the map has to be open when this is called.
    static Vec2 Figure() { return UIManagerEx::Instance().GetUI<Page_SandTable>()->GetInitRolePos(); }
    static Vec2 PositionOf(int mission) {
        return SandTableMissionCSVData::Instance().Lookup(mission)->PositionFloats();
    }
    // Reads the client's own account and not the server's, so that an expectation also proves that
    // the change has arrived.
    static int Owned(pb::SpecialID currency) { return PlayerDataManager::Instance().GetSpecail(currency); }
    static int OwnedItems(int id) { return PlayerDataManager::Instance().GetResourceNum(pb::RESOURCE_ITEM, id); }
};

TEST_F(MapWalk, ANewcomerTravelsTheMainRoad) {
    EnterCity("ann");
    OpenMap();
    OpenMission(10010001);
    Tap("Tran_Ensure");
    StartFight();
    PlayFightOut();
    LeaveResult();
    // The victory has opened the next mission, and the figure stands there although 10010001 was
    // the one fought.
    EXPECT_EQ(Figure(), PositionOf(10010002));

    // The first victory has brought a fifth card.
    OpenMission(10010002);
    Tap("Tran_Ensure");
    DragCardTo(ScrollTo("List_Content", SayingKey("CARD_1005")), 5);
    StartFight();
    PlayFightOut();
    EXPECT_EQ(Battle().CardData.size(), 5u);
    LeaveResult();
    // Two missions won with three stars each make 6, which is just enough for the first reward
    // box.
    EXPECT_EQ(TextOf("Txt_StarCount"), "6");

    const int gold = Owned(pb::SPECIAL_GOLD);
    Tap("AreaRewardBox1");
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold + 2000);
    Dismiss("Page_TaskReward");

    OpenMission(10010001);
    Tap("Tran_SweepBatch");
    Tap("Img_StartSweep");
    // The gold was counted before the box was opened, so the sum holds the box's 2000 and the 300
    // of the sweep.
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold + 2000 + 300);
    Tap("GO_Finish");
    Tap("Page_SweepMission/Img_Close");

    // At a level that the next fights don't raise, the stamina is enough for two of them.
    Gm("level 15");
    Wait(2);
    Tap("Page_PlayerLevelUp");
    // A fight in this mission costs 6, so 13 pay for two of them and leave 1. The amount is set
    // after the level has been raised, to be exact when the run begins.
    server::SetAmount(OnServer(), pb::SPECIAL_PHYSICAL, 13);
    Tap("Tran_Ensure");
    Tap("Page_Group/GO_Continue");
    player_.Tap("Page_ContinuousFightStart/Btn_Start");
    const auto& run = BattleContinuousfighting::Instance();
    for (int fight = 0; fight < 2; ++fight) WinFight();
    // Nobody stops the run here. The third fight can't be paid with the 1 that is left, and the
    // run goes to its result by itself.
    FightUntil([&] { return run.State == ContinuousFightType::FightResult; });
    ExpectPage("Page_ContinuousFightEnd");
    EXPECT_EQ(run.mBattleResultData.mFightCount, 2);
    EXPECT_EQ(Owned(pb::SPECIAL_PHYSICAL), 1);
    Tap("Btn_End");
    EXPECT_EQ(run.State, ContinuousFightType::None);
}

// The team page is opened for one mission, and another one is then looked at on top of it. Both
// requests of the run must still name the first.
TEST_F(MapWalk, ARunStaysWithItsMissionWhateverThePlayerHasLookedAtSince) {
    EnterCity();
    OpenSandTableMission(10010001);
    Settle();
    Tap("Page_SandtableEnter/Tran_Ensure");
    ExpectPage("Page_Group");
    JumpTo(pb::SAND_TABLE_MODEL, {10010002}); // as the sources of a material do
    Settle();
    // Closing the entry page and the map uncovers the team page that was opened for 10010001.
    Tap("Page_SandtableEnter/Img_Close");
    Tap("Page_SandTable/Tran_back");
    RepeatTwice();
    EXPECT_EQ(Missions(Received<pb::ReqEnterFightSandTable>()), (Ints{10010001, 10010001}));
}

TEST_F(MapWalk, TheFigureFollowsTheSkinOfTheAssistant) {
    constexpr int kAssistant = 1017, kSkin = 21017;
    // The skin is added before the login, so it is already part of what the client receives.
    EnterCity([](server::Player& player) { server::AddSkin(player, kSkin); });
    OpenMap();
    // The card page opens over the map, which stays open below. The last check therefore sees
    // whether the figure changes its skin without the map being opened anew.
    OpenCardInfo(CardManager::Instance().GetCardByDefId(kAssistant).front()->Uid, CardInfoTapType::Skin);
    Settle();
    Tap("Tran_Right");
    Tap("Tran_ChangeSkin");
    Tap("Page_CardInfo/Tran_back");
    EXPECT_EQ(player_.WaitFor("Page_SandTable/SkeG_animation")->Get<SkeletonGraphic>()->Skin(),
              CardSkinCSVData::Instance().getInfoByID(kSkin)->PortraitRes);
}

TEST_F(MapWalk, TheBadgeLeadsToAMissionThatIsGoneOnceItIsWon) {
    EnterCity();
    player_.WaitForText("Tran_EventMissions", "3");
    Tap("Tran_EventMissions");
    ExpectPage("Page_SandTable");
    ExpectClosed("Page_backMask");
    // Position 2 lies in the second chapter, so the figure must stand at the marker and not at a
    // mission.
    EXPECT_EQ(Figure(), EventMissionPositionCSVData::Instance().Lookup(2)->Position());

    // Serves both kinds of markers, as they share one entry page. The map is zoomed out first,
    // because the marker may lie outside the view, and afterwards the marker itself must be gone.
    const auto win = [this](const char* marker) {
        Tap("Tran_Narrow");
        Tap(marker);
        Tap("Page_EventMissionEnter/Tran_Ensure");
        StartFight();
        WinFight();
        LeaveResult();
        EXPECT_FALSE(Sees(marker));
    };
    win("Page_SandTable/Com_EventMission");
    ShowEventMissionOnMap(1);
    Settle();
    ExpectClosed("Page_backMask");
    EXPECT_EQ(Chapter(), "Chapter 1: The Lantern Isles");
    win("Page_SandTable/Com_HideMission");
    Tap("Page_SandTable/Tran_back");
    // The badge began at 3, and two missions have been won.
    player_.WaitForText("Tran_EventMissions", "1");
}

TEST_F(MapWalk, TheBadgeLeadsToAMissionAlsoAfterAFightInTheDormitory) {
    EnterCity();
    OpenMissionEntry(EventMissionManager::Instance().GetTypeMissions(EventMissionType::DORMITORY).at(0));
    Settle();
    Tap("Page_EventMissionEnter/Tran_Ensure");
    StartFight();
    WinFight();
    // A fight from the dormitory returns to the dormitory. The map was never open in this test, so
    // the badge has to find the marker without any help from an earlier visit.
    LeaveResult("GO_Next", "Page_Dormitory");
    Tap("Page_Dormitory/Tran_back");
    ExpectClosed("Page_Dormitory");

    Tap("Tran_EventMissions");
    ExpectPage("Page_SandTable");
    ExpectClosed("Page_backMask");
    EXPECT_EQ(Figure(), EventMissionPositionCSVData::Instance().Lookup(2)->Position());
}

TEST_F(MapWalk, WhatTheBadgeHasShownIsNotShownAgain) {
    EnterCity();
    // A fight that was lost, and left for the leaders, still wants to lead back to its marker.
    auto& events = EventMissionManager::Instance();
    // Sets by hand what such a fight leaves behind, so that no fight has to be lost here.
    events.SelectMission = events.GetTypeMissions(EventMissionType::SANDTABLE).at(0);
    Tap("Tran_EventMissions");
    ExpectPage("Page_SandTable");
    ExpectClosed("Page_backMask");
    Tap("Page_SandTable/Tran_back");
    OpenMap();
    // The second visit is an ordinary one: the figure is back at a mission instead of at the
    // marker that the badge led to.
    EXPECT_EQ(Figure(), PositionOf(20010004));
}

TEST_F(MapWalk, FightsLeadBackToTheMap) {
    EnterCity();
    OpenMap();
    TapBehindTheWipe("Tran_AreaLeft");
    Tap("Tran_Narrow");
    Tap("Explore2");
    StartFight();
    WinFight();
    LeaveResult();
    // Goes back to the area of the find, so that its absence isn't merely due to another area
    // being shown.
    TapBehindTheWipe("Tran_AreaLeft");
    EXPECT_FALSE(Sees("Explore2"));

    OpenMission(10010001);
    Tap("Page_SandtableEnter/Tran_Ensure");
    // The refusal is arranged before the team is sent. The request still goes out, and that alone
    // ends the choice of 10010001, as the two figure checks below show.
    Refuse<pb::ReqEnterFightSandTable>(pb::ResEnterFightSandTable::SAND_TABLE_MISSION_NOT_OPEN);
    FightWithTheTeam();
    // Empties the list of toasts, so that the one of the refusal doesn't meet a later check.
    TakeToasts();
    Tap("Page_Group/Tran_back");
    EXPECT_EQ(Figure(), PositionOf(10010001));
    OpenSandTable();
    Settle();
    EXPECT_EQ(Figure(), PositionOf(10010006)) << "a mission is chosen until a team is sent there";

    OpenMission(10010006);
    Tap("Page_SandtableEnter/Tran_Ensure");
    StartFight();
    WinFight();
    // Trying again leads to the team page and not to the map; leaving that page must uncover the
    // map at the same mission.
    LeaveResult("GO_TryAgain", "Page_Group");
    Tap("Page_Group/Tran_back");
    EXPECT_EQ(Figure(), PositionOf(10010006));
}

TEST_F(MapWalk, ANewcomerIsKeptToTheFirstMission) {
    EnterCity("ann");
    OpenMap();
    EXPECT_EQ(Chapter(), "Chapter 1: The Lantern Isles");
    EXPECT_EQ(Count("Tran_MissionMark"), 1);

    Tap("10010002/Img_build");
    ExpectToast("UI_MISSION_NOT_OPEN");
    Tap("Tran_HardModel");
    ExpectToast("UI_TIPS_HARD_UNLOCK");
    Tap("AreaRewardBox1");
    ExpectToast("SAND_TABLE_STAR_NOT_COMPLETE");
    // The next chapter is still locked, so the arrow must leave the shown one in place.
    Tap("Tran_AreaRight");
    EXPECT_EQ(Chapter(), "Chapter 1: The Lantern Isles");
    Tap("Img_CurrChapter");
    Tap("Block2");
    ExpectToast("UI_SANDTABLE_LOCK");
    // The point is kept while the page stands still. Afterwards the finger goes down by hand, in
    // the midst of the zoom that Block1 starts, where looking up a moving button would be of no
    // use.
    const Vec2 hard = player_.PointOf("Page_SandTableMap/Tran_HardModel");
    player_.Tap("Block1");
    player_.Down(hard);
    player_.Frames(3);
    player_.Up();
    ExpectClosed("Page_SandTableMap");
    // Had the tap been heard, the locked difficulty would have answered with its toast, as it does
    // on the map above.
    EXPECT_TRUE(TakeToasts().empty()) << "the map doesn't listen while it zooms";

    // At 0.08 of the height the finger is past that limit, so letting go ends a drag and doesn't
    // open the building's page.
    Drag("10010001/Img_build", {-0.08f * Screen::Get().Size().y, 0}); // a drag begins after 0.05 of the height
    EXPECT_FALSE(IsOpen("Page_SandtableEnter"));
    OpenMission(10010001);
    EXPECT_EQ(TextOf("Page_SandtableEnter/Txt_huobi"), "6");
    EXPECT_EQ(Count("Page_SandtableEnter/Img_pic"), 1);
    EXPECT_EQ(Count("Page_SandtableEnter/Tran_Rewards"), 3);
    Tap("Tran_SweepBatch");
    ExpectToast("MODEL_NOT_OPEN");

    Refuse<pb::ReqEnterFightSandTable>(pb::ResEnterFightSandTable::SAND_TABLE_MISSION_NOT_OPEN);
    Tap("Tran_Ensure");
    FightWithTheTeam();
    // The refusal keeps the fight from starting, but the server has recorded what was asked for.
    const auto request = Received<pb::ReqEnterFightSandTable>().at(0);
    EXPECT_EQ(request.mission_id(), 10010001);
    EXPECT_EQ(request.position(), -1);
}

TEST_F(MapWalk, ArrowsWorldMapAndDifficultyLeadToTheOtherAreas) {
    EnterCity();
    Pass(20010006);
    OpenMap();
    // With the second chapter won, the hard difficulty is open, and the map starts there. The
    // button for the normal one then leads to the second chapter.
    EXPECT_EQ(Chapter(), "Chapter 1: The Isles in Storm");
    TapBehindTheWipe("Tran_NormalModel");
    EXPECT_EQ(Chapter(), "Chapter 2: The Drifting Spires");
    TapBehindTheWipe("Tran_AreaLeft");
    EXPECT_EQ(Chapter(), "Chapter 1: The Lantern Isles");

    Tap("Img_CurrChapter");
    Tap("Page_SandTableMap/Tran_HardModel");
    EXPECT_EQ(Count("Page_SandTableMap/Img_type"), 1);
    Tap("Page_SandTableMap/Tran_NormalModel");
    Tap("Block2");
    ExpectClosed("Page_SandTableMap");
    EXPECT_EQ(Chapter(), "Chapter 2: The Drifting Spires");
    EXPECT_EQ(Figure(), PositionOf(20010004));

    TapBehindTheWipe("Page_SandTable/Tran_HardModel");
    EXPECT_EQ(Figure(), PositionOf(10020001));
}

TEST_F(MapWalk, AJumpOpensTheEntryPageOverItsArea) {
    EnterCity();
    OpenSandTableMission(10010006);
    ExpectPage("Page_SandtableEnter");
    EXPECT_EQ(TextOf("Page_SandtableEnter/Txt_Title"), "The Dark Beacon");
    EXPECT_EQ(Figure(), PositionOf(10010006));
    EXPECT_EQ(Count("Page_SandtableEnter/Img_Hook"), 3);
    // The jump is used up once the page is open; otherwise the map would jump again the next time.
    EXPECT_EQ(SandTableManager::Instance().JumpMission, 0);
    Tap("Page_SandtableEnter/Tran_Ensure");
    Tap("Page_Group/Tran_back");
    // Leaving the team page must not send the map back to the place of an ordinary opening.
    EXPECT_EQ(Figure(), PositionOf(10010006)) << "the map stays where the player has left it";
}

TEST_F(MapWalk, AStarRewardIsClaimedOnce) {
    EnterCity();
    OpenMap();
    const int gold = Owned(pb::SPECIAL_GOLD);
    EXPECT_TRUE(Sees("AreaStars/Img_redpoint"));
    Tap("GO_Star");
    Tap("AreaStarReward1");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold + 4000);
    EXPECT_FALSE(Sees("AreaStars/Img_redpoint"));
    EXPECT_TRUE(Sees("Img_ChapterRedDot")) << "the first chapter has some left";
    Tap("AreaRewardBox1");
    ExpectToast("SAND_TABLE_AREA_STAR_REWARED");
    // The second tap is answered by the client alone, and no further request reaches the server.
    EXPECT_EQ(Received<pb::ReqReceiveSandTableStarReward>().size(), 1u);

    EXPECT_FALSE(Sees("Img_RedDot_Nor"));
    Tap("Tran_AreaCloseArea");
    Tap("Img_CurrChapter");
    EXPECT_TRUE(Sees("Page_SandTableMap/Img_RedDot_Nor"));
}

TEST_F(MapWalk, AClaimWhoseAnswerIsLostLeavesNoRedPoint) {
    EnterCity();
    OpenMap();
    EXPECT_TRUE(Sees("AreaStars/Img_redpoint"));
    // Changes the server's own record without telling the client, as if the claims had been booked
    // and the answers lost. The reference matters, since a copy would leave the record as it was.
    // The client learns of it when it connects again.
    for (auto& area : *OnServer().Get<pb::S2CNotifySandTableInit>().mutable_area_star())
        for (const int stars : {6, 12, 18}) area.add_finish_star(stars);
    CutConnection();
    EXPECT_FALSE(Sees("AreaStars/Img_redpoint"));
    EXPECT_FALSE(Sees("Img_ChapterRedDot"));
}

TEST_F(MapWalk, ASweepIsPaidWithStaminaAndThenWithStones) {
    EnterCity([](server::Player& player) {
        server::SetAmount(player, pb::SPECIAL_PHYSICAL, 18);
        // Takes away whatever the account has of the stones before adding one, so that there is
        // exactly one.
        server::TakeItemsOfKind(player, 171, server::ItemCount(player, 171));
        server::AddItems(player, 171, 1);
    });
    OpenMap();
    OpenMission(20010001);
    Tap("Tran_SweepBatch");
    Tap("Tran_UseStone");
    // A run costs 8 and the stone gives 60, so 18 + 60 = 78 stamina could pay for 9 runs. Without
    // the stone 18 pay for only 2, and switching it on again must not bring the 9 back.
    Tap("Img_ToMax");
    for (int tap = 0; tap < 2; ++tap) Tap("Tran_UseStone");
    EXPECT_EQ(TextOf("Page_SweepMission/Txt_Count"), "2") << "what the stones had paid for is forgotten without them";
    Tap("Tran_UseStone");
    Tap("Img_ToMax");
    EXPECT_EQ(TextOf("Txt_Physical"), "Stamina: 16 of 18");
    const int drops = OwnedItems(112);
    Tap("Img_StartSweep");
    ExpectPage("Page_SweepReward");
    EXPECT_EQ(OwnedItems(112), drops + 2);
    EXPECT_EQ(Count("Page_SweepReward/Tran_Card"), 6);
    // A level that arrives when the reward page is already open must still reach the list of
    // cards.
    pb::S2CNotifyCardLvExpChange lateLevel;
    lateLevel.set_uid(GroupManager::Instance().GetGroup(1)->CardAt(1));
    lateLevel.set_level(3);
    Push(lateLevel);
    EXPECT_EQ(TextOf("List_Card/Txt_Lv"), "3");

    // After 16 of 18 only 2 stamina are left, less than the 8 of a run, so both buttons must
    // refuse.
    Tap("GO_Sweep");
    ExpectToast("UI_SWEEP_PHYSCIAL_NOT_ENOUGH");
    Tap("Img_StartSweep");
    ExpectToast("UI_SWEEP_PHYSCIAL_NOT_ENOUGH");
    Tap("Tran_UseStone");
    EXPECT_EQ(TextOf("Txt_Stone"), "Sunstones: 1 of 1");
    Tap("Img_StartSweep");
    EXPECT_EQ(OwnedItems(171), 0);
    EXPECT_EQ(Owned(pb::SPECIAL_PHYSICAL), 2 + 60 - 8);
    Tap("GO_Sweep");
    // Two runs came from the first sweep, one from the stone and one from this button, which is
    // paid with the 54 stamina left over.
    EXPECT_EQ(OwnedItems(112), drops + 4);

    Tap("GO_Finish");
    Tap("Page_PlayerLevelUp");
    Tap("Page_SweepMission/Img_Close");
    Tap("Tran_SweepBatch");
    EXPECT_FALSE(Sees("Img_SelectUseStone")) << "the next sweep takes none unasked";
}

TEST_F(MapWalk, TheChosenNumberOfSweepsOutlastsALostConnection) {
    EnterCity([](server::Player& player) { server::AddItems(player, 171, 3); });
    OpenMap();
    OpenMission(20010001);
    Tap("Tran_SweepBatch");
    Tap("Tran_UseStone");
    Tap("Img_ToMax");
    const auto stones = TextOf("Page_SweepMission/Txt_Stone"), count = TextOf("Page_SweepMission/Txt_Count");
    CutConnection();
    // Connecting again sends the account anew, which must neither reset the chosen number nor
    // switch off the stones.
    EXPECT_EQ(TextOf("Page_SweepMission/Txt_Stone"), stones);
    EXPECT_EQ(TextOf("Page_SweepMission/Txt_Count"), count);
}

TEST_F(MapWalk, ABatchSweepProposesWhatIsMissingAndEndsWithIt) {
    EnterCity();
    // The target is an amount to own and not one to gain. Each run brings one piece, so two more
    // than now make a proposal of 2.
    OpenSweepBatch(*SandTableMissionCSVData::Instance().Lookup(10010001), {pb::RESOURCE_ITEM, 101, OwnedItems(101) + 2},
                   10010001);
    Settle();
    EXPECT_EQ(TextOf("Page_SweepBatch/Txt_Count"), "2");
    Tap("Tran_Sure");
    ExpectPage("Page_SweepReward");
    EXPECT_FALSE(IsOpen("Page_SweepBatch"));
    EXPECT_TRUE(Sees("GO_MaterialFull"));

    const int owned = OwnedItems(101);
    // The point is kept for the second tap, which has to come right after the answer, before the
    // page has settled. That moment is reached by waiting for the new item and for the mask to
    // close.
    const Vec2 again = player_.PointOf("GO_Sweep");
    player_.Tap("GO_Sweep");
    player_.WaitUntil({"The answer"}, [&] { return OwnedItems(101) > owned && !IsOpen("Page_NetMask"); });
    player_.Down(again);
    player_.Frames();
    player_.Up();
    Settle();
    EXPECT_EQ(OwnedItems(101), owned + 1) << "a double tap sweeps once";

    CutConnection();
    ExpectPage("Page_SweepReward");
    EXPECT_FALSE(Sees("GO_Sweep")) << "what was swept is forgotten";
}

TEST_F(MapWalk, AFindIsCollectedAndGone) {
    EnterCity("ann");
    Pass(10010001);
    OpenMap();
    EXPECT_EQ(Figure(), PositionOf(10010002));
    // Counted after the server has passed the mission, so that its reward isn't taken for that of
    // the find.
    const int gold = Owned(pb::SPECIAL_GOLD);
    Tap("Explore1");
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold + 1000);
    EXPECT_FALSE(Sees("Explore1"));
}

TEST_F(MapWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    // The lambda is the way to the map from the city.
    Roam(120, [this] { OpenMap(); });
}

} // namespace
} // namespace game

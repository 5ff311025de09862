/*
 * Walks through the pages and popups that many parts of the game share: the top bar, purchases,
 * item tips, rewards, explanations, help and jumps. A test enters the city on a test server, opens
 * a page by the same function the game calls, settles, and then compares what is shown with the
 * client's managers and with the requests the server received. Gm commands and pushed messages
 * change the player from the server's side. Page_UnderBar stands in where a bar is needed without
 * a page of its own around it.
 */
#include "UITest.h"
#include "WalkTest.h"
#include "battle/record/BattleCaches.h"
#include "common/Open.h"
#include "common/model/CommonRewardManager.h"
#include "common/model/ModelManager.h"
#include "common/popups/Page_Execution.h"
#include "common/popups/Page_GoldBuy.h"
#include "common/popups/Page_PhsicalBuy.h"
#include "common/widgets/TopBar.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/draw/Screen.h"
#include "net/login/LoginDataManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/items.pb.h"
#include "proto/player.pb.h"
#include "roles/Open.h"
#include "roles/model/BackpackManager.h"
#include "server/services/Bag.h"
#include "tables/TableTest.h"
#include "tables/shop/Recharge.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

/// A full page that is nothing but its bar.
class Page_UnderBar final : public UIBase {
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        // Two specials and one currency make the three entries that the first test counts.
        ShowTopBar(*this,
                   {.title = "UI_HELP_TITLE", .specials = {pb::SPECIAL_GUILD, pb::SPECIAL_MAZE}, .currencies = {1}});
    }
};
ENGINE_COMPONENT(Page_UnderBar);

class SharedPagesWalk : public WalkTest {
protected:
    // The number of the first stack of this kind. The player must own one, as at(0) throws on an
    // empty list.
    static std::int64_t StackOf(int itemId) { return BackpackManager::Instance().GetItemByDefId(itemId).at(0)->Uid; }
    static int Gold() { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_GOLD); }
    void OpenPageWithBar() {
        AddTestTemplate("Page_UnderBar", "[]");
        UIManagerEx::Instance().OpenUI<Page_UnderBar>();
        Settle();
    }
    /// Taps where no popup has anything.
    void TapBeside() {
        player_.Look();
        player_.Down(Vec2{20, 20});
        player_.Up();
        Settle();
    }
    /// Faster than anybody can see what each tap has done.
    void TapQuickly(std::initializer_list<Vec2> points) {
        // Frames pass between press and release, but nothing settles, so the second tap arrives
        // while the effects of the first are still under way.
        for (const Vec2 point : points) {
            player_.Down(point);
            player_.Frames();
            player_.Up();
            player_.Frames();
        }
    }
};

TEST_F(SharedPagesWalk, TheTopBarFollowsThePlayerAndLeadsBack) {
    EnterCity();
    OpenPageWithBar();
    EXPECT_EQ(Count("Page_UnderBar/Com_ActivityCurrency"), 3);
    EXPECT_FALSE(Sees("Page_UnderBar/Tran_Help"));
    const auto& bar = UIManagerEx::Instance().GetUI<Page_UnderBar>()->Owner();
    // The right edge of the title may touch the left edge of the block on the right but not pass
    // it.
    EXPECT_LE(bar.FindBelow("Txt_UIName")->WorldCorners()[2].x, bar.FindBelow("Tran_Rightbg")->WorldCorners()[0].x);
    Gm("gold 1234");
    TapBeside(); // the window of that gift
    std::string shown = TextOf("Page_UnderBar/Txt_Gold");
    // Something must have been erased, which proves that the bar groups its digits; what remains
    // is then compared with the plain number.
    EXPECT_GT(std::erase(shown, ','), 0u);
    EXPECT_EQ(shown, std::to_string(Gold()));

    const auto panel = bar.FindBelow("Tran_PhysicalTime");
    Tap("Page_UnderBar/Tran_Strength");
    Wait(0.6);
    // Open, the panel rests at 0. Closed, it has moved up by at least its own height and is out of
    // view. The waits leave time for the slide.
    EXPECT_EQ(panel->AnchoredPosition().y, 0);
    Tap("Page_UnderBar/Tran_Gold");
    Wait(0.6);
    EXPECT_GE(panel->AnchoredPosition().y, panel->Height());

    Tap("Page_UnderBar/Tran_back");
    ExpectPage("Page_MainCity");
}

TEST_F(SharedPagesWalk, TheTopBarAsksForStaminaOnlyWhenItIsDueAndThePlayerIsIn) {
    EnterCity();
    OpenPageWithBar();
    auto& due = PlayerDataManager::Instance().PhysicalNextFlushTime;
    // With -1 no refill is due, so three seconds bring no request.
    due = -1;
    const auto asked = Received<pb::ReqFlushPhysical>().size();
    Wait(3);
    EXPECT_EQ(Received<pb::ReqFlushPhysical>().size(), asked);
    due = 1;
    auto& login = LoginDataManager::Instance();
    // The refill is due from here on, but the login counts as unfinished until EndLogin, and the
    // bar must hold its request back until then.
    login.WatchLogin();
    player_.Wait(3); // behind the wait mask
    EXPECT_EQ(Received<pb::ReqFlushPhysical>().size(), asked);
    login.EndLogin();
    Wait(3);
    // Exactly one more request in three seconds: the bar does not ask again at each tick.
    EXPECT_EQ(Received<pb::ReqFlushPhysical>().size(), asked + 1);
}

TEST_F(SharedPagesWalk, EachPurchaseHasThePriceOfItsNumberWhateverTheOrderOfTheFile) {
    EnterCity();
    // The rows stand in reverse order on purpose. A price taken from the first row would be 50,
    // while the first purchase costs 20; the two tables below work the same way.
    Load<DiamondBuyGoldCSVData>({{{"Count", "2"}, {"Consume", "50"}}, {{"Count", "1"}, {"Consume", "20"}}});
    Load<DiamondBuyExecutionCSVData>({{{"Count", "2"}, {"Consume", "60"}}, {{"Count", "1"}, {"Consume", "30"}}});
    Load<DiamondBuyPhyiscalCSVData>({{{"Count", "2"}, {"Consume", "70"}}, {{"Count", "1"}, {"Consume", "40"}}});
    UIManagerEx::Instance().OpenUI<Page_GoldBuy>();
    Settle();
    EXPECT_EQ(TextOf("Page_GoldBuy/Txt_diamond"), "20");
    UIManagerEx::Instance().OpenUI<Page_Execution>();
    Settle();
    EXPECT_EQ(TextOf("Page_Execution/Txt_diamond"), "30");
    UIManagerEx::Instance().OpenUI<Page_PhsicalBuy>();
    Settle();
    EXPECT_EQ(TextOf("Page_PhsicalBuy/Txt_saleprice"), "40");
}

TEST_F(SharedPagesWalk, TheTipOfAStackClosesWhenAReconnectFindsItGone) {
    EnterCity();
    for (const bool left : {true, false}) {
        // The first round leaves the stack alone and the tip has to survive the reconnect. In the
        // second round the server takes all of these items just before the cut, without a word to
        // the tip.
        OpenBagItemTip(StackOf(103));
        Settle();
        if (!left) server::TakeItemsOfKind(OnServer(), 103, server::ItemCount(OnServer(), 103));
        CutConnection();
        EXPECT_EQ(IsOpen("Page_ItemTips"), left);
    }
}

TEST_F(SharedPagesWalk, APreciousItemIsSoldAfterTwoQuestions) {
    EnterCity();
    const int gold = Gold();
    OpenBagItemTip(StackOf(103));
    Settle();
    // The count begins at 1 and cannot go lower, so one step down and one up give 2, not 1.
    Tap("Tran_ReduceNum");
    Tap("Tran_AddNum");
    EXPECT_EQ(TextOf("Txt_NumShow"), "2");
    // Two pieces at 500 each.
    EXPECT_EQ(TextOf("Page_ItemTips/Txt_Num"), "1000");
    Tap("Tran_Sell");
    Tap("Img_Sure");
    // The first confirmation only leads to the second question, and nothing may be sent before
    // that is answered too.
    EXPECT_TRUE(Received<pb::ReqSaleItem>().empty());
    Tap("Img_Sure");
    ExpectPage("Page_TaskReward");
    EXPECT_FALSE(IsOpen("Page_ItemTips"));
    EXPECT_EQ(Gold(), gold + 1000);
    Dismiss("Page_TaskReward");
    OpenBagItemTip(StackOf(103));
    Settle();
    // A tip opened anew begins at 1 again and does not keep the 2 of the sale.
    EXPECT_EQ(TextOf("Txt_NumShow"), "1");
}

TEST_F(SharedPagesWalk, StonesThatWouldOverflowTheStaminaAreNotUsed) {
    EnterCity();
    Gm("item 171 200");
    OpenBagItemTip(StackOf(171));
    Settle();
    Tap("Tran_Use");
    ExpectToast("PHYSICAL_MAX");
    // The client itself refuses: no request goes out and the tip stays open for another choice.
    EXPECT_TRUE(Received<pb::ReqItemUse>().empty());
    EXPECT_TRUE(IsOpen("Page_ItemTips"));
}

TEST_F(SharedPagesWalk, TheItemTipShowsWhatFitsItsEntry) {
    EnterCity();
    // A tip opened for an entry rather than for a stack of the bag shows the count, but neither
    // the use button nor the way to the sources.
    OpenItemTip({pb::RESOURCE_ITEM, 171, 3});
    Settle();
    EXPECT_TRUE(Sees("Txt_ItemNum"));
    EXPECT_FALSE(Sees("Tran_Use") || Sees("Tran_GoFrom"));

    OpenItemTip({pb::RESOURCE_ITEM, 5101, 1});
    Settle();
    // Equipment brings its suit into the tip. The slot mark is another part and stays hidden.
    EXPECT_TRUE(Sees("Tran_Suit"));
    EXPECT_FALSE(Sees("Tran_pos"));

    OpenItemSources({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 500});
    Settle();
    EXPECT_FALSE(Sees("Txt_ItemNum"));
    // Gold has two sources here. They take the place of the description, which the tap below
    // brings back.
    EXPECT_EQ(Count("Com_ItemGoTips"), 2);
    Tap("Tran_GoFrom");
    EXPECT_TRUE(Sees("Txt_ItemDesc"));
}

TEST_F(SharedPagesWalk, TheItemTipCountsWhatComesWhileItIsOpen) {
    EnterCity();
    for (const auto type : {pb::RESOURCE_ITEM, pb::RESOURCE_CARD}) {
        // Items and cards are counted in different places, so each type gets an id of its own.
        const int id = type == pb::RESOURCE_ITEM ? 171 : 1005;
        OpenItemTip({type, id, 1});
        Settle();
        const auto owned = TextOf("Txt_ItemNum");
        Gm(fmt::format("give {} {} 1", static_cast<int>(type), id));
        // The tip stays open while the gift arrives, and its number has to change without being
        // opened again.
        EXPECT_NE(TextOf("Txt_ItemNum"), owned);
    }
}

TEST_F(SharedPagesWalk, TheActionsOfTwoRewardsBothRunEachAfterItsDelay) {
    EnterCity();
    Strings ran;
    // The list is captured by reference, so both actions must have run before the test ends; the
    // last wait sees to that.
    OpenReward({{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 5}}, [&] { ran.push_back("late"); }, 30);
    OpenReward({{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 12000, true},
                {pb::RESOURCE_CARD, 1001, 1},
                {pb::RESOURCE_ITEM, 5101, 1},
                {pb::RESOURCE_ITEM, 6004, 1},
                {pb::RESOURCE_ITEM, 103, 4, false, true}},
               [&] { ran.push_back("at once"); });
    Settle();
    // Five icons are the entries of the second reward; the single one of the first is not among
    // them.
    EXPECT_EQ(Count("Page_TaskReward/Com_Item"), 5);
    Tap(Saying("12000"));
    ExpectPage("Page_ItemTips");
    TapBeside();
    // This tap closed only the item tip on top. The reward below is still open, so its action has
    // not run.
    EXPECT_TRUE(ran.empty());
    TapBeside();
    EXPECT_EQ(ran, Strings{"at once"});
    Wait(30);
    EXPECT_EQ(ran, (Strings{"at once", "late"}));
}

TEST_F(SharedPagesWalk, ATapTooManyOnARewardReachesNothingBelow) {
    EnterCity();
    // The place is read before the reward opens, while the button is still uncovered.
    const Vec2 button = player_.PointOf("Page_MainCity/Tran_Store");
    OpenReward({{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 5}});
    Settle();
    // The first tap closes the reward and the second hits the same spot an instant later. It must
    // not open the store, but a tap after things have settled must.
    TapQuickly({button, button});
    EXPECT_FALSE(IsOpen("Page_TaskReward"));
    Settle();
    ExpectPage("Page_MainCity");
    Tap("Page_MainCity/Tran_Store");
    ExpectPage("Page_CardList");
}

TEST_F(SharedPagesWalk, AQuickTapElsewhereCountsAfterAReward) {
    EnterCity();
    const Vec2 button = player_.PointOf("Page_MainCity/Tran_Store");
    OpenReward({{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 5}});
    Settle();
    // The first tap closes the reward in a corner and the second goes elsewhere. Since the player
    // has moved his finger he means it, so here the store opens.
    TapQuickly({{20, 20}, button});
    ExpectPage("Page_CardList");
}

TEST_F(SharedPagesWalk, RewardTipsWaitForTheEndOfADate) {
    EnterCity();
    // While this is set the tips are only collected. Clearing it is not enough: ResumeRewardTips
    // has to be called to show them.
    DormitoryManager::Instance().IsEnterDate = true;
    for (int count = 1; count <= 3; ++count)
        RewardTipsManager::Instance().tips({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, count});
    player_.Wait(1);
    EXPECT_EQ(Count("Com_RewardTips"), 0);
    DormitoryManager::Instance().IsEnterDate = false;
    ResumeRewardTips();
    player_.Wait(0.8);
    EXPECT_EQ(Count("Com_RewardTips"), 3);
    player_.WaitUntil("The end of the tips", [this] { return !IsOpen("Page_RewardTips"); });
    // The page may close only when the last tip is gone.
    EXPECT_TRUE(Thing("Com_RewardTips").Find().empty()) << "the last tips were cut off";
}

TEST_F(SharedPagesWalk, SkillsEnemiesAndElementsAreExplained) {
    EnterCity();
    // Level 2 brings two level rows.
    OpenCardSkillTip(nullptr, 10010012, 2);
    Settle();
    EXPECT_EQ(Count("Com_SkillLvInfo"), 2);
    EXPECT_EQ(Count("SkillBuffTip"), 1); // of the boosted form
    OpenSkillTip(10010012, 1);
    Settle();
    // The plain skill tip uses the same page, so the parts that the card's tip filled before must
    // be hidden again.
    for (const auto* part : {"Tran_Boost", "Tran_Levels", "Tran_Right"})
        EXPECT_FALSE(Sees(std::string("Page_SkillTip/") + part));
    TapBeside();

    OpenEnemyTip(2101, {});
    Settle();
    EXPECT_TRUE(Sees(SayingKey("UI_MISSION_ENTER_BOSS")));
    OpenCardTip(1001, {});
    Settle();
    // The card's tip shares its page with the enemy's, and the enemy part must not remain.
    EXPECT_FALSE(Sees("Tran_Enemy"));
    TapBeside();

    OpenElementChart({});
    Settle();
    TapBeside();
    EXPECT_FALSE(IsOpen("Page_SkillTip") || IsOpen("Page_EnemyAndCardTips") || IsOpen("Page_PropertyRestraintTips"));
}

TEST_F(SharedPagesWalk, TheElementChartStaysBesideItsButtonWhenTheWindowChanges) {
    EnterCity();
    // The window goes from 4:3 to more than 2:1 while the chart is open, so a place worked out
    // once at the start would no longer fit.
    Screen::Get().Resize(1024, 768);
    player_.Frames(2);
    OpenElementChart(player_.WaitFor("Page_MainCity/Tran_NameSeting"));
    Settle();
    Screen::Get().Resize(1171, 540);
    Settle(); // fails when a part of the chart is off the screen
}

TEST_F(SharedPagesWalk, TheBarOffersTheHelpOfItsPageAndAPageWithoutOneShowsNone) {
    EnterCity();
    FightEntry().Open();
    Settle();
    Tap("Page_Group/Tran_Property");
    ExpectPage("Page_PropertyRestraintTips");
    TapBeside();
    Tap("Page_Group/Tran_Help");
    EXPECT_NE(TextOf("Page_Help/Txt_Content"), "");
    OpenHelp("Page_UnderBar");
    Settle();
    // A page without a help text gets an empty one, not the text that the help page showed a
    // moment ago.
    EXPECT_EQ(UIManagerEx::Instance().GetTopUI()->GetChildObj<Text>("Txt_Content")->GetText(), "");
    Tap("Page_Help/Shade");
    ExpectClosed("Page_Help");
}

TEST_F(SharedPagesWalk, AJumpClosesThePopupsUnlessItIsRefusedOrBuysGold) {
    EnterCity("ann");
    OpenItemTip({pb::RESOURCE_ITEM, 101, 1});
    // A leftover parameter. The refused jump must clear it, or the next jump would take it for its
    // own.
    ModelManager::Instance().param = {7};
    JumpTo(pb::GUILD_MODEL);
    Settle();
    EXPECT_EQ(TakeToasts().size(), 1u);
    EXPECT_TRUE(ModelManager::Instance().param.empty());
    JumpTo(pb::GOLD_SHOP_MODEL);
    // Still open after both jumps: the first was refused and the second only offers gold on top.
    EXPECT_TRUE(IsOpen("Page_ItemTips"));

    JumpTo(pb::SAND_TABLE_MODEL, {20010006});
    Settle();
    // The jump itself is carried out and closes the tip, although this mission cannot be entered;
    // that is told by an error and a toast.
    ExpectError("20010006");
    ExpectToast("UI_MISSION_NOT_OPEN");
    EXPECT_FALSE(IsOpen("Page_ItemTips"));
}

TEST_F(SharedPagesWalk, LevelsThatComeOneByOneAreAnnouncedTogether) {
    EnterCity();
    for (int count = 0; count < 3; ++count) {
        pb::S2CNotifyPlayerLevelChange change;
        // The level is read anew each time, so the three messages each raise it by one and the
        // page has to add them up.
        change.set_level(PlayerDataManager::Instance().Level + 1);
        Push(change);
    }
    EXPECT_EQ(TextOf("Page_PlayerLevelUp/Txt_LvUpMax"), "+3");
}

TEST_F(SharedPagesWalk, TheServerMaySendAnyNumberAsALevel) {
    AllowErrors("PlayerLevelExpCSVData can not contains the key 0");
    constexpr int kLeast = std::numeric_limits<int>::min(), kMost = std::numeric_limits<int>::max();
    EnterCity();
    pb::S2CNotifyPlayerLevelChange change;
    change.set_level(kLeast);
    Push(change);
    // A level below zero is shown as 0, and the look-up of that level causes the error allowed
    // above.
    EXPECT_EQ(TextOf("Page_PlayerLevelUp/Txt_LvUpVal"), "LV.0");
    Tap("Page_PlayerLevelUp");
    // The difference between these two does not fit into an int, so the page must open without
    // relying on it.
    OpenLikingUp(1, kLeast, kMost);
    EXPECT_TRUE(IsOpen("Page_LikingUp"));
    pages_.closeUIInRoot("Page_LikingUp"); // which has no room for such numbers
}

TEST_F(SharedPagesWalk, TryingAgainOpensTheTeamPageOnce) {
    EnterCity();
    auto& last = BattleGlobalCacheManager::Instance();
    last.DungeonType = pb::DUNGEON_SANDTABLE;
    // Trying again needs an action to call; this one does nothing, as the test asks only for the
    // page.
    last.FightAction = [](int) {};
    ModelManager::Instance().FightSource = pb::SAND_TABLE_MODEL;
    ModelManager::Instance().TryAgain = true;
    SpecialJump();
    Settle();
    Tap("Page_Group/Tran_Tool");
    // The first jump has used up the wish to try again, so the second leaves the player in the
    // city.
    SpecialJump();
    ExpectPage("Page_MainCity");
}

TEST_F(SharedPagesWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    // The first item is looked up at each call, since the moves may have changed the bag in the
    // meantime.
    Roam(60, [] { OpenBagItemTip(BackpackManager::Instance().Items().front()->Uid); });
}

} // namespace
} // namespace game

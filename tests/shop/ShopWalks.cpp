/*
 * Walks through shop, mall, tasks and talents as a player does, by tapping named nodes, and
 * compares what the pages show with what the client's managers hold and which requests reached the
 * server. Tests can also push messages, change the server's record through OnServer(), or give
 * EnterCity a function that alters the player. A walk starts with EnterCity, since the ways to the
 * pages lead on from there. Purses are usually read beforehand and compared as differences. The
 * StoreRules tests need no walk and call their functions on rows of their own.
 */
#include "WalkTest.h"
#include "cards/Open.h"
#include "engine/draw/Screen.h"
#include "framework/util/TimeTexts.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "player/Open.h"
#include "player/model/PlayerDataManager.h"
#include "proto/player.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/shops.pb.h"
#include "proto/tasks.pb.h"
#include "server/Handler.h"
#include "shop/Open.h"
#include "shop/model/RechargeManager.h"
#include "shop/model/ShopManager.h"
#include "shop/model/ShopingMallManager.h"
#include "shop/model/TalentManager.h"
#include "shop/model/TaskManager.h"
#include "shop/stores/StoreList.h"
#include "shop/talents/Page_Talent.h"
#include "shop/talents/TalentDrag.h"
#include "tables/shop/Mall.h"

namespace game {
namespace {

class ShopWalk : public WalkTest {
protected:
    static int Owned(pb::SpecialID currency) { return PlayerDataManager::Instance().GetSpecail(currency); }

    void EnterShop() {
        Tap("Page_MainCity/GO_FuncTool");
        Tap("Page_MainCity/Tran_Shop");
        ExpectPage("Page_Shop");
    }
};

TEST_F(ShopWalk, GoodsAreBoughtUpToTheirLimitAndRestocked) {
    EnterCity();
    EnterShop();
    const int gold = Owned(pb::SPECIAL_GOLD);
    const Vec2 icon = player_.PointOf("List_Goods/Img_Item");
    Tap("List_Goods/Tran_BuyBtn");
    // The most that can be bought is 25 pieces; at 200 gold each that makes the 5000 the page
    // shows.
    Tap("Tran_max");
    const int count = std::stoi(TextOf("Page_ActivityExchangeItems/Txt_Count"));
    EXPECT_EQ(TextOf("Page_ActivityExchangeItems/Txt_Num"), "5000");
    Tap("Page_ActivityExchangeItems/Tran_Sure");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(count, 25);
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold - 5000);
    EXPECT_TRUE(Sees("List_Goods/Tran_Mask"));
    // Pressed at the place read before the purchase, not by name: the tap goes to whatever lies on
    // top there, and an open tip would mean that it reached the icon beneath the cover.
    player_.Down(icon);
    player_.Up();
    Settle();
    EXPECT_FALSE(IsOpen("Page_ItemTips")) << "the cover takes the taps";

    EXPECT_FALSE(Sees(SayingKey("ITEM_112")));
    Tap("Img_Flush");
    Tap(SayingKey("UI_OK"));
    EXPECT_FALSE(Sees("List_Goods/Tran_Mask"));
    EXPECT_TRUE(Sees(SayingKey("ITEM_112"))) << "new goods have come";
    Tap("List_Goods/Tran_BuyBtn");
    EXPECT_EQ(TextOf("Page_ActivityExchangeItems/Txt_Count"), "1");
}

// The text counts changes of date, not spans of 24 hours. Ten minutes before the date changes, the
// new goods are far less than a day away, yet the number shown must be 1.
TEST_F(ShopWalk, TheDaysUntilNewGoodsAreThoseOfTheCalendar) {
    EnterCity();
    EnterShop();
    pb::S2CNotifyFlushShop renewed;
    *renewed.mutable_shop() = OnServer().Get<pb::S2CNotifyShopInit>().shops(0);
    const auto tomorrow = MiscUtil::GetDay(MiscUtil::CurrentTimestap()) + 1;
    renewed.mutable_shop()->set_next_flush_time(tomorrow * MiscUtil::MILLIS_PER_DAY);
    Push(renewed);
    EXPECT_EQ(TextOf("Txt_Time"), LocalizationManager::GetFormatLocalString("SHOP_NEXT_FLUSH_TIME_DAY", 1));
}

TEST_F(ShopWalk, ASelectionIsPaidInEachOfItsCurrenciesAndSurvivesARefusal) {
    EnterCity();
    EnterShop();
    const int gold = Owned(pb::SPECIAL_GOLD), gems = Owned(pb::SPECIAL_DIAMOND);
    Tap(SayingKey("ITEM_101"));
    Tap(SayingKey("ITEM_131"));
    Tap("Stores/Tran_Sure");
    EXPECT_EQ(Count("Page_GoodsSureBuy/Txt_Count"), 2);
    Refuse<pb::ReqBuyShopGoods>(pb::ResBuyShopGoods::GOODS_BUY_BEFORE);
    Tap("Page_GoodsSureBuy/Tran_Sure");
    ExpectToast("GOODS_BUY_BEFORE");
    Wait(1);
    Tap("Page_GoodsSureBuy/Tran_Sure");
    Dismiss("Page_TaskReward");
    // ITEM_101 costs 200 gold and ITEM_131 costs 30 gems; each is taken from its own purse, and
    // the refused attempt has cost nothing.
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold - 200);
    EXPECT_EQ(Owned(pb::SPECIAL_DIAMOND), gems - 30);
    EXPECT_FALSE(Sees("Stores/Tran_Sure")) << "what was bought is no longer selected";
}

// Separates two failures that look alike to a player. If the request never left, nothing can have
// been bought and the page stays for another try; if only the answer was lost, the purchase may
// have gone through, so the page closes and a second tap cannot pay twice.
TEST_F(ShopWalk, APurchaseIsOfferedUntilItWasSentAndNotWhenItsAnswerIsLost) {
    EnterCity();
    EnterShop();
    const int gold = Owned(pb::SPECIAL_GOLD);
    Tap(SayingKey("ITEM_101"));
    Tap("Stores/Tran_Sure");
    NetworkManager::Instance().Disconnect(false);
    Tap("Page_GoodsSureBuy/Tran_Sure");
    ExpectError("Socket SendMsg");
    NetworkManager::Instance().Reconnect();
    // Reconnecting goes on after the call has returned; the next tap has to wait until requests
    // are allowed again.
    Until([] { return LoginDataManager::Instance().MayAsk(); });
    ExpectPage("Page_GoodsSureBuy");
    EXPECT_TRUE(Received<pb::ReqBuyShopGoods>().empty());

    TapAndLoseAnswer("Page_GoodsSureBuy/Tran_Sure");
    EXPECT_EQ(Owned(pb::SPECIAL_GOLD), gold - 200);
    EXPECT_FALSE(IsOpen("Page_GoodsSureBuy"));
    Tap("UI_SHOP_PAGE");
    EXPECT_FALSE(Sees("Stores/Tran_Sure")) << "nothing is selected any more";
}

TEST_F(ShopWalk, TheShopBeginsAnewAfterAnotherFullPage) {
    EnterCity();
    OpenMall(ShopingMallTabType::PROP);
    Settle();
    EXPECT_TRUE(Sees("List_Props"));
    OpenTalents();
    Tap("Page_Talent/Tran_back");
    EXPECT_TRUE(Sees("List_Goods"));
}

TEST_F(ShopWalk, OpenPagesFollowWhatChangedWhileTheConnectionWasLost) {
    EnterCity();
    EnterShop();
    ASSERT_FALSE(Sees("List_Goods/Tran_Mask"));
    // Changed in the server's record without a message, so the client can learn of it only by
    // connecting again. 25 is the limit of these goods, which is why the cover must appear.
    OnServer().Get<pb::S2CNotifyShopInit>().mutable_shops(0)->mutable_goods(0)->set_buy_count(25);
    CutConnection();
    EXPECT_TRUE(Sees("List_Goods/Tran_Mask"));

    OpenTasks();
    Settle();
    OnServer().Get<pb::S2CNotifyTaskInit>().set_daily_active(40);
    CutConnection();
    EXPECT_EQ(TextOf("Txt_Active"), "40/100");
}

TEST_F(ShopWalk, APaymentIsDeliveredAndReachesATier) {
    EnterCity();
    EnterShop();
    const int pearls = Owned(pb::SPECIAL_PAY_MONEY);
    Tap("UI_ShopingMall_Page");
    Tap(SayingKey("MALL_1101"));
    ExpectPage("Page_SDKPayMask");
    Wait(4);
    Dismiss("Page_TaskReward");
    EXPECT_FALSE(IsOpen("Page_SDKPayMask"));
    EXPECT_EQ(Owned(pb::SPECIAL_PAY_MONEY), pearls + 120);

    Tap("Tran_TabsContent/Tab2");
    Tap("Tran_TabsContent/Tab5");
    Tap("Tran_Ready");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(RechargeManager::Instance().GetCumRechargeInfoById(1)->status, pb::CUMULATIVE_REWARDED);
}

TEST_F(ShopWalk, RechargesAreNeverCoveredAndSayThatTheyAreSoldOut) {
    EnterCity();
    const auto goods = ShopingMallManager::Instance().Find(1101);
    // The goods keep a pointer to this row after the test body has ended, hence static. What is
    // not copied below keeps its default.
    static ShopingMallCSVDataInfo limited;
    limited.ID = goods->ID;
    limited.Name = goods->Config->Name;
    limited.TabType = goods->Config->TabType;
    limited.MoneyType = goods->Config->MoneyType;
    limited.MoneyNum = goods->Config->MoneyNum;
    limited.LimitBuyType = pb::SHOP_MAIL_FOREVER;
    limited.LimitBuyCount = 1;
    goods->Config = &limited;
    goods->BuyCount.SetValue(1);
    OpenMall(ShopingMallTabType::PAY);
    EXPECT_FALSE(Sees("List_Pay/Tran_Mask"));
    Tap(SayingKey("MALL_1101"));
    ExpectToast("GOODS_IS_BUY");
}

TEST_F(ShopWalk, ATapTooManyOnTheRewardBuysNothing) {
    EnterCity();
    OpenMall(ShopingMallTabType::DIAMOND);
    Settle();
    const Vec2 place = player_.PointOf(SayingKey("MALL_1203"));
    const int firstPurchases = Count("List_Diamonds/Tran_Double");
    Tap(SayingKey("MALL_1203"));
    ExpectPage("Page_TaskReward");
    // The first tap is meant for the reward. The second follows 0.2 seconds later at the place of
    // the goods, where it would buy them again if it got through.
    for (int tap = 0; tap < 2; ++tap) {
        player_.Down(place);
        player_.Up();
        player_.Wait(0.2);
    }
    Settle();
    EXPECT_FALSE(IsOpen("Page_TaskReward"));
    EXPECT_EQ(Received<pb::ReqBuyShopMallGoods>().size(), 1u);
    EXPECT_EQ(Count("List_Diamonds/Tran_Double"), firstPurchases - 1);
}

TEST_F(ShopWalk, ATapTooManyPaysNothingOnThePageBelowWhenTheAnswerToAPurchaseIsLost) {
    EnterCity([](server::Player& player) { server::SetAmount(player, pb::SPECIAL_PAY_MONEY, 5000); });
    OpenCardDraw();
    // The place of a button on the page that will lie below the mall; a tap there must not go
    // through to it.
    const Vec2 finger = player_.PointOf("Page_ExtractCard/GO_Ten");
    OpenMall(ShopingMallTabType::DIAMOND);
    TapAndLoseAnswer(SayingKey("MALL_1206")); // whose price lies there, too
    const int gems = Owned(pb::SPECIAL_DIAMOND);
    player_.Down(finger);
    player_.Up();
    Settle();
    EXPECT_EQ(Owned(pb::SPECIAL_DIAMOND), gems);
    EXPECT_TRUE(Sees("Page_Shop/List_Tiers"));
}

// A lost answer to a purchase takes the player to the list of tiers; one to a request that he did
// not make himself must leave his tab alone.
TEST_F(ShopWalk, WhoOnlyReadsKeepsHisTabWhenTheTopBarLosesAnAnswer) {
    EnterCity();
    OpenMall(ShopingMallTabType::KAC);
    Settle();
    server_.Game().On<pb::ReqFlushPhysical>([](server::Session& session, const auto&) { session.Close(); });
    PlayerDataManager::Instance().PhysicalNextFlushTime = 1; // a point of stamina is due
    Wait(2);
    ExpectError("Socket receive");
    EXPECT_TRUE(Sees("List_Packs"));
}

// The parameter is the width of the screen at a height of 540. Another width moves what lies under
// the finger, so the same tap can meet other buttons.
class ShopOnScreen : public ShopWalk, public testing::WithParamInterface<int> {};

TEST_P(ShopOnScreen, WhoTapsOnWhenTheAnswerToAPurchaseIsLostBuysNothingElse) {
    Screen::Get().Resize(GetParam(), 540);
    using enum ShopingMallTabType;
    struct Case {
        const char* what;
        Action wayIn;
        Thing buy;
    };
    // Plenty of gems, pearls and event currency, so that a stray tap on a price could pay it; with
    // empty purses the comparison would prove little.
    EnterCity([](server::Player& player) {
        server::Grant(player, server::Gems(9000).AddActivityCurrency(1, 300).Merge(
                                  server::Currency(pb::SPECIAL_PAY_MONEY, 5000)));
    });
    // Builds a way in out of a shorter one: runs it, then taps the goods. Nested calls make longer
    // ways. Both arguments are captured by copy, as they are gone by the time the action runs.
    const auto choose = [this](Action open, Thing goods) {
        return [=, this] {
            open();
            Tap(goods);
        };
    };
    const auto chooseInMall = [&choose](ShopingMallTabType tab, std::string_view goods) {
        return choose([tab] { OpenMall(tab); }, SayingKey(goods));
    };
    const Action openEventStore = choose(OpenShop, "UI_SHOP_ACTIVITY_SHOP");
    const Thing ok = SayingKey("UI_OK");
    // wayIn ends where the buying control is in sight, and buy is the tap that sends the purchase.
    // Gems are bought straight from the list, so their way in is just the tab.
    const Case cases[] = {
        {"goods", choose(OpenShop, "List_Goods/Tran_BuyBtn"), "Page_ActivityExchangeItems/Tran_Sure"},
        {"a selection", choose(choose(OpenShop, SayingKey("ITEM_101")), "Stores/Tran_Sure"),
         "Page_GoodsSureBuy/Tran_Sure"},
        {"new goods", choose(OpenShop, "Img_Flush"), ok},
        {"gems", [] { OpenMall(DIAMOND); }, SayingKey("MALL_1203")},
        {"a gift pack", chooseInMall(KAC, "MALL_1303"), "Page_ShoppingMallTips_KAC/Tran_Sure"},
        {"a prop", chooseInMall(PROP, "MALL_1401"), "Page_ShoppingMallTips_Prop/Tran_Sure"},
        {"event goods", choose(openEventStore, SayingKey("ITEM_141")), "Page_ActivityExchangeItems/Tran_Sure"},
        {"a skin", choose(OpenSkinShop, "List_Skins/Tran_BuyBtn"), ok},
    };
    const auto money = [] {
        return std::tuple(Owned(pb::SPECIAL_GOLD), Owned(pb::SPECIAL_DIAMOND), Owned(pb::SPECIAL_PAY_MONEY),
                          PlayerDataManager::Instance().GetActivityCurrency(1));
    };
    for (const auto& [what, wayIn, buy] : cases) {
        SCOPED_TRACE(what);
        Wait(10); // the client gives a server up that breaks one connection after the other
        wayIn();
        Settle();
        const Vec2 finger = player_.PointOf(buy);
        TapAndLoseAnswer(buy);
        EXPECT_TRUE(Sees("List_Tiers"));
        // Read after the lost answer, because the purchase itself may have been carried out; only
        // what is spent from here on is wrong.
        const auto left = money();
        for (int tap = 0; tap < 6; ++tap) {
            player_.Look();
            player_.Down(finger);
            player_.Frames();
            player_.Up();
            // Whatever a tap opens gets time to appear, so the next tap can hit a button on it, as
            // an impatient player's would.
            Settle();
        }
        EXPECT_EQ(money(), left);
        ReturnToCity();
        Settle();
    }
}
INSTANTIATE_TEST_SUITE_P(Widths, ShopOnScreen, testing::Values(1171, 960));

TEST_F(ShopWalk, PacksPropsSkinsAndActivityGoodsAreBought) {
    EnterCity([](server::Player& player) { server::Grant(player, server::Gems(5000).AddActivityCurrency(1, 300)); });
    OpenMall(ShopingMallTabType::KAC);
    Tap(SayingKey("MALL_1301"));
    Tap("Page_ShoppingMallTips_KAC/Tran_Sure");
    Dismiss("Page_TaskReward");
    EXPECT_TRUE(Sees("List_Packs/Tran_Mask"));

    const int gems = Owned(pb::SPECIAL_DIAMOND);
    Tap("Tran_TabsContent/Tab4");
    for (int purchase = 0; purchase < 2; ++purchase) {
        Tap(SayingKey("MALL_1401"));
        Tap("Page_ShoppingMallTips_Prop/Tran_Sure");
    }
    // The price rises with the number bought: 20 for the first, 40 for the second.
    EXPECT_EQ(Owned(pb::SPECIAL_DIAMOND), gems - 20 - 40);
    // Two of ten are bought, and the note gives the eight that are left, not the two.
    EXPECT_EQ(TextOf("List_Props/Txt_Note"), LocalizationManager::GetFormatLocalString("UI_TOTAL_BUY_COUNT", 8, 10));

    Tap("UI_SHOP_ACTIVITY_SHOP");
    Tap(SayingKey("CARD_1014"));
    EXPECT_EQ(TextOf("Page_ActivityExchangeItems/Txt_Count"), "1");
    Tap("Page_ActivityExchangeItems/Tran_Cancle");
    Tap(SayingKey("ITEM_141"));
    Tap("Page_ActivityExchangeItems/Tran_Sure");
    Dismiss("Page_TaskReward");
    EXPECT_TRUE(Sees(Saying("Bought: 1/3")));

    Tap("UI_SHOP_CARDSKIN");
    Tap("List_Skins/Tran_BuyBtn");
    Tap(SayingKey("UI_OK"));
    EXPECT_TRUE(Sees("Tran_SellOut"));
}

// CheckEnough is given what the other goods cost. With gold - 200 spoken for, exactly the 200
// needed is left, which still suffices; with all the gold spoken for nothing is left, and the
// cover appears.
TEST_F(ShopWalk, GoodsAreCoveredWhenTheyCostTooMuchTogetherWithOthers) {
    EnterCity();
    EnterShop();
    const auto goods = player_.WaitFor("List_Goods/Com_Goods")->Get<Com_Goods>();
    const int gold = Owned(pb::SPECIAL_GOLD);
    goods->CheckEnough(gold - 200); // they cost 200 themselves
    EXPECT_FALSE(Sees("List_Goods/Tran_Mask"));
    goods->CheckEnough(gold);
    EXPECT_TRUE(Sees("List_Goods/Tran_Mask"));
}

TEST_F(ShopWalk, TheRedPointsOfGiftPacksStayUntilThePlayerGoesOn) {
    const std::string pack = "List_Packs/Img_RedDot", tab = "Tran_TabsContent/Tab3", tabPoint = tab + "/Img_RedDot",
                      mallPoint = "UI_ShopingMall_Page/Img_Point";
    EnterCity();
    OpenMall(ShopingMallTabType::KAC);
    Wait(2);
    Gm("give 1 3 500");
    Dismiss("Page_TaskReward");
    // All three are up although the tab with the pack is open: being there when they arise does
    // not clear them.
    for (const auto& point : {pack, tabPoint, mallPoint}) EXPECT_TRUE(Sees(point)) << point;
    Tap("Tran_TabsContent/Tab4");
    for (const auto& point : {tabPoint, mallPoint}) EXPECT_FALSE(Sees(point)) << point;
    Tap(tab);
    EXPECT_FALSE(Sees(pack));
}

// PROP is the fourth tab and is emptied before the mall opens; the tiers on the tab behind it do
// not count as goods to move on to.
TEST_F(ShopWalk, TheMallStaysOnATabWithoutGoodsWhenNoLaterOneHasSome) {
    EnterCity();
    pb::S2CNotifyShopMallGoodsDelete sold;
    for (const auto& goods : ShopingMallManager::Instance().GetGoodsByType(ShopingMallTabType::PROP, false))
        sold.add_goods_id(goods->ID);
    Push(sold);
    OpenMall(ShopingMallTabType::PROP);
    Settle();
    EXPECT_TRUE(Sees("List_Props"));
    EXPECT_FALSE(Sees("List_Tiers"));
}

TEST_F(ShopWalk, TheWayFromASkinToTheRechargeLeavesTheSkin) {
    EnterCity([](server::Player& player) { server::SetAmount(player, pb::SPECIAL_DIAMOND, 10); });
    OpenSkinShop();
    Tap("Tran_CardSkinDetail");
    Tap("Page_CardSkinDetail/Tran_Buy");
    Tap(SayingKey("UI_OK"));
    ExpectPage("Page_Shop");
    EXPECT_FALSE(IsOpen("Page_CardSkinDetail"));
    EXPECT_TRUE(Sees(SayingKey("MALL_1101")));
}

TEST_F(ShopWalk, WhoLacksPearlsIsLedToWhereTheyAreSold) {
    EnterCity([](server::Player& player) { server::SetAmount(player, pb::SPECIAL_PAY_MONEY, 0); });
    OpenMall(ShopingMallTabType::DIAMOND);
    Tap(SayingKey("MALL_1202"));
    Tap(SayingKey("UI_OK"));
    EXPECT_TRUE(Sees(SayingKey("MALL_1101")));
}

TEST_F(ShopWalk, ATaskAndATierAreClaimed) {
    EnterCity();
    Tap("Page_MainCity/Tran_Task");
    Tap("Tier8");
    EXPECT_TRUE(Sees("Tier8/Tran_Reward"));
    Tap("Tran_TaskList/Btn_Claim");
    Dismiss("Page_TaskReward");
    EXPECT_FALSE(Sees("Tier8/Tran_Reward"));
    EXPECT_EQ(TextOf("Txt_Active"), "20/100");
    Tap("Tier1");
    Dismiss("Page_TaskReward");
    EXPECT_TRUE(TaskManager::Instance().DailyActiveComplete.contains(1));

    const auto tasks = TaskManager::Instance().Tasks.size();
    Tap("TASK_TYPE_MAIN");
    Tap("Tran_TaskMainList/Btn_Claim");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(TaskManager::Instance().Tasks.size(), tasks + 1);
}

TEST_F(ShopWalk, TasksCountDeedsAndLeaveTheListWhenTheyAreRemoved) {
    EnterCity([](server::Player& player) { server::Report(player, pb::STRENGTHEN_CARD_COUNT); });
    OpenTasks();
    Settle();
    EXPECT_EQ(std::ranges::find(TaskManager::Instance().Tasks, 104, &TaskData::TaskId)->Status,
              pb::TASK_STATUS_COMPLETE);
    EXPECT_TRUE(Sees(SayingKey("QUEST_101")));
    pb::S2CNotifyRemoveTask removal;
    removal.add_task_ids(101);
    Push(removal);
    EXPECT_FALSE(Sees(SayingKey("QUEST_101")));
}

TEST_F(ShopWalk, ThePayMaskEndsWithItsCountdownOrWithTheLogOut) {
    EnterCity();
    auto& platform = QXBridge::Instance();
    platform.OnSDKPayMask("1;1;Wait");
    Wait(2);
    EXPECT_EQ(TextOf("Page_SDKPayMask/Txt_Info"), "Wait");
    // Ending is not immediate: the mask is still there right after the call and gone within two
    // seconds.
    platform.OnSDKPayMask("0;1");
    EXPECT_TRUE(IsOpen("Page_SDKPayMask"));
    Wait(2);
    EXPECT_FALSE(IsOpen("Page_SDKPayMask"));

    platform.OnSDKPayMask("1;0;Wait");
    Gm("fight 3001");
    ExpectPage("Page_Battle");
    EXPECT_TRUE(IsOpen("Page_SDKPayMask"));
    platform.OnLogOut();
    Wait(2);
    EXPECT_FALSE(IsOpen("Page_SDKPayMask"));
}

// Position 0 means not placed and goes last. Here 12 and 11 share position 1 and come first, the
// higher id ahead; then 10 with position 2; then 13 with position 0. In terms of the array that is
// rows 3, 2, 1, 0.
TEST(StoreRules, PlacedGoodsComeFirstAndTheHigherIdWinsATie) {
    ShopGoodsCSVDataInfo rows[4];
    for (int index = 0; const auto& [id, position] : {std::pair(13, 0), {10, 2}, {11, 1}, {12, 1}}) {
        rows[index].ID = id;
        rows[index++].Position = position;
    }
    Shop shop;
    for (const auto& row : rows) shop.goods[row.ID] = {row.ID, 0, &row};
    EXPECT_EQ(ListedGoods({}, &shop), (GoodsRows{&rows[3], &rows[2], &rows[1], &rows[0]}));
    EXPECT_TRUE(ListedGoods({}, nullptr).empty());
}

TEST(StoreRules, AsManyCanBeBoughtAsThePurseAndTheLimitAllow) {
    ShopGoodsCSVDataInfo row;
    row.Consume = RewardCell("1,2,200");
    row.LimitBuy = 25;
    const Goods goods{.BuyCount = 5, .goodsConf = &row};
    // The limit leaves 25 - 5 = 20 while the purse would pay for 10000 / 200 = 50, so 20. With 700
    // the purse pays for three, and the odd 100 buys nothing.
    EXPECT_EQ(MostToBuy(goods, 10000), 20);
    EXPECT_EQ(MostToBuy(goods, 700), 3);
}

TEST_F(ShopWalk, TalentsAreLearnedAsFarAsThePointsReachAndReset) {
    EnterCity([](server::Player& player) { server::SetAmount(player, pb::SPECIAL_TALENT, 4); });
    OpenTalents();
    // Talent104 lies beyond what four points can pay. The selection still goes as far as they
    // reach and leaves one point, too few for the next talent.
    Tap("Talent104");
    ExpectToast("UI_TALENT_NOT_ENOUGH");
    EXPECT_EQ(TextOf("Txt_Talent"), "1");
    Tap("Tran_Types/Tab0");
    EXPECT_EQ(TextOf("Txt_Talent"), "4") << "the tab that is shown drops the selection";
    Tap("Talent103");
    Tap("Tran_Ensurce");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(TalentManager::Instance().Actives(pb::TALENT_ATK), (Ints{101, 102, 103}));

    Tap("Tran_Reset");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(TalentManager::Instance().TalentCount(pb::TALENT_ATK), 0);
    // Five are there although the walk began with four: one talent had been learned before it, and
    // the reset returns its point as well.
    EXPECT_EQ(TextOf("Txt_Talent"), "5");
}

TEST_F(ShopWalk, AnyTalentOfAChainCanBePickedAndBringsThoseBeforeIt) {
    EnterCity([](server::Player& player) { server::SetAmount(player, pb::SPECIAL_TALENT, 40); });
    OpenTalents();
    // The list is scrolled first to bring the talent into sight. This one tap selects the whole
    // chain up to it, hence 13 learned after a single confirmation.
    player_.Tap(ScrollTo("List_Panels", "Talent113"));
    Settle();
    Tap("Tran_Ensurce");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(TalentManager::Instance().TalentCount(pb::TALENT_ATK), 13);
    EXPECT_TRUE(Sees("Talent113")) << "the list stays where the next talent is";
}

TEST_F(ShopWalk, ATallChainIsDraggedAlongItsTrack) {
    EnterCity();
    OpenTalents();
    Settle();
    const auto track = Node::Create("Track", UIManagerEx::Instance().GetUI<Page_Talent>()->Owner());
    // The offsets of track and chain cancel out, -850 + 850 = 0, so the chain lies at the origin
    // of the page, within reach of the finger.
    track->SetLocalPosition({0, -850, 0});
    const auto chain = Node::Create("Chain", track);
    chain->Add<Image>();
    chain->SetSize({200, 200});
    const auto drag = chain->Add<TalentDrag>();
    chain->SetLocalPosition({0, 850, 0});
    Drag("Chain", Vec2{0.08f, 0.02f} * Screen::Get().Size().y); // a drag begins after 0.05 of the height
    // The sideways part of the drag is not followed: x is set to the track's -162, whereas y moves
    // with the finger.
    EXPECT_EQ(chain->LocalPosition().x, -162);
    EXPECT_GT(chain->LocalPosition().y, 850);
    Drag("Chain", {0, 200});
    EXPECT_EQ(chain->LocalPosition().y, 925);
    drag->ResetBef();
    EXPECT_EQ(chain->LocalPosition().y, 0);
    Destroy(track);
}

TEST_F(ShopWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    int visit = 0;
    Roam(90, [&] {
        std::array{OpenShop, OpenTasks, OpenTalents}[visit++ % 3]();
        Settle();
    });
}

} // namespace
} // namespace game

/*
 * Plays the server to the activity managers: a test loads table rows, sends messages in protobuf
 * text form and reads what the manager singletons then answer. Tables are loaded before the
 * messages, because the managers match incoming ids against their rows. The managers keep state
 * from one message to the next, so the checks inside a test build on each other and can't be
 * reordered freely. Notices and rewards gather in a list that TakeHeard hands over, and outgoing
 * requests are read back with server_.Take. The last test joins several managers through the
 * activity list and its red marks.
 */
#include "ActivityModelTest.h"
#include "activities/model/ActivityExtractPayManager.h"
#include "activities/model/ActivityGrowManager.h"
#include "activities/model/ActivityLimitGiftManager.h"
#include "activities/model/ActivityResourceGiveManager.h"
#include "activities/model/ActivitySevenDayManager.h"
#include "activities/model/ActivityShopManager.h"
#include "activities/model/ActivityTaskManager.h"
#include "activities/model/ActivityviewModle.h"
#include "activities/model/ListDispatchers.h"
#include "activities/model/SevenDayManager.h"
#include "activities/model/WeeklyCardManager.h"
#include "tables/shop/Recharge.h"

namespace game {
namespace {

using ListActivitiesTest = ActivityModelTest;

TEST_F(ListActivitiesTest, CountRewardsFollowTheCollectedTasks) {
    // A Rewards cell ends in id and amount: "1,2,50" is heard below as "reward 2x50". Tasks 1 and
    // 2 share the TagType of the count rewards, so both have to be collected to reach
    // CompleteCount 2.
    Load<ActivityTaskCSVData>({{{"ID", "1"}, {"ActivityId", "7"}, {"TagType", "2"}, {"Rewards", "1,2,50"}},
                               {{"ID", "2"}, {"ActivityId", "7"}, {"TagType", "2"}},
                               {{"ID", "3"}, {"ActivityId", "7"}, {"TagType", "1"}}});
    Load<ActivityTaskCompleteCountRewardCSVData>(
        {{{"ID", "1"}, {"ActivityId", "7"}, {"TagType", "2"}, {"CompleteCount", "1"}},
         {{"ID", "2"}, {"ActivityId", "7"}, {"TagType", "2"}, {"CompleteCount", "2"}, {"Reward", "1,3,9"}}});
    ListenTo({"NOTICE_UPDATE_ACTIVITY_TASK", "ACTIVITY_TASK_RESET"});
    const auto& tasks = ActivityTaskManager::Instance();
    // Task 99 has no row and is left out of the list. Task 2 counts as collected, which reaches
    // CompleteCount 1, but complete_extend marks that first count reward as taken, so none is on
    // offer yet.
    server_.Send<pb::S2CNotifyActivityTaskList>(R"(tasks_list { activity_id: 7 complete_extend: 1 tasks { task_id: 99 }
        tasks { task_id: 2 status: ACTIVITY_TASK_STATUS_FINISH } tasks { task_id: 1 status: ACTIVITY_TASK_STATUS_COMPLETE } })");
    // Task 3 comes twice in one message and is still listed once, with the progress of the later
    // copy.
    server_.Send<pb::S2CNotifyAddActivityTask>("tasks { task_id: 3 } tasks { task_id: 3 progress: 4 }");
    // Tasks that wait to be collected come first (1), then those under way (3), then the collected
    // ones (2).
    EXPECT_EQ(Each(SortedForDisplay(tasks.GetActivityTaskList(7)->Tasks), &ActivityTaskInfo::TaskId), (Ints{1, 3, 2}));
    EXPECT_EQ(tasks.GetActivityTaskList(7)->GetMaxProgress(), 4);
    EXPECT_TRUE(tasks.HasCompletedTask(7) && !tasks.CanReceiveAchievementReward(7));

    // With task 1 there are two collected tasks, which reaches CompleteCount 2 and opens the
    // second count reward.
    server_.Send<pb::ResReceiveActivityTaskReward>("task_id: 1");
    EXPECT_TRUE(tasks.CanReceiveAchievementReward(7) && !tasks.CanReceiveBranceReward(7));
    server_.Send<pb::ResCompleteCountTaskReward>("id: 2");
    EXPECT_FALSE(tasks.HasCompletedTask(7));

    // Activity 8 had no task list, yet its reset is posted like that of activity 7.
    server_.Send<pb::S2CNotifyActivityTaskReset>("tasks_list { activity_id: 7 } tasks_list { activity_id: 8 }");
    EXPECT_FALSE(tasks.GetActivityTask(1));
    // One update notice is heard for the whole exchange, while the reset is posted once for each
    // activity in the message.
    EXPECT_EQ(TakeHeard(), (Strings{"NOTICE_UPDATE_ACTIVITY_TASK", "reward 2x50", "reward 3x9", "ACTIVITY_TASK_RESET 7",
                                    "ACTIVITY_TASK_RESET 8"}));
}

TEST_F(ListActivitiesTest, RechargesAreConvertedForTasksButNotForFunds) {
    // The same row serves both tables, so the different results below come from the managers: 4999
    // becomes 49 for a task (divided by 100, the rest dropped) and stays 4999 for a fund.
    const TestRow row{{"ID", "1"}, {"ActivityId", "7"}, {"ConditionType", "CUMULATIVE_RECHARGE"}};
    Load<ActivityTaskCSVData>({row});
    Load<ActivityGrowTaskCSVData>({row});
    server_.Send<pb::S2CNotifyActivityTaskList>("tasks_list { activity_id: 7 tasks { task_id: 1 } }");
    // Task 5 isn't listed. Its change is skipped without losing the one that follows in the same
    // message.
    server_.Send<pb::S2CNotifyActivityTaskChange>("tasks { task_id: 5 } tasks { task_id: 1 progress: 4999 }");
    server_.Send<pb::S2CNotifyAGList>("grow_info { activity_id: 7 tasks { task_id: 1 } }");
    server_.Send<pb::S2CNotifyAGTaskChange>("tasks { task_id: 5 } tasks { task_id: 1 progress: 4999 }");
    EXPECT_EQ(ActivityTaskManager::Instance().GetActivityTask(1)->Progress, 49);
    EXPECT_EQ(ActivityGrowManager::Instance().GetActivityTask(1)->Progress, 4999);
}

TEST_F(ListActivitiesTest, AFundPaysOnlyWhenItIsBought) {
    Load<ActivityGrowTaskCSVData>({{{"ID", "1"}, {"ActivityId", "10"}, {"Rewards", "1,3,70"}}});
    const auto& funds = ActivityGrowManager::Instance();
    // GROW_TASK_FINISH means reached but not yet collected, unlike ACTIVITY_TASK_STATUS_FINISH,
    // which stands for a collected task.
    server_.Send<pb::S2CNotifyAGList>("grow_info { activity_id: 10 tasks { task_id: 1 status: GROW_TASK_FINISH } }");
    // A successful answer to the purchase doesn't open the fund by itself. The info change with
    // accept set does that, and only then does the finished task count as a reward.
    server_.Send<pb::ResBuyAGSystem>();
    EXPECT_FALSE(funds.HasReward(10));
    server_.Send<pb::S2CNotifyAGInfoChange>("activity_id: 10 accept: true");
    EXPECT_TRUE(funds.HasReward(10));
    server_.Send<pb::ResReceiveAGTaskReward>("task_id: 1");
    EXPECT_FALSE(funds.HasReward(10));
    EXPECT_EQ(TakeHeard(), Strings{"reward 3x70"});

    server_.Send<pb::ResBuyAGSystem>("result: 3");
    EXPECT_EQ(shown_.toasts, Strings{"You don't have enough currency."});
}

TEST_F(ListActivitiesTest, DaysAreReceivedInTheirOrder) {
    const auto& signIn = SevenDayManager::Instance();
    server_.Send<pb::S2CNotifySevenDayInit>("days { day: 1 }");
    server_.Send<pb::S2CNotifyAddSevenDay>("day { day: 2 }");
    // Both days are open, but the earliest one not yet received is the next one.
    EXPECT_TRUE(signIn.Days().IsNext(1) && !signIn.Days().IsNext(2));
    server_.Send<pb::ResReceiveSevenDay>("day: 1");
    // Day 3 was not opened, so its receipt must not create it.
    server_.Send<pb::ResReceiveSevenDay>("day: 3");
    EXPECT_TRUE(signIn.Days().IsNext(2) && !signIn.Days().IsOpen(3));
    EXPECT_EQ(signIn.DayToReceive()->Day, 2);

    const auto& weeks = ActivitySevenDayManager::Instance();
    server_.Send<pb::S2CNotifyActivitySevenDayInfo>("activity { activity_id: 15 days { day: 1 } }");
    // Activity 14 was not in the info message, so a day added to it gives no red mark.
    server_.Send<pb::S2CNotifyActivityAddSevenDay>("activity_id: 14 day { day: 1 }");
    EXPECT_TRUE(weeks.HasRedReward(15) && !weeks.HasRedReward(14));
    server_.Send<pb::ResReceiveActivitySevenDay>("activity_id: 15 day: 1");
    EXPECT_FALSE(weeks.DayToReceive(15));
    server_.Send<pb::S2CNotifyActivityAddSevenDay>("activity_id: 15 day { day: 2 }");
    EXPECT_EQ(weeks.DayToReceive(15)->Day, 2);
}

TEST_F(ListActivitiesTest, APurchaseIsBoundedByTheMeansAndTheLimit) {
    // The last number of Consume is the price. A row without LimitBuy has no limit, and one
    // without Consume is free.
    const auto& goods =
        Load<ActivityShopGoodsCSVData>({{{"ID", "1"}, {"ActivityId", "6"}, {"Consume", "8,1,10"}, {"LimitBuy", "5"}},
                                        {{"ID", "2"}, {"ActivityId", "6"}, {"Consume", "8,1,10"}},
                                        {{"ID", "3"}, {"ActivityId", "6"}, {"Consume", "8,1,0"}, {"LimitBuy", "4"}},
                                        {{"ID", "4"}, {"ActivityId", "6"}}});
    const auto& shop = ActivityShopManager::Instance();
    server_.Send<pb::S2CNotifyActivityShopInfo>("shops { activity_id: 6 goods { goods_id: 1 buy_count: 3 } }");
    // The result is the smaller of what the currency pays for and what the limit leaves. Goods 1
    // with 100: 100 / 10 = 10, but 5 - 3 = 2 are left, so 2; with 19 the currency decides, 19 / 10
    // = 1. Where neither bounds the purchase, kMostFreeGoods does. The first case names std::array
    // because the element type is deduced from it alone.
    for (const auto [id, currency, most] : {std::array{1, 100, 2},
                                            {1, 19, 1},
                                            {1, 9, 0},
                                            {2, 100, 10},
                                            {3, 0, 4},
                                            {4, 0, ActivityShopManager::kMostFreeGoods}})
        EXPECT_EQ(shop.MaxPurchase(*goods.Lookup(id), currency), most) << id << " with " << currency;

    const std::vector<ActivityShopGoodsBuy> lines{{3, 4}};
    std::vector<ActivityShopGoodsBuy> bought;
    EventManager::Instance().RegisterEventMsg("ACTIVITY_SHOP_GOODS_CHANGE", this,
                                              [&](const Event& e) { bought = e.Data<decltype(bought)>(); });
    ActivityShopDispatcher::Instance().SendBuyActivityShopGoods(lines);
    EXPECT_EQ(server_.Take<pb::ReqBuyActivityShopGoods>().goods(0).num(), 4);
    // "goods" carries the new total, which reaches the limit of 4 and sells the goods out; "buys"
    // is this purchase and is what the event passes on.
    server_.Send<pb::ResBuyActivityShopGoods>("goods { goods_id: 3 buy_count: 4 } buys { goods_id: 3 num: 4 }");
    EXPECT_EQ(bought, lines);
    EXPECT_TRUE(shop.SoldOut(*goods.Lookup(3)));
}

TEST_F(ListActivitiesTest, ABundleAndItsSinglesExcludeEachOther) {
    // Pack 1 is the bundle, and the singles 2 and 3 point to it by PreId.
    Load<ActivityLimitGiftCSVData>({{{"ID", "1"}, {"ActivityId", "11"}},
                                    {{"ID", "2"}, {"ActivityId", "11"}, {"PreId", "1"}, {"Rewards", "1,2,5"}},
                                    {{"ID", "3"}, {"ActivityId", "11"}, {"PreId", "1"}}});
    const auto onSale = [] {
        Ints packs{1, 2, 3};
        std::erase_if(packs, [](int id) { return !ActivityLimitGiftManager::Instance().CanBuy(id); });
        return packs;
    };
    // The info alone puts nothing on sale; the activity must also be announced.
    server_.Send<pb::S2CNotifhLimitGiftInfo>("infos { activity_id: 11 }");
    EXPECT_EQ(onSale(), Ints{});
    Announce(11);
    EXPECT_EQ(onSale(), (Ints{1, 2, 3}));
    // Buying one single closes that single and the bundle, but leaves the other single open.
    server_.Send<pb::S2CNotifhLimitGiftBuy>("goods_id: 2");
    EXPECT_EQ(onSale(), Ints{3});
    EXPECT_EQ(TakeHeard(), Strings{"reward 2x5"});
    server_.Send<pb::S2CNotifhLimitGiftInfo>("infos { activity_id: 11 goods: 1 }");
    EXPECT_EQ(onSale(), Ints{});
}

TEST_F(ListActivitiesTest, AnOwnedWeeklyCardIsShownUntilItsLastDayIsReceived) {
    Load<ActivityWeeklyCardCSVData>({{{"ID", "1"}, {"FuncId", "5"}, {"ActivityId", "12"}}});
    // Row 3 belongs to another FuncId, so the last day of card 5 is day 2.
    const auto& days = Load<WeeklyCardCSVData>({{{"ID", "1"}, {"Day", "1"}, {"FuncId", "5"}},
                                                {{"ID", "2"}, {"Day", "2"}, {"FuncId", "5"}},
                                                {{"ID", "3"}, {"Day", "1"}, {"FuncId", "6"}}});
    const auto& cards = WeeklyCardManager::Instance();
    EXPECT_FALSE(cards.View());
    // Day 1 is reached and received already; the card is still shown because day 2 is to come.
    server_.Send<pb::S2CNotifyAddWeekInfo>("info { func_id: 5 day: 1 complete: 1 }");
    EXPECT_TRUE(cards.View() && !cards.Get(5)->Reached(*days.Lookup(2)));
    // The change moves a card on by one day. Card 9 is unknown and doesn't stop card 5 from
    // moving.
    server_.Send<pb::S2CNotifyWeekChange>("func_id: 9 func_id: 5");
    EXPECT_TRUE(cards.Get(5)->Reached(*days.Lookup(2)));
    server_.Send<pb::ResReceiveWeekly>("id: 2");
    EXPECT_FALSE(cards.View());

    // The card is now both on offer and owned, which must give one view, not two. After the card
    // is deleted, the running offer alone keeps the view.
    Announce(12);
    server_.Send<pb::S2CNotifyAddWeekInfo>("info { func_id: 5 day: 1 }");
    EXPECT_EQ(cards.GetViews().size(), 1u);
    server_.Send<pb::S2CNotifyDelWeekInfo>("id: 5");
    EXPECT_TRUE(cards.View() && !cards.Get(5));
}

TEST_F(ListActivitiesTest, APaidDrawShowsTheChosenDrawOrTheLastOne) {
    const auto shown = [] {
        return ActivityExtractPayManager::CardsToShow(
            *ActivityExtractPayManager::Instance().GetMsgExtractPayInfoById(1));
    };
    // Index -1 means that no draw is chosen: the last draw is shown, or nothing while there is
    // none.
    server_.Send<pb::S2CNotifyExtractPayInit>("info { id: 1 index: -1 }");
    EXPECT_EQ(shown(), Ints{});
    server_.Send<pb::ResPayExtract>(
        "info { id: 1 index: -1 list { index: 1 card_id: 5 } list { index: 2 card_id: 6 } }");
    EXPECT_EQ(shown(), Ints{6});
    server_.Send<pb::ResSetExtractPayIndex>("id: 1 index: 1 status: EXTRACT_PAY_WAIT_PAY");
    EXPECT_EQ(shown(), Ints{5});
    // A chosen index without a draw shows nothing and doesn't fall back to the last draw.
    server_.Send<pb::ResSetExtractPayIndex>("id: 1 index: 3");
    EXPECT_EQ(shown(), Ints{});
}

TEST_F(ListActivitiesTest, TheListShowsWhatRunsAndMarksWhatWaits) {
    using namespace ActivityviewModle;
    const auto entry = [](const char* id, const char* type, const char* params, const char* sort = "0") {
        return TestRow{{"ID", id}, {"Type", type}, {"Params", params}, {"Sort", sort}, {"ViewType", "1"}};
    };
    // Rows 1 and 2 depend on activities 7 and 8, which aren't announced yet. Row 3 has type 0 and
    // stays hidden even once activity 8 runs. The odd Params "any" and "8;x" must not reach the
    // log.
    const auto& table =
        Load<ActivityViewListCSVData>({entry("5", "5", "1"), entry("4", "4", "any"), entry("3", "0", "8"),
                                       entry("2", "2", "8;x", "9"), entry("1", "1", "7"), entry("6", "6", "1")});
    const auto listed = [] { return Each(RefreshCsvList(kActivities), &Entry::ID); };
    EXPECT_EQ(listed(), (Ints{4, 5, 6}));
    EXPECT_EQ(CountDown(*table.Lookup(2)) + CountDown(*table.Lookup(5)), "");
    EXPECT_FALSE(activitys(kWelfare));

    Announce(7);
    Announce(8);
    // The close flag takes row 4 off the list, and its open day sets no red mark. Row 2 leads
    // through its Sort of 9; rows with equal Sort follow by ID.
    server_.Send<pb::S2CNotifySevenDayInit>("days { day: 1 } close: true");
    EXPECT_EQ(listed(), (Ints{2, 1, 5, 6}));
    EXPECT_EQ(GetCsvDataInfoIndexByActivityListType(RefreshCsvList(kActivities), pb::ACTIVITY_LIST_FIRST_RECHARGE), 3);
    EXPECT_TRUE(CountDown(*table.Lookup(2)).starts_with("Ends in "));
    EXPECT_FALSE(AllRedPoint(kActivities));

    // A gift not yet given sets the red mark, and the change with give set clears it.
    server_.Send<pb::S2CNotifyActivityResourceGives>("gives { activity_id: 8 }");
    EXPECT_TRUE(AllRedPoint(kActivities));
    server_.Send<pb::S2CNotifyUpdateActivityResourceGiveChange>("gives { activity_id: 8 give: true }");
    EXPECT_FALSE(AllRedPoint(kActivities));
    EXPECT_EQ(TakeLog(), "");
}

} // namespace
} // namespace game

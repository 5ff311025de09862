/*
 * Walks a player through the lists of activities and of welfare entries, and through the gift,
 * weekly card and shop pages beside them, by tapping widgets by their paths. A test enters the
 * city with EnterCity or EnterRich, opens a page from a city button and picks an entry with
 * Choose. Progress is made with Gm commands or by editing the data in OnServer, and data edited
 * there reaches the client when CutConnection makes it log in again. The checks look at the
 * widgets in sight, the client's managers, the toasts and the requests that went out.
 */
#include "WalkTest.h"
#include "activities/Open.h"
#include "activities/model/ActivityExtractPayManager.h"
#include "activities/model/ActivityTaskManager.h"
#include "activities/model/ActivityviewModle.h"
#include "common/Open.h"
#include "proto/activities.pb.h"
#include "proto/activity_grow.pb.h"
#include "proto/login.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/weekly_card.pb.h"
#include "server/services/Deeds.h"
#include "server/services/Economy.h"

namespace game {
namespace {

class ActivityListWalk : public WalkTest {
protected:
    // The row is found by the text on it, so a test passes what the player reads and not an id.
    void Choose(const std::string& entry) { TapRow("Tran_LeftItemTag", Saying(entry)); }
    // Starts from a button of the city page, so that page has to be in front.
    void OpenWelfare(const std::string& entry) {
        Tap("Page_MainCity/Tran_Fare");
        Choose(entry);
    }
    // The money is granted to the server's player inside the callback of EnterCity, so a test that
    // buys something need not earn it on the pages.
    void EnterRich() {
        EnterCity([](server::Player& player) { server::Grant(player, server::Currency(pb::SPECIAL_PAY_MONEY, 500)); });
    }
    // Reads the client's manager and not the server. The task is dereferenced unchecked, so the id
    // must be one that the client holds.
    static ActivityTaskState StateOf(int taskId) {
        return ActivityTaskManager::Instance().GetActivityTask(taskId)->Status;
    }
};

TEST_F(ActivityListWalk, ATaskIsClaimedInEachKindOfPanel) {
    EnterCity();
    Tap("Page_MainCity/Tran_Activity");
    // The deeds are reported while the page is open, so it has to take up the progress without
    // being opened again.
    Gm(fmt::format("deed {} 0 1", static_cast<int>(pb::STRENGTHEN_CARD_COUNT)));
    Gm(fmt::format("deed {} 0 12", static_cast<int>(pb::EXTRACT_CARD_COUNT)));
    // The first panel is in view when the list opens, so no entry is chosen before this claim.
    Tap("Com_ActivityTaskPage/Btn_Claim");
    Dismiss("Page_TaskReward");

    Choose("Rising Star");
    Tap("Com_ActivityTaskLevelPage/Btn_Claim");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(StateOf(10401), ActivityTaskState::Collected);

    Choose("Far and Wide");
    Tap("Com_ActivityTaskMissionPage/Btn_Claim");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(StateOf(10501), ActivityTaskState::Collected);

    Choose("Wishing Nights");
    // This panel has no button of its own for the claim: the tap goes to the reward entry itself.
    Tap("Com_ActivityTaskExtractReward");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(StateOf(10601), ActivityTaskState::Collected);

    Choose("Sky Towers");
    EXPECT_TRUE(Sees("Com_ActivityPermanent/Txt_Time")) << "the dates need no countdown";
    Tap("Com_ActivityPermanent/Tran_Go");
    // Tran_Go leads away from the list, so the panel must be out of sight afterwards.
    EXPECT_FALSE(Sees("Com_ActivityPermanent"));
}

TEST_F(ActivityListWalk, BothDaySeriesAndTheGiftPayOnce) {
    EnterCity();
    OpenWelfare("First Week");
    Tap("Com_SevenDayPage/Tran_Sign");
    Dismiss("Page_TaskReward");
    EXPECT_TRUE(Sees("Tran_SignMask"));

    Choose("Harbour Gift");
    Tap("Tran_Recieve");
    Dismiss("Page_TaskReward");
    // The button stays tappable after the claim, and the second tap must end in a toast instead of
    // another reward page.
    Tap("Tran_Recieve");
    ExpectToast("SEVEN_DAY_STATUS_RECEIVED");

    // This series is opened by its id and not by a tap, so the test itself lets the page settle
    // before it goes on.
    OpenActivityEntryById(6);
    Settle();
    Tap("Com_SevenDayActivityPage/Tran_Sign");
    Dismiss("Page_TaskReward");
    // The path names its page because the series signed above has a widget called Tran_SignMask
    // too.
    EXPECT_TRUE(Sees("Com_SevenDayActivityPage/Tran_SignMask"));
}

TEST_F(ActivityListWalk, TheFundPaysOnlyWhenItIsBought) {
    EnterRich();
    OpenWelfare("Growth Fund");
    Tap("Btn_Claim");
    ExpectToast("UI_ACTIVITY_GROW_PLEASE_BUY");
    // The client refuses by itself: the toast appears without a request having been sent.
    EXPECT_TRUE(Received<pb::ReqReceiveAGTaskReward>().empty());
    Tap("Img_Buy");
    EXPECT_FALSE(Sees("Img_Buy"));
    Tap("Btn_Claim");
    Dismiss("Page_TaskReward");
}

TEST_F(ActivityListWalk, TheFirstPaymentIsRewardedAndClosesTheList) {
    EnterCity();
    Tap("Page_MainCity/Tran_FirstRecharge");
    // The wording before the payment is kept for comparison, so the test doesn't depend on the
    // language or the exact text.
    const std::string unpaid = TextOf("Com_FirstRecharge/Txt_Go");
    Gm("paid 1101");
    Dismiss("Page_TaskReward");
    EXPECT_NE(TextOf("Com_FirstRecharge/Txt_Go"), unpaid);
    // The reward has been given by now, so the same button has nothing left to lead to and closes
    // the list.
    Tap("Com_FirstRecharge/Img_Go");
    ExpectClosed("Page_Activity");
}

TEST_F(ActivityListWalk, OneOfThreeFreeDrawsIsChosenAndBought) {
    const std::string result = "Page_ActivityExtractPayResult";
    EnterRich();
    OpenWelfare("Shower of Stars");
    Tap("Com_ActivityExtractPay/Img_Go");
    // Tran_Go leads from the first two results to the next draw and from the third to the choice.
    // Until then no offer tab may be seen, so the count is 0 in the three turns and 3 after the
    // loop.
    for (int draw = 0; draw < 3; ++draw) {
        Wait(5);
        Tap("Page_ExtractAnim/GO_Skip");
        ExpectPage(result);
        EXPECT_EQ(Count("Com_OfferTab"), 0);
        if (draw == 2) { // who leaves now finds the same when he comes back
            Tap(result + "/Tran_Back");
            Tap("Com_ActivityExtractPay/Img_Go");
            ExpectPage(result);
            EXPECT_EQ(Count("Com_OfferTab"), 0);
        }
        Tap(result + "/Tran_Go");
    }
    EXPECT_EQ(Count("Com_OfferTab"), 3);
    // Tapped before a tab is picked, so it must not buy. With a tab picked, the next tap stores
    // the choice, which the client then holds as index 1, still without a purchase.
    Tap(result + "/Tran_Go");
    Tap("Com_OfferTab");
    Tap(result + "/Tran_Go");
    EXPECT_EQ(ActivityExtractPayManager::Instance().GetMsgExtractPayInfoById(1)->index(), 1);
    EXPECT_TRUE(Received<pb::ReqBuyShopMallGoods>().empty());

    // The choice outlasts leaving the page: after coming back, one tap on Tran_Go buys without a
    // tab being picked again.
    Tap(result + "/Tran_Back");
    Tap("Com_ActivityExtractPay/Img_Go");
    const int drawn = server::Tally(OnServer(), pb::EXTRACT_CARD_COUNT);
    Tap(result + "/Tran_Go");
    // A purchase counts as ten drawn cards, so a tally of 30 would become 40. Reading it just
    // before the tap keeps the free draws out of the comparison.
    EXPECT_EQ(server::Tally(OnServer(), pb::EXTRACT_CARD_COUNT), drawn + 10);
    ExpectClosed(result);
    ExpectClosed("Page_ExtractAnim");
    EXPECT_TRUE(Sees("Com_ActivityExtractPay/Tran_Off"));
}

TEST_F(ActivityListWalk, TheSelectionFollowsItsEntryWhenActivitiesEnd) {
    EnterCity();
    Tap("Page_MainCity/Tran_Activity");
    Choose("Far and Wide");
    // Another entry ends here, so the rows may move but the chosen panel has to stay.
    Gm("end 103");
    EXPECT_TRUE(Sees("Com_ActivityTaskMissionPage"));
    // Now the chosen entry itself ends, and the selection passes to one that is left.
    Gm("end 105");
    EXPECT_TRUE(Sees("Com_ActivityTaskLevelPage"));
    // With the last of these the list is empty, and an empty list closes its page.
    for (const int activity : {104, 106, 2, 15, 101, 102}) Gm(fmt::format("end {}", activity));
    ExpectClosed("Page_Activity");
}

TEST_F(ActivityListWalk, AnEventThatBeginsAnewShowsItsNewDates) {
    EnterCity();
    Tap("Page_MainCity/Tran_Activity");
    for (const std::string panel : {"Com_ActivityTaskPage", "Com_ActivityPermanent"}) {
        if (!Sees(panel)) Choose("Sky Towers");
        const auto dates = TextOf(panel + "/Txt_Time");
        // The dates are changed in the server's data without a message, so the client learns of
        // them at the reconnect. Both turns add 14 days, which puts the end 28 days later in the
        // second.
        for (auto& activity : *OnServer().Get<pb::S2CNotifyActivityInit>().mutable_activitys())
            activity.set_end_time(activity.end_time() + 14 * server::kDay);
        CutConnection();
        EXPECT_NE(TextOf(panel + "/Txt_Time"), dates) << panel;
    }
}

TEST_F(ActivityListWalk, ASinglePackExcludesItsBundleAndTheEndExcludesAll) {
    EnterRich();
    Tap("Page_MainCity/Tran_LimitGift");
    EXPECT_TRUE(Sees("Page_ActivityLimitGift/Tran_Buy"));
    Tap("Com_ALGOOds/Tran_Btn");
    Dismiss("Page_TaskReward");
    // One pack bought alone takes the offer of the whole bundle away, while the other pack can
    // still be bought.
    EXPECT_FALSE(Sees("Page_ActivityLimitGift/Tran_Buy"));
    EXPECT_EQ(Count("Com_ALGOOds/Tran_Btn"), 1);
    Gm("end 11");
    EXPECT_FALSE(Sees("Com_ALGOOds/Tran_Btn"));
}

TEST_F(ActivityListWalk, AWeeklyCardIsBoughtAndPaysAfterItsActivityHasEnded) {
    EnterRich();
    Tap("Page_MainCity/Tran_BlackWeekCard");
    Tap(Saying("Wanderer's Week"));
    Tap("Com_SevenDay");
    ExpectToast("CANNOT_RECIEVED");
    Tap("Page_WeeklyCard/Tran_Buy");
    // The activity ends between purchase and claim: the card is the player's own and must go on
    // paying.
    Gm("end 12");
    Tap("Com_SevenDay");
    Dismiss("Page_TaskReward");
    Tap("Com_SevenDay");
    ExpectToast("WEEKLY_REWARDED");
}

TEST_F(ActivityListWalk, TheWeeklyCardsLeaveTheCityWithTheirLastReward) {
    // The card is on day 7 with six entries, 102 to 107, marked as taken, so one reward is left
    // for the claim below.
    EnterCity([](server::Player& player) {
        auto& card = *player.Get<pb::S2CNotifyWeeklyCard>().mutable_infos(0);
        card.set_day(7);
        card.clear_complete();
        for (int day = 102; day <= 107; ++day) card.add_complete(day);
    });
    // Once the activity is over, the unclaimed reward is what keeps the button in the city.
    Gm("end 12");
    Tap("Page_MainCity/Tran_BlackWeekCard");
    Tap("Com_SevenDay");
    Dismiss("Page_TaskReward");
    Tap("Page_WeeklyCard/GO_Close");
    EXPECT_FALSE(Sees("Page_MainCity/Tran_BlackWeekCard"));
}

TEST_F(ActivityListWalk, AReconnectThatBringsNoActivitiesTakesTheirButtonsAway) {
    // An empty list followed by the end of the initial data looks to the client like a login
    // without activities. The server's own data stays as it was, so CutConnection brings the
    // activities back between the three parts of the test.
    const auto reconnectWithoutActivities = [this] {
        Push(pb::S2CNotifyActivityInit());
        Push(pb::S2CNotifyInitOver());
    };
    EnterRich();
    Tap("Page_MainCity/Tran_LimitGift");
    // Asserted, since the check after the reconnect would prove nothing if the pack had not been
    // there before.
    ASSERT_TRUE(Sees("Com_ALGOOds/Tran_Btn"));
    reconnectWithoutActivities();
    EXPECT_FALSE(Sees("Com_ALGOOds/Tran_Btn"));
    Tap("Page_ActivityLimitGift/GO_Close");

    CutConnection();
    Tap("Page_MainCity/Tran_BlackWeekCard");
    Tap(Saying("Wanderer's Week"));
    reconnectWithoutActivities();
    ExpectToast("UI_ACTIVITY_CLOSED");
    EXPECT_EQ(Count("Page_WeeklyCard/Com_OfferTab"), 1) << "the card that the player has";
    Tap("Page_WeeklyCard/GO_Close");

    CutConnection();
    Tap("Page_MainCity/Tran_Activity");
    ExpectPage("Page_Activity");
    reconnectWithoutActivities();
    ExpectClosed("Page_Activity");
}

TEST_F(ActivityListWalk, WhatHasEndedIsNoLongerOffered) {
    // A weekly card that the player has stays in reach until its last day.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifyWeeklyCard>().clear_infos(); });
    for (const int activity : {6, 11, 12}) Gm(fmt::format("end {}", activity));
    EXPECT_FALSE(Sees("Tran_LimitGift"));
    EXPECT_FALSE(Sees("Tran_BlackWeekCard"));
    // A jump doesn't pass through a city button, so hiding the buttons is not enough: the jump has
    // to be refused as well.
    JumpTo(pb::ACTIVITY_SHOP_MODEL);
    EXPECT_FALSE(IsOpen("Page_Shop"));
}

TEST_F(ActivityListWalk, TheRestlessPlayerFindsNothing) {
    EnterRich();
    // The callback is the way into the list that is roamed. The test states no expectation of its
    // own.
    Roam(40, [] { OpenActivities(ActivityviewModle::kActivities); });
    Roam(60, [] { OpenActivities(ActivityviewModle::kWelfare); });
}

} // namespace
} // namespace game

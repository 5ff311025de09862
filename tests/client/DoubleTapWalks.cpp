/*
 * Taps one button three times in quick succession and checks what the surplus taps bring about.
 * The first test takes buttons that lead on, and compares the page on top afterwards with the
 * expected one; the second counts the requests of one type before and after the taps. Both run a
 * table of cases, each with a way in and a button, at three different pauses. A round ends with
 * the return to the city, because the next way in starts there.
 */
#include "WalkTest.h"
#include "activities/Open.h"
#include "activities/model/ListDispatchers.h"
#include "battle_ui/Open.h"
#include "card_detail/Open.h"
#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "missions/Open.h"
#include "player/Open.h"
#include "proto/arena.pb.h"
#include "proto/cards.pb.h"
#include "proto/dormitory.pb.h"
#include "proto/player.pb.h"
#include "proto/shop_mall.pb.h"
#include "roles/model/BackpackManager.h"
#include "server/Handler.h"
#include "tables/missions/SandTable.h"

namespace game {
namespace {

/// Taps that come too quickly for the player to have seen what the first one has opened.
class DoubleTapWalk : public WalkTest {
protected:
    // The point is found once, before the first tap, so the later taps hit the same spot of the
    // screen whatever page has come up there. A tap is held for 0.05 s and the pause follows it:
    // at 0.067 s the presses start 0.117 s apart.
    void TapThrice(const Thing& thing, double pause) {
        player_.Look();
        const Vec2 point = player_.PointOf(thing);
        for (int tap = 0; tap < 3; ++tap) {
            player_.Down(point);
            player_.Wait(0.05);
            player_.Up();
            player_.Wait(pause);
        }
        Settle(thing.Where());
    }
};

TEST_F(DoubleTapWalk, TheOtherTapsUseNothingOnThePageThatComes) {
    struct Case {
        const char* what;
        std::function<void()> wayIn;
        const char *button, *next;
    };
    // Both are precious, and one has been strengthened: each is a question.
    constexpr int kShoulders = 5101, kHelmet = 5102;
    const auto offerPrecious = [this] {
        Tap("Page_MainCity/Tran_Backpack");
        Tap("Tran_Sale1");
        for (const int piece : {kShoulders, kHelmet})
            TapRow("Page_Backpack/Tran_Content", Saying(BackpackManager::GetItemInfo(piece)->Name));
        Tap("Btn_SaleReal");
    };
    // The button under test lies on the reward page, so one sweep has to be through before the
    // three taps.
    const auto sweep = [this] {
        OpenSweep(*SandTableMissionCSVData::Instance().Lookup(10010001));
        Tap("Img_StartSweep");
    };
    const Case cases[] = {
        {"draws ten cards", [] {}, "Page_MainCity/Tran_Quest", "Page_ExtractCard"},
        {"sells a precious item", offerPrecious, "Page_ItemSell/Img_Sure", "Page_ItemSell"},
        {"sweeps again", sweep, "Page_SweepReward/GO_Finish", "Page_SweepMission"},
        {"begins a fight", [] { JumpTo(pb::DAILY_DUNGEON_MODEL); }, "Page_DailyMission/Tran_Ensure", "Page_Group"},
    };
    EnterCity([](server::Player& player) { server::FindItemOfKind(player, kHelmet)->mutable_equip()->set_exp(1); });
    for (const auto& [what, wayIn, button, next] : cases)
        for (const double pause : {0.067, 0.13, 0.25}) {
            SCOPED_TRACE(fmt::format("{} after {} s", what, pause));
            wayIn();
            TapThrice(button, pause);
            // For the sale the expected page is the one that was tapped: the surplus taps must not
            // get past its questions. The next round offers the same two pieces again and needs
            // them to be still there.
            EXPECT_EQ(UIManagerEx::Instance().GetTopUI()->Type().Name(), next);
            ReturnToCity();
            Settle();
        }
}

TEST_F(DoubleTapWalk, TheOtherTapsSpendNothingOnThePageThatStays) {
    struct Case {
        const char* what;
        Action wayIn;
        const char* button;
        /// How many requests have arrived that spend something, and how many of them the three taps send.
        std::function<size_t()> purchases;
        // With 0 not even the first tap may send; with 1 a single purchase goes out and the other
        // taps add nothing.
        size_t sent;
    };
    const auto chooseFodder = [this] {
        OpenCardInfo(CardManager::Instance().GetCardByDefId(1001).front()->Uid, CardInfoTapType::Strengthen);
        Wait(1);
        Tap("Tran_StrengthenClear");
        Tap("Tran_StrengthenCardSelectList/Empty");
    };
    // The counter lives in the lambda and grows with each call, so the three rounds tap draws 1, 2
    // and 3 in turn.
    const auto chooseDraw = [this, draw = 0]() mutable {
        OpenActivityEntry(pb::ACTIVITY_LIST_PAY_EXTRACT);
        Tap("Com_ActivityExtractPay/Img_Go");
        Tap(Saying(LocalizationManager::GetFormatLocalString("UI_EXTRACT_PAY_DRAW", ++draw)));
    };
    const auto openChallenges = [this] {
        OpenArena();
        Tap("Page_SinglePvpMain/GO_Buy");
    };
    // The argument serves to name the request type and its value is not used. The function that
    // comes back counts afresh at each call.
    const auto number = [this]<class Request>(Request) { return [this] { return Received<Request>().size(); }; };
    const Case cases[] = {
        {"raise all bonds", OpenCardList, "Page_CardList/Tran_BatchFetter", number(pb::ReqBatchFetterUp()), 0},
        {"feed the chosen cards", chooseFodder, "Tran_StrengthenEnsure", number(pb::ReqStrengthenCard()), 0},
        {"buy stamina twice", OpenPhysicalBuy, "Page_PhsicalBuy/Tran_Buy", number(pb::ReqBuyPhysical()), 1},
        {"buy leisure twice", OpenExecutionBuy, "Page_Execution/Tran_Sure", number(pb::ReqBuyExecution()), 1},
        {"buy challenges twice", openChallenges, "Page_BCChanllengeCount/Tran_Sure", number(pb::ReqBCBuyChanllenge()),
         1},
        {"buy gold twice", OpenGoldBuy, "Page_GoldBuy/Tran_Sure", number(pb::ReqBuyGold()), 1},
        {"buy the chosen draw", chooseDraw, "Page_ActivityExtractPayResult/Tran_Go", number(pb::ReqBuyShopMallGoods()),
         0},
    };
    EnterCity([](server::Player& player) {
        server::Grant(player, server::Currency(pb::SPECIAL_PAY_MONEY, 500));
        player.Get<pb::S2CNotifyBCInit>().set_chanlenge_count(0);
    });
    // One paid draw for each of the three pauses.
    for (int draw = 0; draw < 3; ++draw) PayExtractDispatcher::Instance().SendPayExtract(1);
    for (const auto& [what, wayIn, button, purchases, sent] : cases)
        for (const double pause : {0.067, 0.13, 0.25}) {
            SCOPED_TRACE(fmt::format("They {} after {} s", what, pause));
            wayIn();
            Settle();
            // Taken after the way in has settled, so whatever that has sent is not charged to the
            // taps.
            const size_t before = purchases();
            TapThrice(button, pause);
            EXPECT_EQ(purchases() - before, sent);
            ReturnToCity();
            Settle();
        }
}

} // namespace
} // namespace game

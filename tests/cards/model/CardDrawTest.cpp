/*
 * Checks how cards are drawn: what a draw costs, when it is free, how the server's answers change
 * the pools and which pool is advertised. The fixture adds three pools and a ticket to the tables
 * of CollectionTest. A test tells the client its pools with Own, then asks CardManager directly or
 * lets further messages arrive. Requests made through CardRequestDispatcher wait there until a
 * later answer completes them.
 */
#include "cards/model/CardRequestDispatcher.h"
#include "cards/model/CollectionTest.h"
#include "framework/util/TimeTexts.h"
#include "tables/activities/OpenActivities.h"
#include "tables/items/Item.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

class CardDraw : public CollectionTest {
protected:
    CardDraw() {
        Load<DiscreteCSVData>({{{"Key", "EXTRACT_TICKET_ID"}, {"Value", "3"}}});
        // The ticket has the id that diamonds have among the currencies.
        Load<ItemCSVData>({{{"ID", "3"}, {"Name", "UI_CANCLE"}}});
        Load<SummonCSVData>(
            {{{"ID", "1"}, {"SingleConsumes", "1,3,100;3,3,1"}, {"FreeCount", "1"}},
             {{"ID", "2"}, {"CardPoolType", "4"}, {"TenConsumes", "1,15,7"}, {"ActivityId", "5"}, {"Advertments", "1"}},
             {{"ID", "3"}, {"ActivityId", "6"}, {"Advertments", "1"}}});
    }

    static const SummonCSVDataInfo& Row(int poolId) { return *SummonCSVData::Instance().Lookup(poolId); }

    /// Whether the draw was asked for.
    bool Draw(int poolId, pb::ExtractType type) {
        // Requests of earlier steps are dropped first, so the count below belongs to this draw
        // alone: one request if the callback ran, none if the draw was refused.
        server_.Forget();
        bool ran = false;
        Cards().ExtractCard(type, Row(poolId), [&] { ran = true; }, Cards().GetPool(poolId));
        EXPECT_EQ(server_.Ids().size(), ran ? 1u : 0u);
        return ran;
    }
};

// Up to 9 draws the price is full, from 10 to 19 it is halved, and from 20 on it is 70 percent.
// Fractions are cut off, so 7 becomes 3 and later 4. The discount is told in tenths: 50 of 100
// reads as 5.
TEST_F(CardDraw, ThePoolOfNewPlayersGetsCheaper) {
    const ResourceItem hundred(pb::RESOURCE_SPECIAL, 3, 100), seven(pb::RESOURCE_SPECIAL, 3, 7);
    for (const auto [draws, price, small] :
         {std::array{-20, 100, 7}, {9, 100, 7}, {10, 50, 3}, {19, 50, 3}, {20, 70, 4}, {150, 70, 4}}) {
        Own(fmt::format("structs {{ pool_id: 2 total_extract: {} }}", draws));
        EXPECT_EQ(Cards().ExtractCardConsume(Row(2), hundred), price) << draws;
        EXPECT_EQ(Cards().ExtractCardConsume(Row(2), seven), small) << draws;
        EXPECT_EQ(Cards().ExractCardDiscount(Row(2)), price / 10) << draws;
    }
    EXPECT_FALSE(Cards().ExtractDisccount(Row(1), hundred));
}

TEST_F(CardDraw, ADrawIsFreeOrPaidInAnyOfItsWays) {
    Own("structs { pool_id: 1 free_count: 1 }");
    EXPECT_TRUE(Draw(1, pb::EXTRACT_TYPE_SINGLE));

    // The change leaves free_count at 0, so the draw has to be paid, and the player has neither
    // 100 of currency 3 nor the ticket.
    server_.Send<pb::S2CNotifyCardPoolChange>("pools { pool_id: 1 }");
    EXPECT_FALSE(Draw(1, pb::EXTRACT_TYPE_SINGLE));
    // ExpectToasts knows only texts without arguments, so this one is compared by hand. It names
    // the ticket, which is the last way to pay in the row.
    EXPECT_EQ(std::exchange(shown_.toasts, {}),
              Strings{LocalizationManager::GetFormatLocalString("MONEY_NOT_ENOUGH",
                                                                LocalizationManager::GetLocalString("UI_CANCLE"))});
    EXPECT_FALSE(Draw(1, pb::EXTRACT_TYPE_TEN));
    ExpectToasts({"UI_Resource_Not_Enough"});

    // One ticket pays by the second way, 3,3,1, while the first, 1,3,100, is still out of reach.
    server_.Send<pb::S2CNotifyItemInit>("info { uid: 1 def_id: 3 num: 1 }");
    EXPECT_TRUE(Draw(1, pb::EXTRACT_TYPE_SINGLE));
}

TEST_F(CardDraw, EachPoolShowsItsCurrency) {
    EXPECT_TRUE(CardManager::ShowExtractTicket(Row(1)) && !CardManager::ShowFriendPoint(Row(1)));
    EXPECT_TRUE(CardManager::ShowFriendPoint(Row(2)) && !CardManager::ShowExtractTicket(Row(2)));
}

TEST_F(CardDraw, EveryAnswerEndsTheWaitButOnlyASuccessShowsCards) {
    Own("structs { pool_id: 1 close_time: 5 }");
    const auto& answers = Hear(SharedEventMsg::EXTRACT_CARD_RETURN);
    const auto& results = Hear<CardDrawResult>(SharedEventMsg::EXTRACT_CARD_RETURN_SUCCESS);
    // Both answers below belong to this one request. The failure must not forget the row, because
    // the success still reports it.
    CardRequestDispatcher::Instance().ReqExtractCard(pb::EXTRACT_TYPE_TEN, Row(1));
    server_.Send<pb::ResExtractCard>("result: 8");
    ExpectToasts({"CARD_BOX_NOT_EXSIT"});
    server_.Send<pb::ResExtractCard>("card_id: 2 pool { pool_id: 1 total_extract: 10 close_time: 9 }");
    EXPECT_EQ(answers.size(), 2u);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].summonConf, &Row(1));
    EXPECT_EQ(Cards().GetPool(1)->TotalExtract, 10);
    // The counters follow the answer, but the close_time of the log-in stays; the 9 is not taken
    // over.
    EXPECT_EQ(Cards().GetPool(1)->CloseTime, 5);
}

TEST_F(CardDraw, AllWhoAskedForTheCountersAreToldOnce) {
    Ints told;
    for (const int tab : {1, 2})
        CardRequestDispatcher::Instance().ReqExtractCardInfo(
            [&told, tab](bool success) { told.push_back(success ? tab : 0); });
    // The first answer calls the waiting callbacks in the order of asking and empties the queue,
    // so the second one tells nobody. It does not list pool 1 twice either.
    server_.Send<pb::ResExtractCardInfo>("pools { pool_id: 1 }");
    server_.Send<pb::ResExtractCardInfo>("pools { pool_id: 1 }");
    EXPECT_EQ(told, (Ints{1, 2}));
    EXPECT_EQ(Cards().PoolsList().size(), 1u);
}

TEST_F(CardDraw, AFreeDrawIsDueWhenItsTimeHasCome) {
    serverTime.Set([] { return 1000; });
    // A pool is due when its free_count is 0 and next_free_time is not after the clock: 1000
    // counts, 1001 does not. Pool 2 has no FreeCount in its row and must not turn the first and
    // last case true.
    for (const auto& [pool, due] : {std::pair{"free_count: 1", false},
                                    {"", true},
                                    {"next_free_time: 1000", true},
                                    {"next_free_time: 1001", false}}) {
        Own(fmt::format("structs {{ pool_id: 1 {} }} structs {{ pool_id: 2 }}", pool));
        EXPECT_EQ(Cards().CheckExtractPoolOutData(), due) << pool;
    }
}

TEST_F(CardDraw, AnOpenPoolIsAdvertisedOnce) {
    isActivityOpen.Set([](int activityId) { return activityId == 5; });
    // Pool 1 has no Advertments and activity 6 of pool 3 is closed, so pool 2 is found although it
    // comes last. Finding it also marks it as shown, which is why the second call gives null.
    Own("structs { pool_id: 1 } structs { pool_id: 3 } structs { pool_id: 2 }");
    EXPECT_EQ(Cards().FindActivityAdvertPool(), Cards().GetPool(2));
    EXPECT_FALSE(Cards().FindActivityAdvertPool());
}

TEST_F(CardDraw, APageKeepsWatchingAPoolAcrossAReconnect) {
    Own("structs { pool_id: 1 } structs { pool_id: 2 }");
    int points = 0;
    // The handler hangs on the pool object, so the second log-in has to update that object instead
    // of making a new one. Pool 2, which that message leaves out, is gone afterwards.
    Cards().GetPool(1)->ExechagePoint.OnChange.Add([&](int now, int) { points = now; });
    Own("structs { pool_id: 1 exechage_point: 4 }");
    EXPECT_EQ(points, 4);
    EXPECT_FALSE(Cards().GetPool(2));
}

} // namespace
} // namespace game

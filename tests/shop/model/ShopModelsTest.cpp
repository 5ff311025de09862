/*
 * Feeds the managers of shop, mall, recharges, tasks and talents with server messages, written as
 * text, and checks what they hold afterwards; no page is opened. An init message lays down the
 * state and the later ones change it, so their order matters. Toasts and reward screens are caught
 * to see what the player would be told. Ids such as 9999 and 99 stand in the messages to show that
 * what the tables do not know is dropped.
 */
#include "ModelTest.h"
#include "common/model/Screens.h"
#include "player/model/PlayerDataManager.h"
#include "proto/system.pb.h"
#include "shop/model/RechargeManager.h"
#include "shop/model/ShopManager.h"
#include "shop/model/ShopingMallManager.h"
#include "shop/model/TalentManager.h"
#include "shop/model/TaskManager.h"
#include "shop/model/TaskRequestDispatcher.h"
#include "tables/TableTest.h"

namespace game {
namespace {

using ShopModelsTest = ModelTest;

TEST_F(ShopModelsTest, APurchaseCountsTowardsTheLimitUntilTheStoreGetsNewGoods) {
    const auto& row = *ShopGoodsCSVData::Instance().getInfoByID(102);
    const auto& shops = ShopManager::Instance();
    server_.Send<pb::S2CNotifyShopInit>(
        "shops { shop_id: 1 goods { goods_id: 9999 } goods { goods_id: 102 buy_count: 1 } }");
    ASSERT_EQ(shops.GetShop(1)->goods.Count(), 1);
    EXPECT_FALSE(shops.SaleOut(*shops.GetGoods(row)));
    // 102 now counts 1 + 2 = 3 bought, which reaches its limit. 101 is not in the store, and its
    // part of the answer must do no harm.
    server_.Send<pb::ResBuyShopGoods>("goods { goods_id: 101 num: 1 } goods { goods_id: 102 num: 2 }");
    EXPECT_TRUE(shops.SaleOut(*shops.GetGoods(row)));
    server_.Send<pb::S2CNotifyFlushShop>("shop { shop_id: 1 goods { goods_id: 101 } }");
    EXPECT_FALSE(shops.GetGoods(row));
}

TEST_F(ShopModelsTest, ASkinThatWasOfferedTwiceIsWithdrawnAtOnce) {
    server_.Send<pb::S2CNotifyAddCardSkinGoods>("goods { goods_id: 2001 } goods { goods_id: 2001 }");
    EXPECT_TRUE(ShopManager::Instance().SellsCardSkin(21017));
    server_.Send<pb::S2CNotifyDelCardSkinGoods>("goods_id: 2001");
    EXPECT_FALSE(ShopManager::Instance().SellsCardSkin(21017));
}

TEST_F(ShopModelsTest, TheMallPricesOrdersAndRefusesItsGoods) {
    Load<ShopingMallCSVData>({
        {{"ID", "1"},
         {"TabType", "3"},
         {"View", "true"},
         {"Sort", "9"},
         {"MoneyType", "14"},
         {"MoneyNum", "5"},
         {"LimitBuyType", "1"},
         {"LimitBuyCount", "1"}},
        {{"ID", "2"},
         {"TabType", "3"},
         {"View", "true"},
         {"Sort", "5"},
         {"MoneyType", "3"},
         {"MoneyArr", "10;20"},
         {"FuncType", "1"},
         {"Param", "8"}},
        {{"ID", "3"}, {"TabType", "3"}, {"Sort", "1"}, {"UnlockConditionType", "PLAYER_TO_LEVEL"}, {"Params", "10"}},
    });
    server_.Send<pb::S2CNotifyShopMallInit>(
        "goods { goods_id: 1 buy_count: 1 } goods { goods_id: 2 } goods { goods_id: 2 }");
    const auto listed = ShopingMallManager::Instance().GetGoodsByType(ShopingMallTabType::KAC, true);
    // 2 can be bought and comes first. 3 is a placeholder for goods not yet unlocked, which the
    // server did not name, and follows in spite of its lower Sort; 1 is sold out and goes last.
    // The second entry for 2 adds no row.
    ASSERT_EQ(Each(listed, &ShopingMallGoods::ID), (Ints{2, 3, 1}));
    EXPECT_EQ(listed[0]->Money(), 10);
    // Prices follow the number bought: none gives the first entry, 10; five lies past the end of
    // the list, and its last entry, 20, goes on applying.
    server_.Send<pb::S2CNotifyShopMailGoodsChange>("goods { goods_id: 2 buy_count: 5 }");
    EXPECT_EQ(listed[0]->Money(), 20);

    for (const auto& goods : listed) ShopingMallManager::SendBuyShopMall(*goods);
    EXPECT_EQ(shown_.toasts.size(), 3u) << "too dear, a placeholder, and sold out";
    server_.Send<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_DIAMOND num: 20 }");
    ShopingMallManager::SendBuyShopMall(*listed[0]);
    EXPECT_EQ(server_.Take<pb::ReqBuyShopMallGoods>().goods_id(), 2);
    // The answer names nothing, so the toast with its 8, the Param of the goods, comes from what
    // the client remembers of its request.
    server_.Send<pb::ResBuyShopMallGoods>();
    EXPECT_EQ(shown_.toasts.back(), "Your bag has grown by 8.");
}

TEST_F(ShopModelsTest, ALevelPackThatWasBoughtIsNotTheComingOne) {
    server_.Send<pb::S2CNotifyShopMallInit>("goods { goods_id: 1304 buy_count: 1 }");
    const auto listed = ShopingMallManager::Instance().GetGoodsByType(ShopingMallTabType::KAC, true);
    EXPECT_EQ(Each(listed, &ShopingMallGoods::ID), Ints{1305});
}

TEST_F(ShopModelsTest, RechargeTiersThatCanBeClaimedComeFirst) {
    server_.Send<pb::S2CNotifyCumulativeRechargeInit>(R"(info { id: 1 status: CUMULATIVE_REWARDED }
        info { id: 3 status: CUMULATIVE_DOING progress: 2599 } info { id: 2 status: CUMULATIVE_DOING } info { id: 99 })");
    auto& recharge = RechargeManager::Instance();
    // Claimed tiers go last, the others by id, and 99 has no tier. Once 3 is complete it moves
    // ahead of 2.
    EXPECT_EQ(Each(recharge.GetCumRechargeInfos(), &CumulativeRechargeInfo::id), (Ints{2, 3, 1}));
    EXPECT_EQ(recharge.GetCumRechargeInfoById(3)->Fraction(), 0.25f);
    EXPECT_FALSE(recharge.HasCanReceive());
    server_.Send<pb::S2CNotifyCumulativeRechargeChange>("info { id: 3 status: CUMULATIVE_COMPLETE }");
    EXPECT_EQ(Each(recharge.GetCumRechargeInfos(), &CumulativeRechargeInfo::id), (Ints{3, 2, 1}));
}

TEST_F(ShopModelsTest, TwoQuickClaimsEachShowTheirOwnReward) {
    std::vector<ResourceItems> rewards;
    screens::openReward.Set([&](const ResourceItems& items) { rewards.push_back(items); });
    const auto& quests = QuestCSVData::Instance();
    for (const int id : {101, 102}) TaskRequestDispatcher::Instance().SendReceiveTaskReward(*quests.Lookup(id));
    server_.Send<pb::ResReceiveTaskReward>("task_id: 101");
    // Names no task, so the reward has to be the one of the second request: each claim keeps its
    // own until its answer comes.
    server_.Send<pb::ResReceiveTaskReward>();
    EXPECT_EQ(rewards, (std::vector{quests.Lookup(101)->Award()->ToItem(), quests.Lookup(102)->Award()->ToItem()}));
}

TEST_F(ShopModelsTest, ActivityPointsCanBeClaimedOnceUntilTheyAreReset) {
    const auto& tasks = TaskManager::Instance();
    server_.Send<pb::S2CNotifyTaskInit>("daily_active: 60 daily_active_complete: [1, 7] info { task_id: 9999 }");
    EXPECT_TRUE(tasks.Tasks.empty());
    EXPECT_FALSE(tasks.hasComplete(pb::TASK_TYPE_DAILY)) << "the tab is locked";
    server_.Send<pb::S2CNotifyModelInit>("model_id: [9, 20]");
    EXPECT_TRUE(tasks.hasComplete());
    // 60 points had left tier 2 open, as 1 was already claimed. The value 0 then clears the
    // claims, which is why 20 points make the first tier available again.
    server_.Send<pb::ResReceiveActiveReward>("active_id: 2");
    EXPECT_FALSE(tasks.hasComplete());
    server_.Send<pb::S2CNotifyActiveChange>("type: DAILY_TASK value: 0");
    server_.Send<pb::S2CNotifyActiveChange>("type: DAILY_TASK value: 20");
    EXPECT_TRUE(tasks.hasComplete());
}

TEST_F(ShopModelsTest, TalentsAddUpForThoseWhomTheyName) {
    const auto& talents = TalentManager::Instance();
    server_.Send<pb::S2CNotifyTalentInit>("info { type: TALENT_ATK id: [101, 102, 102, 9999] }");
    EXPECT_EQ(talents.CardBox.Get(pb::AP), 5);
    EXPECT_EQ(talents.RoleBox.Get(pb::AP), 8);
    EXPECT_EQ(talents.GetNextCanActiveTalent(pb::TALENT_ATK)->ID, 103);
    const auto rows = talents.ProsView(pb::TALENT_ATK, Ints{103});
    ASSERT_EQ(rows.size(), 2u);
    // AP is already in effect through the talents learned, the other property comes only with 103;
    // New and UpView hold for that one alone.
    for (const auto& row : rows) EXPECT_TRUE(row.New == (row.Pro != pb::AP) && row.UpView == row.New);
    server_.Send<pb::ResResetTalent>("type: TALENT_ATK");
    EXPECT_EQ(talents.CardBox, ProBox());
}

} // namespace
} // namespace game

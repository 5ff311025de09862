/*
 * Feeds small handmade rows to the shop tables and checks what they derive from them: skins and
 * prices, tabs, the end of a sale, the next gift pack. Load fills the shared instance of a table
 * and returns it. Bad input is expected to give a neutral value and a line in the log, which
 * TakeLog returns and empties.
 */
#include "tables/TableTest.h"
#include "tables/shop/Mall.h"
#include "tables/shop/Shops.h"
#include "tables/shop/SkinShop.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using ShopTablesTest = GameTest;

TEST_F(ShopTablesTest, GoodsOfAStoreCanBeOfferedAsASkin) {
    const auto& goods = Load<ShopGoodsCSVData>(
        {{{"ID", "4"}, {"ShopId", "2"}, {"BuyResource", "11,21017,1"}, {"Consume", "3,141,2;1,3,100"}}, {{"ID", "5"}}});
    // The skin is the middle number of BuyResource. ShopId stays 0 in the converted value although
    // the row says 2.
    const ISkinInfo skin = *goods.Lookup(4);
    EXPECT_EQ(skin.CardSkinId, 21017);
    EXPECT_EQ(skin.ShopId, 0);
    // The price comes from the second group of Consume, "1,3,100", hence 100 and not the 2 of the
    // first group.
    const ICardSkinGoods price = *goods.Lookup(4);
    EXPECT_EQ(price.GoodsId, 4);
    EXPECT_EQ(price.MoneyType, pb::SPECIAL_DIAMOND);
    EXPECT_EQ(price.MoneyNum, 100);

    // Row 5 has "0" in both cells, and the conversions answer with zeros instead of failing.
    EXPECT_EQ(As<ISkinInfo>(goods.Lookup(5))->CardSkinId, 0);
    EXPECT_EQ(As<ICardSkinGoods>(goods.Lookup(5))->MoneyNum, 0);
}

TEST_F(ShopTablesTest, TheTabsOfTheSkinShopComeInTheOrderOfTheFile) {
    Load<LocalizationCSVData>({{{"ID", "CARDSKINSHOP_2"}, {"LocalTxt", "Winter"}}});
    auto& shop = Load<CardSkinShopCSVData>({{{"ID", "7"}, {"TagTap", "2"}, {"CardSkinId", "50"}},
                                            {{"ID", "8"}, {"TagTap", "1"}, {"CardSkinId", "50"}},
                                            {{"ID", "7"}, {"TagTap", "2"}}});
    Ints tabs;
    for (const auto& [tab, name] : shop.TagTapId2NameDic()) tabs.push_back(tab);
    // Tab 0 is put in front of those in the file. Tab 2 follows, then 1, and the second row with
    // tab 2 adds nothing.
    EXPECT_EQ(tabs, (Ints{0, 2, 1}));
    EXPECT_EQ(shop.GetTagTapName(2), "Winter");
    EXPECT_EQ(shop.GetTagTapName(7), "Unknow");

    constexpr auto kId = &CardSkinShopCSVDataInfo::ID;
    // Tab 0 lists the rows of all tabs, and an id that occurs twice is kept twice.
    EXPECT_EQ(Each(shop.GetTagTapItems(0), kId), (Ints{7, 8, 7}));
    EXPECT_EQ(Each(shop.GetTagTapItems(1), kId), Ints{8});
    // Rows 7 and 8 both sell skin 50; the first in the file wins. A skin that nobody sells gives
    // -1.
    EXPECT_EQ(shop.GetGoodsIdBySkinId(50), 7);
    EXPECT_EQ(shop.GetGoodsIdBySkinId(51), -1);

    // The new names replace the old ones altogether, so tab 2 loses its name.
    shop.SetTagTapId2NameDic(CardSkinShopCSVData::TabNames{{7, "Summer"}});
    EXPECT_EQ(shop.GetTagTapName(7), "Summer");
    EXPECT_EQ(shop.GetTagTapName(2), "Unknow");
}

TEST_F(ShopTablesTest, ASaleEndsAtItsHourOrNever) {
    // The digits are year, month, day and hour: 2031, 01, 02, 15.
    EXPECT_EQ(Cell<SaleEnd>("2031010215")->date, (Date{2031, 1, 2, 15}));
    EXPECT_EQ(Cell<SaleEnd>("2032022900")->date, (Date{2032, 2, 29}));
    for (const char* none : {"", "0"}) EXPECT_EQ(Cell<SaleEnd>(none)->date, SaleEnd::kNone);
    EXPECT_EQ(TakeLog(), "");

    for (const char* wrong :
         {"203101021", "2031", "2031022900", "2031130100", "2031010224", "2031-01-02", "next week!"}) {
        // One digit short, 29 February outside a leap year, month 13 and hour 24 are all refused.
        // Taking the log in each round makes every text earn an error of its own.
        EXPECT_EQ(Cell<SaleEnd>(wrong)->date, SaleEnd::kNone) << wrong;
        EXPECT_TRUE(TakeLog().starts_with("error")) << wrong;
    }
}

TEST_F(ShopTablesTest, TheNextGiftPackIsTheLowestNotBelowThePlayer) {
    const auto pack = [](const char* id, const char* params) {
        return TestRow{{"ID", id}, {"UnlockConditionType", "PLAYER_TO_LEVEL"}, {"Params", params}};
    };
    // Row 5 has no condition type, so its 16 is passed over: level 15 gets pack 2 with 20. Level
    // 20 still gets that pack, while 31 is above every pack and gets null.
    const auto& mall = Load<ShopingMallCSVData>(
        {pack("2", "20,1"), pack("3", "30"), pack("1", "10"), pack("4", "0"), {{"ID", "5"}, {"Params", "16"}}});
    for (const auto& [level, id] : {std::pair{1, 1}, {15, 2}, {20, 2}, {21, 3}, {31, 0}}) {
        // The table is not loaded again between levels, so nextLv has to follow the level as it
        // changes.
        playerLevel.Set([now = level] { return now; });
        EXPECT_EQ(mall.nextLv() ? mall.nextLv()->ID : 0, id) << level;
    }
}

TEST_F(ShopTablesTest, AnEmptyTabOfTheMallIsTold) {
    const auto& mall = Load<ShopingMallCSVData>({{{"TabType", "2"}}});
    EXPECT_EQ(mall.GetDatasByType(ShopingMallTabType::DIAMOND).size(), 1u);
    EXPECT_TRUE(mall.GetDatasByType(ShopingMallTabType::CumulativeRecharge).empty());
    // The value 6 has no name in the enum, so the log shows the bare number.
    EXPECT_TRUE(mall.GetDatasByType(ShopingMallTabType{6}).empty());
    EXPECT_EQ(TakeLog(), "error: ShopingMallType Error : CumulativeRecharge\nerror: ShopingMallType Error : 6\n");
}

} // namespace
} // namespace game

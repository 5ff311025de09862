/*
 * Checks the tables of items, equipment and suits: how rows are picked and ordered, how their
 * cells are read, and how a row turns into the description shown in the bag. The forge joins two
 * tables, since its rows hold only ids whose part and suit come from the equipment table. Levels
 * and curves are found by several columns together. Lookups that find nothing return an empty
 * result, and some of them also log the missing key.
 */
#include "tables/TableTest.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/items/Suit.h"

namespace game {
namespace {

using ItemTablesTest = GameTest;

// The effect is a text cell but is ordered as a number: empty counts as 0, then 20, then 100.
// Ordered as text, "100" would come before "20".
TEST_F(ItemTablesTest, MaterialsGoByTheNumberOfTheirEffect) {
    const auto& items = Load<ItemCSVData>({{{"ID", "1"}, {"ItemType", "3"}, {"Effect", "100"}},
                                           {{"ID", "2"}, {"ItemType", "4"}, {"Effect", "5"}},
                                           {{"ID", "3"}, {"ItemType", "3"}, {"Effect", "20"}},
                                           {{"ID", "4"}, {"ItemType", "3"}, {"Effect", ""}}});
    EXPECT_TRUE(items.GetItemCSVDataInfoByItemType(pb::ITEM_ATTR_TUPO).empty());
    // The sorted list is asked for before the plain one, so that sorting the shared rows in place
    // would show below, where the order of the table is expected.
    EXPECT_EQ(Each(items.StrengthenEquip(), &ItemCSVDataInfo::ID), (Ints{4, 3, 1}));
    EXPECT_EQ(Each(items.GetItemCSVDataInfoByItemType(pb::ITEM_EQUIP_STRENGTHEN), &ItemCSVDataInfo::ID),
              (Ints{1, 3, 4}));
}

// One column holds two forms: "1003;1001" is a list of numbers, and "1,2,500;3,101,2" is two
// resources of kind, id and count. The empty log at the end shows that neither form is reported as
// a broken case of the other.
TEST_F(ItemTablesTest, TheEffectOfAUseIsNumbersOrAReward) {
    const auto& items =
        Load<ItemCSVData>({{{"ID", "1"}, {"UseEffect", "1003;1001"}}, {{"ID", "2"}, {"UseEffect", "1,2,500;3,101,2"}}});
    items.ReadAllCells();
    EXPECT_EQ(items.Lookup(1)->UseEffects(), (Ints{1003, 1001}));
    EXPECT_EQ(items.Lookup(2)->UseEffect.As<ResourceItems>().size(), 2u);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ItemTablesTest, ItemsAndEquipmentDescribeThemselvesToTheBag) {
    // Copied into an ItemInfo, so the values no longer depend on the table, which later loads may
    // replace.
    const ItemInfo item =
        *Load<ItemCSVData>(
             {{{"ID", "7"}, {"ItemType", "11"}, {"StackNum", "99"}, {"CanUse", "true"}, {"SmallItemPic", "drop"}}})
             .Lookup(7);
    EXPECT_EQ(std::tie(item.DefId, item.ItemType, item.StackNum, item.CanUse, item.CanSale, item.SmallImg),
              std::tuple(7, pb::ITEM_PHYSICAL_STONE, 99, true, false, "drop"));

    // The row gives neither a kind nor a stack size; equipment supplies ITEM_EQUIP and 1 by
    // itself. Its column for selling is called Sale.
    const ItemInfo piece = *Load<EquipCSVData>({{{"ID", "8"}, {"Sale", "true"}}}).Lookup(8);
    EXPECT_EQ(std::tie(piece.DefId, piece.ItemType, piece.StackNum, piece.CanUse, piece.CanSale, piece.SmallImgBundle),
              std::tuple(8, pb::ITEM_EQUIP, 1, false, true, ""));
}

// Piece 6 has part 0 and is left out silently, while 7 has no row among the equipment and is
// logged. The equipment is therefore loaded before the forge is asked.
TEST_F(ItemTablesTest, TheForgeListsBySuitAndPartAndLeavesOutWhatCannotBeWorn) {
    Load<EquipCSVData>({{{"ID", "1"}, {"EquipPart", "2"}},
                        {{"ID", "2"}, {"EquipPart", "1"}, {"SuitId", "1"}},
                        {{"ID", "3"}, {"EquipPart", "2"}, {"SuitId", "1"}},
                        {{"ID", "4"}, {"EquipPart", "5"}, {"SuitId", "2"}},
                        {{"ID", "5"}, {"EquipPart", "7"}, {"SuitId", "2"}},
                        {{"ID", "6"}, {"EquipPart", "0"}}});
    const auto& forge = Load<EquipForgeCSVData>(
        {{{"ID", "1"}}, {{"ID", "2"}}, {{"ID", "3"}}, {{"ID", "4"}}, {{"ID", "5"}}, {{"ID", "6"}}, {{"ID", "7"}}});
    // Suit 0 and EQUIP_PART_DEFAULT mean no restriction. With suit 0 the list still holds pieces
    // of suits 1 and 2, not just piece 1, which has none.
    const auto listed = [&](int suit, pb::EquipPart part) {
        return Each(forge.GetEquipDatas(suit, part), &EquipCSVDataInfo::ID);
    };
    EXPECT_EQ(listed(0, pb::EQUIP_PART_DEFAULT), (Ints{5, 4, 3, 2, 1}));
    EXPECT_EQ(TakeLog(), "error: EquipCSVData can not contains the key 7\n");
    EXPECT_EQ(listed(1, pb::EQUIP_PART_DEFAULT), (Ints{3, 2}));
    EXPECT_EQ(listed(0, pb::EQUIP_PART_HELMET), (Ints{3, 1}));
    EXPECT_EQ(forge.GetEquipPartOrder(pb::EQUIP_PART_SCAPULAR), 3);
}

// Piece and level form one key, which the log writes as "5;2". The cell "DP,45" is taken apart
// into the attribute and its value.
TEST_F(ItemTablesTest, APieceHasAMainAttributeAtEachLevel) {
    const auto& levels =
        Load<EquipLevelAttributeCSVData>({{{"EquipId", "5"}, {"Level", "0"}, {"MainAttribute", "AP,1"}},
                                          {{"EquipId", "5"}, {"Level", "1"}, {"MainAttribute", "DP,45"}}});
    const auto* level = levels.GetEquipLevelAttributeCSVData(5, 1);
    EXPECT_EQ(level->MainAttributeValue(), 45);
    EXPECT_EQ(level->MainAttributeAttr(), pb::DP);
    EXPECT_FALSE(levels.GetEquipLevelAttributeCSVData(5, 2));
    EXPECT_EQ(TakeLog(), "error: EquipLevelAttributeCSVData can not contains the key 5;2\n");
}

// Pairs keep their order, values may have fractions, and the semicolon at the end adds no empty
// pair.
TEST_F(ItemTablesTest, FurtherAttributesAreWrittenLikeABox) {
    const auto& further = Load<EquipSecondAttributeCSVData>({{{"ID", "1"}, {"Attribute", "DP,2.5;AP,20;"}}});
    EXPECT_EQ(*further.Lookup(1)->Attribute, (std::vector<ProVal>{{pb::DP, 2.5f}, {pb::AP, 20}}));
}

// Both rows have quality 3 and level 2, and only EffectTypeLevel tells them apart. A row that has
// one must not hide the curve of its quality, and a row without one must not be found as type
// level 0.
TEST_F(ItemTablesTest, TheCurvesOfQualitiesAreNotThoseOfSuits) {
    const auto& curves =
        Load<EquipLevelExpCSVData>({{{"ID", "1"}, {"Quality", "3"}, {"Level", "2"}},
                                    {{"ID", "2"}, {"Quality", "3"}, {"Level", "2"}, {"EffectTypeLevel", "1"}}});
    EXPECT_EQ(curves.getInfoByEffectQualityAndLevel(3, 2, 0), curves.Lookup(1));
    EXPECT_EQ(curves.getInfoByEffectTypeLevelAndLevel(1, 2), curves.Lookup(2));
    EXPECT_FALSE(curves.getInfoByEffectTypeLevelAndLevel(0, 2));
    // Quality comes before level: the swapped numbers find nothing, and such a miss is not logged.
    EXPECT_FALSE(curves.getInfoByEffectQualityAndLevel(2, 3, 0));
    EXPECT_EQ(TakeLog(), "");
}

// Several rows may share one id here, so a table that kept a single row per id would lose levels.
// Suit 1 has levels 1 and 2 and gives 2; the 3 belongs to suit 2 and must not leak into it.
TEST_F(ItemTablesTest, OfTheRowsOfOneSuitTheHighestIsFound) {
    const auto& suits = Load<SuitCSVData>({{{"ID", "1"}, {"EffectTypeLevel", "1"}},
                                           {{"ID", "1"}, {"EffectTypeLevel", "2"}},
                                           {{"ID", "2"}, {"EffectTypeLevel", "3"}}});
    EXPECT_EQ(suits.GetMaxEffectTypeLevel(1)->EffectTypeLevel, 2);
    EXPECT_FALSE(suits.GetMaxEffectTypeLevel(3));
}

} // namespace
} // namespace game

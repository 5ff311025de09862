/*
 * Checks how bundles of rewards are read from text or server messages, added, reduced, split,
 * ordered and described. A reward is written as kind, id and count with commas, and semicolons
 * part several. Most tests turn a bundle back into such a text and compare it whole, so order and
 * marks count as well as numbers. The fixture loads the tables first, because splitting looks at
 * the type of a card and sorting at the quality of an item.
 */
#include <climits>

#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/roles/Role.h"
#include "tables/system/SelfType.h"

namespace game {
namespace {

using MiscUtil::ParseResource;

/// As a table would write them, with F and S for the marks.
std::string Written(const ResourceItems& rows) {
    std::string text;
    for (const auto& row : rows)
        text += fmt::format("{}{},{},{}{}{}", text.empty() ? "" : ";", static_cast<int>(row.Type), row.Id, row.Num,
                            row.FirstPass ? "F" : "", row.StarReward ? "S" : "");
    return text;
}
// No bundle at all is "none", while a bundle that holds nothing is an empty text; the parser tells
// the two apart.
std::string Written(const std::optional<Resource>& bundle) { return bundle ? Written(bundle->ToItem()) : "none"; }

// Provides the rows that the tests refer to by id. Cards 999 and 103 are missing on purpose, to
// see what becomes of cards without a row.
class ResourceTest : public GameTest {
protected:
    ResourceTest() {
        Load<CardCSVData>(
            {{{"TmplID", "101"}, {"CardType", "1"}, {"Rank", "4"}}, {{"TmplID", "102"}, {"CardType", "2"}}});
        Load<ItemCSVData>({{{"ID", "300"}, {"Quality", "1"}}, {{"ID", "301"}, {"Quality", "5"}}});
        Load<EquipCSVData>({{{"ID", "501"}, {"Quality", "3"}}});
        Load<GrainPrintCSVData>({{{"ID", "601"}}});
        Load<RoleCSVData>({{{"ID", "1"}}});
        Load<SelfTypeCSVData>({{{"SelfType", "SPECIAL_GOLD"}, {"Quality", "1"}}});
    }

    static pb::MsgReward Cards(std::initializer_list<LessItem> cards) {
        pb::MsgReward reward;
        for (const auto& [id, num] : cards) {
            auto& card = *reward.add_cards();
            card.set_card_id(id), card.set_num(num);
        }
        return reward;
    }
};

// An empty text and "0" mean no bundle. Kinds a bundle does not hold, such as 9, are dropped
// without an error and can leave it empty. Counts of the same card add up and stop at 2147483647
// instead of overflowing, whereas entries of kind 5 stay apart and count as 1 each.
TEST_F(ResourceTest, Texts) {
    const std::pair<const char*, const char*> kCases[] = {
        {"", "none"},
        {"0", "none"},
        {"3,101,2;1,2,500", "1,2,500;3,101,2"},
        {"2,101,1;2,101,2", "2,101,3"},
        {"5,7,9;5,7,1", "5,7,1;5,7,1"},
        {"9,1,1;12,1,1;0,1,1", ""},
        {"3,5,1,", "3,5,1"},
        {" 3 , +5 ,-1;", "3,5,-1"},
        {"3,5,2147483647;3,5,9", "3,5,2147483647"},
    };
    for (const auto& [text, bundle] : kCases) EXPECT_EQ(Written(ParseResource(text)), bundle) << text;

    // Only the exact text "0" is an exception; " 0" and "0;" are broken triples. One separator may
    // trail, two may not. The fault is logged and then thrown, so callers have to catch it.
    for (const char* text : {"0;", " 0", "3,5,1;;", "3,5", "3,5,1,1", ";", "3,x,1", "3,,1", "3,5,,"})
        EXPECT_THROW(ParseResource(text), std::invalid_argument) << text;
    EXPECT_TRUE(TakeLog().starts_with("info: 解析资源配置失败,src=0;\n"));

    // This form keeps the order, the repeats and also kind 9, which a bundle would drop.
    EXPECT_EQ(Written(MiscUtil::ParseOrderResource("3,101,1;9,1,1;3,101,2")), "3,101,1;9,1,1;3,101,2");
    // "0" and an empty part both hold their place without a bundle, but the bar at the end opens
    // no further part.
    EXPECT_EQ(MiscUtil::ParseMatrix("1,2,3|0||3,4,5|"),
              (std::vector<std::optional<Resource>>{ParseResource("1,2,3"), {}, {}, ParseResource("3,4,5")}));
}

// The factor applies to what is merged in: 10 + 5 * 3 = 25 and 2 * 3 = 6. Entries of kind 6 are
// appended and not multiplied. A factor of 0 leaves an entry with count 0 behind, and no bundle
// changes nothing.
TEST_F(ResourceTest, MergingMultipliesCountsAndAppendsTheRest) {
    auto bundle = *ParseResource("1,2,10;6,1,1");
    bundle.Merge(ParseResource("1,2,5;3,7,2;6,1,1"), 3).Merge(std::nullopt).Merge(ParseResource("8,1,4"), 0);
    EXPECT_EQ(Written(bundle), "1,2,25;3,7,6;6,1,1;6,1,1;8,1,0");
    EXPECT_EQ(Resource().Merge(bundle, INT_MAX).FindItemNum(pb::RESOURCE_ITEM, 7), INT_MAX);
    EXPECT_EQ(Written(Resource::Merge(MiscUtil::ParseMatrix("1,2,3|0|1,2,4"))), "1,2,7");
}

// Special 2 reaches 0 and disappears, special 3 keeps 5 - 3 = 2, and item 8, which the bundle
// lacks, is ignored. Kind 6, the head frames, is not touched by subtraction and not found by
// FindItem.
TEST_F(ResourceTest, WhatIsUsedUpGoes) {
    auto bundle = *ParseResource("1,2,5;1,3,5;3,7,1;6,1,1");
    bundle.SubResource(ParseResource("1,2,5;1,3,3;3,8,1;6,1,1"));
    EXPECT_EQ(Written(bundle), "1,3,2;3,7,1;6,1,1");
    EXPECT_EQ(bundle.FindOne(pb::RESOURCE_SPECIAL)->ItemId, 3);
    EXPECT_FALSE(bundle.FindItem(pb::RESOURCE_HEAD_FRAME, 1));
    // Taking 9 of the single item 7 removes it without going below zero. The head frame is what
    // still keeps the bundle from being empty.
    EXPECT_FALSE(bundle.ClearSpecial(3).SubItem(7, 9).Empty());
    EXPECT_TRUE(bundle.ClearHeadFrame().Empty());
}

// Card 101 is of type 1 and is split into single cards; 102 is of type 2 and 999 has no row, so
// both stay whole. Card 103 with count 0 is dropped, equal skins are added up, and the head frame
// does not appear in the result.
TEST_F(ResourceTest, OnlyNormalCardsOfTheServerAreSplit) {
    auto reward = Cards({{101, 2}, {102, 2}, {999, 2}, {103, 0}});
    reward.add_card_skins(7), reward.add_card_skins(7), reward.add_head_frame(1);
    EXPECT_EQ(Written(Resource::Parse(reward, true)), "2,101,1;2,101,1;2,102,2;2,999,2;11,7,2");
    EXPECT_EQ(Written(Resource::Parse(reward, false)), "2,101,2;2,102,2;2,999,2;11,7,2");
    EXPECT_EQ(TakeLog(), "");
}

// The number of pieces is limited, so a huge count cannot exhaust the memory. The pieces still
// carry the full count between them, as merging them again shows.
TEST_F(ResourceTest, AnEndlessCountIsNeitherSplitEndlesslyNorLost) {
    const auto split = Resource::Parse(Cards({{101, INT_MAX}}), true);
    EXPECT_EQ(std::ssize(split.cards), Resource::kMostPieces);
    EXPECT_EQ(Written(Resource().Merge(split)), "2,101,2147483647");
    EXPECT_EQ(std::ssize(Resource().AddItem(501, INT_MAX).ToEquipSplitItem()), Resource::kMostPieces);
}

// ToItem lists kind 4 after the cards, with its count, and sets the first-pass mark on request.
// ToViewListItem puts it after the items, shows its count of 2 as 1, leaves out special 4 and sets
// the star mark.
TEST_F(ResourceTest, EachWayOfShowingHasItsOrderAndItsOwnMarks) {
    const auto bundle = *ParseResource("11,9,1;7,8,1;3,300,3;3,501,2;1,4,50;1,2,7;4,1,2;2,101,1");
    EXPECT_EQ(Written(bundle.ToItem(true)), "2,101,1F;4,1,2F;1,4,50F;1,2,7F;3,300,3F;3,501,2F;7,8,1F;11,9,1F");
    EXPECT_EQ(Written(bundle.ToItem()), "2,101,1;4,1,2;1,4,50;1,2,7;3,300,3;3,501,2;7,8,1;11,9,1");
    EXPECT_EQ(Written(bundle.ToViewListItem(false, true)), "2,101,1S;1,2,7S;3,300,3S;3,501,2S;4,1,1S;7,8,1S;11,9,1S");

    ResourceItems rows;
    // Rows are added to the given list. Equipment 501 is split into two single pieces and comes
    // before item 300, and special 4 is left out here too.
    Resource::AddToEquipSplitItem(ParseResource("7,8,1;3,300,3;3,501,2;1,4,50;1,2,7;2,101,1"), rows);
    Resource::AddToListItem(std::nullopt, rows);
    EXPECT_EQ(Written(rows), "2,101,1;3,501,1;3,501,1;3,300,3;1,2,7;7,8,1");
}

// First-pass rows come first, then star rows, then the rest; quality decides only within a group,
// the higher one first. So 300 with a star stands before 301 without a mark, although their
// qualities are 1 and 5.
TEST_F(ResourceTest, MarksComeBeforeQuality) {
    const auto item = [](int id, bool first, bool star) { return ResourceItem(pb::RESOURCE_ITEM, id, 1, first, star); };
    ResourceItems rows{item(301, false, false), item(300, false, true), item(300, true, true), item(301, true, false)};
    EXPECT_GT(rows[0].CompareTo(rows[1]), 0);
    // Once both rows are first-pass, the star mark no longer counts, and the two are equal.
    EXPECT_EQ(rows[2].CompareTo(item(300, true, false)), 0);
    SortForDisplay(rows);
    EXPECT_EQ(Written(rows), "3,301,1F;3,300,1FS;3,300,1S;3,301,1");
}

// Without a kind, GetItemInfo also finds equipment and grain prints by id; with ITEM_EQUIP it
// looks only there and misses item 300. A kind that has no description gives an empty result
// silently, while a missing row of a known kind is logged.
TEST_F(ResourceTest, DescriptionsAreFoundByKind) {
    EXPECT_EQ(CsvUtil::GetItemInfo(501)->ItemType, pb::ITEM_EQUIP);
    EXPECT_EQ(CsvUtil::GetItemInfo(601)->ItemType, pb::ITEM_CARD_INLAY);
    EXPECT_EQ(CsvUtil::ResourceConvert({pb::RESOURCE_ROLE, 1, 1})->Type, pb::RESOURCE_ROLE);
    EXPECT_EQ(ItemUtil::GetItemResourceInfo(2, pb::RESOURCE_SPECIAL)->Quality, 1);
    EXPECT_FALSE(ItemUtil::GetItemResourceInfo(1, pb::RESOURCE_ROLE));
    EXPECT_FALSE(CsvUtil::ResourceConvert({pb::RESOURCE_HEAD_PORTRIAT, 1, 1}));
    EXPECT_EQ(TakeLog(), "");

    EXPECT_FALSE(CsvUtil::ResourceConvert({pb::RESOURCE_SPECIAL, 99, 1}));
    EXPECT_FALSE(CsvUtil::GetItemInfo(300, pb::ITEM_EQUIP));
    EXPECT_EQ(TakeLog(),
              "error: SelfTypeCSVData can not contains the key 99\n"
              "error: EquipCSVData can not contains the key 300\n");
}

} // namespace
} // namespace game

/*
 * Checks how the bag turns server records into items, and how it counts, sorts, filters and sells
 * them. Fill loads a whole bag from protobuf text, later pushes change it through server_, and the
 * expectations are mostly lists of uids, whose order matters. Events are recorded by Hear from the
 * moment it is called, so its place before or after Fill decides what is counted. A uid of 0 in a
 * list stands for an empty box.
 */
#include "common/model/Screens.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BagTest.h"

namespace game {
namespace {

using Backpack = BagTest;

TEST_F(Backpack, EachRecordBecomesAnItemOfItsKindOrIsSkipped) {
    // Item 777 is in no table and is skipped with a log entry. Uids 2 and 4 come twice, and the
    // later record wins: 2 has level 12, and 4 holds six of item 2 and none of item 1.
    Fill(ItemText(1, 777) + ItemText(2, 501) + ItemText(3, 902, 1, "grainprint { star: 2 }") + ItemText(4, 1, 5) +
         ItemText(2, 501, 1, "equip { level: 12 bind: true }") + ItemText(4, 2, 6));
    EXPECT_EQ(UidsOf(Bag().Items()), (Uids{2, 3, 4}));
    EXPECT_EQ(std::pair(Bag().GetEquip(2)->Level, Bag().GetEquip(2)->Bind.Value()), std::pair(12, true));
    EXPECT_EQ(std::pair(Bag().GetGrainPrint(3)->Star, Bag().GetGrainPrint(3)->Element), std::pair(2, pb::Water));
    EXPECT_EQ(std::pair(Bag().GetItemByDefIdNum(1), Bag().GetItemByDefIdNum(2)), std::pair(0, 6));
    // Asking for a piece of equipment under the uid of a grain print gives nothing.
    EXPECT_FALSE(Bag().GetEquip(3));
    EXPECT_EQ(TakeLog(), "error: No table describes the item 777\n");
    Fill(ItemText(4, 2, 6));
    // Six and not twelve: a fresh load does not add to the old one.
    EXPECT_EQ(Bag().GetItemByDefIdNum(2), 6) << "a new connection replaces them";
}

TEST_F(Backpack, OnlyWhatIsGainedRisesAsATip) {
    // Listens from before the first load, which proves that loading a bag raises no tips.
    const auto& tips = Hear<ResourceItem>(SharedEventMsg::RewardTipsPost);
    Fill(ItemText(1, 1, 3) + ItemText(2, 1, 9));
    const auto& changes = Hear(SharedEventMsg::BackpackItemChangeUI);
    // Stack 1 grows from 3 to 8 and earns a tip of 5, stack 2 shrinks and earns none, and the
    // unknown uid 9 does not create an item.
    server_.Send<pb::S2CNotifyChangeItem>(ItemText(1, 1, 8) + ItemText(2, 1, 4) + ItemText(9, 1, 50));
    server_.Send<pb::S2CNotifyCreateItem>(ItemText(3, 4, 2));
    EXPECT_EQ(tips, (ResourceItems{{pb::RESOURCE_ITEM, 1, 5}, {pb::RESOURCE_ITEM, 4, 2}}));
    // The stacks now hold 8 + 4 = 12. Asking for 0 counts as not enough.
    EXPECT_TRUE(Bag().CheckEnough(1, 12) && !Bag().CheckEnough(1, 13) && !Bag().CheckEnough(1, 0));

    server_.Send<pb::S2CNotifyRemoveItem>("uid: [1, 9]");
    EXPECT_EQ(UidsOf(Bag().Items()), (Uids{2, 3}));
    EXPECT_EQ(Bag().GetItemByDefIdNum(1), 4);
    // One event for each push, however many records it carries.
    EXPECT_EQ(changes.size(), 3u);

    server_.Send<pb::S2CNotifyCreateItem>(ItemText(4, 6));
    // The tip still appears although no item could be made of the record.
    EXPECT_EQ(tips.back(), (ResourceItem{pb::RESOURCE_ITEM, 6, 1}));
    EXPECT_FALSE(Bag().GetItem(4));
    EXPECT_EQ(TakeLog(), "error: No table describes the item 6\n");
}

TEST_F(Backpack, NewPiecesFillTheOldStacksFirst) {
    Fill(ItemText(1, 1, 95) + ItemText(2, 1, 120) + ItemText(3, 2, 7), 4);
    // A stack of item 1 holds 99, so the one with 95 takes four more: 103 needs one new stack and
    // 104 needs two. The stack of 120 offers no room and must not count as negative. Equipment
    // takes a box apiece, and even INT_MAX must not overflow.
    for (const auto [id, count, stacks] : {std::array{1, 0, 0},
                                           {1, 4, 0},
                                           {1, 5, 1},
                                           {1, 103, 1},
                                           {1, 104, 2},
                                           {2, 500, 1},
                                           {501, 3, 3},
                                           {501, INT_MAX, INT_MAX}})
        EXPECT_EQ(Bag().needSpace(*BackpackManager::GetItemInfo(id), count), stacks) << count << " of " << id;
    // Each entry is measured against the bag by itself: both fours fit beside the 95, and the one
    // free box goes to the equipment. Below, five pieces and the equipment would need two boxes.
    EXPECT_TRUE(Bag().PlaceEnough({{1, 4}, {1, 4}, {501, 1}}));
    EXPECT_FALSE(Bag().PlaceEnough({{1, 5}, {501, 1}}));
    server_.Send<pb::S2CNotifyBoxNumChange>("box_num: 2");
    // Three stacks in two boxes count as full, yet placing nothing is still possible.
    EXPECT_TRUE(Bag().IsFull() && Bag().PlaceEnough({}));
}

TEST_F(Backpack, StaminaStonesEarnNoRedPoint) {
    Fill(ItemText(1, 5) + ItemText(2, 501) + ItemText(3, 901));
    EXPECT_FALSE(Bag().HasRedPoint());
    // Item 4 is the first here to light the point; items 5, 501 and 901 leave it dark.
    server_.Send<pb::S2CNotifyCreateItem>(ItemText(4, 4));
    EXPECT_TRUE(Bag().HasRedPoint());
}

TEST_F(Backpack, EveryOrderIsOneOrderForAllKinds) {
    Fill(ItemText(1, 501, 1, "create_time: 1") + ItemText(2, 501, 1, "create_time: 2") + ItemText(3, 502) +
         ItemText(4, 501, 1, "equip { level: 12 }") + ItemText(5, 4) + ItemText(6, 3) + ItemText(7, 901) +
         ItemText(8, 902));
    using enum CompareType;
    // Pieces 1 and 2 differ only in uid and creation time, so their places show how ties are
    // settled: 2 leads by rank, level and attributes, 1 by experience and in the orders for grain
    // prints.
    for (const auto& [type, order] : {std::pair<CompareType, Uids>{ITEM_EQUIP_RANK_COMPARE, {6, 5, 7, 8, 3, 2, 1, 4}},
                                      {ITEM_EQUIP_LEVEL_COMPARE, {6, 5, 7, 8, 2, 1, 4, 3}},
                                      {ITEM_EQUIP_ATTR_COMPARE, {6, 5, 7, 8, 2, 1, 3, 4}},
                                      {ITEM_EQUIP_EXP_COMPARE, {5, 7, 8, 6, 1, 2, 3, 4}},
                                      {ITEM_RANK_COMPARE, {5, 3, 2, 1, 4, 7, 6, 8}},
                                      {GP_POSITION_COMPARE, {6, 5, 1, 2, 3, 4, 8, 7}},
                                      {GP_QUALITY_COMPARE, {6, 5, 1, 2, 3, 4, 7, 8}},
                                      {COMPARE_DEFAULT, {1, 2, 3, 4, 5, 6, 7, 8}}}) {
        // Starts each order from the bag's own sequence instead of the previous result.
        ItemList items = Bag().Items();
        SortItems(items, {type, false});
        EXPECT_EQ(UidsOf(items), order) << static_cast<int>(type);
    }
}

TEST_F(Backpack, EachPageIsOfferedItsOwnItems) {
    Fill(ItemText(1, 501) + ItemText(2, 501, 1, "equip { bind: true level: 12 }") +
             ItemText(3, 501, 1, "equip { role_id: 9 }") + ItemText(4, 502) + ItemText(5, 1) + ItemText(6, 901),
         7);
    EXPECT_EQ(UidsOf(Bag().RefreshBackList("a", {0})), (Uids{4, 2, 1, 3, 6, 5, 0}));
    // Piece 2 is bound and 3 is worn, so neither is for sale. Both lists are filled up with empty
    // boxes to the bag's size of seven.
    EXPECT_EQ(UidsOf(Bag().RefreshSaleList("a", {0})), (Uids{1, 5, 0, 0, 0, 0, 0}));
    EXPECT_EQ(UidsOf(Bag().Materials(pb::ITEM_EQUIP_STRENGTHEN, true)), (Uids{5, 0}));
    // The materials are copies, so they are not the very objects the bag holds.
    EXPECT_NE(Bag().Materials(pb::ITEM_EQUIP_STRENGTHEN)[0], Bag().GetItem(5));

    const auto wearable = [](int roleId) {
        return UidsOf(
            Bag().EquipsNotBindRole("b", pb::EQUIP_PART_DEFAULT, roleId, CompareType::ITEM_EQUIP_ATTR_COMPARE));
    };
    // Piece 3 belongs to role 9 and is offered to neither role, while 4 is offered to role 32
    // only. Changing the direction stored under "b" puts 2 ahead of 1.
    EXPECT_EQ(wearable(31), (Uids{1, 2}));
    Bag().SetCompare("b", CompareType::ITEM_EQUIP_ATTR_COMPARE, false);
    EXPECT_EQ(wearable(32), (Uids{2, 4, 1}));
}

TEST_F(Backpack, TheFiltersOfASaleReadASingleNumberEachInItsOwnWay) {
    Fill(ItemText(1, 501, 1, "equip { level: 12 }") + ItemText(2, 502, 1, "equip { bind: true }") + ItemText(3, 1));
    const auto passed = [](const ItemCondition& condition) {
        ItemList items = Bag().Items();
        std::erase_if(items, [&](const ItemPtr& item) { return !condition.Check(*item); });
        return UidsOf(items);
    };
    EXPECT_EQ(passed(ItemCondition::LevelCondition({70})), Uids{2});
    EXPECT_EQ(passed(ItemCondition::LevelCondition({1, 70})), (Uids{1, 3}));
    // A single 0 means exactly 0, since level 12 does not pass. In the pair below, the upper end
    // 12 is included.
    EXPECT_EQ(passed(ItemCondition::StrengthenCondition({0})), (Uids{2, 3}));
    EXPECT_EQ(passed(ItemCondition::StrengthenCondition({1, 12})), Uids{1});
    // Anything that is not bound passes, even an item that is no equipment.
    EXPECT_EQ(passed(ItemCondition::EquipBingCOnditon()), (Uids{1, 3}));
}

TEST_F(Backpack, GrainPrintsAreOfferedForWhatTheyCanDo) {
    Load<GrainPrintStarLevelCSVData>({{{"Level", "2"}, {"MStarLv", "2"}, {"MLv", "10"}}});
    const std::string ripe = "grainprint { star: 2 level: 10 }";
    Fill(ItemText(1, 901, 1, ripe) + ItemText(2, 901, 1, ripe) + ItemText(3, 901, 1, "grainprint { card_id: 5 }") +
         ItemText(4, 902) + ItemText(5, 903) + ItemText(6, 904));
    const auto byLevel = CompareType::GP_LEVEL_COMPARE;
    // Print 3 already sits in card 5 and is not offered for inlaying, but the list by position
    // below does include it.
    EXPECT_EQ(UidsOf(Bag().FindGrainPrintCanInlay(3, pb::Fire)), (Uids{1, 2}));
    EXPECT_EQ(UidsOf(Bag().FindGrainPrintCanInlay(6, pb::Fire)), Uids{});
    EXPECT_EQ(UidsOf(Bag().FindGrainPrintPositions("a", 3, byLevel, false)), (Uids{3, 1, 2}));
    // The print that is to grow, 1, is never offered as its own material.
    EXPECT_EQ(UidsOf(Bag().FindGrainPrintExp("a", 1, byLevel, true)), (Uids{2, 3, 5}));
    EXPECT_EQ(UidsOf(Bag().FindGrainPrintStar("a", 1, byLevel, true)), (Uids{2, 6}));
    // Print 4 lacks the star and level of the ripe ones, so nothing is offered for it.
    EXPECT_EQ(UidsOf(Bag().FindGrainPrintStar("a", 4, byLevel, true)), Uids{});

    const auto& changes = Hear<GrainPrintChange>(SharedEventMsg::GRAIN_PRINT_STAR_CHANGE);
    server_.Send<pb::S2CNotifyGPStarChange>("item_uid: 1 star: 3");
    // The event needs the old state as an object of its own; otherwise both sides would read 3.
    EXPECT_EQ(std::pair(changes.at(0).before->Star, changes.at(0).now->Star), std::pair(2, 3));
}

TEST_F(Backpack, ASaleShowsWhatTheItemsWereWorthBeforeTheyLeft) {
    ResourceItems reward;
    screens::openReward.Set([&](const ResourceItems& items) { reward = items; });
    Fill(ItemText(1, 1, 4) + ItemText(2, 501, 1, "equip { level: 12 exp: 50 }") + ItemText(3, 901));
    int told = 0;
    BackpackDispatcher::Instance().SendSaleItem(Bag().Items(), [&] { ++told; });
    EXPECT_EQ(server_.Take<pb::ReqSaleItem>().items(0).num(), 4);
    // The items shrink and vanish before the sale is answered, so their worth must have been
    // worked out when the request was sent.
    server_.Send<pb::S2CNotifyChangeItem>(ItemText(1, 1, 0));
    server_.Send<pb::S2CNotifyRemoveItem>("uid: [1, 2, 3]");
    server_.Send<pb::ResSaleItem>();
    const ResourceItems expected{{pb::RESOURCE_SPECIAL, 2, 1020}, {pb::RESOURCE_ITEM, 3, 2}, {pb::RESOURCE_ITEM, 2, 5}};
    // The order of the rewards is left open; only their kinds and amounts count.
    EXPECT_TRUE(std::ranges::is_permutation(reward, expected));
    server_.Send<pb::ResSaleItem>();
    // The second answer belongs to no request and must not run the callback again.
    EXPECT_EQ(told, 1);
}

} // namespace
} // namespace game

/*
 * Feeds the handbook's models with server messages in text form and checks what they keep, which
 * changes they report and which requests they let out. Init messages set the state as a whole and
 * later ones amend it, so most tests send an init first and then look at the manager, its events
 * or its log. The last test needs no messages, as it turns conditions and their parameters into
 * text.
 */
#include "ModelTest.h"
#include "card_detail/model/HandBookHelper.h"
#include "card_detail/model/HandBookManager.h"
#include "card_detail/model/HandBookRequestDispatcher.h"
#include "tables/cards/Card.h"
#include "tables/system/Story.h"

namespace game {
namespace {

using HandBookModelTest = ModelTest;

TEST_F(HandBookModelTest, AnOpenPageKeepsHearingItsGroupAfterAReconnect) {
    auto& book = HandBookManager::Instance();
    server_.Send<pb::S2CNotifyHandBookInit>("equip { group_id: 1 part: [1, 2] } hand_book_partner: 4");
    // Group 2 is not in the message, yet its data exists and has the status of an incomplete
    // group.
    EXPECT_EQ(book.GetEquipData(2)->Status(), pb::HANDBOOK_EQUIP_NOT_COMPLETE);
    int changes = 0;
    Ints totals;
    book.GetEquipData(1)->OnDataChange.Add([&] { ++changes; });
    book.EquipTotal.OnChange.Add([&](int total, int) { totals.push_back(total); });

    // The second init replaces the first: the total falls from 2 parts to 1, and partner 4 is
    // gone. Listeners added before it must survive. Parts 3 and 4 come in one message and raise
    // the total once, to 3, while group 99 changes nothing but the log.
    server_.Send<pb::S2CNotifyHandBookInit>("equip { group_id: 1 part: 1 }");
    server_.Send<pb::S2CNotifyHandBookEquipOpenPart>("group_id: 1 part: [3, 4]");
    server_.Send<pb::S2CNotifyHandBookEquipOpenPart>("group_id: 99 part: 3");
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(totals, (Ints{1, 3}));
    EXPECT_FALSE(book.GetEquipData(1)->CheckPart(pb::EQUIP_PART_HELMET));
    EXPECT_FALSE(book.CheckPartner(4));
    EXPECT_EQ(TakeLog(), "error: The handbook has no equipment group 99\n");
}

TEST_F(HandBookModelTest, APartThatIsToldTwiceCountsOnce) {
    server_.Send<pb::S2CNotifyHandBookInit>("equip { group_id: 1 part: 1 }");
    for (int times = 0; times < 2; ++times) server_.Send<pb::S2CNotifyHandBookEquipOpenPart>("group_id: 1 part: 3");
    EXPECT_EQ(HandBookManager::Instance().EquipTotal.Value(), 2);
}

TEST_F(HandBookModelTest, OnlyACompleteGroupIsClaimed) {
    server_.Send<pb::S2CNotifyHandBookInit>();
    for (const int status : {1, 2, 3}) {
        server_.Send<pb::S2CNotifyHandBookEquipChange>(fmt::format("group_id: 1 status: {}", status));
        // Drops what the server has noted so far, so that the count below is of the claim alone.
        server_.Forget();
        HandBookRequestDispatcher::Instance().ReqReceiveEquipReward(1);
        EXPECT_EQ(server_.Ids().size(), status == 2 ? 1u : 0u);
        EXPECT_EQ(HandBookManager::Instance().HasEquipComplete(), status == 2);
    }
}

TEST_F(HandBookModelTest, TheHistoryCountsGiftsAndLevelsByKindOfUnit) {
    const auto& book = HandBookManager::Instance();
    server_.Send<pb::S2CNotifyHistoryInfo>(R"(units { unit_id: 1001 level: 20 gift_count: 5 fetter_lv: 2 }
        units { unit_id: 1 level: 50 gift_count: 3 } units { unit_id: 777 gift_count: 10 })");
    server_.Send<pb::S2CNotifyHistoryUnitAdd>("units { unit_id: 1 level: 50 gift_count: 3 }"); // told twice
    // A new count replaces the old one, and 1002 is entered though it was not in the history. All
    // gifts are then 4 + 2 + 3 + 10 = 19. Kind 1 has 4 + 2 = 6 from 1001 and 1002, kind 2 has the
    // 3 of unit 1, and the 10 of unit 777 count for 0 alone.
    server_.Send<pb::S2CNotifyHistoryUnitGiftCountChange>("unit_id: 1001 gift_count: 4");
    server_.Send<pb::S2CNotifyHistoryUnitGiftCountChange>("unit_id: 1002 gift_count: 2");
    for (const auto& [receivers, gifts] : {std::pair{0, 19}, {1, 6}, {2, 3}}) {
        EXPECT_TRUE(book.CheckGiftCountCondition(receivers, gifts));
        EXPECT_FALSE(book.CheckGiftCountCondition(receivers, gifts + 1));
    }
    EXPECT_FALSE(book.CheckGiftCountCondition(3, 0));
    EXPECT_TRUE(book.CheckCardFetterLvCondtion(1001, 2));
    EXPECT_FALSE(book.CheckCardLevelUpCondition(1003, 0));
    EXPECT_FALSE(book.CheckCardLevelUpCondition(0, 21));
    server_.Send<pb::S2CNotifyHistoryUnitLevelChange>("unit_id: 1 level: 51");
    EXPECT_TRUE(book.CheckCardLevelUpCondition(0, 51));
}

TEST_F(HandBookModelTest, EveryConditionHasAText) {
    using Texts = std::vector<std::string>;
    const std::string card = CardCSVData::Instance().Lookup(1001)->Name,
                      story = StoryCSVData::Instance().Lookup(1)->Name;
    const struct {
        Texts conditions, params;
        std::string expected;
    } cases[] = {
        {{}, {}, ""},
        {{"PASS_CHAPTER", "COMPLETE_STORY"}, {"3001", "1"}, "Finish chapter 3,Read the story " + story},
        {{"UNIT_LIKING_TO_LEVEL"}, {"1,1001,4"}, "Raise the affection of " + card + " to level 4"},
        {{"GIVE_GIFT_COUNT_HISTORY"}, {"0,0,5"}, "Give any gift: 5 in all"},
        {{"CARD_LEVEL_UP_HISTORY"}, {"0,30"}, "Raise 0 to level 30"},
        {{"PLAYER_TO_LEVEL", "GET_UNIT_HISTORY"}, {"7"}, "Reach level 7,Meet "},
    };
    // Several texts are joined by commas. In the last case the second condition has no parameter,
    // so its text stops after the verb, and nothing is logged.
    for (const auto& [conditions, params, expected] : cases)
        EXPECT_EQ(HandBookHelper::GetConditionDisplay(conditions, params), expected);
    EXPECT_EQ(TakeLog(), "");
}

} // namespace
} // namespace game

/*
 * Loads a few rows into one system table or several and checks the answers that the game asks of
 * them, from constants and hints to trees of letters. Tables are shared instances, so a reference
 * taken before a load also sees what is loaded later. Many cases are about rows that are
 * incomplete, refer to nothing or form circles; they must be skipped or give null or an empty
 * result. Where an error is due, the test compares the log, and TakeLog empties it for the next
 * check.
 */
#include <set>

#include "engine/scene/Node.h"
#include "engine/ui/Text.h"
#include "tables/TableTest.h"
#include "tables/activities/Activities.h"
#include "tables/activities/OpenActivities.h"
#include "tables/cards/Card.h"
#include "tables/system/Discrete.h"
#include "tables/system/Drama.h"
#include "tables/system/HandBook.h"
#include "tables/system/Localization.h"
#include "tables/system/PrivateLetter.h"
#include "tables/system/SelfType.h"
#include "tables/system/UIScene.h"
#include "tables/system/Unit.h"
#include "tables/system/Words.h"

namespace game {
namespace {

using SystemTablesTest = GameTest;

// The table gets this single row. A test can then go on asking the shared instance about the same
// key until the next call.
const DiscreteCSVData& LoadConstant(const std::string& key, const std::string& value) {
    return Load<DiscreteCSVData>({{{"Key", key}, {"Value", value}}});
}

TEST_F(SystemTablesTest, AConstantIsReadOnceForEachLoading) {
    const auto& constants = DiscreteCSVData::Instance();
    // Two reads give one pair of errors, so the failed result 0 is remembered and not worked out
    // again.
    EXPECT_EQ(*constants.GUILD_NAME_LEN + *constants.GUILD_NAME_LEN, 0);
    EXPECT_EQ(TakeLog(),
              "error: DiscreteCSVData can not contains the key GUILD_NAME_LEN\n"
              "error: GUILD_NAME_LEN <> Parse Int Error, Set To 0.\n");

    // The remembered 0 must be dropped when the table is loaded, or this would still be 0.
    EXPECT_EQ(*LoadConstant("GUILD_NAME_LEN", "12").GUILD_NAME_LEN, 12);
    EXPECT_EQ(*LoadConstant("EXTRACT_ACCUMULATE_REWARD_REWARD", "3,181,1").EXTRACT_ACCUMULATE_REWARD_REWARD,
              (Ints{3, 181, 1}));
    EXPECT_TRUE(LoadConstant("CLOSE_SHOP_IDS", "3;7").IsCloseShop(7));
    EXPECT_FALSE(constants.IsCloseShop(4));
    // The semicolon at the end adds no entry and no error, as the empty log at the end shows.
    EXPECT_TRUE(LoadConstant("ASSIST_DUNGEON_TYPE", "2;11;").GetAssistMissionType(pb::DUNGEON_EXP_DUNGEON));
    EXPECT_FALSE(constants.GetAssistMissionType(pb::DUNGEON_SANDTABLE));
    EXPECT_EQ(LoadConstant("COMBO_TIMES", "1;1.5").Combo_Times(), (Floats{1, 1.5f}));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(SystemTablesTest, EachBandOfMoraleEndsWhereTheNextSoundOneBegins) {
    // A band holds its start, its end and its value, and the last band ends at -1. In the last
    // case "-20" lacks a value, the next entry is empty and "x" is no number. All three are
    // skipped, so the band from -10 ends at -30 and not at -20.
    const std::pair<const char*, std::vector<MoraleBand>> cases[] = {
        {"", {}},
        {"-10,5", {{-10, -1, 5}}},
        {"-10,5;-30,10;", {{-10, -30, 5}, {-30, -1, 10}}},
        {"-10,5;-20;;x,1;-30,10", {{-10, -30, 5}, {-30, -1, 10}}},
    };
    for (const auto& [text, bands] : cases)
        EXPECT_EQ(LoadConstant("MARZE_MORALE_LOWER_ZERO_ATTRIBUTE_DOWN_VAL", text).GetMoraleAttributeLower(), bands)
            << text;
}

TEST_F(SystemTablesTest, TheTicketForABossIsThatOfTheFirstActivityThatIsOpenNow) {
    const auto& currencies = Load<ActivityCurrencyCSVData>({{{"ID", "1"}, {"ActivityId", "10"}},
                                                            {{"ID", "2"}, {"ActivityId", "20"}},
                                                            {{"ID", "3"}, {"ActivityId", "30"}}});
    const auto& constants = LoadConstant("ACTIVITY_BOSS_TICKET_ID", "9;1;3;2");
    // Until the hook is set, no activity counts as open.
    EXPECT_FALSE(constants.ActivityTicketCurrency());
    isActivityOpen.Set([](int id) { return id != 10; });
    // The order of the constant decides, not that of the table. 9 has no row and 1 belongs to the
    // closed activity 10, so 3 is taken before 2, although both of these are open.
    EXPECT_EQ(constants.ActivityTicketCurrency(), currencies.Lookup(3));
}

TEST_F(SystemTablesTest, ASceneGetsItsTextsBeforeTheTablesAreLoaded) {
    // The text has three header lines and then a row marked with a plus. The test itself loads no
    // table, so the greeting can only come through the scene component.
    StoreBundle("config.bundle", {{AssetKind::Text, "Localization", "#\n#\n#\n+,HELLO,Good evening\n"}});
    Node::Create("Scene")->Add<UIScene>();
    player_.Frames(5);
    EXPECT_EQ(LocalizationManager::GetLocalString("HELLO"), "Good evening");
}

TEST_F(SystemTablesTest, ASpecialResourceIsFoundByItsNumber) {
    const auto& specials =
        Load<SelfTypeCSVData>({{{"SelfType", "SPECIAL_GOLD"}, {"ImgBundle", "small.bundle"}, {"Img", "coin"}}});
    // The tag names the image first and its bundle second, the reverse of the columns given above.
    EXPECT_EQ(specials.GetTextTagString(2), "<quad path=coin;small.bundle align=1 size=40>");
    EXPECT_EQ(specials.GetTextTagString(99), "");
    EXPECT_EQ(TakeLog(), "error: SelfTypeCSVData can not contains the key 99\n");
}

TEST_F(SystemTablesTest, CollectionsOfEquipmentGoByTheQualityOfTheirFirstRow) {
    const auto& book = Load<HandBookEquipCSVData>({{{"GroupId", "8"}, {"EquipPart", "2"}, {"Quality", "3"}},
                                                   {{"GroupId", "5"}, {"EquipPart", "1"}, {"Quality", "3"}},
                                                   {{"GroupId", "8"}, {"EquipPart", "1"}, {"Quality", "1"}},
                                                   {{"GroupId", "9"}, {"EquipPart", "1"}, {"Quality", "2"}}});
    // Group 8 counts with the 3 of its first row; its later 1 is ignored. Group 9 with 2 comes
    // first, and groups 5 and 8 are level at 3 and go by their number, not by the file.
    EXPECT_EQ(Each(book.Qualitys(), &HandBookEquipCSVDataInfo::GroupId), (Ints{9, 5, 8}));
    // The argument is the group, and the map it returns is keyed by the part of the equipment.
    EXPECT_EQ(book.GetQulityData(8).at(1)->Quality, 1);
    EXPECT_EQ(book.GetEquipInfo(8, 2)->Quality, 3);
    EXPECT_TRUE(book.GetQulityData(1).empty());
    EXPECT_FALSE(book.GetEquipInfo(9, 2));
}

TEST_F(SystemTablesTest, PartnersAreListedByKindAndRankWithoutCardsThatAreMissing) {
    Load<CardCSVData>({{{"TmplID", "11"}, {"Rank", "3"}}, {{"TmplID", "12"}, {"Rank", "4"}}});
    const auto& book = Load<HandBookPartnerCSVData>({{{"ID", "6"}, {"TagType", "2"}, {"UnitId", "11"}},
                                                     {{"ID", "5"}, {"TagType", "2"}, {"UnitId", "12"}},
                                                     {{"ID", "4"}, {"TagType", "2"}, {"UnitId", "13"}},
                                                     {{"ID", "3"}, {"TagType", "3"}, {"UnitId", "11"}},
                                                     {{"ID", "2"}, {"TagType", "1"}},
                                                     {{"ID", "1"}, {"TagType", "1"}}});
    const auto listed = [&](int type, int rank) {
        return Each(book.GetTypeInfo(type, rank), &HandBookPartnerCSVDataInfo::ID);
    };
    // Rows of type 1 have no card, and they are listed whatever the rank, by ascending id.
    EXPECT_EQ(listed(1, 4), (Ints{1, 2}));
    // Rank 0 lets every rank through. Row 4 drops out because card 13 does not exist.
    EXPECT_EQ(listed(2, 0), (Ints{5, 6}));
    // Type 3 answers with row 6, which has tag 2 and a card of rank 3, and not with row 3.
    EXPECT_EQ(listed(3, 3), Ints{6});
    EXPECT_EQ(listed(2, 5), Ints{});
}

TEST_F(SystemTablesTest, TheThirdFigureOfADialogueStandsInTheMiddle) {
    const auto* line =
        Load<DramaCSVData>({{{"ID", "1"}, {"ModelID1", "ash"}, {"ModelID3", "oak"}, {"Statics3", "true"}}}).Lookup(1);
    // The first figure is named by its Lithography. The third has Statics3 set, so its name is in
    // ExtractLith instead.
    EXPECT_EQ(line->Left()->Lithography, "ash");
    EXPECT_EQ(line->Center()->ExtractLith, "oak");
    EXPECT_FALSE(line->Right());
}

TEST_F(SystemTablesTest, APhraseIsShownOnlyWhereOneFits) {
    Load<LocalizationCSVData>({{{"ID", "THANKS"}, {"LocalTxt", "Thank you!"}}});
    const auto& phrases =
        Load<UnitInteractCSVData>({{{"ID", "1"}, {"Type", "2"}, {"SayType", "1"}, {"Content", "THANKS"}}});
    const auto text = Node::Create("Speech")->Add<Text>();
    phrases.Show(text, 2, 1);
    // No phrase has this SayType, so the text must keep what the first call wrote. The call after
    // it has no text at all and must do nothing.
    phrases.Show(text, 2, 2);
    phrases.Show({}, 2, 1);
    EXPECT_EQ(text->GetText(), "Thank you!");
}

TEST_F(SystemTablesTest, AHintIsAnyWhoseRangeHoldsTheLevel) {
    const auto& tips = Load<TipsCSVData>(
        {{{"ID", "1"}, {"Level", "1_5"}}, {{"ID", "2"}, {"Level", "5_5"}}, {{"ID", "3"}, {"Level", "5"}}});
    const auto seenAt = [&](int level) {
        std::set<int> ids;
        // One draw shows one hint, so many are needed to see all that fit. With two equally likely
        // hints, the chance that sixty draws miss one of them is about 2 to the power of -59.
        for (int time = 0; time < 60; ++time)
            if (const auto* tip = tips.Rand(level)) ids.insert(tip->ID);
        return ids;
    };
    EXPECT_EQ(seenAt(1), std::set{1});
    // Both ends of a range belong to it: "1_5" holds 1 and 5. Hint 3 has "5" without an
    // underscore, which is no range, so it never appears.
    EXPECT_EQ(seenAt(5), (std::set{1, 2}));
    EXPECT_TRUE(seenAt(6).empty());
}

TEST_F(SystemTablesTest, AForbiddenWordIsFoundInAnyCaseButAnEmptyOneNowhere) {
    // An empty word is contained in every text, so it has to be left out or nothing could be
    // written. The other words show that case is ignored beyond ASCII too.
    const auto& words =
        Load<SensitiveWordCSVData>({{{"Word", ""}}, {{"Word", "TOAD"}}, {{"Word", "蛤蟆"}}, {{"Word", "Жаба"}}});
    for (const char* text : {"toad", "You ToAd", "toadstool", "小蛤蟆", "ТА ЖАБА"})
        EXPECT_TRUE(words.OccursIn(text)) << text;
    // The letters must stand together and be complete: "to ad" has a gap, and "蛤" is only half of
    // its word.
    for (const char* text : {"", "toa", "to ad", "蛤"}) EXPECT_FALSE(words.OccursIn(text)) << text;
}

TEST_F(SystemTablesTest, LettersFormATreeEvenWhenTheyRunInCirclesOrLeadNowhere) {
    const auto& letters = Load<PrivateLetterCSVData>(
        {{{"ID", "1"}, {"First", "true"}, {"ReplyOptions", "2,Yes;9,Lost;3,No"}, {"WaitReplayId", "5"}},
         {{"ID", "2"}, {"WaitReplayId", "4"}},
         {{"ID", "3"}},
         {{"ID", "4"}, {"ReplyOptions", "1,Again;2,Back"}},
         {{"ID", "5"}}});
    constexpr auto kId = &PrivateLetterCSVDataInfo::ID;
    const auto* first = letters.Lookup(1);
    // The options are kept as written, with the one for the missing letter 9; only the children
    // leave it out.
    EXPECT_EQ(first->replys(), (std::vector<ReplyOption>{{2, "Yes"}, {9, "Lost"}, {3, "No"}}));
    // Where a letter has options they decide, and the 5 in WaitReplayId brings no child.
    EXPECT_EQ(Each(first->childs(), kId), (Ints{2, 3}));
    // Letter 4 points back to 1 and 2. Its line still runs once from the root down, and letter 1
    // stays its own root.
    EXPECT_EQ(Each(letters.Lookup(4)->GetLine(), kId), (Ints{1, 2, 4}));
    EXPECT_EQ(letters.GetRoot(1), first);
    EXPECT_EQ(letters.GetRoot(4), first);
    // Letter 5 is not marked as first and no letter has it as a child, so it has no root. For 9
    // there is not even a row.
    EXPECT_FALSE(letters.GetRoot(5));
    EXPECT_FALSE(letters.GetRoot(9));
}

TEST_F(SystemTablesTest, ASeriesMayHaveAnyNumberOfLetters) {
    std::string rows = "#\n#\n#\n";
    constexpr int kLast = 50000;
    // Each letter waits for the next, and only letter 1 is marked as first. The chain is 50,000
    // deep, so a walk that calls itself for every letter could exhaust the stack.
    for (int id = 1; id <= kLast; ++id) rows += fmt::format("+,{},0,0,0,,,,,0,0,{},{},,\n", id, id + 1, id == 1);
    auto& letters = PrivateLetterCSVData::Instance();
    letters.loadData("PrivateLetter", rows);
    EXPECT_EQ(letters.GetRoot(kLast)->ID, 1);
    TakeLog(); // the last one leads nowhere
}

} // namespace
} // namespace game

/*
 * Loads small tables of rooms, dates and dialogue phrases from rows written in the tests and
 * checks the lookups built on them. Each row is a list of column names and cells, and a column may
 * be left out. Where a cell holds a localization key, the localization table is loaded before the
 * table that refers to it. TakeLog empties the log as it reads it, so each check sees just the
 * messages since the one before.
 */
#include <set>

#include "tables/TableTest.h"
#include "tables/dormitory/Date.h"
#include "tables/dormitory/Dialogue.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using DormitoryTablesTest = GameTest;

// Room 4 is listed by levels 2 and 3 and must belong to 2, the earlier. Level 1 lists no rooms,
// and its missing cell must not count as a room 0. The description is a localization key, so it is
// translated first and cut at the semicolons afterwards.
TEST_F(DormitoryTablesTest, ARoomIsOpenedByTheFirstLevelThatListsIt) {
    Load<LocalizationCSVData>({{{"ID", "OPENS"}, {"LocalTxt", "Kitchen;Dates"}}});
    const auto& levels =
        Load<DormitoryLevelExpCSVData>({{{"Level", "1"}},
                                        {{"Level", "2"}, {"UnlockRoomID", "3;4"}, {"UnlockDesc", "OPENS"}},
                                        {{"Level", "3"}, {"UnlockRoomID", "4;5"}}});
    EXPECT_EQ(levels.GetUnlock(4)->Level, 2);
    EXPECT_EQ(levels.GetUnlock(5)->Level, 3);
    EXPECT_FALSE(levels.GetUnlock(0));
    EXPECT_EQ(levels.Lookup(2)->UnlockDescStrs(), (Strings{"Kitchen", "Dates"}));
    EXPECT_TRUE(levels.Lookup(1)->UnlockDescStrs().empty());
}

TEST_F(DormitoryTablesTest, EachStatusOfARoomComesUp) {
    const auto& rooms = Load<DormitoryRoomCSVData>({{{"ID", "1"}, {"Status", "reads;naps"}}, {{"ID", "2"}}});
    std::set<std::string> seen;
    // The statuses are drawn at random. If both are equally likely, the chance that 100 draws miss
    // one of them is 2 in 2^100, so the test is stable in practice.
    for (int i = 0; i < 100; ++i) seen.insert(rooms.Lookup(1)->RandStatus());
    EXPECT_EQ(seen, (std::set<std::string>{"reads", "naps"}));
    // A room without statuses gives an empty text instead of drawing from an empty list.
    EXPECT_EQ(rooms.Lookup(2)->RandStatus(), "");
}

// The condition cell may hold the name of an enumerator or its number: "15" and "PLAYER_TO_LEVEL"
// give the same kind.
TEST_F(DormitoryTablesTest, TheConditionOfAnExperienceGoesByNameOrNumber) {
    const auto& experiences = Load<ExperienceCSVData>(
        {{{"ID", "1"}, {"ActiveConditionTypes", "UNIT_LIKING_TO_LEVEL"}, {"ActiveParams", "2,1,6"}},
         {{"ID", "2"}, {"ActiveConditionTypes", "15"}, {"ActiveParams", "30"}},
         {{"ID", "3"}},
         {{"ID", "4"}, {"ActiveConditionTypes", "FULL_MOON"}},
         {{"ID", "5"}, {"ActiveConditionTypes", "PLAYER_TO_LEVEL"}, {"ActiveParams", "0"}}});
    EXPECT_EQ(experiences.Lookup(1)->Condition(), (ICondition{pb::UNIT_LIKING_TO_LEVEL, {2, 1, 6}}));
    EXPECT_EQ(experiences.Lookup(2)->Condition(), (ICondition{pb::PLAYER_TO_LEVEL, {30}}));
    // A parameter of 0 is still a parameter; the condition must not be taken for a missing one, as
    // in row 3.
    EXPECT_EQ(experiences.Lookup(5)->Condition(), (ICondition{pb::PLAYER_TO_LEVEL, {0}}));
    EXPECT_FALSE(experiences.Lookup(3)->Condition());
    // This check has to stand before row 4 is read. It shows that a missing condition is silent
    // and that the unknown name is reported when its row is asked for, not while loading.
    EXPECT_EQ(TakeLog(), "");
    EXPECT_FALSE(experiences.Lookup(4)->Condition());
    EXPECT_NE(TakeLog().find("FULL_MOON"), std::string::npos);
}

TEST_F(DormitoryTablesTest, TheNumbersOfADatePlaceCanBeAskedForFirst) {
    const auto* place = Load<DormitoryDateBgResCSVData>({{{"Params", "2,1,6;30"}}}).Lookup(0);
    // The numbers are read before the texts on purpose: ParamInt must not rely on an earlier call
    // of Param. Semicolons part the groups and commas the numbers within one, so "2,1,6;30" gives
    // {2, 1, 6} and {30}.
    EXPECT_EQ(place->ParamInt(), (std::vector<Ints>{{2, 1, 6}, {30}}));
    EXPECT_EQ(place->Param(), (Strings{"2,1,6", "30"}));
}

// Unit and place must both match: story 2 has another unit and story 3 another place, which leaves
// 1 and 4 in the order of the table. The place is compared by its translated text, so the key
// "PIER" itself finds nothing.
TEST_F(DormitoryTablesTest, StoriesOfADateGoByUnitAndTheTextOfThePlace) {
    Load<LocalizationCSVData>({{{"ID", "PIER"}, {"LocalTxt", "Pier"}}, {{"ID", "INN"}, {"LocalTxt", "Inn"}}});
    const auto& stories = Load<DormitoryDateStoryCSVData>({{{"ID", "1"}, {"UnitID", "1"}, {"questiontitle", "PIER"}},
                                                           {{"ID", "2"}, {"UnitID", "2"}, {"questiontitle", "PIER"}},
                                                           {{"ID", "3"}, {"UnitID", "1"}, {"questiontitle", "INN"}},
                                                           {{"ID", "4"}, {"UnitID", "1"}, {"questiontitle", "PIER"}}});
    EXPECT_EQ(Each(stories.GetCurKeyInfos(1, "Pier"), &DormitoryDateStoryCSVDataInfo::ID), (Ints{1, 4}));
    EXPECT_TRUE(stories.GetCurKeyInfos(1, "PIER").empty());
}

// The lower bound of liking is included and the upper one is not. At 2 both phrase 2 (0 to 3) and
// phrase 3 (2 to 5) fit and the earlier row wins; at 3 only phrase 3 is left. When nothing fits,
// phrase 1 is returned although it belongs to unit 8, and an error is logged.
TEST_F(DormitoryTablesTest, APhraseIsTheFirstThatFitsUnitOccasionAndLiking) {
    const auto phrase = [](const char* id, const char* unit, const char* occasion, const char* from, const char* to) {
        return TestRow{
            {"ID", id}, {"NPCID", unit}, {"BodyParts", occasion}, {"LikingLevel", from}, {"LockLikingLevel", to}};
    };
    const auto& phrases = Load<DialogueCSVData>({phrase("1", "8", "1", "0", "9"), phrase("2", "7", "1", "0", "3"),
                                                 phrase("3", "7", "1", "2", "5"), phrase("4", "7", "22", "0", "9")});
    std::optional<int> liking;
    // The function holds a reference to liking, so the loop below changes what the table sees
    // without loading it again. An empty value means the liking is unknown, and then not even
    // phrase 4, with its range of 0 to 9, fits.
    unitLikingLevel.Set([&](pb::UnitType, int) { return liking; });

    const struct {
        std::optional<int> liking;
        DialogType occasion;
        int id;
        std::string complaint{};
    } cases[] = {{0, DialogType::HEAD, 2},
                 {2, DialogType::HEAD, 2},
                 {3, DialogType::HEAD, 3},
                 {3, DialogType::MAIN_SCENE_CLICK, 4},
                 {5, DialogType::HEAD, 1, "HEAD"},
                 {0, DialogType::Gaze_HEAD, 1, "Gaze_HEAD"},
                 {{}, DialogType::MAIN_SCENE_CLICK, 1, "MAIN_SCENE_CLICK"}};
    for (const auto& each : cases) {
        liking = each.liking;
        EXPECT_EQ(phrases.randPhrase(each.occasion, pb::UNIT_TYPE_ROLE, 7)->ID, each.id);
        EXPECT_EQ(TakeLog(), each.complaint.empty()
                                 ? ""
                                 : "error: DialogType : " + each.complaint +
                                       ", UnitType : UNIT_TYPE_ROLE, ID : 7, Rand DialogueCSVData Error!\n");
    }

    // An empty table has no row to fall back on, so the result is empty and callers have to check
    // it.
    EXPECT_FALSE(Load<DialogueCSVData>({}).randPhrase(DialogType::HEAD, pb::UNIT_TYPE_ROLE, 7));
    EXPECT_NE(TakeLog(), "");
}

} // namespace
} // namespace game

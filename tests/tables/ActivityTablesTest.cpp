/*
 * Checks how the activity tables answer questions that rest on several rows or on the present
 * state of the game. Rows are written as pairs of column and text, loaded, and asked through the
 * table's own methods, so parsing and lookup are tested together. The fixture puts a set of open
 * activities behind the hook that the tables consult. TakeLog empties the log, so each check of it
 * speaks only of what happened since the last.
 */
#include <set>

#include "tables/TableTest.h"
#include "tables/activities/Activities.h"
#include "tables/activities/ActivityTasks.h"
#include "tables/activities/Adverts.h"
#include "tables/activities/NewPlayerBook.h"
#include "tables/activities/OpenActivities.h"
#include "tables/activities/SignIn.h"

namespace game {
namespace {

class ActivityTablesTest : public GameTest {
protected:
    ActivityTablesTest() {
        // The hook looks into open_ at each call, so a test may change the set after loading and
        // ask again.
        isActivityOpen.Set([this](int id) { return open_.contains(id); });
    }

    static TestRow Module(const char* id, const char* page, const char* instance, const char* activities) {
        return {{"ModelId", id}, {"ActivityDic", page}, {"InstanceId", instance}, {"ActivityIds", activities}};
    }

    std::set<int> open_;
};

// Row 2 lists 5;9;7 with 7 and 9 open, so the page gives 9: the order in the cell decides, not the
// size of the id. Instance 101 stays with row 1, which lists no activity, and never gets to that
// 9.
TEST_F(ActivityTablesTest, APageTakesTheFirstOpenActivityAndAnInstanceItsFirstRow) {
    const auto& modules = Load<ActivityModuleCSVData>(
        {Module("1", "Map", "101", "0"), Module("2", "Map", "101", "5;9;7"), Module("3", "Map", "102", "7")});
    open_ = {7, 9};
    EXPECT_EQ(modules.GetCurAcitvityIdByName("Map"), 9);
    EXPECT_EQ(modules.GetCurAcitvityIdByName("Other"), 0);
    EXPECT_EQ(modules.GetCurInstanceData(101)->ActivityId, 0);
    EXPECT_EQ(modules.GetCurInstanceData(102)->ActivityId, 7);
    EXPECT_EQ(modules.GetCurInstanceData(102)->UIName, "Map");
    EXPECT_FALSE(modules.GetCurInstanceData(103));
    EXPECT_EQ(TakeLog(), "");
}

// The second row loses its key to the first, yet the search by instance must still reach it.
TEST_F(ActivityTablesTest, AnInstanceIsFoundInARowWhoseKeyRepeats) {
    const auto& modules = Load<ActivityModuleCSVData>({Module("1", "A", "101", "5"), Module("1", "B", "102", "6")});
    EXPECT_EQ(modules.GetCurInstanceData(102)->UIName, "B");
    EXPECT_EQ(TakeLog(), "error: ActivityModule:Key: 1Repeated\n");
}

// Asking before anything is open and again after each change shows that no earlier answer is kept.
TEST_F(ActivityTablesTest, PagesAndInstancesFollowWhatIsOpen) {
    const auto& modules = Load<ActivityModuleCSVData>({Module("1", "A", "101", "5;6"), Module("2", "B", "102", "6")});
    EXPECT_EQ(modules.GetCurInstanceData(101)->ActivityId, 0);
    for (const int id : {5, 6}) {
        open_ = {id};
        EXPECT_EQ(modules.GetCurInstanceData(101)->ActivityId, id);
        EXPECT_EQ(modules.GetCurAcitvityIdByName("A"), id);
        EXPECT_EQ(modules.GetCurAcitvityIdByName("B"), id == 6 ? 6 : 0);
    }
}

// Entry 1 is left out for its icon "0" although it is open; the others keep the order of the rows.
// GetDataListFromInstanceId heeds neither the icon nor what is open.
TEST_F(ActivityTablesTest, TheEntriesOfAModuleFollowWhatIsOpen) {
    const auto& parts =
        Load<ActivityModuleDataCSVData>({{{"ActivityID", "3"}, {"InstanceID", "101"}, {"activityIcon", "shop"}},
                                         {{"ActivityID", "1"}, {"InstanceID", "101"}, {"activityIcon", "0"}},
                                         {{"ActivityID", "4"}, {"InstanceID", "102"}, {"activityIcon", "shop"}},
                                         {{"ActivityID", "2"}, {"InstanceID", "101"}, {"activityIcon", "boss"}}});
    constexpr auto kId = &ActivityModuleDataCSVDataInfo::ActivityID;
    open_ = {1, 2, 3, 4};
    EXPECT_EQ(Each(parts.GetCurModuleChildActivity(101), kId), (Ints{3, 2}));
    open_.erase(3);
    EXPECT_EQ(Each(parts.GetCurModuleChildActivity(101), kId), Ints{2});
    EXPECT_EQ(Each(parts.GetDataListFromInstanceId(101), kId), (Ints{3, 1, 2}));
}

// A text with a semicolon is split there and keeps its commas; without one, the comma splits. A
// separator at the end adds nothing, but an empty part in the middle stays. Here "0" is a
// parameter, not an empty list.
TEST_F(ActivityTablesTest, TheLastParameterOfATaskIsItsTarget) {
    const struct {
        const char* text;
        Strings all;
        int target;
        bool wrong = false;
    } cases[] = {{"1;2;30", {"1", "2", "30"}, 30},
                 {"5,100", {"5", "100"}, 100},
                 {"1,2;3", {"1,2", "3"}, 3},
                 {"3;", {"3"}, 3},
                 {"1;;4", {"1", "", "4"}, 4},
                 {"0", {"0"}, 0},
                 {" -1", {" -1"}, -1},
                 {"", {}, 0, true},
                 {"1;many", {"1", "many"}, 0, true}};
    for (const auto& [text, all, target, wrong] : cases) {
        const Cell<TaskParams> params(text);
        EXPECT_EQ(params->all, all) << text;
        EXPECT_EQ(params->target, target) << text;
        EXPECT_EQ(TakeLog().starts_with("error"), wrong) << text;
    }
    // With the comma as separator the parts are 1;2 and 30; the usual split would end in 2,30.
    EXPECT_EQ((Cell<TaskParams, ','>("1;2,30")->target), 30);
}

// Amounts are divided by 100 and cut off towards zero, so 99 gives 0 and -150 gives -1, not -2.
// The condition must match in case: in small letters, 648 stays 648.
TEST_F(ActivityTablesTest, RechargesAreShownInWholeUnitsExceptInTheGrowthFund) {
    EXPECT_EQ(ConditionCSVHelper::Progress("CUMULATIVE_RECHARGE_HISTORY", 99), 0);
    EXPECT_EQ(ConditionCSVHelper::Progress("ONE_RECHARGE_MAX_HISTORY", -150), -1);
    EXPECT_EQ(ConditionCSVHelper::Progress("cumulative_recharge", 648), 648);

    const TestRow recharge{{"ID", "1"}, {"ConditionType", "CUMULATIVE_RECHARGE"}, {"ConditionParams", "648"}};
    EXPECT_EQ(Load<ActivityGrowTaskCSVData>({recharge}).Lookup(1)->Progress(), 648);
    const auto& tasks = Load<ActivityTaskCSVData>({recharge,
                                                   {{"ID", "2"}, {"ConditionParams", "10"}},
                                                   {{"ID", "3"}, {"ConditionParams", "7"}},
                                                   {{"ID", "4"}, {"ConditionParams", "50"}, {"ActivityId", "8"}}});
    EXPECT_EQ(tasks.Lookup(1)->Progress(), 6);
    // Rows 1 to 3 belong to activity 0 and show 6, 10 and 7. Were the recharge not reduced first,
    // 648 would win.
    EXPECT_EQ(tasks.MaxProgressAcitivtyTask(0), 10);
    EXPECT_EQ(tasks.MaxProgressAcitivtyTask(9), 0);

    const auto& book =
        Load<NewPlayerBookTaskCSVData>({{{"ID", "1"}, {"ConditionType", "CUMULATIVE_RECHARGE"}, {"Params", "600"}}});
    EXPECT_EQ(book.Lookup(1)->Progress(), 6);
}

TEST_F(ActivityTablesTest, ADayShowsItsCardBeforeItsItemAndMayHaveNothing) {
    const auto& days = Load<SevenDayCSVData>({{{"Day", "1"}, {"Reward", "3,1001,5;2,501,1"}}, {{"Day", "2"}}});
    EXPECT_EQ(days.Lookup(1)->RewardItem(), ResourceItem(pb::RESOURCE_CARD, 501, 1));
    EXPECT_FALSE(days.Lookup(2)->RewardItem());
}

// The first number goes to ActivityId for type 1 and to PoolId for types 2 and 5, while type 3
// takes the cell as text. A wrong cell keeps what could be read: x,2,1 loses only the pool.
TEST_F(ActivityTablesTest, TheTypeOfAnAdvertSaysWhatItsParametersMean) {
    const struct {
        const char *type, *params;
        Ints activityPoolTimeAndType;
        const char* text = "";
        bool wrong = false;
    } cases[] = {{"1", "1001,1,2", {1001, 0, 1, 2}},    {"2", "30,2,1,", {0, 30, 2, 1}},
                 {"3", "WEEK", {0, 0, 0, 0}, "WEEK"},   {"3", "", {0, 0, 0, 0}},
                 {"5", "7,1,1", {0, 7, 1, 1}},          {"1", "7", {7, 0, 0, 0}, "", true},
                 {"2", "x,2,1", {0, 0, 2, 1}, "", true}};
    for (const auto& [type, params, numbers, text, wrong] : cases) {
        SCOPED_TRACE(params);
        const auto& advert = *Load<AdvertCSVData>({{{"Type", type}, {"Params", params}}}).Lookup(0);
        // This first getter makes the cell be read and its faults be told; the four numbers asked
        // for afterwards must add nothing to the log.
        EXPECT_EQ(advert.SevenDayDesc(), text);
        EXPECT_EQ(TakeLog().find("Advert==csv row convert error") != std::string::npos, wrong);
        EXPECT_EQ((Ints{advert.ActivityId(), advert.PoolId(), advert.Time(), advert.TimeType()}), numbers);
        EXPECT_EQ(TakeLog(), "");
    }
}

TEST_F(ActivityTablesTest, TheBookListsRewardsAsWrittenAndPiecesByPosition) {
    const auto& tasks =
        Load<NewPlayerBookTaskCSVData>({{{"ID", "1"}, {"Rewards", "3,2001,5;2,1001,1"}}, {{"ID", "2"}}});
    EXPECT_EQ(Each(tasks.Lookup(1)->GetAward(), &ResourceItem::Id), (Ints{2001, 1001}));
    EXPECT_TRUE(tasks.Lookup(2)->GetAward().empty());

    const auto& pieces = Load<NewPlayerPuzzleChunkCSVData>({{{"ChunckID", "1"}, {"Position", "3"}},
                                                            {{"ChunckID", "2"}, {"Position", "1"}},
                                                            {{"ChunckID", "3"}, {"PuzzleId", "2"}},
                                                            {{"ChunckID", "4"}, {"Position", "2"}}});
    // Pieces 1, 2 and 4 lie in puzzle 0 at positions 3, 1 and 2, hence 2, 4, 1.
    EXPECT_EQ(Each(pieces.GetPuzzleCSVDataInfo(0), &NewPlayerPuzzleChunkCSVDataInfo::ChunckID), (Ints{2, 4, 1}));
}

} // namespace
} // namespace game

/*
 * Checks what all tables share, with two small tables made for the purpose: how lines become rows,
 * how keys and groups find them, how cells are parsed and how errors are told. Plain columns are
 * read while loading; a Cell keeps its text until first use. Messages count lines from 0 and
 * columns from 1 in the order of TABLE_COLUMNS, so the first row after three header lines is row
 * 3.
 */
#include "tables/Descriptions.h"
#include "tables/TableTest.h"
#include "tables/core/Derived.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

struct TrialCSVDataInfo {
    int ID{}, Type{};
    LocalText Name;
    RewardCell Reward;
    Cell<std::vector<Ints>> Params;
    bool Open{};
    TABLE_COLUMNS(ID, Type, Name, Reward, Params, Open)

    operator ItemInfo() const { return {{.Quality = Type, .Name = Name}, ID}; }
};
class TrialCSVData final : public CsvTable<TrialCSVData, TrialCSVDataInfo> {
public:
    // Groups are asked by the value of one or more fields, keep the order of the rows and follow
    // each new loading.
    GroupBy<&TrialCSVDataInfo::Type> OfType{*this};
    GroupBy<&TrialCSVDataInfo::Type, &TrialCSVDataInfo::Open> OfTypeAndState{*this};
};

struct StepCSVDataInfo {
    int ID{}, Level{};
    // The key is built from the parsed numbers, so a level written as 02 is found under 3;2 and
    // not under 3;02.
    TABLE_COLUMNS(ID, Level)
    std::string RowKey() const { return CompositeKey(ID, Level); }
};
class StepCSVData final : public CsvTable<StepCSVData, StepCSVDataInfo> {};

// The tables are registered as a side effect of initialising this constant.
const bool kCsvTableTestTables = RegisterTables<TrialCSVData, StepCSVData>();

constexpr auto kId = &TrialCSVDataInfo::ID;
using CsvTableTest = GameTest;

TEST_F(CsvTableTest, HeadersCommentsAndBlankLinesAreNoRowsButAreCounted) {
    auto& steps = StepCSVData::Instance();
    // The first three lines are skipped even though they begin with a plus; of the rest only lines
    // with a plus are rows. The last line is the eighth, hence row 7 when counted from 0. Its x
    // becomes level 0, and the row stays.
    steps.loadData("Step", "+,1,1\n+,2,1\n+,3,1\n# off,4,1\n\n,5,1\n+,6,1\n+,7,x\n");
    EXPECT_EQ(Each(steps.mDataInfoList(), &StepCSVDataInfo::ID), (Ints{6, 7}));
    EXPECT_TRUE(TakeLog().starts_with("error: Step==csv row convert error at row:7=col:2 x\n"));
    EXPECT_TRUE(steps.getInfoByID("7;0"));
}

TEST_F(CsvTableTest, TheFirstRowKeepsARepeatedKey) {
    const auto& trials = Load<TrialCSVData>({{{"ID", "17"}, {"Type", "1"}}, {{"ID", "3"}}, {{"ID", "17"}}});
    EXPECT_EQ(TakeLog(), "error: Trial:Key: 17Repeated\n");
    EXPECT_EQ(trials.getInfoByID(17)->Type, 1);
    EXPECT_EQ(Each(trials.mDataInfoList(), kId), (Ints{17, 3, 17}));
    // FindAll goes by key and leaves out the repeated row, which mDataInfoList still holds.
    EXPECT_EQ(Each(trials.FindAll([](const auto&) { return true; }), kId), (Ints{17, 3}));
    EXPECT_EQ(trials.Find([](const auto& row) { return row.Type == 0; })->ID, 3);
}

// A missing key is an error by default and a warning when getInfoByID is given false; Lookup says
// nothing.
TEST_F(CsvTableTest, AMissingKeyIsToldAsLoudlyAsAskedFor) {
    const auto& steps = Load<StepCSVData>({{{"ID", "3"}, {"Level", "02"}}});
    EXPECT_TRUE(steps.getInfoByID("3;2"));
    EXPECT_FALSE(steps.getInfoByID("3;02", false));
    EXPECT_FALSE(steps.Lookup("4;2"));
    EXPECT_FALSE(TrialCSVData::Instance().getInfoByID(99));
    EXPECT_EQ(TakeLog(),
              "warning: StepCSVData can not contains the key 3;02\n"
              "error: TrialCSVData can not contains the key 99\n");
}

TEST_F(CsvTableTest, WhatWasHandedOutOutlivesALoadingWhileNewQuestionsGetNewAnswers) {
    const auto& trials = Load<TrialCSVData>({{{"ID", "2"}, {"Type", "1"}, {"Params", "1,2;3"}},
                                             {{"ID", "5"}},
                                             {{"ID", "1"}, {"Type", "1"}, {"Open", "true"}}});
    const auto* row = trials.getInfoByID(2);
    const auto& group = trials.OfType(1);
    EXPECT_EQ(trials.OfTypeAndState.First(1, true)->ID, 1);

    Load<TrialCSVData>({{{"ID", "9"}, {"Type", "1"}}});
    // Params is first read here, after the table was filled anew, so the old row must still have
    // its text as well as its place in memory.
    EXPECT_EQ(*row->Params, (std::vector<Ints>{{1, 2}, {3}}));
    EXPECT_EQ(Each(group, kId), (Ints{2, 1}));
    EXPECT_EQ(Each(trials.OfType(1), kId), Ints{9});
    EXPECT_TRUE(trials.OfType(0).empty());
    EXPECT_FALSE(trials.Lookup(2));
}

// The messages follow the order of use, so column 5 comes before column 4. A bad number turns into
// 0 and the rest of the list stays, but a bad part of a reward voids all of it.
TEST_F(CsvTableTest, AWrongCellIsToldOnceOnFirstUseWithItsPlace) {
    const auto* row = Load<TrialCSVData>({{{"ID", "1"}, {"Reward", "1,2,3;3,5"}, {"Params", "1,x"}}}).getInfoByID(1);
    EXPECT_EQ(TakeLog(), "");
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(*row->Params, (std::vector<Ints>{{1, 0}}));
        EXPECT_FALSE(*row->Reward);
    }
    EXPECT_EQ(TakeLog(),
              "error: <x> Parse Int Error, Set To 0.\n"
              "error: Trial==csv row convert error at row:3=col:5 1,x\n"
              "info: 解析资源配置失败,src=1,2,3;3,5\n"
              "error: 解析资源配置失败,src=1,2,3;3,5\n"
              "error: Trial==csv row convert error at row:3=col:4 1,2,3;3,5\n");
}

// Plain lookup leaves {0} and @ as they are; only the formatting call fills in the argument, turns
// @ into a line break and a written \t into a tab. A missing key is shown between # signs, and
// keys match in case.
TEST_F(CsvTableTest, TextsComeThroughTheLocalisation) {
    Load<LocalizationCSVData>({{{"ID", "NAME"}, {"LocalTxt", "Ash {0}@Oak"}}});
    const auto& trials =
        Load<TrialCSVData>({{{"ID", "1"}, {"Name", "NAME"}}, {{"ID", "2"}, {"Name", "name"}}, {{"ID", "3"}}});
    EXPECT_EQ(As<ResourceInfo>(trials.Lookup(1))->Name, "Ash {0}@Oak");
    EXPECT_EQ(trials.Lookup(2)->Name.Text(), "#name#");
    EXPECT_EQ(trials.Lookup(3)->Name.Text(), "0");
    EXPECT_FALSE(As<ItemInfo>(trials.Lookup(4)));
    EXPECT_EQ(LocalizationManager::GetFormatLocalString("NAME", "3\\t"), "Ash 3\t\nOak");
    EXPECT_EQ(LocalizationManager::GetFormatLocalString("GONE"), "#GONE#");
    EXPECT_EQ(TakeLog(),
              "warning: LocalizationCSVData can not contains the key name\n"
              "error: LocalizationCSVData can not contains the key GONE\n");
}

// A lone "0" means an empty list, also when lists are nested. Vec2 ignores a third number.
// AtkElement takes a number or the exact name, while AssetKind accepts small letters.
TEST_F(CsvTableTest, CellsOfEveryForm) {
    EXPECT_EQ(*Cell<Ints>("1;2;3"), (Ints{1, 2, 3}));
    EXPECT_EQ((*Cell<Ints, '_'>("1_20")), (Ints{1, 20}));
    EXPECT_EQ(*Cell<Ints>("0"), Ints{});
    EXPECT_EQ(*Cell<std::vector<Ints>>("0"), std::vector<Ints>{});
    EXPECT_EQ((*Cell<std::vector<Strings>, '|', ';'>("a;b|c,d")), (std::vector<Strings>{{"a", "b"}, {"c,d"}}));
    EXPECT_EQ(*Cell<Vec2>("1.5;2;7"), (Vec2{1.5f, 2}));
    EXPECT_EQ(*Cell<pb::AtkElement>("Fire"), pb::Fire);
    EXPECT_EQ(*Cell<pb::AtkElement>("3"), pb::Earth);
    EXPECT_EQ(*Cell<AssetKind>("sprite"), AssetKind::Sprite);
    EXPECT_EQ(TakeLog(), "");

    EXPECT_EQ(*Cell<pb::AtkElement>("fire"), pb::NONE);
    EXPECT_EQ(TakeLog(), "error: AtkElement TryParse <fire> Error!\n");

    // An index outside the list is moved to its nearest end: 7 gives the last value and -1 the
    // first. Only an empty list gives the fallback.
    EXPECT_EQ(GetValueByIndex(Ints{4, 5, 6}, 7), 6);
    EXPECT_EQ(GetValueByIndex(Ints{4, 5, 6}, -1), 4);
    EXPECT_EQ(GetValueByIndex(Ints{}, 0, 9), 9);
}

} // namespace
} // namespace game

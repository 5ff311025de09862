/*
 * Runs the packer over a small content folder and compares its complaints, word for word, with the
 * expected ones. Each case goes through Problems, which writes the fixed parts again (a bundle
 * list, one sprite, one text, one head frame) and then the chests, so the cases differ only in the
 * chest table.
 */
#include "GameTest.h"
#include "pack/Packer.h"
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

namespace game {
namespace {

struct ChestCSVDataInfo {
    int ID{};
    LocalText Name;
    RewardCell Loot;
    Cell<std::vector<Ints>> Next;
    std::string Bundle, Picture;
    TABLE_COLUMNS(ID, Name, Loot, Next, Bundle, Picture)
};
class ChestCSVData final : public CsvTable<ChestCSVData, ChestCSVDataInfo> {};
const bool kTablesTestTables = RegisterTables<ChestCSVData>();

class PackedTablesTest : public GameTest {
protected:
    /// What the packer has against this file of the chests.
    std::string Problems(const std::string& chests) {
        const auto content = folder_.Path() / "content";
        files::Write(content / "pack.json", R"({"bundles": {"tables": "config.bundle"}})");
        files::Write(content / "art/lid.svg", R"(<svg width="4" height="4"/>)");
        files::Write(content / "tables/Localization.csv", "#,ID,LocalTxt\n#\n#\n+,OAK,Oak\n");
        files::Write(content / "tables/UserHeadFrame.csv", "#,ID,BundleHeadPic,HeadPic,Name\n#\n#\n+,7,0,0,0\n");
        files::Write(content / "tables/Chest.csv", chests);
        std::string all;
        for (const auto& line : pack::Packer(content, folder_.Path() / "out").Run())
            all += Replaced(line, "content/tables/Chest.csv: ", "") + '\n';
        return all;
    }
};

TEST_F(PackedTablesTest, WhatIsWrongWithARowIsToldWithItsPlace) {
    const std::string head = "#,ID,Name,Loot,Next,Bundle,Picture\n#,,,,Chest[0],,sprite:Bundle\n#\n+,1,0,0,0,0,0\n";
    const std::pair<const char*, const char*> kCases[] = {
        {R"(+,2,OAK,"6,7,1","1,50;2,50;-1,5",art.bundle,lid)", ""},
        {"+,2,ASH,0,0,0,0", "line 5: Name: Localization has no ASH\n"},
        {R"(+,2,0,"6,7,1;6,8,1",0,0,0)", "line 5: Loot: UserHeadFrame has no 8\n"},
        {R"(+,2,0,"12,7,1",0,0,0)", "line 5: Loot: there is no kind of reward 12\n"},
        {R"(+,2,0,0,"1,2;3,1",0,0)", "line 5: Next: Chest has no 3\n"},
        {"+,2,0,0,0,art.bundle,lock", "line 5: Picture: the sprite art.bundle:lock is missing\n"},
        {"+,2,0,6,7,1,0,0,0", "line 5: 9 cells, not 7\n"},
        {"+,1,0,0,0,0,0", "Chest:Key: 1Repeated\n"},
        {"+,2,0,0,x,0,0", "<x> Parse Int Error, Set To 0.\nChest==csv row convert error at row:4=col:4 x\n"},
    };
    for (const auto& [row, problems] : kCases) EXPECT_EQ(Problems(head + row), problems) << row;
}

TEST_F(PackedTablesTest, TheHeadersAreHeldAgainstTheCode) {
    EXPECT_EQ(Problems("#,ID,Loot,Name,Next,Bundle,Picture\n"),
              "the first line must be #,ID,Name,Loot,Next,Bundle,Picture\n");
    EXPECT_EQ(Problems("#,ID,Name,Loot,Next,Bundle,Picture\n#,Chests\n#\n+,1,0,0,0,0,0\n"),
              "line 4: ID: there is no table Chests\n");
}

} // namespace
} // namespace game

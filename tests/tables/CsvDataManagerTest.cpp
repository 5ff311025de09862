/*
 * Checks the manager that loads the tables together, and the lookups of assets and pictures built
 * on them. Most tests put the sample content in place, let the manager load it and then ask single
 * tables. Others load one table early, leave tables out of the bundle or fill the resource table
 * by hand. The content has to be installed before LoadAll, which takes the tables from it.
 */
#include "engine/draw/Sprite.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/util/TimeTexts.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "tables/TablePictures.h"
#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

class CsvDataManagerTest : public GameTest {
protected:
    static void StartUp() {
        ConnectTables();
        InstallContent();
        CsvDataManager::Instance().LoadAll();
    }
};

TEST_F(CsvDataManagerTest, StartUpFillsEveryTableOfTheSampleGameWithoutAWord) {
    StartUp();
    for (const auto name : CsvDataManager::csvFileName()) {
        const auto& table = *TableBase::Named(name);
        EXPECT_GT(table.RowCount(), 0) << name;
        // Reading each cell brings out errors that loading alone would not show, since many cells
        // are parsed on first use; the empty log at the end covers them too.
        table.ReadAllCells();
    }
    EXPECT_EQ(CsvUtil::GetResourceInfo(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD)->Name, "Gold");
    EXPECT_GT(*DiscreteCSVData::Instance().GUILD_NAME_LEN, 0);
    EXPECT_EQ(MiscUtil::timeLeft(90 * MiscUtil::MILLIS_PER_MINUTE), "01h 30m");
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(CsvDataManagerTest, ATableThatWasFetchedEarlyDoesNotKeepTheOthersFromLoading) {
    InstallContent();
    auto& texts = LocalizationCSVData::Instance();
    // Fetches a single table ahead of the manager and waits for its rows. LoadAll must not take
    // this one filled table as a sign that the rest are there.
    texts.fillBytes("Localization", [&] { texts.loadData("Localization"); });
    player_.WaitUntil("the texts", [&] { return texts.RowCount() > 0; });

    CsvDataManager::Instance().LoadAll();
    EXPECT_GT(CardCSVData::Instance().RowCount(), 0);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(CsvDataManagerTest, AMissingTableIsEmptyAndCostsNoOther) {
    InstallContent();
    // Replaces the bundle just installed with one that holds a single table. Its first three lines
    // are headers, and the plus marks the one row of data.
    StoreBundle("config.bundle", {{AssetKind::Text, "Localization", "#\n#\n#\n+,OAK,Oak\n"}});
    auto& manager = CsvDataManager::Instance();
    manager.LoadAll();
    manager.loadAllData(); // there is nothing new to read
    player_.Frames(2);
    EXPECT_EQ(LocalizationManager::GetLocalString("OAK"), "Oak");
    EXPECT_EQ(CardCSVData::Instance().RowCount(), 0);
    // The text is sought inside the log because other absent tables may be reported as well.
    EXPECT_NE(TakeLog().find("error: Bundle <config.bundle> Contain No Asset : <Card>\n"), std::string::npos);
}

TEST_F(CsvDataManagerTest, WhereAssetsLie) {
    auto& manager = CsvDataManager::Instance();
    EXPECT_TRUE(manager.GetReSourceInfos("uiprefab/").empty());
    const auto row = [](const char* id, const char* bundle, const char* asset) {
        return TestRow{{"ID", id}, {"assetbundle_name", bundle}, {"asset_name", asset}};
    };
    Load<ResourcesCSVData>({row("1", "uiprefab/a", "A"), row("2", "help/a", "A"), row("3", "commonui/c", "C"),
                            row("4", "uiprefab/a", "B"), row("5", "uiprefab/a", "B")});
    // By bundle alone the last row wins, so 5; by bundle and asset the first match wins, so 4,
    // although row 5 holds the same pair. Both need the full bundle name, and a mere prefix such
    // as help/ finds nothing.
    EXPECT_EQ(manager.GetResourceInfo("uiprefab/a")->ID, 5);
    EXPECT_EQ(manager.GetReSourceInfo("uiprefab/a", "B")->ID, 4);
    EXPECT_FALSE(manager.GetReSourceInfo("help/a", "B"));
    EXPECT_FALSE(manager.GetResourceInfo("help/"));
    EXPECT_EQ(Each(manager.GetReSourceInfos("uiprefab/", "commonui/"), &ResourcesCSVDataInfo::ID), (Ints{1, 3, 4, 5}));
    EXPECT_EQ(manager.GetReSourceInfos("help/").size(), 4u);

    ConnectTables();
    // Asset A lies in two bundles, and the earlier row decides.
    EXPECT_EQ(bundleOfSound("A"), "uiprefab/a");
    EXPECT_EQ(bundleOfSound("D"), "");
}

TEST_F(CsvDataManagerTest, PicturesThatTablesName) {
    StartUp();
    const auto image = Node::Create("image")->Add<Image>();
    const auto shown = [&] { return image->GetSprite() ? image->GetSprite()->Name() : ""; };
    // Done while the image is still bare, so that an unknown head can be seen to set no sprite.
    Util::SetCircularHead(image, 999);
    EXPECT_EQ(shown(), "");

    Util::SetSpecialSprite(image, pb::SPECIAL_GOLD);
    EXPECT_EQ(shown(), CsvUtil::GetResourceInfo(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD)->SmallImg);
    Util::SetCircularHead(image, 1);
    EXPECT_EQ(shown(), CsvUtil::GetResourceInfo(pb::RESOURCE_ROLE, 1)->Asset);
    chosenCardSkin.Set([](int) { return 21017; });
    // Number 1 above was drawn from the roles, while 1017 is a card and shows the skin that the
    // hook names.
    Util::SetCircularHead(image, 1017);
    EXPECT_EQ(shown(), CardSkinCSVData::Instance().getInfoByID(21017)->PortraitRes);
    EXPECT_EQ(TakeLog(), "");
}

} // namespace
} // namespace game

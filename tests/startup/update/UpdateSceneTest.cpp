/*
 * Checks the parts of the update scene one at a time: the early texts, the progress bar, the
 * dialog, the mini game and the network hints. The fixture loads its own texts and then the scene,
 * and disables the update component so that the machine rests. The tests call the component's
 * methods themselves and let frames pass where the widgets need them.
 */
#include "GameTest.h"
#include "engine/assets/Scenes.h"
#include "engine/device/Device.h"
#include "framework/assets/AssetPoolManager.h"
#include "startup/update/FileList.h"
#include "startup/update/HotTipsUI.h"
#include "startup/update/LocalTextAsset.h"
#include "startup/update/UpdateResTool.h"

namespace game {
namespace {

using LocalTextAssetTest = GameTest;

TEST_F(LocalTextAssetTest, OnlyTheFirstWholeRowOfAKeyCounts) {
    auto& texts = LocalTextAsset::Instance();
    texts.LoadData("a,HEAD,x\nb\nc\n1,TWO,one@two\n#,COMMENT,x\n,UNMARKED,x\n2,SHORT\n\n3,TWO,again\n4,CODE,no. {0}\n");
    EXPECT_EQ(TakeLog(), "error: 本地文档，重复key！行数:9\n");
    // LATE is on a valid fourth line. That it is missing below shows that a second load adds
    // nothing.
    texts.LoadData("\n\n\n1,LATE,x\n");

    // An @ in the table stands for a line break.
    EXPECT_EQ(texts.GetValue("TWO"), "one\ntwo");
    for (const auto* key : {"HEAD", "COMMENT", "UNMARKED", "SHORT", "LATE"}) EXPECT_FALSE(texts.GetValue(key)) << key;
    EXPECT_EQ(EarlyText("CODE", 7), "no. 7");
    EXPECT_EQ(EarlyText("MISSING", 7), "MISSING");
}

class FakeMiniGame final : public Component, public IUpdateBGGame {
public:
    bool touchable = false;
    void CheckTouchable(bool on) override { touchable = on; }
};
// The template in the bundle names its component by type, so the type has to be registered.
ENGINE_COMPONENT(FakeMiniGame);

/// The scene, with a machine that doesn't start.
class UpdateSceneTest : public GameTest {
protected:
    UpdateSceneTest() {
        // Must come before the scene, because only the first load of texts counts.
        LocalTextAsset::Instance().LoadData(
            "\n\n\n+,UI_DOWNLOAD_TIP,{0} MB?\n+,UI_DOWNLOAD_PROGRESS,{0}/{1}\n"
            "+,ui_hottips_update_size,get {0}\n+,ui_hottips_update_size1,pay for {0}\n"
            "+,ui_hottips_network_error,offline\n");
        Scenes::Get().Load("UpdateScene");
        tool_ = FindActive<UpdateResTool>();
        tool_->SetEnabled(false);
    }

    Ref<UpdateResTool> tool_;
};

TEST_F(UpdateSceneTest, TheBarShowsBytesAsMiBAndNeverMoreThanAll) {
    // A total of 0 gives an empty bar and not a division by zero; 3 of 2 MiB is cut to a full bar.
    // The last row exceeds 32 bits: 6144 MiB are 6 GiB.
    const struct {
        std::int64_t done, total;
        float bar;
        const char* text;
    } cases[]{{0, 0, 0, "0/0"},
              {kBytesPerMiB / 2, 2 * kBytesPerMiB, 0.25f, "0.5/2"},
              {3 * kBytesPerMiB, 2 * kBytesPerMiB, 1, "2/2"},
              {3072 * kBytesPerMiB, 6144 * kBytesPerMiB, 0.5f, "3072/6144"}};
    tool_->UpdateProgress().Show("checking");
    for (const auto& [done, total, bar, text] : cases) {
        tool_->UpdateProgressBySize(done, total);
        player_.Frames();
        EXPECT_EQ(player_.Text("UpdateProgress"), text);
        EXPECT_FLOAT_EQ(FindActive<Slider>()->Value(), bar) << text;
    }
}

TEST_F(UpdateSceneTest, TheDialogGoesBeforeItsActionRunsSoThatItCanAskAgain) {
    auto& tip = tool_->UpdateDownloadTip();
    std::string answers;
    // The word is long enough to live on the heap, owned by the action itself. It is read after
    // ShowTip has put other actions into the dialog, so the running action must outlive its own
    // replacement.
    const auto askAgain = [&, word = std::string(40, 'y')] {
        tip.ShowTip("again?", {}, [&] { answers += " no"; });
        answers += word.front();
    };
    tip.ShowTip(6 * kBytesPerMiB, askAgain, {});
    player_.WaitForText("Txt_Tip", "6 MB?");
    player_.Tap("Btn_Sure");
    EXPECT_EQ(player_.Text("Txt_Tip"), "again?");
    player_.Tap("Btn_Cancle");
    EXPECT_EQ(answers, "y no");
    EXPECT_FALSE(player_.Sees("UpdateDownloadTip"));
}

TEST_F(UpdateSceneTest, OnlyALongDownloadComesWithTheMiniGame) {
    InstallContent();
    constexpr auto kLimit = 5000 * kBytesPerMiB;
    tool_->NeedUpdateBGGameSizeM = 5000;
    EXPECT_FALSE(tool_->CheckStartUpdateBGGame_Assets(kLimit)) << "without a list";
    tool_->Machine().LocalParser = std::make_shared<FileListParser>("0\t1.0.0\ttrue\n");
    // The threshold is in MiB and the size in bytes: 5000 starts the game at exactly 5000 MiB, not
    // one byte below. Neither -1 with a large size nor 0 with an empty download starts it.
    const struct {
        int fromMiB;
        std::int64_t size;
        bool starts;
    } cases[]{{-1, kLimit, false}, {0, 0, false}, {5000, kLimit - 1, false}, {5000, kLimit, true}};
    for (const auto& [fromMiB, size, starts] : cases) {
        tool_->NeedUpdateBGGameSizeM = fromMiB;
        EXPECT_EQ(tool_->CheckStartUpdateBGGame_Assets(size), starts) << fromMiB << " " << size;
    }
    // The check that says yes also hands the machine's list to FileListUtil.
    EXPECT_EQ(FileListUtil::LocalParser(), tool_->Machine().LocalParser);
}

TEST_F(UpdateSceneTest, TheMiniGameTakesThePlaceOfTheBackgroundAndYieldsToTheDialog) {
    StoreBundle("updatebggame.bundle",
                {{AssetKind::Template, "UpdateBGGame", R"({"components": [{"type": "FakeMiniGame"}]})"}});
    tool_->StartUpdateBGGame();
    EXPECT_TRUE(AssetPoolManager::Instance().Inited());
    // The game is still loading at this moment, and the stop must cancel it rather than let it
    // appear later.
    tool_->StopUpdateBGGame();
    player_.Frames(2);
    EXPECT_FALSE(FindActive<FakeMiniGame>()) << "it was stopped before it came";

    tool_->StartUpdateBGGame();
    player_.Frames(2);
    const auto miniGame = FindActive<FakeMiniGame>();
    EXPECT_FALSE(player_.Sees("Background"));
    // Called by hand, as the component is disabled. It passes on whether the mini game may take
    // touches, which is not so while the dialog is open.
    tool_->OnFrame();
    EXPECT_TRUE(miniGame->touchable);
    tool_->UpdateDownloadTip().ShowTip("again?", {}, {});
    tool_->OnFrame();
    EXPECT_FALSE(miniGame->touchable);

    tool_->Machine().Run(GameEnterStateCode::ENTER_GAME);
    // The reference turns false once its object is destroyed.
    EXPECT_FALSE(miniGame);
    EXPECT_TRUE(FindActive("Background") && FindActive("Apploader"));
}

TEST(HotTipsUITest, SizesAreWholeKBOrMB) {
    // Whole units are cut, not rounded: 2047 / 1024 gives 1MB. The size without its sign picks the
    // unit, so -5 stays in KB, and 0 has no unit.
    const std::pair<int, const char*> cases[]{{0, "0"},      {1023, "1023KB"}, {1024, "1MB"},
                                              {2047, "1MB"}, {-5, "-5KB"},     {-1024, "-1MB"}};
    for (const auto& [kb, text] : cases) EXPECT_EQ(HotTipsUI::changebyte(kb), text);
}

TEST_F(UpdateSceneTest, OnlyALocalNetworkDownloadsWithoutASecondQuestion) {
    InstallContent();
    const auto tips = AssetPoolManager::Instance().Load("Resource", "HotTipsUI")->Get<HotTipsUI>();
    const auto says = [&] { return tips->Owner().FindBelow("Txt_Desc")->Get<Text>()->GetText(); };
    int downloads = 0;
    tips->Init([&] { ++downloads; });
    tips->ShowTips(2048);
    EXPECT_EQ(says(), "get 2MB");
    // The last column is a running total: only the third check, on the local network, starts the
    // download by itself.
    const struct {
        Network network;
        const char* text;
        int downloads;
    } cases[]{{Network::None, "offline", 0}, {Network::Carrier, "pay for 2MB", 0}, {Network::Local, "get 2MB", 1}};
    for (const auto& expected : cases) {
        Device::Get().SetNetworkKind(expected.network);
        tips->CheckNetwork();
        EXPECT_EQ(says(), expected.text);
        EXPECT_EQ(downloads, expected.downloads);
    }
}

} // namespace
} // namespace game

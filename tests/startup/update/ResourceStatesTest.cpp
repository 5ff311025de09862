/*
 * Drives the update machine of the real scene against the test's server and compares what the
 * player ends with. The scene's own component is switched off, so a test starts the machine with
 * Begin and goes on by tapping a button. Both end in Outcome, which lets frames pass until the
 * dialog or the entered state shows. Once entered, the resources on the device are compared with
 * the packaged ones.
 */
#include "ServerTest.h"
#include "engine/assets/Scenes.h"
#include "framework/assets/AssetFolders.h"
#include "framework/files/CustomFileStream.h"
#include "startup/update/FileList.h"
#include "startup/update/LocalTextAsset.h"
#include "startup/update/ResZipFetcher.h"
#include "startup/update/UpdateResTool.h"

namespace game {
namespace {

/// The update scene after the version check, with the package and the host that the build has made.
class ResourceStatesTest : public ServerTest {
protected:
    ResourceStatesTest() : ServerTest({.resources = files::Packaged().parent_path() / "host"}) {
        // Data rows begin at the fourth line, hence the three empty ones. The short texts carry
        // the code into what Outcome returns, as in "file 0".
        LocalTextAsset::Instance().LoadData(
            "\n\n\n+,UI_DOWNLOAD_TIP,download?\n+,UI_CHECK_ASSET_ERROR,list {0}\n"
            "+,UI_CHECK_ASSET_UPDATE_ERROR,file {0}\n");
        Scenes::Get().Load("UpdateScene");
        tool_ = FindActive<UpdateResTool>();
        tool_->SetEnabled(false);
        // Outcome takes a visible Txt_Tip for an answer, so the dialog must be hidden before the
        // machine runs.
        tool_->UpdateDownloadTip().Owner().SetActive(false);
        tool_->Machine().Version = files::Read(hosted_ / "version.txt");
    }

    std::string Begin() {
        tool_->Machine().Run(GameEnterStateCode::START);
        return Outcome();
    }
    std::string Answer(const char* button) {
        player_.Tap(button);
        return Outcome();
    }
    /// What the dialog says; or "entered", once every resource is on the device as it was packed.
    std::string Outcome() {
        const auto entered = [this] { return tool_->Machine().Code() == GameEnterStateCode::ENTER_GAME; };
        Until([&] { return entered() || player_.Sees("Txt_Tip"); });
        if (!entered()) return player_.Text("Txt_Tip");

        const auto packed = files::Packaged("Assets");
        for (const auto& file : files::List(packed)) {
            // The lists are not resources and have no name to look up.
            if (file.extension() == ".DA") continue;
            const std::string name = file.lexically_relative(packed), stored = FileListUtil::GetActualFilePath(name);
            // The temporary folder is asked first; without a result the stored path is read as it
            // is.
            auto bytes = files::Read(AssetBundleLoadManager::CheckUseAssetsTemp(stored).value_or(stored));
            // A file kept under its own name is compared directly, one under another name after
            // decryption.
            EXPECT_TRUE((stored == name ? bytes : CustomFileStream::Decrypt(bytes)) == files::Read(file)) << name;
        }
        return "entered";
    }

    Ref<UpdateResTool> tool_;
};

TEST_F(ResourceStatesTest, AfterTheArchiveNothingIsLeftToDownload) {
    const Arrival<bool> fetched;
    ResZipHost::Instance().StartRoutine(ResZipFetcher::Instance().Fetch(fetched));
    Until([&] { return static_cast<bool>(fetched); });
    ASSERT_TRUE(*fetched) << TakeLog();
    EXPECT_EQ(Begin(), "entered");
}

TEST_F(ResourceStatesTest, WithoutItThePlayerIsAskedAndMayTryAgain) {
    ASSERT_EQ(Begin(), "download?");
    server_.Stop();
    // With the server stopped there is no HTTP status to show, so the code is 0.
    ASSERT_EQ(Answer("Btn_Sure"), "file 0");
    server_.Start();
    EXPECT_EQ(Answer("Btn_Sure"), "entered");
}

TEST_F(ResourceStatesTest, WhoDeclinesQuits) {
    Begin();
    player_.Tap("Btn_Cancle");
    EXPECT_TRUE(engine_.Quitting());
}

TEST_F(ResourceStatesTest, AWrongListCanOnlyBeLeft) {
    server_.Web().Tamper("/" + tool_->Machine().Version + "/Assets/filelist.DA", {.body = "?"});
    ASSERT_EQ(Begin(), "list -1");
    // After a list that cannot be read, the button that elsewhere tries again quits.
    player_.Tap("Btn_Sure");
    EXPECT_TRUE(engine_.Quitting());
}

} // namespace
} // namespace game

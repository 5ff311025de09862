/*
 * Lets the update scene check its version against a tampered service and tells how that ends.
 * Reply sets the service's answer, Check loads the scene, and Outcome waits for one of three ends:
 * the machine goes on, the dialog speaks, or the host is called to install a package. The three
 * come back as one string, so a table can hold them all.
 */
#include "ServerTest.h"
#include "engine/assets/Scenes.h"
#include "engine/device/HostActivity.h"
#include "framework/files/IOUtil.h"
#include "net/platform/QXBridge.h"
#include "startup/update/LocalTextAsset.h"
#include "startup/update/UpdateResTool.h"

namespace game {
namespace {

constexpr char kService[] = "/player/version";

/// A package of the version 1.2.9, in its update scene.
class VersionCheckTest : public ServerTest {
protected:
    VersionCheckTest() {
        LocalTextAsset::Instance().LoadData(
            "\n\n\n+,UI_CHECK_VERSION_ERROR,failed {0}\n"
            "+,UI_CHECK_VERSION_NO_INSTALL,get it yourself\n");
        HostActivity::Get().SetHost(host_);
        QXBridge::Instance().Init(std::make_unique<QXAndroid>());
        BuiltIn(); // is read before the package changes
        files::SetPackaged(folder_.Path() / "packaged");
        Package("0\t1.2.9\tfalse\n");
    }

    static void Package(std::string_view list) { IOUtil::WriteCustomFile(files::Packaged("Assets/filelist.DA"), list); }
    // The values go into the JSON unescaped, so a lone backslash as the version swallows the
    // closing quote and makes the whole reply unreadable.
    void Reply(std::string_view version, std::string_view url = "") {
        server_.Web().Tamper(kService, {.body = fmt::format(R"({{"version": "{}", "url": "{}"}})", version, url)});
    }
    /// Gives what the dialog says, the version with which the machine has gone on, or the package that is installed.
    std::string Outcome() {
        const auto& machine = FindActive<UpdateResTool>()->Machine();
        // Relies on the order of the state codes: a later state has a greater one.
        const auto wentOn = [&] { return machine.Code() > GameEnterStateCode::VERSION_UPDATE; };
        // Calls from an earlier round would otherwise end the wait at once.
        host_->calls.clear();
        Until([&] { return wentOn() || player_.Sees("Txt_Tip") || !host_->calls.empty(); });
        if (!host_->calls.empty()) return std::get<std::string>(host_->calls.back().arguments.at(0));
        return wentOn() ? machine.Version : player_.Text("Txt_Tip");
    }
    std::string Check() {
        Scenes::Get().Load("UpdateScene");
        return Outcome();
    }

    std::shared_ptr<HostActivity::Recorder> host_ = std::make_shared<HostActivity::Recorder>();
};

TEST_F(VersionCheckTest, OnlyANewerPackageOrAWrongReplyStopsTheMachine) {
    // Only the first two numbers call for a new package, and they compare as numbers: 1.10 is
    // newer than 1.2, though not as text. An older version or a new third number lets the machine
    // go on with the host's version. The https and market addresses reach the host, the http and
    // file ones give the text instead. A version that is empty or contains path parts counts as a
    // wrong reply.
    const struct {
        const char *version, *url, *outcome;
    } cases[]{
        {"1.2.10", "", "1.2.10"},
        {"1.1.0", "", "1.1.0"},
        {"1.3.0", "https://shop.invalid/game", "https://shop.invalid/game"},
        {"1.3.0", "market://details?id=game", "market://details?id=game"},
        {"1.10.0", "http://127.0.0.1/game", "get it yourself"},
        {"1.3.0", "file:///game", "get it yourself"},
        {"", "", "failed -1"},
        {"1.2./../9", "", "failed -1"},
        {"\\", "", "failed -1"},
    };
    for (const auto& [version, url, outcome] : cases) {
        Reply(version, url);
        EXPECT_EQ(Check(), outcome) << version;
    }
}

TEST_F(VersionCheckTest, EachFailureCanBeTriedAgainWithOneRequest) {
    server_.Web().Tamper(kService, {.status = 503});
    EXPECT_EQ(Check(), "failed 503");

    Reply("1.2.9");
    // The service answers well now, but the package's own list cannot be read, which gives -1 in
    // place of a status.
    Package("no list");
    player_.Tap("Btn_Sure");
    EXPECT_EQ(Outcome(), "failed -1");

    Package("0\t1.2.9\tfalse\n");
    player_.Tap("Btn_Sure");
    EXPECT_EQ(Outcome(), "1.2.9");
    // One request from Check and one for each of the two taps.
    EXPECT_EQ(std::ranges::count(server_.Web().Received(), kService, &server::WebRequest::path), 3);
}

} // namespace
} // namespace game

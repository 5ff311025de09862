/*
 * Takes the player from an account to a chosen server and on into the game. A log-on, fresh or
 * already known to the platform, ends in OnSdkLogon, which asks for the server list; once that is
 * there, hasServerList_ is set and Refresh swaps the account controls for the server controls.
 * Entering the game first compares the installed version with the newest one, and only then asks
 * for the game server. A log-off clears the flag and opens the page anew.
 */
#include "player/login/Page_Login.h"

#include "framework/assets/AssetFolders.h"
#include "framework/base/Prompts.h"
#include "framework/objects/Util.h"
#include "framework/util/PlayerPreferences.h"
#include "net/login/LoginDataManager.h"
#include "player/login/Page_LoginServerList.h"
#include "player/login/Page_Notice.h"
#include "startup/GameUtil.h"
#include "startup/update/FileList.h"
#include "startup/update/LocalTextAsset.h"
#include "ui/dialogs/Page_NetMask.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Page_Login);

namespace {

constexpr std::string_view kLastAccount = "ui_login_player_Account";

void AskToUpdate() {
    // What waits in the temporary folder gets to its place only when the program starts.
    if (AssetBundleLoadManager::UseAssetsTemp())
        prompts::messageBox(EarlyText("UI_CHECK_VERSION_UPDATE_QUIT"), [] { QXBridge::Instance().Exit(); }, {});
    else
        prompts::messageBox(EarlyText("UI_CHECK_VERSION_UPDATE_RESTART"), GameUtil::Restart, {});
}

} // namespace

std::string_view Page_Login::ServerStatusToImg(std::string_view status) {
    if (status == "FULL") return "20_pic_fwq_hb";
    if (status == "SMOOTH") return "20_pic_fwq_tc";
    if (status == "MAINTENANCE") return "20_pic_fwq_wh";
    return {};
}

void Page_Login::ShowServer(const ServerData& server, Text& name, Image& status) {
    const auto sprite = ServerStatusToImg(server.serverStatus);
    name.SetText(server.serverName);
    // An unknown status has no sprite, so the image is switched off; otherwise the status of the
    // server drawn before could stay visible.
    status.SetEnabled(!sprite.empty());
    Util::SetSprite(status, "atlas/20_sign.bundle", sprite);
}

void Page_Login::OnCreate() {
    LocalizationManager::SetTextDesc(Txt_accunttip, "UI_Login_Account_tips1");
    Tap(GO_EnterLogin, [this] { OnEnterLogin(); });
    Tap(GO_EnterGamebtn, [this] { OnEnterGameClick(); });
    Tap(GO_curServer, [] { UIManagerEx::Instance().OpenUI<Page_LoginServerList>(); });
    Tap(GO_gonggao, [this] { Page_Notice::NoitceShow(WhileAlive()); });
    Tap(GO_Logout, [] { QXBridge::Instance().LogOut(); });

    // The platform and the server don't wait while the server list covers this page.
    WhileAlive(SharedEventMsg::MgrToSDK_LOGON, [this](const Event& event) { OnSdkLogon(event.Data<QX_User>()); });
    WhileAlive(SharedEventMsg::MgrToSDK_LOGOFF, [this] { OnSdkLogoff(); });
    // A change of account is treated as a log-off, because the server list was fetched for the old
    // account.
    WhileAlive(SharedEventMsg::MgrToSDK_SWITCH, [this] { OnSdkLogoff(); });
    WhileAlive(SharedEventMsg::LoginSuccesseRefreshUI, [this] { LoginSuccesseToRefresh(); });

    // The board also comes up unasked each time the page is created; GO_gonggao only fetches it
    // again.
    Page_Notice::NoitceShow(WhileAlive());
}

void Page_Login::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::RefrshLoginUI, [this] { RefreshSelectServer(); });
    // The reply to a version check is bound to the time the page is open. If the page closed
    // during a check, nothing else would clear the flag, and the enter button would stay dead.
    checkingVersion_ = false;
    if (const auto last = MiscUtil::GetString(kLastAccount); !last.empty()) Ipt_Account->SetText(last);
    Refresh();
    QXBridge::Instance().InitSDK();
}

// Shows either the account controls or the server controls, never both. OnOpenUI and
// LoginSuccesseToRefresh call it after hasServerList_ has its new value.
void Page_Login::Refresh() {
    GO_Account->SetActive(!hasServerList_);
    GO_EnterLogin->SetActive(!hasServerList_);
    GO_curServer->SetActive(hasServerList_);
    GO_EnterGamebtn->SetActive(hasServerList_);
    GO_Logout->SetActive(hasServerList_);
    // Returning here also keeps a list that has just come from being requested again by the log-on
    // below.
    if (hasServerList_) return RefreshSelectServer();
    // A user who is already logged on needs no tap: the server list is requested at once.
    if (const auto& user = QXBridge::Instance().User()) OnSdkLogon(*user);
}

void Page_Login::RefreshSelectServer() {
    const auto& server = LoginDataManager::Instance().CurSelectServerData();
    if (!server) return;
    ShowServer(*server, *Txt_serverName, *Img_serverStatus);
    GO_new->SetActive(server->newServer);
}

void Page_Login::OnEnterLogin() {
    QXEditor::SetAccountId(Ipt_Account->GetText());
    QXBridge::Instance().Logon();
}

void Page_Login::OnSdkLogon(const QX_User& user) {
    // Checked before the account is stored, so an empty one doesn't overwrite the last that worked
    // as a log-on.
    if (user.accountId.empty()) return prompts::toast(LocalizationManager::GetLocalString("UI_Please_Insert_Account"));
    MiscUtil::SetString(kLastAccount, user.accountId);
    LoginDataManager::Instance().SendHttpLoginServer(user.accountId, user.accessToken);
}

void Page_Login::LoginSuccesseToRefresh() {
    // The list may come after the account has gone.
    hasServerList_ = QXBridge::Instance().IsLogon();
    Refresh();
}

void Page_Login::OnSdkLogoff() {
    LoginDataManager::Instance().LeaveServer();
    auto& pages = UIManagerEx::Instance();
    pages.closeUIInRoot<Page_LoginServerList>();
    // Has to be cleared before OpenUI, since OnOpenUI draws from it through Refresh and would
    // otherwise offer the servers of the account that has left.
    hasServerList_ = false;
    pages.OpenUI<Page_Login>();
}

void Page_Login::OnEnterGameClick() {
    // A tap may have begun before the wait mask came up, or come between its end and the end of this scene.
    if (UIManagerEx::Instance().checkTargetUIActive<Page_NetMask>() || LoginDataManager::Instance().EnterGame()) return;
    // Tests and sets the flag in one step, so a second tap during a running check sends no second
    // request.
    if (std::exchange(checkingVersion_, true)) return;
    LoginService::RequestVersion(QXBridge::Instance().ChannelCode(),
                                 WhileOpen().Guard([this](const auto& request) { OnVersionUpdateServer(request); }));
}

void Page_Login::OnVersionUpdateServer(const HttpRequest& request) {
    // Cleared before anything is judged, so that after an error or a declined update the player
    // can tap again.
    checkingVersion_ = false;
    const auto newest = LoginService::Read<VersionData>(request);
    if (!newest || !FileListParser::CheckVersionValid(newest->version))
        return prompts::messageBox(EarlyText("UI_CHECK_VERSION_ERROR", request.StatusCode()), {}, {});

    const auto installed = FileListUtil::LocalParser();
    // Only a positive result, the newest version being ahead of the installed one, stops here. An
    // equal or older one goes on to the game server, and so does an installation without a local
    // file list, which has nothing to compare.
    if (installed && FileListParser::CompareVersion(newest->version, installed->Version()) > 0) return AskToUpdate();
    LoginDataManager::Instance().SendHttpGameServer();
}

} // namespace game

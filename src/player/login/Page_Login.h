#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "net/http/LoginService.h"
#include "net/platform/QXBridge.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The page of the login scene. It asks for an account until the server list has come, and then offers to enter the
/// chosen server. The steps of the log-in are those of LoginDataManager.
class Page_Login final : public UIBase {
public:
    /// The sprite for a `serverStatus`; empty for an unknown one.
    static std::string_view ServerStatusToImg(std::string_view status);
    /// Draws name and status, alike on all log-in pages.
    static void ShowServer(const ServerData& server, Text& name, Image& status);

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;

    void Refresh();
    void RefreshSelectServer();

    void OnEnterLogin();
    void OnSdkLogon(const QX_User& user);
    void LoginSuccesseToRefresh();
    void OnSdkLogoff();

    void OnEnterGameClick();
    void OnVersionUpdateServer(const HttpRequest& request);

    View<Node> GO_Account{this, "GO_Account"}, GO_EnterLogin{this, "GO_EnterLogin"};
    View<InputField> Ipt_Account{this, "Ipt_Account"};
    View<Text> Txt_accunttip{this, "Txt_accunttip"}, Txt_serverName{this, "Txt_serverName"};
    View<Image> Img_serverStatus{this, "Img_serverStatus"};
    View<Node> GO_curServer{this, "GO_curServer"}, GO_new{this, "GO_new"}, GO_EnterGamebtn{this, "GO_EnterGamebtn"};
    View<Node> GO_gonggao{this, "GO_gonggao"}, GO_Logout{this, "GO_Logout"};
    bool hasServerList_ = false, checkingVersion_ = false;
};

} // namespace game

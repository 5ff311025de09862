#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/http/LoginService.h"
#include "ui/kit/Strip.h"

namespace game {

/// A server without a queue. A tap offers to leave the queue for it.
class Com_RecommendServerItem final : public UIBase {
public:
    void Refresh(const ServerData& server);

private:
    void OnCreate() override;

    View<Text> Txt_serverName{this, "Txt_serverName"};
    View<Image> Img_serverStatus{this, "Img_serverStatus"};
    ServerData server_;
};

/// The queue in front of a full server, at the log-in and after a lost connection. It closes when the player is let in
/// or leaves.
class Page_LoginLine final : public UIBase {
public:
    /// Shows the place in the queue, and opens the page unless it is open.
    static void Load(int place);

private:
    void OnCreate() override;
    void OnOpenUI() override;

    void Fresh(int place);
    void ShowServers();

    View<Text> Txt_ServerName{this, "Txt_ServerName"};
    View<Text> Txt_LineNum{this, "Txt_LineNum"}, Txt_WaitTime{this, "Txt_WaitTime"};
    View<Node> GO_Exit{this, "GO_Exit"}, GO_ServerList{this, "GO_ServerList"};
    Strip<Com_RecommendServerItem> recommended_{this, "Tran_Servers"};
};

} // namespace game

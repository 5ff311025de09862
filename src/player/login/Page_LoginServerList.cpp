/*
 * Shows the servers in a grid where the player marks one and then confirms it. Fill takes the
 * records from LoginDataManager, servers_ holds the mark, and OnSelect alone writes the choice
 * back before it tells the login page to redraw.
 */
#include "player/login/Page_LoginServerList.h"

#include "framework/objects/Util.h"
#include "net/login/LoginDataManager.h"
#include "player/login/Page_Login.h"

namespace game {

ENGINE_COMPONENT(Com_ServerItem);
ENGINE_COMPONENT(Page_LoginServerList);

namespace {

// Color takes parts from 0 to 1, hence the division: 98 / 255 is about 0.38.
constexpr Color kSelectedName{98 / 255.f, 127 / 255.f, 221 / 255.f, 1}, kPlainName{240 / 255.f, 239 / 255.f, 1, 1};

} // namespace

void Com_ServerItem::Refresh(const ServerData& server) {
    Page_Login::ShowServer(server, *Txt_serverName, *Img_serverStatus);
    GO_new->SetActive(server.newServer);
}

void Com_ServerItem::SelectItem(bool isSelect) {
    Util::SetSprite(Img_imgbg, "atlas/20_sign.bundle", isSelect ? "20_bg_fwq02" : "20_bg_fwq03");
    Txt_serverName->SetColor(isSelect ? kSelectedName : kPlainName);
}

void Page_LoginServerList::OnCreate() {
    servers_.Bind(&Com_ServerItem::Refresh);
    servers_.OnTap([this](const ServerData& server) { servers_.Select(server.serverId); });
    Tap(GO_Select, [this] { OnSelect(); });
    Tap(GO_Close, [this] { Close(); });
}

void Page_LoginServerList::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::LoginSuccesseRefreshUI});
}

void Page_LoginServerList::Fill() {
    servers_.Show(LoginDataManager::Instance().allServerData(), &ServerData::serverId, Scroll::ToStart);
    // A refill puts the mark back on the current server, so a mark that was not yet confirmed is
    // given up.
    if (const auto& current = LoginDataManager::Instance().CurSelectServerData()) servers_.Select(current->serverId);
}

void Page_LoginServerList::OnSelect() {
    // With nothing marked the current server stays. The choice is stored before the event, whose
    // listener reads it from there.
    if (const auto server = servers_.SelectedRecord()) LoginDataManager::Instance().SetCurSelectServerData(*server);
    EventManager::Instance().PostNotification(SharedEventMsg::RefrshLoginUI);
    Close();
}

} // namespace game

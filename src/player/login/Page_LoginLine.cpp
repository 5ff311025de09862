/*
 * Shows the player's place in a server's queue and offers other servers meanwhile. Places arrive
 * through Load and through RecevLineResult, and both end in Fresh; while the page is open, a timer
 * keeps asking for a new one. Leaving the queue, with or without another server, needs a
 * confirmation and leads back to the login scene.
 */
#include "player/login/Page_LoginLine.h"

#include "common/model/Screens.h"
#include "common/model/SystemRequestDispatcher.h"
#include "framework/base/AtStart.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "player/login/Page_Login.h"
#include "proto/login.pb.h"
#include "startup/GameUtil.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_RecommendServerItem);
ENGINE_COMPONENT(Page_LoginLine);

namespace {

using LocalizationManager::GetLocalString;

constexpr float kPollSeconds = 30;
constexpr size_t kMostRecommended = 3;

// Hands Load to screens::openLoginLine, so that whoever opens the queue needn't know this page.
const AtStart kShowQueue([] { screens::openLoginLine.Set(Page_LoginLine::Load); });

void Confirm(std::string_view question, Action action) {
    Page_Dialog::Show(GetLocalString("UI_BASIC_HINT"), GetLocalString(question), CancelAndOk(std::move(action)));
}

void SwitchTo(const ServerData& server) {
    // Stored before the event goes out, because Page_Login reads the current server from
    // LoginDataManager when it hears it.
    LoginDataManager::Instance().SetCurSelectServerData(server);
    EventManager::Instance().PostNotification(SharedEventMsg::RefrshLoginUI);
    GameUtil::BackLoginScene();
}

void AskForPlace() {
    // While a lost connection is being got back there is nobody to ask.
    if (NetworkManager::Instance().Connected()) SystemRequestDispatcher::Instance().onTime();
}

} // namespace

void Com_RecommendServerItem::Refresh(const ServerData& server) {
    server_ = server;
    Page_Login::ShowServer(server, *Txt_serverName, *Img_serverStatus);
}

void Com_RecommendServerItem::OnCreate() {
    // The action takes its own copy of the server: it runs only after the confirmation, when this
    // item may already show another one.
    Tap(this, [this] { Confirm("UI_LOGINLINE_SELECT_HINT", [server = server_] { SwitchTo(server); }); });
}

void Page_LoginLine::Load(int place) {
    auto& pages = UIManagerEx::Instance();
    // An open page is only given the new number; opening is left for the case that there is none.
    if (const auto page = pages.GetUI<Page_LoginLine>()) return page->Fresh(place);
    pages.OpenUI<Page_LoginLine>([=](auto& page) { page.Fresh(place); });
}

void Page_LoginLine::OnCreate() {
    Tap(GO_Exit, [] { Confirm("UI_LOGINLINE_EXIT", GameUtil::BackLoginScene); });
}

void Page_LoginLine::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::RecevLineResult,
              [this](const Event& event) { Fresh(event.Data<pb::S2CNotifyUserLineNum>().line_num()); });
    WhileOpen(kServerLeft, [this] { Close(); });
    WhileOpen(kReconnected, [this] { Close(); });
    // The first question goes out right after opening, so the player doesn't wait a whole period
    // of 30 seconds for it.
    WhileOpen().After(0, AskForPlace);
    WhileOpen().Every(kPollSeconds, AskForPlace);
    ShowServers();
}

void Page_LoginLine::Fresh(int place) {
    Txt_LineNum->SetText(std::to_string(place));
    // The estimate counts two units for each place, so place 45 gives 90. Widening to 64 bits
    // before the multiplication keeps a very large place from overflowing int.
    LocalizationManager::SetFormatTextDesc(Txt_WaitTime, "UI_LOGIN_LINE_EXCEPT", std::int64_t{place} * 2);
}

void Page_LoginLine::ShowServers() {
    const auto& login = LoginDataManager::Instance();
    // Without a chosen server an empty record stands in, and its name is what gets drawn.
    const auto current = login.CurSelectServerData().value_or(ServerData());
    Txt_ServerName->SetText(current.serverName);

    std::vector<ServerData> others;
    for (const auto& server : login.allServerData())
        if (server.serverStatus == "SMOOTH" && server.serverId != current.serverId) others.push_back(server);
    // Keeps the first three in the order of the server list. The check matters: resize on a list
    // of two would append an empty server.
    if (others.size() > kMostRecommended) others.resize(kMostRecommended);
    recommended_.Show(others, &Com_RecommendServerItem::Refresh);
    GO_ServerList->SetActive(!others.empty());
}

} // namespace game

/*
 * Gives every test a local server, points the client at it, and drives the log-in by direct calls
 * rather than by taps. LogIn first runs LogOn, which ends when the server list is there, and then
 * asks for the game server. Both wait in Until, which steps the engine itself while the replies
 * come in from other threads.
 */
#include "ServerTest.h"

#include <chrono>
#include <thread>

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "net/NetworkManager.h"
#include "net/http/NetWorkConfig.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "server/services/Profile.h"

namespace game {
namespace {

using namespace std::chrono_literals;

server::LocalServer::Options Hosting(server::LocalServer::Options options, const files::Path& folder) {
    options.resources = folder;
    return options;
}

} // namespace

// hosted_ is declared before server_, so the folder is settled from the options before they are
// moved into Hosting, which writes it back into them.
ServerTest::ServerTest(server::LocalServer::Options options, const Engine::Options& client)
    : GameTest(client),
      hosted_(options.resources.empty() ? files::Temporary("hosted") : options.resources),
      server_(Hosting(std::move(options), hosted_)) {
    // A global, which an earlier test may have moved.
    server::timeAhead = 0;
    files::Write(files::Persistent("net"), server_.NetFile());
    NetWorkConfig::Init();
    server_.ChangeNewPlayers(server::FinishTutorial); // a test of the tutorial takes this back
}

void ServerTest::Until(const std::function<bool()>& condition, std::source_location line) {
    constexpr std::chrono::duration<double> kFrame = 2ms;
    const auto end = std::chrono::steady_clock::now() + 30s;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end)
            throw std::runtime_error(
                fmt::format("{}:{}: waited in vain\n{}", line.file_name(), line.line(), TakeLog()));
        std::this_thread::sleep_for(kFrame);
        engine_.Step(kFrame.count());
    }
}

void ServerTest::LogIn(const std::string& account) {
    LogOn(account);
    LoginDataManager::Instance().SendHttpGameServer();
    Until([] { return LoginDataManager::Instance().EnterGame(); });
}

void ServerTest::LogOn(const std::string& account) {
    NetworkManager::Instance().ResetDispatcher();
    auto& platform = QXBridge::Instance();
    platform.Init(std::make_unique<QXEditor>());
    QXEditor::SetAccountId(account);
    platform.Logon();

    // Shared with the handler, so that the flag is still alive if Until throws before the handler
    // is removed. Its address is also the key for the removal.
    const auto listed = std::make_shared<bool>();
    auto& bus = EventManager::Instance();
    bus.RegisterEventMsg(SharedEventMsg::LoginSuccesseRefreshUI, listed.get(),
                         [listed](const Event&) { *listed = true; });
    // Clears what an earlier log-in left, or the wait in LogIn could end at once.
    LoginDataManager::Instance().SetEnterGame(false);
    LoginDataManager::Instance().SendHttpLoginServer(account, platform.User()->accessToken);
    Until([&] { return *listed; });
    bus.RemoveEventMsg(SharedEventMsg::LoginSuccesseRefreshUI, listed.get());
}

} // namespace game

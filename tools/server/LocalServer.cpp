/*
 * Joins the accounts, the game socket, the realm and the web service into one server within the
 * process. The web service gets functions instead of addresses, since the ports are known only
 * after the start. With an engine the server is polled in its Clocks phase; without one, the owner
 * has to call Poll.
 */
#include "server/LocalServer.h"

#include <fmt/format.h>

#include "engine/Engine.h"
#include "net/connection/Transport.h"
#include "server/WebService.h"

namespace server {

std::filesystem::path LocalServer::SampleContent() { return SERVER_CONTENT; }

LocalServer::LocalServer(Options options)
    : options_(std::move(options)),
      accounts_(options_.players),
      game_(options_.log),
      realm_(game_, accounts_, options_.players),
      web_(WebService(options_, accounts_, {[this] { return web_.Url(); }, [this] { return game_.Port(); }})) {
    game_.Start(options_.gamePort);
    web_.Start(options_.webPort);
    if (!Engine::Exists()) return;
    Engine::Get().During(Phase::Clocks, [self = std::weak_ptr(self_)] {
        // The weak reference makes this do nothing once self_ is gone.
        if (const auto server = self.lock()) (*server)->Poll();
    });
}

void LocalServer::Poll(std::chrono::milliseconds patience) {
    realm_.Flush();
    game_.Poll(patience);
}

void LocalServer::Stop() {
    web_.Stop();
    game_.Stop();
}

void LocalServer::Start() {
    // Takes the same port again, so clients find the server where it was.
    game_.Start(game_.Port());
    web_.Start(web_.Port());
}

std::string LocalServer::NetFile() const {
    return fmt::format("{}\n{}\n\nhttp://{}\n", web_.Url(), web_.Port(), kLoopback);
}

void LocalServer::ConnectDirectly() {
    otherTransport.Set([this] { return game_.DirectLine(); });
}

} // namespace server

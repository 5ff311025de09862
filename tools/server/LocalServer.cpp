#include "server/LocalServer.h"

#include <fmt/format.h>

#include "server/WebService.h"
#include "server/handlers/Handlers.h"

namespace server {

std::filesystem::path LocalServer::SampleContent() { return SERVER_CONTENT; }

LocalServer::LocalServer(Options options)
    : options_(std::move(options)),
      newcomer_(options_.content / "player"),
      game_(options_.log),
      web_(WebService(options_, accounts_, {[this] { return web_.Url(); }, [this] { return game_.Port(); }})) {
    HandleLogin(game_, accounts_, newcomer_);
    HandleHeartBeat(game_);

    game_.Start(options_.gamePort);
    web_.Start(options_.webPort);
}

void LocalServer::Stop() {
    web_.Stop();
    game_.Stop();
}

void LocalServer::Start() {
    game_.Start(game_.Port());
    web_.Start(web_.Port());
}

std::string LocalServer::NetFile() const {
    return fmt::format("{}\n{}\n\nhttp://{}\n", web_.Url(), web_.Port(), kLoopback);
}

} // namespace server

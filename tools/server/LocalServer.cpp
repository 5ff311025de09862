#include "server/LocalServer.h"

#include <fmt/format.h>

#include "server/WebService.h"

namespace server {

std::filesystem::path LocalServer::SampleContent() { return SERVER_CONTENT; }

LocalServer::LocalServer(Options options)
    : options_(std::move(options)),
      web_(WebService(options_, accounts_, {.web = [this] { return web_.Url(); }, .gamePort = [] { return 0; }})) {
    web_.Start(options_.webPort);
}

void LocalServer::Stop() { web_.Stop(); }

void LocalServer::Start() { web_.Start(web_.Port()); }

std::string LocalServer::NetFile() const {
    return fmt::format("{}\n{}\n\nhttp://{}\n", web_.Url(), web_.Port(), kLoopback);
}

} // namespace server

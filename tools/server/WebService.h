#pragma once
#include "server/LocalServer.h"

namespace server {

/// Where the server can be reached, which is known only once it listens.
struct Whereabouts {
    std::function<std::string()> web;
    std::function<int()> gamePort;
};

/// What the web host replies: the log-in web service to a POST, a file to anything else. Throws when the content is
/// wrong.
WebHost::Service WebService(const LocalServer::Options& options, Accounts& accounts, Whereabouts where);

} // namespace server

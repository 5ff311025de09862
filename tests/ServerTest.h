#pragma once
#include <source_location>

#include "GameTest.h"
#include "server/LocalServer.h"

namespace game {

/// A fresh client, and a local server of its own on free ports, to which its file "net" leads.
class ServerTest : public GameTest {
protected:
    /// Unless told otherwise, the resource host serves the empty folder `hosted_`.
    explicit ServerTest(server::LocalServer::Options options = {}, const Engine::Options& client = {.draw = false});

    /// Lets frames pass until the condition holds; ends the test when it doesn't in time. The player's waits won't do
    /// for what another thread brings: their seconds are over in no time. Here the client's are no shorter than real
    /// ones.
    void Until(const std::function<bool()>& condition, std::source_location line = std::source_location::current());

    /// Logs in as the player does on the log-in page, and waits until all data have come. Needs ConnectNet.
    void LogIn(const std::string& account = "ann");
    /// Does the first half of the log-in, until the server list is there.
    void LogOn(const std::string& account = "ann");

    const files::Path hosted_;
    server::LocalServer server_;
};

} // namespace game

#pragma once
#include <filesystem>
#include <string>

#include "server/Accounts.h"
#include "server/GameHost.h"
#include "server/WebHost.h"

namespace server {

/// All that the client needs of the outside world, on this machine. It listens from the moment it is made.
class LocalServer {
public:
    struct Options {
        int webPort = 0, gamePort = 0; ///< 0 takes a free one
        /// What the resource host serves, each file under its path in there. It need not exist yet. Its
        /// "version.txt" is what the version check is told; without one that is 1.0.0.
        std::filesystem::path resources{};
        /// The server list, the notices and the new player.
        std::filesystem::path content = SampleContent();
        GameHost::Log log{};
    };
    static std::filesystem::path SampleContent();

    /// Throws when a port is taken or the content is wrong.
    explicit LocalServer(Options options);

    /// Vanishes: connections break, and new ones are refused.
    void Stop();
    /// Comes back on the same ports. The keys that it has issued still hold.
    void Start();

    /// The log-in web service and the resource host.
    WebHost& Web() { return web_; }
    GameHost& Game() { return game_; }
    /// The text of the file "net" that leads a client here.
    std::string NetFile() const;

private:
    const Options options_;
    Accounts accounts_;
    const Player newcomer_;
    GameHost game_;
    WebHost web_;
};

} // namespace server

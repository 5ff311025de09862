#pragma once
#include <filesystem>
#include <string>

#include "server/Accounts.h"
#include "server/GameHost.h"
#include "server/Realm.h"
#include "server/WebHost.h"

namespace server {

/// All that the client needs of the outside world, on this machine. It listens from the moment it is made. If
/// there is an engine then, each of its frames polls the server; otherwise its owner does.
class LocalServer {
public:
    struct Options {
        int webPort = 0, gamePort = 0; ///< 0 takes a free one
        /// What the resource host serves, each file under its path in there. It need not exist yet. Its
        /// "version.txt" is what the version check is told; without one that is 1.0.0.
        std::filesystem::path resources{};
        /// The server list and the notices.
        std::filesystem::path content = SampleContent();
        /// Where the players are saved. Without it they end with the server.
        std::filesystem::path players{};
        GameHost::Log log{};
    };
    static std::filesystem::path SampleContent();

    /// Throws when a port is taken or the content is wrong.
    explicit LocalServer(Options options);

    /// Serves the game socket; see GameHost::Poll.
    void Poll(std::chrono::milliseconds patience = {});

    /// Vanishes: connections break, and new ones are refused.
    void Stop();
    /// Comes back on the same ports. The keys that it has issued still hold.
    void Start();

    /// The log-in web service and the resource host.
    WebHost& Web() { return web_; }
    GameHost& Game() { return game_; }
    /// The text of the file "net" that leads a client here.
    std::string NetFile() const;

    // --- For tests ---------------------------------------------------------------------------------------------------

    /// Lets the client of this process connect without a socket, so that each request is answered in the next frame.
    void ConnectDirectly();
    /// The player of an account, to be looked at or changed (see Handler.h) before or after the log-in. What is pushed
    /// to the player reaches the client in the next frame.
    Player& PlayerOf(const std::string& account) { return realm_.PlayerOf(account); }
    /// Is applied to each player who is made from now on, before the first log-in.
    void ChangeNewPlayers(std::function<void(Player&)> change) { realm_.ChangeNewPlayers(std::move(change)); }
    /// Answers the next such request with the code, and changes nothing.
    template <messages::WithId Request>
    void RefuseNext(int code) {
        realm_.RefuseNext(Request::ID, code);
    }
    /// Is asked about each request after the log-in. Any code but 0 refuses it.
    void RefuseBy(std::function<int(const Message& request)> judge) { realm_.RefuseBy(std::move(judge)); }

private:
    const Options options_;
    Accounts accounts_;
    GameHost game_;
    Realm realm_;
    WebHost web_;
    /// What the engine holds of the server, which it may outlive.
    const std::shared_ptr<LocalServer*> self_ = std::make_shared<LocalServer*>(this);
};

} // namespace server

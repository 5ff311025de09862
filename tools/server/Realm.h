#pragma once
#include <filesystem>

#include "proto/login.pb.h"
#include "server/Accounts.h"
#include "server/GameHost.h"

namespace server {

/// The account that begins far into the game. Any other name begins as a newcomer.
inline constexpr const char* kVeteran = "veteran";

/// The players, and what happens between them and the game socket: the log-in, and the handlers of all features.
class Realm {
public:
    /// Players are saved in the folder, unless it is empty.
    Realm(GameHost& host, const Accounts& accounts, std::filesystem::path folder);
    Realm(const Realm&) = delete;
    Realm& operator=(const Realm&) = delete;

    /// Loads or makes the player on first use. An account has the same one on all servers of the list.
    Player& PlayerOf(const std::string& account);
    /// Is applied to each player who is made from now on, after the steps of the features. May be empty.
    void ChangeNewPlayers(std::function<void(Player&)> change) { change_ = std::move(change); }
    /// Sends what was pushed outside of a handler, begins the new day for those who are playing at midnight, and ends
    /// what has a deadline.
    void Flush();
    /// Answers the next request with that id with the code, in place of its handler.
    void RefuseNext(std::uint32_t id, int code) { refusals_[id] = code; }
    /// Is asked before each handler. Any code but 0 refuses the request.
    void RefuseBy(std::function<int(const Message& request)> judge) { judge_ = std::move(judge); }

private:
    void LogIn(Session& session, const pb::ReqUserLogin& request);
    /// Prepares the player for today, and sends all that he owns.
    void FillClient(Session& session);
    void Handle(Session& session, const Message& request);
    /// Returns the code of the response. Unless that is success, the player is left unchanged.
    int Run(Player& player, const Message& request, Message* response);
    Player Create(const std::string& account) const;
    std::optional<Player> Load(const std::string& account) const;
    void Save(const Player& player) const;
    std::filesystem::path FileOf(const std::string& account) const;

    GameHost& host_;
    const Accounts& accounts_;
    const std::filesystem::path folder_;
    std::map<std::string, Player> players_;
    std::map<std::uint32_t, int> refusals_;
    std::function<int(const Message&)> judge_;
    std::function<void(Player&)> change_;
};

} // namespace server

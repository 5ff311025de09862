#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "server/Clock.h"

namespace server {

/// What the web service has issued to one account of the platform.
struct Account {
    std::string openId;
    std::int64_t userId = 0, loginTime = 0;
    std::string loginKey;  ///< proves the log-on when the address of a game server is asked for
    int serverId = 0;      ///< the one that was asked for last
    std::string serverKey; ///< proves that to the game server
};

/// Everybody who has logged on since the server was made. Callable from any thread.
class Accounts {
public:
    /// Notes in the folder which server each account has asked for last. Without a folder that ends with the server.
    explicit Accounts(std::filesystem::path folder = {}) : folder_(std::move(folder)) {}

    /// Any name is welcome, and keeps its user id. Each log-on brings a new key.
    Account LogOn(const std::string& openId);
    /// Issues the key for a game server; none unless the first three are those of the latest log-on.
    std::optional<Account> Admit(std::int64_t userId, std::int64_t loginTime, const std::string& loginKey,
                                 int serverId);
    std::optional<Account> Find(std::int64_t userId) const;

private:
    std::filesystem::path NoteOf(std::int64_t userId) const;

    const std::filesystem::path folder_;
    mutable std::mutex mutex_;
    std::map<std::int64_t, Account> accounts_;
};

/// Returns the same id for a name in every run of the server, so that a saved player keeps it.
std::int64_t UserIdOf(const std::string& openId);

} // namespace server

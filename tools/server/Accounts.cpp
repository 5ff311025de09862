/*
 * Keeps accounts in memory under an id that is computed from the name, and hands out keys in two
 * steps: LogOn issues the log-in key, and Admit takes it and issues the one for a game server. One
 * mutex guards the map, and callers get copies. With a folder, the last server of each account
 * also outlives the process.
 */
#include "server/Accounts.h"

#include <fmt/format.h>
#include <random>

#include "engine/base/Numbers.h"
#include "engine/files/Files.h"

namespace server {
namespace {

std::string NewKey() {
    std::random_device chance;
    // Each draw is padded to eight digits, so a key has 32.
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", chance(), chance(), chance(), chance());
}

} // namespace

Account Accounts::LogOn(const std::string& openId) {
    const std::lock_guard lock(mutex_);
    const auto userId = UserIdOf(openId);
    auto& account = accounts_[userId];
    account.openId = openId;
    account.userId = userId;
    account.loginTime = Now();
    account.loginKey = NewKey();
    // The note counts only while memory knows no server; one that is no number gives 0.
    if (const auto note = NoteOf(userId); account.serverId == 0 && !folder_.empty() && engine::files::Exists(note))
        account.serverId = engine::ParseNumber<int>(engine::files::Read(note)).value_or(0);
    return account;
}

std::optional<Account> Accounts::Admit(std::int64_t userId, std::int64_t loginTime, const std::string& loginKey,
                                       int serverId) {
    const std::lock_guard lock(mutex_);
    const auto found = accounts_.find(userId);
    if (found == accounts_.end()) return {};
    auto& account = found->second;
    if (account.loginTime != loginTime || account.loginKey != loginKey) return {};
    account.serverId = serverId;
    if (!folder_.empty()) engine::files::Write(NoteOf(userId), std::to_string(serverId));
    account.serverKey = NewKey();
    return account;
}

std::optional<Account> Accounts::Find(std::int64_t userId) const {
    const std::lock_guard lock(mutex_);
    const auto found = accounts_.find(userId);
    return found == accounts_.end() ? std::nullopt : std::optional(found->second);
}

std::filesystem::path Accounts::NoteOf(std::int64_t userId) const { return folder_ / fmt::format("{}.server", userId); }

std::int64_t UserIdOf(const std::string& openId) {
    constexpr std::int64_t kFirstUserId = 100'000'000, kUserIds = 900'000'000;
    std::int64_t hash = 0;
    // Stays below 900'000'000, so ids have nine digits. "ab" gives 97 * 257 + 98 = 25027, and the
    // id 100'025'027.
    for (const unsigned char letter : openId) hash = (hash * 257 + letter) % kUserIds;
    return kFirstUserId + hash;
}

} // namespace server

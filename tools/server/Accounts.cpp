#include "server/Accounts.h"

#include <chrono>
#include <fmt/format.h>
#include <random>

namespace server {
namespace {

constexpr std::int64_t kFirstUserId = 100001;

std::string NewKey() {
    std::random_device chance;
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", chance(), chance(), chance(), chance());
}

} // namespace

Account Accounts::LogOn(const std::string& openId) {
    const std::lock_guard lock(mutex_);
    const auto userId = userIds_.try_emplace(openId, kFirstUserId + std::ssize(userIds_)).first->second;
    auto& account = accounts_[userId];
    account.openId = openId;
    account.userId = userId;
    account.loginTime = Now();
    account.loginKey = NewKey();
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
    account.serverKey = NewKey();
    return account;
}

std::optional<Account> Accounts::Find(std::int64_t userId) const {
    const std::lock_guard lock(mutex_);
    const auto found = accounts_.find(userId);
    return found == accounts_.end() ? std::nullopt : std::optional(found->second);
}

std::int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

} // namespace server

#pragma once
#include "server/Accounts.h"
#include "server/GameHost.h"

/// What the game socket does beyond saying yes: one function and one source file for each feature. LocalServer calls
/// them all.
namespace server {

/// Checks the key, and fills the client. An account's first log-in on a server makes it a copy of the newcomer.
void HandleLogin(GameHost& host, const Accounts& accounts, const Player& newcomer);
void HandleHeartBeat(GameHost& host);

} // namespace server

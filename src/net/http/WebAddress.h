#pragma once
#include <string>

#include "framework/Namespace.h"

/// Which of the addresses that others send the client goes to. Those in the file "net" are the player's own choice, and
/// are taken as he wrote them.
namespace game::WebAddress {

bool IsHttps(const std::string& url);
/// Whether the platform may be sent there for a new package: `https://`, or the link of a store like `market://`.
bool IsPackageSource(const std::string& url);
/// https, or plain http to this machine.
bool IsAllowed(const std::string& url);

} // namespace game::WebAddress

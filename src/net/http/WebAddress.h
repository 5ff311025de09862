#pragma once
#include <string>

#include "framework/Namespace.h"

/// Which addresses the client speaks to. Code that starts an exchange of the engine directly has to ask here first.
namespace game::WebAddress {

bool IsHttps(const std::string& url);
/// Whether the platform may be sent there for a new package: `https://`, or the link of a store like `market://`.
bool IsPackageSource(const std::string& url);
/// https, or plain http to this machine.
bool IsAllowed(const std::string& url);

} // namespace game::WebAddress

#pragma once
#include <string>

#include "framework/Namespace.h"

/// Which addresses the client speaks to. Code that starts an exchange of the engine directly has to ask here first.
namespace game::WebAddress {

bool IsHttps(const std::string& url);
/// https, or plain http to this machine.
bool IsAllowed(const std::string& url);

} // namespace game::WebAddress

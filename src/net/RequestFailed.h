#pragma once
#include <string_view>

namespace game {

/// Posted on the bus of the application when the server refuses a request, before its handler runs, when a request
/// finds no connection, and when the connection is lost while the player waits for an answer.
inline constexpr std::string_view kRequestFailed = "REQUEST_FAILED";

} // namespace game

#pragma once
#include <cstdint>
#include <set>
#include <string_view>

namespace game {

/// Posted on the bus of the application when the server refuses a request, before its handler runs, when a request
/// finds no connection, and when the connection is lost while the player waits for an answer.
inline constexpr std::string_view kRequestFailed = "REQUEST_FAILED";

/// Posted on the bus of the scene when the connection is lost while the player waits for answers, with the ids of their
/// requests as LostRequests. The server may have handled these. So if the next tap might pay once more, the page
/// closes, turns to another tab, or drops what was chosen.
inline constexpr std::string_view kAnswerLost = "ANSWER_LOST";
using LostRequests = std::set<std::uint32_t>;

} // namespace game

#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// The name, level and head with which a chat shows the sender of a line.
struct ChatPlayerDataInfo {
    std::string PlayerName;
    int PlayerLv = 0;
    /// The ids of the portrait and of its frame.
    int PlayerHeadId = 0, PlayerHeadbg = 0;
};

/// One line of a personal chat or of the local chat. Its content is a player's text, never rich text.
struct ChatLine {
    std::string Content;
    std::int64_t Time = 0, PlayerId = 0;
    /// A page may keep the measured height of the line's row here; 0 until then.
    mutable float RowHeight = 0;
};

/// The lines of one chat, the oldest first.
using ChatLines = std::vector<ChatLine>;

} // namespace game

#pragma once
#include <cstdint>
#include <deque>
#include <string>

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
using ChatLines = std::deque<ChatLine>;
inline constexpr size_t kMostChatLines = 300;

/// Appends a line, and drops the oldest one of a full log.
inline void AppendChatLine(ChatLines& lines, ChatLine line) {
    lines.push_back(std::move(line));
    if (lines.size() > kMostChatLines) lines.pop_front();
}

} // namespace game

#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "proto/guild.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The guild chat as one sequence: first the history that the server sent on request, then the records that arrived
/// live. Records of black-listed senders are held back. The log posts no events; GuildManager, which owns it, does.
///
/// While the chat panel is closed, new records feed the floating tips of the hall, and a marker (a record of the type
/// GUILD_HISTORY) is put in front of the first one.
class GuildChatLog {
public:
    using Record = pb::MsgGuildChatRecord;

    int ChatCount() const { return static_cast<int>(history_.shown.size() + live_.shown.size()); }
    /// Returns null when the log has no record at that index.
    const Record* GetGuildChatRecordByIndex(int index) const;
    /// A copy of the whole sequence.
    std::vector<Record> Records() const;
    /// The number of donation requests before the index.
    int GetDonateionCountToChatIndex(int index) const;
    /// The index of the nearest donation request before the index; the index itself when there is none.
    int GetDonateionIndexToChatIndex(int index) const;

    /// The chat panel passes false when it is shown and true when it closes. Closing removes the marker.
    void SetNewChatTag(bool panelClosed);
    /// The number of records that wait for a floating tip.
    int NewChatRecordCount() const { return untipped_; }
    /// Takes the oldest record that waits for a floating tip.
    std::optional<Record> GetNewChatRecord();

    /// Whether the server has sent the history since the player entered the guild or reconnected.
    bool HasHistory() const { return hasHistory_; }

private:
    friend class GuildManager;

    /// The shown records and the held-back ones of either part of the sequence.
    struct Section {
        std::vector<Record> shown, heldBack;
    };

    /// Returns false when the record was held back.
    bool Add(const Record& record);
    void SetHistory(std::vector<Record> records);
    void Hide(std::int64_t senderId);
    void Restore(std::int64_t senderId);
    /// Drops the live records. The history stays until it is fetched again.
    void Restart();
    void Clear();

    bool IsDonationAt(int index) const;

    Section history_, live_;
    bool hasHistory_ = false, panelClosed_ = true;
    int untipped_ = 0;
};

} // namespace game

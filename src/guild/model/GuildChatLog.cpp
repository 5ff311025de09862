/*
 * Keeps the guild chat in two parts, history and live, which the index methods read as one
 * sequence. Each part has shown and held-back records: Add and SetHistory place a record by the
 * black list, and Hide and Restore move a sender's records across when that list changes. While
 * the panel is closed, untipped_ counts the records at the end of the live part that still wait
 * for a tip; Add raises it, Hide lowers it and Restart zeroes it.
 */
#include "guild/model/GuildChatLog.h"

#include <algorithm>

#include "framework/util/TimeTexts.h"
#include "social/model/FriendDataManager.h"

namespace game {
namespace {

using ChatRecords = std::vector<GuildChatLog::Record>;

bool IsMarker(const GuildChatLog::Record& record) { return record.type() == pb::GUILD_HISTORY; }

bool IsFromBlackList(const GuildChatLog::Record& record) {
    return FriendDataManager::Instance().IsBlackListed(record.player_id());
}

/// Returns whether there were any.
bool MoveRecordsOf(std::int64_t senderId, ChatRecords& from, ChatRecords& to) {
    const auto isOfSender = [senderId](const auto& record) { return record.player_id() == senderId; };
    std::ranges::copy_if(from, std::back_inserter(to), isOfSender);
    return std::erase_if(from, isOfSender) > 0;
}

} // namespace

const GuildChatLog::Record* GuildChatLog::GetGuildChatRecordByIndex(int index) const {
    if (index < 0 || index >= ChatCount()) return nullptr;
    // With 3 history records and 2 live ones, index 3 is the first live record.
    const auto place = static_cast<size_t>(index), inHistory = history_.shown.size();
    return place < inHistory ? &history_.shown[place] : &live_.shown[place - inHistory];
}

std::vector<GuildChatLog::Record> GuildChatLog::Records() const {
    std::vector<Record> records(history_.shown.begin(), history_.shown.end());
    records.insert(records.end(), live_.shown.begin(), live_.shown.end());
    return records;
}

int GuildChatLog::GetDonateionCountToChatIndex(int index) const {
    int count = 0;
    for (int i = 0; i < std::min(index, ChatCount()); ++i) count += IsDonationAt(i);
    return count;
}

// With donations at 1 and 4, index 4 gives 1, and index 1 gives 1 itself.
int GuildChatLog::GetDonateionIndexToChatIndex(int index) const {
    for (int i = std::min(index, ChatCount()) - 1; i >= 0; --i)
        if (IsDonationAt(i)) return i;
    return index;
}

void GuildChatLog::SetNewChatTag(bool panelClosed) {
    if (std::exchange(panelClosed_, panelClosed) == panelClosed) return;
    if (panelClosed)
        std::erase_if(live_.shown, IsMarker);
    else
        untipped_ = 0;
}

std::optional<GuildChatLog::Record> GuildChatLog::GetNewChatRecord() {
    // The oldest waiting record lies untipped_ places before the end; each step takes it and moves
    // one closer to the end.
    while (untipped_ > 0) {
        // A sort by time may have moved the marker among the new records.
        const Record& record = *(live_.shown.end() - untipped_--);
        if (!IsMarker(record)) return record;
    }
    return {};
}

bool GuildChatLog::Add(const Record& record) {
    // A held-back record raises no marker and waits for no tip.
    if (IsFromBlackList(record)) {
        live_.heldBack.push_back(record);
        return false;
    }
    if (panelClosed_ && untipped_ == 0 && std::ranges::none_of(live_.shown, IsMarker)) {
        Record& marker = live_.shown.emplace_back();
        marker.set_type(pb::GUILD_HISTORY);
        marker.set_time(MiscUtil::CurrentTimestap());
    }
    live_.shown.push_back(record);
    if (panelClosed_) ++untipped_;
    return true;
}

void GuildChatLog::SetHistory(std::vector<Record> records) {
    // Sorting before the split leaves both lists in order of time.
    std::ranges::stable_sort(records, {}, &Record::time);
    history_ = {};
    for (auto& record : records)
        (IsFromBlackList(record) ? history_.heldBack : history_.shown).push_back(std::move(record));
    hasHistory_ = true;
}

void GuildChatLog::Hide(std::int64_t senderId) {
    // Count before the records move, while the last untipped_ records are still the waiting ones.
    // With 3 waiting and 2 of them from this sender, 1 remains.
    untipped_ -= static_cast<int>(
        std::ranges::count(live_.shown.end() - untipped_, live_.shown.end(), senderId, &Record::player_id));
    for (Section* section : {&history_, &live_}) MoveRecordsOf(senderId, section->shown, section->heldBack);
}

void GuildChatLog::Restore(std::int64_t senderId) {
    for (Section* section : {&history_, &live_})
        if (MoveRecordsOf(senderId, section->heldBack, section->shown))
            std::ranges::stable_sort(section->shown, {}, &Record::time);
}

void GuildChatLog::Restart() {
    // panelClosed_ is kept, because it follows the panel and not the connection.
    live_ = {};
    untipped_ = 0;
    hasHistory_ = false;
}

void GuildChatLog::Clear() {
    Restart();
    history_ = {};
}

// The index must lie below ChatCount, since the lookup result is not checked for null.
bool GuildChatLog::IsDonationAt(int index) const {
    return GetGuildChatRecordByIndex(index)->type() == pb::GUILD_CHAT_DONATION;
}

} // namespace game

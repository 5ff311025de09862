// The donations of GuildManager, and the chat in which they are shown.
#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/TimeTexts.h"
#include "guild/model/GuildManager.h"
#include "guild/model/HistoryManager.h"
#include "player/model/PlayerDataManager.h"
#include "tables/items/Item.h"

namespace game {
namespace {

constexpr auto kDonationId = &pb::MsgDonationInfo::donation_id;

// The record names the donation by id and copies none of its progress, so later changes in
// donations_ need no change to the chat.
pb::MsgGuildChatRecord ChatRecordOf(const pb::MsgDonationInfo& donation) {
    pb::MsgGuildChatRecord record;
    record.set_type(pb::GUILD_CHAT_DONATION);
    record.set_player_id(donation.player_id());
    record.set_donation_id(donation.donation_id());
    record.set_time(donation.time());
    return record;
}

// An item that the table does not know counts as one that cannot be donated.
bool CanBeDonated(int itemId) {
    const auto* item = ItemCSVData::Instance().Lookup(itemId);
    return item && item->Guild;
}

} // namespace

const pb::MsgDonationInfo* GuildManager::GetGuildDonation(std::int64_t donationId) const {
    return FindById(donations_, donationId, kDonationId);
}

// Also returns an own donation whose time is over; HasSelfDonation is the one that checks the end
// time.
const pb::MsgDonationInfo* GuildManager::SelfDonation() const {
    return ownDonationId_ ? GetGuildDonation(*ownDonationId_) : nullptr;
}

bool GuildManager::HasSelfDonation() const {
    const auto* own = SelfDonation();
    return own && MiscUtil::CurrentTimestap() < own->end_time();
}

// The set drops duplicates and puts the ids in ascending order.
std::vector<int> GuildManager::DonateItems() const {
    std::set<int> ids;
    std::ranges::copy_if(HistoryManager::Instance().ItemIds(), std::inserter(ids, ids.end()), CanBeDonated);
    return MiscUtil::AsList(ids);
}

bool GuildManager::CanApplyDonate() const {
    if (!guild_ || std::ranges::none_of(HistoryManager::Instance().ItemIds(), CanBeDonated)) return false;
    // While the own donation runs, received and progress decide: 2 of 5 gives true, 5 of 5 gives
    // false. Once it has ended, the answer is true whatever they hold.
    if (const auto* own = SelfDonation()) return !HasSelfDonation() || own->received() < own->progress();
    // The server may have confirmed a donation that is not in donations_ yet. Its id then blocks a
    // second request.
    return confirmedDonationId_ <= 0;
}

// Sums in 64 bits, as the total of many int amounts could exceed an int.
std::int64_t GuildManager::MineDonateCount() const {
    std::int64_t count = 0;
    for (const auto& [donationId, num] : given_) count += num;
    return count;
}

int GuildManager::GetDonationItemNum(std::int64_t donationId) const {
    const auto found = given_.find(donationId);
    return found == given_.end() ? 0 : found->second;
}

// Stores just the id. The donation itself comes through NotifyApplyDonateItem, which also sets
// ownDonationId_.
void GuildManager::ConfirmOwnDonation(const pb::ResApplyDonateItem& answer) {
    confirmedDonationId_ = answer.mine_donation_id();
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_APPLY_DONATE_ITEM);
}

void GuildManager::NotifyApplyDonateItem(const pb::S2CNotifyApplyDonateItem& added) {
    if (!guild_ || !added.has_donations()) return;
    const auto& donation = added.donations();
    // A donation that is already listed is updated in place. It must not reach the chat again, so
    // only the change is announced.
    if (!PutById(donations_, donation, kDonationId))
        return EventManager::Instance().PostNotification(SharedEventMsg::GUILD_DONATION_CHANGE);
    if (donation.player_id() == PlayerDataManager::Instance().PlayerId) {
        ownDonationId_ = donation.donation_id();
        EventManager::Instance().PostNotification(SharedEventMsg::GUILD_DONATE_UPDATE);
    }
    // The donation is stored by now, so a listener of the chat event can look it up by the id in
    // the record.
    NotifyAddChatRecord(ChatRecordOf(donation));
}

void GuildManager::NotifyDonationChange(const pb::S2CNotifyDonationChange& change) {
    if (!guild_) return;
    // An unknown id changes nothing, but the event is still posted.
    if (auto* donation = FindDonation(change.donation_id())) {
        donation->set_progress(change.progress());
        donation->set_close(change.close());
    }
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_DONATION_CHANGE);
}

void GuildManager::NotifyDonationRecordAdd(const pb::S2CNotifyDonationRecordAdd& added) {
    if (!guild_ || !added.has_record()) return;
    // ownDonationId_ is set only once its donation is in donations_, and InitDonations renews both
    // together; the unchecked lookup below rests on this. Code that removes single donations would
    // have to reset the id as well.
    if (!ownDonationId_) return log::Error("NotifyDonationRecordAdd Error");
    *FindDonation(*ownDonationId_)->add_record() = added.record();
}

void GuildManager::NotifyMineDonationChange(const pb::S2CNotifyMineDonationChange& change) {
    // The number is the new total for this donation and replaces the old one; adding it would
    // count earlier gifts twice.
    if (change.has_mine()) given_[change.mine().donation_id()] = change.mine().num();
}

void GuildManager::CollectDonation(std::int64_t donationId, int received) {
    auto* donation = FindDonation(donationId);
    if (!donation) return;
    // The answer carries the total received so far, so the reward is the difference: 2 before and
    // 5 now give 3 items. A negative total counts as 0. This has to be worked out before
    // set_received overwrites the old total.
    const ResourceItem collected(pb::RESOURCE_ITEM, donation->item_id(),
                                 std::max(received, 0) - std::max(donation->received(), 0));
    donation->set_received(received);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_DONATE_UPDATE);
    CommonRewardManager::Instance().Reward(ResourceItems{collected});
}

void GuildManager::NotifyAddChatRecord(const pb::MsgGuildChatRecord& record) {
    // No event is posted for a record that the log holds back.
    if (guild_ && chat_.Add(record))
        EventManager::Instance().PostNotification(SharedEventMsg::GUILD_CHAT_NORMAL, record);
}

void GuildManager::ResGuildHistoryChat(const pb::ResGuildHistoryChat& answer) {
    if (!guild_) return;
    auto records = MiscUtil::AsList(answer.record());
    // Only the donations from the guild's initial data are added. Later ones stand behind them in
    // donations_ and went into the live chat on arrival: with 4 at the start and 1 since, the
    // history takes the first 4, and the fifth does not show twice.
    std::ranges::transform(std::span(donations_).first(donationsInHistory_), std::back_inserter(records), ChatRecordOf);
    chat_.SetHistory(std::move(records));
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_CHAT_HISTORY);
}

// Given an empty message, this clears the list, the count and the own id, which is how ForgetGuild
// uses it.
void GuildManager::InitDonations(const pb::MsgMineGuildInfo& mine) {
    donations_ = MiscUtil::AsList(mine.donations());
    donationsInHistory_ = donations_.size();
    const auto* own = FindById(donations_, PlayerDataManager::Instance().PlayerId, &pb::MsgDonationInfo::player_id);
    ownDonationId_ = own ? std::optional(own->donation_id()) : std::nullopt;
}

pb::MsgDonationInfo* GuildManager::FindDonation(std::int64_t donationId) {
    return FindById(donations_, donationId, kDonationId);
}

} // namespace game

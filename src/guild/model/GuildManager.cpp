// The guild, its members, and the way into a guild. Donations, chat and the fight have sources of their own.
#include "guild/model/GuildManager.h"

#include "common/model/Guards.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "proto/friends.pb.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

// The fields by which the list helpers tell entries apart; PutById replaces an entry with the same
// key instead of adding a second one.
constexpr auto kMemberId = &pb::MsgGuildPlayerInfo::player_id;
constexpr auto kApplicantId = &pb::MsgApplyGuildPlayer::player_id;
constexpr auto kGuildId = &pb::MsgBreifGuildInfo::uid;

// Posts the event without a payload when there is no member, so listeners must cope with both
// forms.
void PostWithMember(std::string_view event, const std::optional<pb::MsgGuildPlayerInfo>& member) {
    auto& bus = EventManager::Instance();
    member ? bus.PostNotification(event, *member) : bus.PostNotification(event);
}

} // namespace

void GuildManager::Init() {
    const auto onBlackList = [this](std::string_view event, void (GuildChatLog::*move)(std::int64_t)) {
        // The handler outlives this call, so it captures the method pointer by value.
        EventManagerEx::Instance().RegisterEventMsg(event, this, [this, move](const Event& e) {
            if (const auto* player = e.Find<pb::MsgFriendInfo>()) (chat_.*move)(player->uid());
            // Hidden or restored records can lie anywhere in the sequence and shift the indexes
            // behind them, so the chat is announced as a whole.
            EventManager::Instance().PostNotification(SharedEventMsg::GUILD_CHAT_HISTORY);
        });
    };
    onBlackList(SharedEventMsg::MgrToUI_AddBlackList, &GuildChatLog::Hide);
    onBlackList(SharedEventMsg::MgrToUI_DeleteBlackList, &GuildChatLog::Restore);
}

const pb::MsgGuildPlayerInfo* GuildManager::GetGuildPlayer(std::int64_t playerId) const {
    return FindById(players_, playerId, kMemberId);
}

const pb::MsgGuildPlayerInfo* GuildManager::SelfGuildPlayerInfo() const {
    return GetGuildPlayer(PlayerDataManager::Instance().PlayerId);
}

// With a limit of 2, one secretary gives true and two give false.
bool GuildManager::CheckCanUpAccess() const {
    return std::ranges::count(players_, pb::GUILD_SECRETARY, &pb::MsgGuildPlayerInfo::access) <
           *DiscreteCSVData::Instance().GUILD_SECRETRAY_COUNT;
}

// Copies the player's current data into his own entry in the member list, without a message from
// the server. Does nothing while he is not listed, and posts no event.
void GuildManager::UpdateSelfInfo() {
    const auto& player = PlayerDataManager::Instance();
    auto* self = FindPlayer(player.PlayerId);
    if (!self) return;
    self->set_head_portrait_id(player.PortraitId);
    self->set_head_frame_id(player.HeadFrame);
    self->set_assistor(player.AssistorId);
    self->set_skin_id(0); // the one that the player has chosen for this assistant
    self->set_name(player.PlayerName);
    self->set_level(player.Level);
    self->set_sign(player.Sign);
}

bool GuildManager::CheckInApplys(std::int64_t guildId) const { return FindById(appliedTo_, guildId, kGuildId); }

// The end time itself still counts as waiting: with 100 stored, the answer is false at 100 and
// true at 101.
bool GuildManager::CanEnterGuild() const { return withdrawEndTime_ < MiscUtil::CurrentTimestap(); }

// Takes over the complete state at login and after a reconnect. Everything set here replaces the
// old value, so entries that the server no longer sends disappear.
void GuildManager::InitGuildInfo(const pb::S2CNotifyGuildInfoInit& init) {
    if (init.mine().has_mine_guild())
        UpdateGuildInfo(init.mine());
    else if (guild_)
        NotifyGuildDismiss(); // he lost it while the connection was down
    // Has to come after the branch above, because NotifyGuildDismiss clears appliedTo_.
    appliedTo_ = MiscUtil::AsList(init.applys());
    Remember(appliedTo_);
    given_.clear();
    for (const auto& gift : init.mine_donate()) given_[gift.donation_id()] = gift.num();
    // Lets CanApplyDonate know of an own donation even when the list does not hold it.
    confirmedDonationId_ = init.mine_donation_id();
    withdrawEndTime_ = init.withdraw_time();
}

void GuildManager::EnterGuild(const pb::MsgMineGuildInfo& mine) {
    // Checked before anything changes, so a message without a guild leaves the present state
    // untouched.
    if (!mine.has_mine_guild()) return log::Error("The player has entered a guild that the message does not hold");
    UpdateGuildInfo(mine);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_ENTER, mine.mine_guild());
}

void GuildManager::NotifyGuildDismiss() {
    // The state goes first, so listeners of the event already find no guild. The guilds in seen_
    // and the waiting time are kept.
    ForgetGuild();
    appliedTo_.clear();
    browsed_.clear();
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_DISMISS);
}

// Adds the waiting time that CanEnterGuild checks; a plain dismissal does not change it.
void GuildManager::Withdraw(const pb::ResWithdrawGuild& answer) {
    NotifyGuildDismiss();
    withdrawEndTime_ = answer.withdraw_time();
}

void GuildManager::UpdateGuildeInfo(const pb::S2CNotifyGuildInfoChange& change) {
    if (!guild_) return;
    // All five fields are overwritten, so the message has to carry the unchanged ones too.
    guild_->set_name(change.name());
    guild_->set_desc(change.desc());
    guild_->set_flag(change.flag());
    guild_->set_mark(change.mark());
    guild_->set_examine(change.examine());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_UPDATE_GUILD_INFO);
}

void GuildManager::UpdateGuildAnnounce(const pb::S2CNotifyGuildAnnounceChange& change) {
    if (!guild_) return;
    guild_->set_announce(change.announce());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_UPDATE_ANNOUNCE);
}

void GuildManager::NotifyGuildPlayerAdd(const pb::S2CNotifyGuildPlayerAdd& added) {
    if (!guild_ || !added.has_player()) return;
    // A member who is already listed is only updated. Raising the count for him would make it
    // differ from the list.
    if (!PutById(players_, added.player(), kMemberId))
        return PostWithMember(SharedEventMsg::GUILD_UPDATE_PLAYER, added.player());
    ChangeMemberCount(+1);
    PostWithMember(SharedEventMsg::GUILD_ADD_PLAYER, added.player());
}

void GuildManager::NotifyRemoveGuildPlayer(const pb::S2CNotifyRemoveGuildPlayer& removed) {
    if (!guild_) return;
    // Taken out as a value, because the event below still needs the member after
    // NotifyGuildDismiss has cleared the list.
    const auto member = TakeById(players_, removed.player_id(), kMemberId);
    // Must run before NotifyGuildDismiss, which resets the guild that the count belongs to. A
    // player who was not listed does not lower the count.
    if (member) ChangeMemberCount(-1);
    RemoveFromFight(removed.player_id());
    // When the player himself is removed, GUILD_DISMISS is posted first and GUILD_REAMOVE_PLAYER
    // after it.
    if (removed.player_id() == PlayerDataManager::Instance().PlayerId) NotifyGuildDismiss();
    PostWithMember(SharedEventMsg::GUILD_REAMOVE_PLAYER, member);
}

void GuildManager::NotifyGuildPlayerAccessChange(const pb::S2CNotifyGuildPlayerAccessChange& change) {
    if (!guild_) return;
    auto* member = FindPlayer(change.player_id());
    // For an unknown player the event goes out without a payload.
    if (!member) return PostWithMember(SharedEventMsg::GUILD_UPDATE_PLAYER, {});
    member->set_access(change.access());
    PostWithMember(SharedEventMsg::GUILD_UPDATE_PLAYER, *member);
}

void GuildManager::FlushGuildPlayers(const pb::ResFlushGuildPlayers& answer) {
    if (!guild_) return;
    players_ = MiscUtil::AsList(answer.players());
    membersFresh_.Answered();
    fight_.fresh.Expire(); // the members come without their scores
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_PLAYER_FLUSH);
}

void GuildManager::NotifyGuildPlayerApply(const pb::S2CNotifyGuildPlayerApply& applied) {
    if (!guild_) return;
    // A repeated application updates the applicant's entry instead of listing him twice.
    for (const auto& applicant : applied.applys()) PutById(applicants_, applicant, kApplicantId);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_PLAYER_APPLY);
}

void GuildManager::NotifyRemoveGuildApplyPlayer(const pb::S2CNotifyRemoveGuildApplyPlayer& removed) {
    if (!guild_) return;
    if (!TakeById(applicants_, removed.player_id(), kApplicantId))
        log::Error("NotifyRemoveGuildApplyPlayer Error : {}", removed.player_id());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_PLAYER_APPLY);
}

void GuildManager::FlushGuildList(const pb::ResFlushGuildList& answer) {
    browsed_ = MiscUtil::AsList(answer.list());
    Remember(browsed_);
    // The new list may hold later data on guilds that the player has applied to, so those copies
    // are renewed. Guilds that it lacks keep their old data.
    for (auto& applied : appliedTo_)
        if (const auto* fresh = FindById(browsed_, applied.uid(), kGuildId)) applied = *fresh;
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FRESH_FRESH_APPLYS);
}

void GuildManager::FlushSelectGuild(const pb::ResGuildSelect& answer) {
    // Clearing first means that a search without a result leaves an empty list along with the
    // toast.
    browsed_.clear();
    answer.has_guild() ? browsed_.push_back(answer.guild()) : Toast("UI_PAGE_GUILD_SEARCH_NONE");
    Remember(browsed_);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FRESH_FRESH_APPLYS);
}

void GuildManager::ApplyEnterGuild(const pb::ResEnterGuild& answer) {
    // The answer holds only the id, so the entry comes from seen_. browsed_ would not do, as
    // another list may have replaced it since the request.
    const auto guild = seen_.find(answer.uid());
    if (guild == seen_.end()) return log::Error("ResEnterGuild Error : {}", answer.uid());
    PutById(appliedTo_, guild->second, kGuildId);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FRESH_FRESH_APPLYS);
}

void GuildManager::NotifyRemoveApplyGuildList(const pb::S2CNotifyRemoveApplyGuildList& removed) {
    for (const auto uid : removed.uid())
        if (!TakeById(appliedTo_, uid, kGuildId)) log::Error("NotifyRemoveApplyGuildList Error : {}", uid);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FRESH_FRESH_APPLYS);
}

// Collects guilds from every list that arrives, with the latest data winning, for ApplyEnterGuild
// to look up.
void GuildManager::Remember(const std::vector<pb::MsgBreifGuildInfo>& guilds) {
    for (const auto& guild : guilds) seen_[guild.uid()] = guild;
}

void GuildManager::UpdateGuildInfo(const pb::MsgMineGuildInfo& mine) {
    // After a reconnect, an open page goes on showing the chat history and the rankings that it has fetched.
    const bool isSameGuild = guild_ && guild_->uid() == mine.mine_guild().uid();
    // Decided while guild_ still holds the old guild. For the same guild only the live chat is
    // dropped; its donation records return with the next history, since InitDonations counts all
    // donations as part of it. For another guild everything goes, so nothing of the old one shows.
    isSameGuild ? chat_.Restart() : ForgetGuild();

    guild_ = mine.mine_guild();
    players_ = MiscUtil::AsList(mine.players());
    membersFresh_.Answered();
    applicants_ = MiscUtil::AsList(mine.applys());
    InitDonations(mine);
    InitGuildFight(mine);
}

// Clears all data of the guild without posting an event, which is left to the caller. With guild_
// empty, handlers that test it ignore late messages.
void GuildManager::ForgetGuild() {
    guild_.reset();
    players_.clear();
    applicants_.clear();
    InitDonations({});
    chat_.Clear();
    fight_ = {};
}

// Needs a guild. Adding in 64 bits and then clamping avoids overflow: 0 with -1 stays 0, and the
// largest int with +1 stays as it is.
void GuildManager::ChangeMemberCount(int change) {
    guild_->set_num(static_cast<int>(
        std::clamp<std::int64_t>(std::int64_t{guild_->num()} + change, 0, std::numeric_limits<int>::max())));
}

// Returns null for a player who is no member. The pointer must not be kept across changes to
// players_.
pb::MsgGuildPlayerInfo* GuildManager::FindPlayer(std::int64_t playerId) {
    return FindById(players_, playerId, kMemberId);
}

} // namespace game

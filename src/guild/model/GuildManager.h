#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/DataModel.h"
#include "framework/util/Freshness.h"
#include "guild/model/GuildChatLog.h"

namespace game {

/// The members' ranking at one fort of the guild fight, as far as its pages have arrived.
struct GuildFightPlayerRankData {
    int MissionId = 0;
    /// The highest damage first.
    std::vector<pb::MsgGuildFightPlayerRank> Ranks;
    /// The page that arrived last, and the number of pages.
    int CurrPage = 0, MaxPage = 0;
};

/// The player's guild with its members, donations, chat and guild fight, and the guilds that the player could join.
///
/// Pointers and references that the queries return are valid until the next message, so a page keeps ids or copies.
/// Events go to EventManager and have no payload unless one is named. Pushes about the own guild are ignored while the
/// player is in none.
class GuildManager final : public DataModel<GuildManager> {
public:
    using PlayerIds = std::vector<std::int64_t>;

    void Init() override;

    // --- The own guild -----------------------------------------------------------------------------------------------
    /// Returns null when the player is in no guild. Events: GUILD_ENTER (with this record), GUILD_DISMISS,
    /// GUILD_UPDATE_GUILD_INFO, GUILD_UPDATE_ANNOUNCE.
    const pb::MsgBreifGuildInfo* GuildInfo() const { return guild_ ? &*guild_ : nullptr; }
    /// The name is empty when the player is in no guild.
    std::string GuildName() const { return guild_ ? guild_->name() : std::string(); }
    /// The members in the server's order. Events: GUILD_PLAYER_FLUSH, and GUILD_ADD_PLAYER, GUILD_UPDATE_PLAYER and
    /// GUILD_REAMOVE_PLAYER with the pb::MsgGuildPlayerInfo (the last two without it for an unknown member).
    const std::vector<pb::MsgGuildPlayerInfo>& GuildPlayers() const { return players_; }
    /// Returns null for a player who is no member.
    const pb::MsgGuildPlayerInfo* GetGuildPlayer(std::int64_t playerId) const;
    const pb::MsgGuildPlayerInfo* SelfGuildPlayerInfo() const;
    /// The players who wait for approval. Event: GUILD_PLAYER_APPLY.
    const std::vector<pb::MsgApplyGuildPlayer>& GuildApplys() const { return applicants_; }
    /// Whether there is room for another secretary.
    bool CheckCanUpAccess() const;
    /// Copies the player's current name, level, sign, portrait, frame and assistant into the own member record.
    void UpdateSelfInfo();
    /// Whether the members have to be asked for again, since nobody tells of their levels and of who is online.
    bool MembersAreOld() const { return membersFresh_.IsOld(); }

    // --- Joining. Both lists post GUILD_FRESH_FRESH_APPLYS -----------------------------------------------------------
    /// The last browse list or search result.
    const std::vector<pb::MsgBreifGuildInfo>& FreshGuilds() const { return browsed_; }
    /// The guilds that have not answered the player's application yet.
    const std::vector<pb::MsgBreifGuildInfo>& ApplyGuilds() const { return appliedTo_; }
    bool CheckInApplys(std::int64_t guildId) const;
    /// After leaving a guild, the player can't join another until this time has passed.
    std::int64_t WidthdrawEndTime() const { return withdrawEndTime_; }
    bool CanEnterGuild() const;

    // --- Donations ---------------------------------------------------------------------------------------------------
    /// All requests for items, open or closed. Event: GUILD_DONATION_CHANGE.
    const std::vector<pb::MsgDonationInfo>& GuildDonations() const { return donations_; }
    const pb::MsgDonationInfo* GetGuildDonation(std::int64_t donationId) const;
    /// The player's own request, which may have ended; null without one. Event: GUILD_DONATE_UPDATE.
    const pb::MsgDonationInfo* SelfDonation() const;
    /// Whether the own request is still running.
    bool HasSelfDonation() const;
    /// The id of the own request, or 0 until the server has confirmed it. Event: GUILD_APPLY_DONATE_ITEM.
    std::int64_t MineDonationID() const { return confirmedDonationId_; }
    /// The ids of the items that the player may request, ascending.
    std::vector<int> DonateItems() const;
    /// The red point: the player can make a request, or donated items wait to be collected.
    bool CanApplyDonate() const;
    /// How many items the player has given in all, and to one request.
    std::int64_t MineDonateCount() const;
    int GetDonationItemNum(std::int64_t donationId) const;

    // --- Chat --------------------------------------------------------------------------------------------------------
    /// Events: GUILD_CHAT_NORMAL with the appended pb::MsgGuildChatRecord, and GUILD_CHAT_HISTORY when the history has
    /// arrived or the black list has changed. Lines are sent with ChatDispatcher.
    GuildChatLog& Chat() { return chat_; }

    // --- The guild fight. A fort is identified by the id of its mission ----------------------------------------------
    /// Returns null when there is none. Its unlock_time is -1 once the fight is open. Events: GUILD_FIGHT_OPEN,
    /// GUILD_FIGHT_STATUS_CHANGE, GUILD_FIGHT_SIGNUP_SUCC, GUILD_FIGHT_FORT_ALLOCATION_CHANGE,
    /// GUILD_FIGHT_REMOVE_PEOPLE_FROM_FORT.
    const pb::MsgGuildFightData* GuildFightData() const { return fight_.data ? &*fight_.data : nullptr; }
    /// The members who have signed up and are at no fort.
    PlayerIds UnAllocationPlayers() const;
    /// The members at a fort; empty for an unknown fort.
    PlayerIds GetFortAllocationInfoByMissionId(int missionId) const;
    /// The fort of a member; -1 for none.
    int GetMissionIdByAllocPeopleId(std::int64_t playerId) const;
    /// The higher score first, then the higher damage; players who are no members come last. The members' scores arrive
    /// with GUILD_FIGHT_RECV_FORT_INNER_RANK, and the sign-ups are then in this order.
    PlayerIds SortedByScore(const PlayerIds& playerIds) const;
    /// Is null until a page has arrived. Events: GUILD_FIGHT_RECV_FORT_PLAYER_RANK, GUILD_FIGHT_RECV_FORT_LOCATION.
    const GuildFightPlayerRankData* FortRanks(int missionId) const;
    /// Whether a ranking has to be asked for again: that of the guilds, that of the members, or that at the fort of a
    /// mission. A fight, a new phase, a new connection and a new list of the members make all of them old.
    bool IsRankingOld(int ranking) const { return fight_.fresh.IsOld(ranking); }
    static constexpr int kGuildRanking = 0, kMemberRanking = -1;
    /// Called by the hall page when it is released, such as for a fight.
    void LeaveFightRankings();
    /// The ranking of the guilds; none until it has arrived. Event: GUILD_FIGHT_RECV_OUT_RANK.
    const std::optional<std::vector<pb::MsgGuildFightRank>>& GuildFightOutRanks() const { return fight_.guildRanks; }
    /// Whether the own guild is in that ranking.
    bool GuildFightOutRanksContains() const;
    /// The past cycles; none until they have arrived. Event: GUILD_FIGHT_FORT_HISTORY.
    const std::optional<std::vector<pb::MsgGuildFightHistory>>& GuildFightHistory() const { return fight_.history; }

    // --- Messages: membership (GuildManager.cpp) ---------------------------------------------------------------------
    void InitGuildInfo(const pb::S2CNotifyGuildInfoInit& init);
    /// The player has founded or joined a guild.
    void EnterGuild(const pb::MsgMineGuildInfo& mine);
    void NotifyGuildDismiss();
    void Withdraw(const pb::ResWithdrawGuild& answer);
    void UpdateGuildeInfo(const pb::S2CNotifyGuildInfoChange& change);
    void UpdateGuildAnnounce(const pb::S2CNotifyGuildAnnounceChange& change);
    void NotifyGuildPlayerAdd(const pb::S2CNotifyGuildPlayerAdd& added);
    void NotifyRemoveGuildPlayer(const pb::S2CNotifyRemoveGuildPlayer& removed);
    void NotifyGuildPlayerAccessChange(const pb::S2CNotifyGuildPlayerAccessChange& change);
    void FlushGuildPlayers(const pb::ResFlushGuildPlayers& answer);
    void NotifyGuildPlayerApply(const pb::S2CNotifyGuildPlayerApply& applied);
    void NotifyRemoveGuildApplyPlayer(const pb::S2CNotifyRemoveGuildApplyPlayer& removed);
    void FlushGuildList(const pb::ResFlushGuildList& answer);
    void FlushSelectGuild(const pb::ResGuildSelect& answer);
    void ApplyEnterGuild(const pb::ResEnterGuild& answer);
    void NotifyRemoveApplyGuildList(const pb::S2CNotifyRemoveApplyGuildList& removed);

    // --- Messages: donations and chat (GuildDonations.cpp) -----------------------------------------------------------
    void ConfirmOwnDonation(const pb::ResApplyDonateItem& answer);
    void NotifyApplyDonateItem(const pb::S2CNotifyApplyDonateItem& added);
    void NotifyDonationChange(const pb::S2CNotifyDonationChange& change);
    void NotifyDonationRecordAdd(const pb::S2CNotifyDonationRecordAdd& added);
    void NotifyMineDonationChange(const pb::S2CNotifyMineDonationChange& change);
    /// Stores how many items of a request are collected now, and shows the new ones as a reward.
    void CollectDonation(std::int64_t donationId, int received);
    void NotifyAddChatRecord(const pb::MsgGuildChatRecord& record);
    void ResGuildHistoryChat(const pb::ResGuildHistoryChat& answer);

    // --- Messages: the guild fight (GuildFight.cpp) ------------------------------------------------------------------
    void S2CNotifyGuildFightUnlock();
    void S2CNotifyGuildFightStatus(const pb::S2CNotifyGuildFightStatus& change);
    void S2CNotifyGuiltFightLeftCount(const pb::S2CNotifyGuiltFightLeftCount& change);
    void S2CNotifyGuildPlayerSignUp(const pb::S2CNotifyGuildPlayerSignUp& signUp);
    void S2CNotifyDipatchChange(const pb::S2CNotifyDipatchChange& change);
    void S2CNotifyRemoveDispatchPlayer(const pb::S2CNotifyRemoveDispatchPlayer& removed);
    void ResGuildFightInnerRank(const pb::ResGuildFightInnerRank& answer);
    void ResGuildFightPlayerRank(const pb::ResGuildFightPlayerRank& answer);
    void ResPlayerRankLocate(const pb::ResPlayerRankLocate& answer);
    void ResGuildFightRank(const pb::ResGuildFightRank& answer);
    void ResGuildFightHistory(const pb::ResGuildFightHistory& answer);

private:
    struct Fight {
        std::optional<pb::MsgGuildFightData> data;
        std::map<int, GuildFightPlayerRankData> fortRanks;
        std::optional<std::vector<pb::MsgGuildFightRank>> guildRanks;
        std::optional<std::vector<pb::MsgGuildFightHistory>> history;
        Freshness fresh{MiscUtil::MILLIS_PER_MINUTE};
    };

    void Remember(const std::vector<pb::MsgBreifGuildInfo>& guilds);
    void UpdateGuildInfo(const pb::MsgMineGuildInfo& mine);
    void ForgetGuild();
    void ChangeMemberCount(int change);
    pb::MsgGuildPlayerInfo* FindPlayer(std::int64_t playerId);

    void InitDonations(const pb::MsgMineGuildInfo& mine);
    pb::MsgDonationInfo* FindDonation(std::int64_t donationId);

    void InitGuildFight(const pb::MsgMineGuildInfo& mine);
    pb::MsgGuildFort* FindFort(int missionId);
    void RemoveFromFight(std::int64_t playerId);
    GuildFightPlayerRankData& MergeFortRanks(
        int missionId, int page, const google::protobuf::RepeatedPtrField<pb::MsgGuildFightPlayerRank>& ranks);

    std::optional<pb::MsgBreifGuildInfo> guild_;
    std::vector<pb::MsgGuildPlayerInfo> players_;
    Freshness membersFresh_{5 * MiscUtil::MILLIS_PER_MINUTE};
    std::vector<pb::MsgApplyGuildPlayer> applicants_;
    std::vector<pb::MsgBreifGuildInfo> browsed_, appliedTo_;
    /// Each guild that one of these lists has held. Another list may come before the answer to an application.
    std::map<std::int64_t, pb::MsgBreifGuildInfo> seen_;
    std::int64_t withdrawEndTime_ = 0;

    std::vector<pb::MsgDonationInfo> donations_;
    /// How many requests came with the guild. They stand first, and the chat history shows them.
    size_t donationsInHistory_ = 0;
    std::optional<std::int64_t> ownDonationId_;
    std::int64_t confirmedDonationId_ = 0;
    /// The number of items that the player has given, by request. It outlasts a change of guild, as the limit does.
    std::map<std::int64_t, int> given_;

    GuildChatLog chat_;
    Fight fight_;
};

} // namespace game

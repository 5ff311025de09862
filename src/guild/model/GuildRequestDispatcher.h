#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/Dispatcher.h"
#include "proto/guild.pb.h"

namespace game {

/// The messages of guilds and of the guild fight. A refusal is shown as a toast. A success shows in GuildManager and
/// its events, unless another event is named here.
class GuildRequestDispatcher final : public Dispatcher<GuildRequestDispatcher> {
public:
    void Regist() override;

    // --- Joining and leaving. `examine` means that joining needs approval --------------------------------------------
    void ReqCreateGuild(const std::string& name, const std::string& desc, int flag, int mark, bool examine);
    void ReqFlushGuildList();
    /// Searches for the guild whose id the player has typed.
    void ReqGuildSelect(const std::string& content);
    /// Applies to a guild.
    void ReqEnterGuild(std::int64_t uid);
    /// Joins a guild that needs no approval.
    void ReqDirectEnterGuild(std::int64_t uid);
    void ReqCancleApplyGuild(std::int64_t uid);
    void ReqWithdrawGuild();

    // --- Running a guild ---------------------------------------------------------------------------------------------
    /// A success posts GUILD_EDIT_SUCCESS. A name or description that stays as it is is left out.
    void ReqEditGuild(const std::optional<std::string>& name, const std::optional<std::string>& desc, int flag,
                      int mark, bool examine);
    void ReqGuildAnnounceEdit(const std::string& announce);
    void ReqAgreeEnterGuild(std::int64_t playerId);
    void ReqRefuseEnterGuild(std::int64_t playerId);
    void ReqSetGuildPlayerAccess(std::int64_t playerId, pb::GuildAccess access);
    void ReqKickGuildPlayer(std::int64_t playerId);
    void ReqTransferLeaderAccess(std::int64_t playerId);
    void ReqGuildDismiss();
    void ReqFlushGuildPlayers();

    // --- Donations and chat ------------------------------------------------------------------------------------------
    /// Asks the guild for an item.
    void ReqApplyDonateItem(int itemId);
    /// A success posts GUILD_DONATE_ITEM_SUCCESS.
    void ReqDonateItem(std::int64_t donationId, int num);
    /// Collects what was donated to the own request. A success shows it as a reward.
    void ReqReceiveDonationReward(std::int64_t donationId);
    /// Sends nothing once the history is there.
    void ReqGuildHistoryChat();

    // --- The guild fight ---------------------------------------------------------------------------------------------
    void ReqGuildFightSignUp();
    /// A success posts GUILD_FIGHT_SET_FORT_ALLOCATION_SUCC.
    void ReqSetDispatch(int missionId, const std::vector<std::int64_t>& playerIds);
    void ReqRemoveDipatchPlayer(int missionId, std::int64_t playerId);
    /// `index` and `position` are those of the assist card, -1 without one.
    void ReqEnterGuildFight(int missionId, int groupId, int index, int position);
    void ReqGuildFightHistory();
    /// The members' scores.
    void ReqGuildFightInnerRank();
    /// The ranking of the guilds.
    void ReqGuildFightRank();
    /// A page of the ranking at a fort.
    void ReqGuildFightPlayerRank(int missionId, int page);
    /// The page of that ranking on which the player stands.
    void ReqPlayerRankLocate(int missionId);

private:
    void RegistJoining();
    void RegistMembership();
    void RegistDonationsAndChat();
    void RegistFight();
    void OnFightEntered() const;

    // What the answers need of the latest request of their kind.
    int groupId_ = 0;
    std::int64_t donationId_ = 0;
};

} // namespace game

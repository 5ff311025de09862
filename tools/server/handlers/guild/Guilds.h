#pragma once
#include "proto/guild.pb.h"
#include "server/Handler.h"
#include "server/services/People.h"

/// What the handlers of the guild share.
namespace server {

inline pb::S2CNotifyGuildInfoInit& Membership(Player& player) { return player.Get<pb::S2CNotifyGuildInfoInit>(); }
/// Refuses with the code when the player is in no guild.
pb::MsgMineGuildInfo& OwnGuild(Player& player, int code);
/// Returns the rank of a player who is in a guild.
pb::GuildAccess OwnAccess(Player& player);
/// Whether the guild is fighting. Nobody can leave it meanwhile.
bool IsGuildFighting(const pb::MsgMineGuildInfo& guild);
/// Returns null for a player who is no member.
pb::MsgGuildPlayerInfo* FindMember(pb::MsgMineGuildInfo& guild, std::int64_t playerId);
/// Who joins begins without activity.
pb::MsgGuildPlayerInfo& AddGuildMember(pb::MsgMineGuildInfo& guild, const Person& person, pb::GuildAccess access,
                                       int activity = 0);
/// All members but the player.
std::vector<pb::MsgGuildPlayerInfo> MadeUpMembers(Player& player);
/// Those of them who are online.
std::vector<pb::MsgGuildPlayerInfo> PresentMembers(Player& player);

/// Makes this the guild of the player, who is among its members: with its fight, its chat and the requests of made-up
/// players. Those without a guild join the one that the player leads, or apply to it. Pushes nothing.
void SettleInGuild(Player& player, pb::MsgMineGuildInfo guild);

// --- Membership.cpp --------------------------------------------------------------------------------------------------
std::vector<pb::MsgBreifGuildInfo> MadeUpGuildBriefs();

// --- GuildFight.cpp --------------------------------------------------------------------------------------------------
/// The first phase of the guild fight, for which the made-up members have signed up. Pushes nothing.
void StartGuildFight(Player& player);

// --- GuildChat.cpp ---------------------------------------------------------------------------------------------------
/// Replaces the chat with a few lines of the made-up members.
void StartGuildChat(Player& player);
/// Sends a line of the player, which a made-up member answers. Refuses with the code without a guild.
void SayInGuild(Player& player, const std::string& content, int code);
/// Tells the chat that a member has come, gone or got another rank.
void AnnounceInGuild(Player& player, pb::GuildSystem news, const std::string& name);

// --- Donations.cpp ---------------------------------------------------------------------------------------------------
/// Puts what was given to the player and not collected into the bag. Called before his requests are dropped.
void CollectLeftDonations(Player& player);
/// Replaces the requests for items with new ones of made-up members. Pushes nothing.
void StartDonations(Player& player);

} // namespace server

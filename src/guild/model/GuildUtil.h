#pragma once
#include <string>

#include "proto/guild.pb.h"
#include "tables/Protocol.h"

/// What a row shows of a member. Each takes null for a player who is not in the guild any more, and gives a default.
namespace game::GuildUtil {

std::string GetGuildPlayerName(const pb::MsgGuildPlayerInfo* member);
pb::GuildAccess GetGuildPlayerAccess(const pb::MsgGuildPlayerInfo* member);
int GetGuildPlayerHeadFrameId(const pb::MsgGuildPlayerInfo* member);
int GetGuildPlayerHeadPortraitId(const pb::MsgGuildPlayerInfo* member);

} // namespace game::GuildUtil

namespace game {

/// The player's own rank. Without a record of his own he has the rights of an ordinary member.
pb::GuildAccess OwnGuildAccess();

} // namespace game

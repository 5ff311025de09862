/*
 * Reads single fields of a member record and puts a default in place of a null one: an empty name,
 * the rank GUILD_STAFF, or the frame and portrait of the Discrete table. OwnGuildAccess follows
 * the same rule, so a missing own record gives no leader rights.
 */
#include "guild/model/GuildUtil.h"

#include "guild/model/GuildManager.h"
#include "tables/system/Discrete.h"

namespace game::GuildUtil {

std::string GetGuildPlayerName(const pb::MsgGuildPlayerInfo* member) { return member ? member->name() : std::string(); }

pb::GuildAccess GetGuildPlayerAccess(const pb::MsgGuildPlayerInfo* member) {
    return member ? member->access() : pb::GUILD_STAFF;
}

int GetGuildPlayerHeadFrameId(const pb::MsgGuildPlayerInfo* member) {
    return member ? member->head_frame_id() : *DiscreteCSVData::Instance().DEFAULT_FRAME;
}

int GetGuildPlayerHeadPortraitId(const pb::MsgGuildPlayerInfo* member) {
    return member ? member->head_portrait_id() : *DiscreteCSVData::Instance().DEFAULT_PORTRAIT;
}

} // namespace game::GuildUtil

namespace game {

pb::GuildAccess OwnGuildAccess() {
    return GuildUtil::GetGuildPlayerAccess(GuildManager::Instance().SelfGuildPlayerInfo());
}

} // namespace game

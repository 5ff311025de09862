#pragma once
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "tables/system/Discrete.h"

namespace game {

/// The diamonds that it costs to edit a guild. A new name, flag and mark each have a price; the rest is free.
inline int GuildEditCost(const pb::MsgBreifGuildInfo& before, const pb::MsgBreifGuildInfo& after) {
    const auto& prices = *DiscreteCSVData::Instance().EDIT_GUILD_DIAMOND;
    const bool changed[] = {before.name() != after.name(), before.flag() != after.flag(),
                            before.mark() != after.mark()};
    int cost = 0;
    for (size_t i = 0; i < std::min(std::size(changed), prices.size()); ++i)
        if (changed[i]) cost += prices[i];
    return cost;
}

} // namespace game

/*
 * Registers the emblem tables and those of both contests during static initialization.
 */
#include "tables/contests/GuildFight.h"

namespace game {

static const bool kGuildFightTables =
    RegisterTables<GuildFlagCSVData, GuildMarkCSVData, GuildFightMissionCSVData, GuildFightRewardCSVData,
                   GuildFightScoreCSVData, FortCSVData, FortRankCSVData>();

} // namespace game

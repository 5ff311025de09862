/*
 * Registers the tables of player levels, portraits, frames, badges and teams.
 */
#include "tables/system/Player.h"

namespace game {

static const bool kPlayerTables =
    RegisterTables<PlayerLevelExpCSVData, UserHeadPortraitCSVData, UserHeadFrameCSVData, BadgeCSVData, GroupCSVData>();

} // namespace game

#include "tables/system/Player.h"

namespace game {

static const bool kRegistered =
    RegisterTables<PlayerLevelExpCSVData, UserHeadPortraitCSVData, UserHeadFrameCSVData, BadgeCSVData, GroupCSVData>();

} // namespace game

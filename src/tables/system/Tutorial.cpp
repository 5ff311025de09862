#include "tables/system/Tutorial.h"

namespace game {

static const bool kRegistered = RegisterTables<PlayerGuideCSVData, PlayerTipCSVData, CaptionCSVData>();

} // namespace game

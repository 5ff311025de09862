/*
 * Registers the three tables of the tutorial while static objects are initialised.
 */
#include "tables/system/Tutorial.h"

namespace game {

static const bool kTutorialTables = RegisterTables<PlayerGuideCSVData, PlayerTipCSVData, CaptionCSVData>();

} // namespace game

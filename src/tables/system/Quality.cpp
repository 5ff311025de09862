/*
 * Registers the table of how each quality looks.
 */
#include "tables/system/Quality.h"

namespace game {

static const bool kQualityTables = RegisterTables<QualityCSVData>();

} // namespace game

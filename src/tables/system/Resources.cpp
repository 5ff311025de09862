/*
 * Registers the table that maps asset names to bundles.
 */
#include "tables/system/Resources.h"

namespace game {

static const bool kResourcesTables = RegisterTables<ResourcesCSVData>();

} // namespace game

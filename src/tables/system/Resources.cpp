#include "tables/system/Resources.h"

namespace game {

static const bool kRegistered = RegisterTables<ResourcesCSVData>();

} // namespace game

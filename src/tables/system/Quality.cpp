#include "tables/system/Quality.h"

namespace game {

static const bool kRegistered = RegisterTables<QualityCSVData>();

} // namespace game

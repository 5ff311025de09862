#include "tables/system/Features.h"

namespace game {

static const bool kRegistered = RegisterTables<ModelConditionCSVData, SourceCSVData>();

} // namespace game

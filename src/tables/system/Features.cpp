#include "tables/system/Features.h"

namespace game {

static const bool kFeaturesTables = RegisterTables<ModelConditionCSVData, SourceCSVData>();

} // namespace game

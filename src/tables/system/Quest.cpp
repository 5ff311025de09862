#include "tables/system/Quest.h"

namespace game {

static const bool kRegistered = RegisterTables<QuestCSVData, QuestActiveCSVData>();

} // namespace game

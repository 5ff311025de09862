/*
 * Registers the tables of tasks and of activity rewards.
 */
#include "tables/system/Quest.h"

namespace game {

static const bool kQuestTables = RegisterTables<QuestCSVData, QuestActiveCSVData>();

} // namespace game

#include "tables/activities/SignIn.h"

namespace game {

static const bool kRegistered = RegisterTables<MonthSignCSVData, SevenDayCSVData, ActivitySevenDayCSVData>();

} // namespace game

/*
 * Registers the tables of the daily sign-in rewards during static initialisation.
 */
#include "tables/activities/SignIn.h"

namespace game {

static const bool kSignInTables = RegisterTables<MonthSignCSVData, SevenDayCSVData, ActivitySevenDayCSVData>();

} // namespace game

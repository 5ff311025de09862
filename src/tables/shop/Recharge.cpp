/*
 * Registers the tables behind payment rewards, weekly cards and what diamonds buy.
 */
#include "tables/shop/Recharge.h"

namespace game {

static const bool kRechargeTables =
    RegisterTables<CumulativeRechargeCSVData, FirstRechargeCSVData, WeeklyCardCSVData, DiamondBuyExecutionCSVData,
                   DiamondBuyGoldCSVData, DiamondBuyPhyiscalCSVData>();

} // namespace game

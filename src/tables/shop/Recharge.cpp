#include "tables/shop/Recharge.h"

namespace game {

static const bool kRegistered =
    RegisterTables<CumulativeRechargeCSVData, FirstRechargeCSVData, WeeklyCardCSVData, DiamondBuyExecutionCSVData,
                   DiamondBuyGoldCSVData, DiamondBuyPhyiscalCSVData>();

} // namespace game

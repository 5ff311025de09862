#include "tables/activities/ActivityGoods.h"

namespace game {

static const bool kRegistered = RegisterTables<ActivityLimitGiftCSVData, ActivityResourceGiveCSVData,
                                               ActivityShopGoodsCSVData, ActivityWeeklyCardCSVData>();

} // namespace game

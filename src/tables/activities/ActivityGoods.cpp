/*
 * Registers the tables of what activities sell or give away, while statics are initialised.
 */
#include "tables/activities/ActivityGoods.h"

namespace game {

static const bool kActivityGoodsTables = RegisterTables<ActivityLimitGiftCSVData, ActivityResourceGiveCSVData,
                                                        ActivityShopGoodsCSVData, ActivityWeeklyCardCSVData>();

} // namespace game

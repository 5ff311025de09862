/*
 * Registers the content tables of the maze through the initialiser of a static constant.
 */
#include "tables/maze/MarzeContentTables.h"

namespace game {

static const bool kRegistered =
    RegisterTables<MarzeBoxFuncitionCSVData, MarzeBuffCSVData, MarzeCampCSVData, MarzeCampCardDialogueCSVData,
                   MarzeChestCSVData, MarzeItemCSVData, MarzeShopGoodsCSVData>();

} // namespace game

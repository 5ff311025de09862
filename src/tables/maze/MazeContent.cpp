/*
 * Registers the tables of box functions, buffs, camps, chests, items and goods during static
 * initialisation.
 */
#include "tables/maze/MazeContent.h"

namespace game {

static const bool kMazeContentTables =
    RegisterTables<MarzeBoxFuncitionCSVData, MarzeBuffCSVData, MarzeCampCSVData, MarzeCampCardDialogueCSVData,
                   MarzeChestCSVData, MarzeItemCSVData, MarzeShopGoodsCSVData>();

} // namespace game

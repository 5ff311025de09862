/*
 * Registers the enemy tables and turns an enemy row into the common asset description.
 */
#include "tables/fights/Enemy.h"

namespace game {

static const bool kEnemyTables = RegisterTables<EnemyCSVData, EnemyTeamCSVData>();

// Designated initialisers must keep the order in which IAssetInfo declares its fields.
EnemyCSVDataInfo::operator IAssetInfo() const {
    return {.BundleModelID = BundleModelID,
            .ModelID = ModelID,
            .BundleCutin = BundleCutin,
            .Cutin = Cutin,
            .UnitType = pb::UNIT_TYPE_MONSTER,
            .Name = Name,
            .ID = TmplID,
            .BundlePortraitRes = BundlePortraitRes,
            .PortraitRes = PortraitRes};
}

} // namespace game

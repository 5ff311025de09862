/*
 * Looks an id up among the roles first and turns to the cards only when no role has it.
 */
#include "tables/dormitory/Units.h"

#include "tables/cards/Card.h"
#include "tables/roles/Role.h"

namespace game {

std::optional<IAssetInfo> GetAsset(int unitId) {
    if (const auto* role = RoleCSVData::Instance().Lookup(unitId)) return *role;
    return As<IAssetInfo>(CardCSVData::Instance().Lookup(unitId));
}

} // namespace game

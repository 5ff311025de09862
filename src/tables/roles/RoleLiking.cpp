/*
 * Registers the tables of role liking and draws a role's line at random, from all its rows or from
 * those of one occasion.
 */
#include "tables/roles/RoleLiking.h"

#include "framework/util/Chance.h"

namespace game {

static const bool kRoleLikingTables = RegisterTables<RoleDialogueCSVData, RoleLikingLevelRewardCSVData,
                                                     RoleLikingTaskCSVData, RoleLikingUpgradeCSVData>();

const RoleDialogueCSVDataInfo* RoleDialogueCSVData::GetRoleDialogue(int roleId, int type) const {
    return MiscUtil::RandomOf(type == 0 ? ofRole_(roleId) : forOccasion_(roleId, type));
}

} // namespace game

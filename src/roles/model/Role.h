#pragma once
#include <array>
#include <set>

#include "cards/model/Liking.h"
#include "cards/model/ProBoxes.h"
#include "engine/base/OrderedMap.h"
#include "proto/roles.pb.h"
#include "roles/model/Item.h"
#include "tables/items/WornEquipment.h"

namespace game {

/// One of the things to do before gifts take a role past a level: a row of RoleLikingTask.
struct RoleLikingTask {
    int TaskId = 0, Progress = 0;
    pb::RoleLikingTaskStatus Status = pb::ROLE_LIKING_DOING;
};

/// One step on the way to a role that the player does not have yet: a row of RoleQuest. It is COMPLETE when it is done,
/// and FINISH when the player has confirmed that.
struct RoleQuest {
    int TaskId = 0, Progress = 0;
    pb::RoleQuestStatus Status = pb::ROLE_QUEST_DOING;
};

/// Holds all those steps. It is LOCKED during its opening quest, WAIT_LOCKED until the player unlocks it, DOING, FINISH
/// when he may take the role, and then COMPLETE.
struct RoleQuestList {
    /// The id of the role in its table.
    int RoleId = 0;
    /// The quests by their TaskId.
    OrderedMap<int, RoleQuest> Quests;
    pb::RoleQuestListStatus Status = pb::ROLE_QUEST_LIST_LOCKED;
};

/// A leader of teams that the player has. Its level is that of its liking. The server tells its power; its attributes
/// are worked out here.
class Role {
public:
    std::int64_t Uid = 0;
    /// Its id in the table Role.
    int RoleId = 0;
    pb::RoleMood mood = pb::ROLE_MOOD_HAPPY;
    /// Liking is all that was gathered over all levels.
    int LikingLv = 0, Liking = 0;
    /// The uid of the piece that it wears in each pb::EquipPart, or 0.
    std::array<std::int64_t, pb::EquipPart_ARRAYSIZE> Parts{};
    int Power = 0;
    std::vector<RoleLikingTask> TasksList;
    /// FINISH when all tasks are done and the player may conclude them, COMPLETE when he has.
    pb::RoleLikingTaskListStatus Status = pb::ROLE_LIKING_LIST_DOING;
    /// The ids that the server has told as gifts that made it happy.
    std::set<int> Happys;
    std::int64_t CreateTime = 0;

    operator ILiking() const { return {pb::UNIT_TYPE_ROLE, RoleId, LikingLv, Liking, CreateTime}; }
    /// Returns null when it wears nothing there.
    EquipPtr GetEquip(pb::EquipPart part) const;

    /// Work out the attributes at each call, and their rows for the role page.
    RoleProBox Pro() const;
    ProAttributes Pros() const { return Pro().ToView(*this); }
    /// What it gives to a team: its attributes before those percentages, which are added to `percentPro`. See
    /// GroupManager::CardPowerUnder.
    static RoleProBox FightPro(const Role& role, ProBox& percentPro);
    /// Returns the same for any level. All values are 0 when the tables lack the role or the level.
    static RoleProBox ProBoxCalc(const Role& role, int likingLv, ProBox& percentPro);
    /// What all its equipment gives, with the suits, in the unit of the tables.
    static ProBox equipPro(const Role& role, ProBox& percentPro);
    /// How the suit of a piece would stand if the role wore that piece.
    static SuitState SuitAttrList(const Role& role, const Equip& eq);
};

using RolePtr = std::shared_ptr<Role>;

} // namespace game

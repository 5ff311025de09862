/*
 * Turns a pair of mode and mission id into one common type, whichever table or manager knows the
 * mission. GetMissionConf reads the static rows, GetMission asks the managers for the player's
 * progress, and LastFought applies GetMission to the mode and id that the battle cache kept, with
 * special cases around it. Nothing is stored here, so a result reflects the tables and managers at
 * the time of the call. A mode without a case gives an empty result and no error.
 */
#include "missions/model/DungeonManager.h"

#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivitySandTableManager.h"
#include "activities/model/ActivityTrial2Manager.h"
#include "activities/model/ActivityTrialManager.h"
#include "battle/record/BattleCaches.h"
#include "missions/model/DailyDungeonManager.h"
#include "missions/model/ExpDungeonManager.h"
#include "missions/model/LineDungeonManager.h"
#include "missions/model/SandTableManager.h"
#include "tables/contests/GuildFight.h"
#include "tables/maze/Maze.h"
#include "tables/missions/ActivityMission.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"

namespace game::DungeonManager {
namespace {

// Callers name the table explicitly, since it cannot be deduced from an id.
template <class Table>
std::optional<ImssionConf> ConfIn(int missionId) {
    return As<ImssionConf>(Table::Instance().getInfoByID(missionId));
}

} // namespace

std::optional<ImssionConf> GetMissionConf(pb::DungeonType type, int missionId) {
    // An id is looked up only in the table of its mode, so the mode has to be kept together with
    // the id.
    switch (type) {
        case pb::DUNGEON_SANDTABLE:
            return ConfIn<SandTableMissionCSVData>(missionId);
        case pb::DUNGEON_DAILY:
            return ConfIn<DailyMissionCSVData>(missionId);
        case pb::DUNGEON_LINE:
            return ConfIn<LineDungeonCSVData>(missionId);
        case pb::DUNGEON_MARZE:
            return ConfIn<MarzeMissionCSVData>(missionId);
        case pb::DUNGEON_EVENT:
            return ConfIn<EventMissionCSVData>(missionId);
        case pb::DUNGEON_EXPLORE_EVENT:
            return ConfIn<ExploreEventMissionCSVData>(missionId);
        case pb::DUNGEON_ACTIVITY_SAND:
            return ConfIn<ActivitySandTableMissionCSVData>(missionId);
        case pb::DUNGEON_ACTIVITY_TRIAL:
            return ConfIn<ActivityTrialMissionCSVData>(missionId);
        case pb::DUNGEON_HIDE:
            return ConfIn<HideMissionCSVData>(missionId);
        case pb::DUNGEON_EXP_DUNGEON:
            return ConfIn<ExpMissionCSVData>(missionId);
        case pb::DUNGEON_GUILD:
            return ConfIn<GuildFightMissionCSVData>(missionId);
        case pb::DUNGEON_ACTIVITY_BOSS:
            return ConfIn<ActivityBossMissionCSVData>(missionId);
        default:
            return {};
    }
}

std::optional<Imission> GetMission(pb::DungeonType type, int missionId) {
    // Fewer modes have a case here than in GetMissionConf: maze, event, explore event, hidden and
    // guild missions have a row but give none here. An empty result therefore doesn't prove that a
    // mission is locked.
    switch (type) {
        case pb::DUNGEON_SANDTABLE:
            return As<Imission>(SandTableManager::Instance().GetMission(missionId));
        case pb::DUNGEON_DAILY:
            // The dungeon managers give a pointer into their records. The conversion copies id,
            // status and cost out of it, so the result stays usable after a reconnect has replaced
            // the records.
            return As<Imission>(DailyDungeonManager::Instance().GetMission(missionId));
        case pb::DUNGEON_LINE:
            return As<Imission>(LineDungeonManager::Instance().GetMission(missionId));
        case pb::DUNGEON_EXP_DUNGEON:
            return As<Imission>(ExpDungeonManager::Instance().GetMission(missionId));
        case pb::DUNGEON_ACTIVITY_SAND:
            return As<Imission>(ActivitySandTableManager::Instance().GetActivitySandMission(missionId));
        case pb::DUNGEON_ACTIVITY_TRIAL:
            return As<Imission>(ActivityTrialManager::Instance().GetActivityTrialMission(missionId));
        case pb::DUNGEON_ACTIVITY_BOSS:
            return As<Imission>(ActivityBossManger::Instance().GetActivityBossMission(missionId));
        default:
            return {};
    }
}

std::optional<Imission> LastFought() {
    const auto& last = BattleGlobalCacheManager::Instance();
    // Handled before GetMission, which has no case for this mode and would return none.
    if (last.DungeonType == pb::DUNGEON_ACTIVITY_TRIAL2)
        return As<Imission>(ActivityTrial2Manager::Instance().GetActivityTrialMission(last.MissionId));
    // The server holds no record of a boss before its first fight.
    const auto* boss = last.DungeonType == pb::DUNGEON_ACTIVITY_BOSS
                           ? ActivityBossMissionCSVData::Instance().Lookup(last.MissionId)
                           : nullptr;
    // The state is asked for by row, so a boss that was never fought still gives a result. For
    // another mode, or a boss id without a row, the pointer is null and GetMission decides.
    if (boss) return ActivityBossManger::Instance().StateOf(*boss);
    // This is a copy, so clearing its cost below leaves the daily manager's record alone. A daily
    // mission that is OPEN comes back without a cost; once it is FINISH, it keeps the cost of its
    // row.
    auto mission = GetMission(last.DungeonType, last.MissionId);
    // A daily mission is free until it has been won.
    if (mission && last.DungeonType == pb::DUNGEON_DAILY && mission->Status == pb::MISSION_STATUS_OPEN)
        mission->consumes.reset();
    return mission;
}

} // namespace game::DungeonManager

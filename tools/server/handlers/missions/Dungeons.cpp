/*
 * Runs the daily, exp and line dungeons on one pattern: a mission is open when its predecessor is
 * won, a request becomes a team and a fight, and a first win pushes the change and the missions it
 * opens. The recorded wins are the lasting state, and the mission lists are rebuilt from them at
 * log-in. The lines add the sweeping of won floors, and tasks that AdvanceLineTasks moves on as
 * deeds come in and ClaimLineTask pays out.
 */
#include "proto/daily_missions.pb.h"
#include "proto/exp_missions.pb.h"
#include "proto/line_dungeon.pb.h"
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "server/services/People.h"
#include "tables/missions/Dungeon.h"

namespace server {
namespace {

/// Lists the missions of a table that have no predecessor or whose predecessor is won.
template <class Table, class Mission>
void ListReachedMissions(const Player& player, pb::DungeonType dungeon, List<Mission>* missions) {
    // The list is built from HasWon alone, so old entries must go first or a further log-in would
    // list the missions again.
    missions->Clear();
    for (const auto& row : Rows<Table>()) {
        if (row.PreId != 0 && !HasWon(player, dungeon, row.PreId)) continue;
        auto& mission = *missions->Add();
        mission.set_mission_id(row.ID);
        mission.set_status(HasWon(player, dungeon, row.ID) ? pb::MISSION_STATUS_FINISH : pb::MISSION_STATUS_OPEN);
    }
}

void ListDungeons(Player& player) {
    ListReachedMissions<DailyMissionCSVData>(player, pb::DUNGEON_DAILY,
                                             player.Get<pb::S2CNotifyDailyDungeonInit>().mutable_missions());
    ListReachedMissions<ExpMissionCSVData>(player, pb::DUNGEON_EXP_DUNGEON,
                                           player.Get<pb::S2CNotifyExpDungeonInit>().mutable_missions());
    // Only the missions of this message are rebuilt; the line tasks beside them are kept.
    ListReachedMissions<LineDungeonCSVData>(player, pb::DUNGEON_LINE,
                                            player.Get<pb::S2CNotifyMsgLineDungeonInit>().mutable_mission());
}

/// Tells of a first win, and of the missions that it opens.
template <class Table, class Change, class Open>
void PushFirstWin(Player& player, int missionId) {
    auto& won = *player.Push<Change>().mutable_mission();
    won.set_mission_id(missionId);
    won.set_status(pb::MISSION_STATUS_FINISH);
    for (const auto& row : Rows<Table>()) {
        // Only direct followers are opened. Missions further along the chain wait for the win of
        // their own predecessor.
        if (row.PreId != missionId) continue;
        auto& next = *player.Push<Open>().add_mission();
        next.set_mission_id(row.ID);
        next.set_status(pb::MISSION_STATUS_OPEN);
    }
}

// The dungeons differ in their table and push messages, so these come in as template arguments.
// The callback keeps just the id and stays silent on repeated wins.
template <class Table, class Change, class Open>
Fight DungeonFight(pb::DungeonType dungeon, const auto& row, Lineup team) {
    auto fight = FightOf(dungeon, row, std::move(team));
    fight.onSettled = [id = row.ID](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (outcome.firstWin) PushFirstWin<Table, Change, Open>(player, id);
    };
    return fight;
}

/// The team of a request for this mission. Refuses while the mission is locked.
Lineup DungeonTeam(Player& player, pb::DungeonType dungeon, const auto& row, const auto& request, const auto& codes) {
    // codes is the response of the calling handler, which must have refusal codes of these names.
    // A mission without a predecessor passes without any win.
    Require(row.PreId == 0 || HasWon(player, dungeon, row.PreId), codes.MISSION_NOT_OPEN);
    auto team = LineupOf(player, request.group_id(), codes.GROUP_NOT_EXSIT, codes.GROUP_CARD_NONE, codes.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), codes.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    return team;
}

void EnterDailyFight(Player& player, const pb::ReqEnterFightDailyMission& request,
                     pb::ResEnterFightDailyMission& response) {
    const auto& row = Row<DailyMissionCSVData>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    Require(Level(player) >= row.OpenLevel, response.MISSION_NOT_OPEN);
    auto team = DungeonTeam(player, pb::DUNGEON_DAILY, row, request, response);
    // The first win is free: the cost is due once the mission is won, so failed tries before that
    // cost nothing here.
    if (HasWon(player, pb::DUNGEON_DAILY, row.ID)) Pay(player, row.Conumes(), response.RESOURCE_NOT_ENOUGH);
    BeginFight(player,
               DungeonFight<DailyMissionCSVData, pb::S2CNotifyDailyMissionChange, pb::S2CNotifyDailyMissionOpen>(
                   pb::DUNGEON_DAILY, row, std::move(team)));
}

void EnterExpFight(Player& player, const pb::ReqEnterFightExpMission& request, pb::ResEnterFightExpMission& response) {
    const auto& row = Row<ExpMissionCSVData>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    auto team = DungeonTeam(player, pb::DUNGEON_EXP_DUNGEON, row, request, response);
    // Unlike a daily mission, this one is paid for at each entry, won before or not.
    Pay(player, row.Conumes(), response.RESOURCE_NOT_ENOUGH);
    BeginFight(player, DungeonFight<ExpMissionCSVData, pb::S2CNotifyExpMissionChange, pb::S2CNotifyExpMissionOpen>(
                           pb::DUNGEON_EXP_DUNGEON, row, std::move(team)));
}

// --- The lines -------------------------------------------------------------------------------------------------------

Fight LineFight(const LineDungeonCSVDataInfo& row, Lineup team = {}) {
    auto fight = FightOf(pb::DUNGEON_LINE, row, std::move(team));
    fight.onSettled = [id = row.ID](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (!outcome.firstWin) return;
        PushFirstWin<LineDungeonCSVData, pb::S2CNotifyLineMissionChange, pb::S2CNotifyLineMissionOpen>(player, id);
        // Type and Layer come from the row of the floor: layer 12 of type 2 is passed to Reach as
        // {2} and 12.
        const auto& floor = Row<LineDungeonCSVData>(id);
        // What all players reach is not reported: no page lists those tasks, so their red point would never go.
        Reach(player, pb::PASS_LINE_DUNGEON_LAYER_COUNT, {floor.Type}, floor.Layer);
    };
    return fight;
}

void EnterLineFight(Player& player, const pb::ReqEnterFightLineMission& request,
                    pb::ResEnterFightLineMission& response) {
    const auto& row = Row<LineDungeonCSVData>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    // A won floor is not fought again. SweepLineFloor takes over from there with the opposite
    // condition.
    Require(!HasWon(player, pb::DUNGEON_LINE, row.ID), response.MISSION_IS_PASS);
    auto team = DungeonTeam(player, pb::DUNGEON_LINE, row, request, response);
    Pay(player, row.Consumes(), response.RESOURCE_NOT_ENOUGH);
    BeginFight(player, LineFight(row, std::move(team)));
}

void SweepLineFloor(Player& player, const pb::ReqSweepLineDungeon& request, pb::ResSweepLineDungeon& response) {
    const auto& row = Row<LineDungeonCSVData>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    Require(HasWon(player, pb::DUNGEON_LINE, row.ID), response.MISSION_NOT_PASS);
    // Room is checked before the payment, so a full bag costs nothing.
    Require(BagHasRoom(player), response.BACKPACK_NOT_ENOGUH);
    Pay(player, row.Consumes(), response.RESOURCE_NOT_ENOUGH);
    // No fight takes place: the sweep charges the same cost as an entry but grants a reward of its
    // own.
    Grant(player, row.sweepRward());
    Report(player, pb::PASS_LINE_DUNGEON_SWEEP_COUNT, {row.Type});
}

List<pb::MsgLineTask>* LineTasksOf(Player& player) {
    return player.Get<pb::S2CNotifyMsgLineDungeonInit>().mutable_task();
}

void AddLinePlayer(pb::MsgLineTask& task, const Person& person, std::int64_t time) {
    // Copies the person as they are now, so a later change of name or level leaves the record
    // alone.
    auto& record = *task.add_player();
    record.set_player_id(person.id);
    record.set_nick_name(person.name);
    record.set_level(person.level);
    record.set_head_frame(person.frame);
    record.set_head_portriat(person.portrait);
    record.set_sex(person.sex);
    record.set_time(time);
}

/// Four made-up players have done the first task of each line, on the days before.
void StartLineTasks(Player& player) {
    constexpr int kForerunners = 4;
    constexpr int kHoursApart = 29;
    for (const auto& row : Rows<LineDungeonTaskCSVData>()) {
        auto& task = *LineTasksOf(player)->Add();
        task.set_id(row.ID);
        task.set_status(pb::LINE_TASK_ACCEPT);
        task.set_progress(0);
        if (row.Sort != 1) continue;
        // Oldest first: the four records lie 116, 87, 58 and 29 hours back. MadeUpPeople() must
        // hold at least four people.
        for (int place = 0; place < kForerunners; ++place)
            AddLinePlayer(task, MadeUpPeople()[place], Now() - (kForerunners - place) * kHoursApart * kHour);
    }
}

void AdvanceLineTasks(Player& player, const Deed& deed) {
    for (auto& task : *LineTasksOf(player)) {
        const auto* row = FindRow<LineDungeonTaskCSVData>(task.id());
        // Tasks without a row are left alone, and so are completed ones, so a task is completed
        // and its player recorded just once.
        if (!row || task.status() != pb::LINE_TASK_ACCEPT) continue;
        const Condition condition(row->ConditionType, *row->ConditionParams);
        // A deed that leaves the task unmoved ends here without a push.
        if (!condition.AdvanceTask(player, deed, task)) continue;
        if (task.progress() >= condition.Target()) {
            task.set_status(pb::LINE_TASK_COMPLETE);
            // Appended behind the forerunners, if the task has any.
            AddLinePlayer(task, PersonOf(player), Now());
        }
        *player.Push<pb::S2CNotifyLineTaskChange>().add_task() = task;
    }
}

void ClaimLineTask(Player& player, const pb::ReqReceiveLineTaskReward& request,
                   pb::ResReceiveLineTaskReward& response) {
    const auto& row = Row<LineDungeonTaskCSVData>(request.task_id(), response.TASK_CONF_NOT_EXSIT);
    auto& task = Need(Find(LineTasksOf(player), &pb::MsgLineTask::id, row.ID), response.TASK_NOT_EXSIT);
    // The status goes from ACCEPT over COMPLETE to FINISH, so a second claim finds FINISH and is
    // refused.
    Require(task.status() == pb::LINE_TASK_COMPLETE, response.TASK_NOT_COMPLETE);
    Require(BagHasRoom(player), response.BACKPACK_NOT_ENOGUH);
    task.set_status(pb::LINE_TASK_FINISH);
    *player.Push<pb::S2CNotifyLineTaskChange>().add_task() = task;
    Grant(player, row.Reward());
}

// --- The veteran -----------------------------------------------------------------------------------------------------

template <class Table>
void WinFirstMissions(Player& player, pb::DungeonType dungeon) {
    // These fights come straight from FightOf and lack the callback of DungeonFight, so
    // PushFirstWin is not called. ListDungeons puts the wins into the lists at log-in.
    for (const auto& row : Rows<Table>())
        if (row.PreId == 0) WinAtOnce(player, FightOf(dungeon, row));
}

void AdvanceDungeons(Player& player) {
    WinFirstMissions<DailyMissionCSVData>(player, pb::DUNGEON_DAILY);
    WinFirstMissions<ExpMissionCSVData>(player, pb::DUNGEON_EXP_DUNGEON);
    // The lines go through LineFight, because its callback also passes the layer to Reach.
    for (const auto& row : Rows<LineDungeonCSVData>())
        if (row.PreId == 0) WinAtOnce(player, LineFight(row));
}

const Feature kDungeons([](Rules& rules) {
    rules.Newcomer(StartLineTasks);
    rules.Veteran(AdvanceDungeons, Rules::Early);
    rules.LogIn(ListDungeons);
    rules.Observe(AdvanceLineTasks);
    rules.Answer(EnterDailyFight);
    rules.Answer(EnterExpFight);
    rules.Answer(EnterLineFight);
    rules.Answer(SweepLineFloor);
    rules.Answer(ClaimLineTask);
});

} // namespace
} // namespace server

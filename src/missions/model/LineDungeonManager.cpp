/*
 * Holds the floors and tasks of the line dungeons and answers which rewards wait there. Pushes
 * fill both lists, and the tasks pass through AddTask, which admits only those with a table row;
 * the queries rely on that when they read the row. Additions and changes of tasks post an event,
 * but the initial push and the pushes about floors do not.
 */
#include "missions/model/LineDungeonManager.h"

#include "activities/model/ActivityManager.h"
#include "common/model/ModelManager.h"

namespace game {
namespace {

/// Lines after these never light the entry.
constexpr int kLinesWithRedPoint = 5;

} // namespace

std::vector<LineTask> LineDungeonManager::TaskList(int type, LineTapType tab) const {
    std::vector<LineTask> list;
    for (const auto& [id, task] : tasks_) {
        // Row() dereferences the lookup unchecked, which holds because AddTask stores no task
        // without a row.
        const auto& row = task.Row();
        if (row.Type == type && row.TapType == static_cast<int>(tab)) list.push_back(task);
    }
    return list;
}

bool LineDungeonManager::hasCompleteTask(int type) const {
    for (const auto& [id, task] : tasks_)
        if (task.Status == pb::LINE_TASK_COMPLETE && task.Row().Type == type) return true;
    return false;
}

bool LineDungeonManager::HasRedPoint() const {
    if (!ModelManager::Instance().Check(pb::LINE_DUNGEON_MODEL, false)) return false;
    for (int type = 1; type <= kLinesWithRedPoint; ++type) {
        const auto* line = LineDungeonTypeCSVData::Instance().Lookup(type);
        // One floor stands for the whole line: while this entry is locked, GetMission gives null
        // and the line is passed over, even if it has a COMPLETE task.
        const auto* entry = LineDungeonCSVData::Instance().OfType.First(type);
        if (!line || !entry || !GetMission(entry->ID)) continue;
        // Both conditions must hold for the same line. A claimable reward in a line whose activity
        // is closed doesn't count, and the search goes on with the next line.
        if (ActivityManager::Instance().Open(line->ActivityId) && hasCompleteTask(type)) return true;
    }
    return false;
}

void LineDungeonManager::MsgLineDungeonInit_init(const pb::S2CNotifyMsgLineDungeonInit& push) {
    ReplaceMissions(push.mission());
    tasks_.Clear();
    for (const auto& record : push.task()) AddTask(record);
}

void LineDungeonManager::S2CNotifyLineMissionOpen_add(const pb::S2CNotifyLineMissionOpen& push) {
    for (const auto& record : push.mission()) AddMission(record);
}

void LineDungeonManager::S2CNotifyLineMissionChange_add(const pb::S2CNotifyLineMissionChange& push) {
    ChangeMission(push.mission());
}

void LineDungeonManager::S2CNotifyLineTaskAdd_handle(const pb::S2CNotifyLineTaskAdd& push) {
    for (const auto& record : push.task()) AddTask(record);
    EventManager::Instance().PostNotification(SharedEventMsg::LINE_DUNGEON_TASK_CHANGE);
}

void LineDungeonManager::S2CNotifyLineTaskChange_handle(const pb::S2CNotifyLineTaskChange& push) {
    for (const auto& record : push.task()) {
        // AddTask would create a missing entry, so this check keeps a change from adding a task
        // that was never announced.
        if (tasks_.Contains(record.id()))
            AddTask(record);
        else
            log::Error("The line task {} has changed, but is not held", record.id());
    }
    EventManager::Instance().PostNotification(SharedEventMsg::LINE_DUNGEON_TASK_CHANGE);
}

void LineDungeonManager::AddTask(const pb::MsgLineTask& record) {
    const auto* row = LineDungeonTaskCSVData::Instance().getInfoByID(record.id());
    if (!row) return;
    // Replaces the whole task and starts with an empty list of players. The loop below then
    // refills it, so a repeated record doesn't show a player twice.
    LineTask& task = tasks_[record.id()] = {record.id(), record.status(), record.progress(), row->Sort, {}};
    for (const auto& player : record.player())
        task.Players.push_back({player.nick_name(), player.level(), player.head_frame(), player.head_portriat(),
                                player.sex(), player.time(), player.player_id()});
}

} // namespace game

#pragma once
#include "framework/base/DataModel.h"
#include "missions/model/DungeonMissions.h"
#include "proto/line_dungeon.pb.h"

namespace game {

/// A player who is shown on a task.
struct LinePlayer {
    /// Written by that player: show it as plain text.
    std::string NickName;
    int Level = 0, HeadFrame = 0, HeadPortriat = 0;
    int Sex = 0;           // 1 is male, anything else female
    std::int64_t Time = 0; // in milliseconds
    std::int64_t PlayerId = 0;
};

/// A task of a line. It always has a row in the LineDungeonTask table.
struct LineTask {
    int TaskId = 0;
    /// ACCEPT is in progress, COMPLETE can be claimed, FINISH was claimed.
    pb::LineTaskStatus Status = pb::LINE_TASK_ACCEPT;
    int Progress = 0;
    int Sort = 0; // that of its row
    std::vector<LinePlayer> Players;

    const LineDungeonTaskCSVDataInfo& Row() const { return *LineDungeonTaskCSVData::Instance().Lookup(TaskId); }
};

/// The unlocked floors of the line dungeons, and their tasks. A `type` is a row of the LineDungeonType table.
///
/// Posts "LINE_DUNGEON_TASK_CHANGE" on the scene bus, without payload, when tasks were added or have changed.
class LineDungeonManager final : public DataModel<LineDungeonManager>, public DungeonMissions<LineMission> {
public:
    const LineTask* GetTask(int taskId) const { return tasks_.Find(taskId); }
    /// Returns the tasks of one tab of a line, in the order of their arrival.
    std::vector<LineTask> TaskList(int type, LineTapType tab) const;
    /// Tells whether a reward of the line can be claimed.
    bool hasCompleteTask(int type) const;
    /// Tells whether a reward can be claimed in one of the first five lines that the player can enter now.
    bool HasRedPoint() const;

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void MsgLineDungeonInit_init(const pb::S2CNotifyMsgLineDungeonInit& push);
    void S2CNotifyLineMissionOpen_add(const pb::S2CNotifyLineMissionOpen& push);
    void S2CNotifyLineMissionChange_add(const pb::S2CNotifyLineMissionChange& push);
    void S2CNotifyLineTaskAdd_handle(const pb::S2CNotifyLineTaskAdd& push);
    void S2CNotifyLineTaskChange_handle(const pb::S2CNotifyLineTaskChange& push);

private:
    void AddTask(const pb::MsgLineTask& record);

    OrderedMap<int, LineTask> tasks_;
};

} // namespace game

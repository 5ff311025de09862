/*
 * Works out how far the player is in a line, whether a team suits it, and how its tasks are
 * ordered. Nothing is stored here: the floors come from the table in the order of OfType, and
 * their state from LineDungeonManager, where a floor without a mission counts as not reached.
 */
#include "missions/dungeons/LineRules.h"

#include "cards/model/CardManager.h"
#include "roles/model/GroupManager.h"

namespace game {
namespace {

int RankOfLineTask(pb::LineTaskStatus status) {
    switch (status) {
        case pb::LINE_TASK_COMPLETE:
            return 1;
        case pb::LINE_TASK_ACCEPT:
            return 2;
        case pb::LINE_TASK_FINISH:
            return 3;
        default:
            // Any other status ranks before the claimable tasks.
            return 0;
    }
}

} // namespace

bool IsFloorPassed(int missionId) {
    const auto* held = LineDungeonManager::Instance().GetMission(missionId);
    return held && held->Status != pb::MISSION_STATUS_OPEN;
}

int FloorsPassed(int type) {
    int layer = 0;
    for (const auto* floor : LineDungeonCSVData::Instance().OfType(type)) {
        if (!IsFloorPassed(floor->ID)) break;
        // The result is the Layer of the row, not a count. With layers 1, 2, 3 and the third still
        // open it is 2.
        layer = floor->Layer;
    }
    return layer;
}

std::optional<int> CurrentFloorIndex(int type) {
    int held = 0;
    for (const auto* floor : LineDungeonCSVData::Instance().OfType(type)) {
        if (!LineDungeonManager::Instance().GetMission(floor->ID)) break;
        ++held;
    }
    // Three floors held in a row give index 2.
    return held > 0 ? std::optional(held - 1) : std::nullopt;
}

const LineDungeonCSVDataInfo* FloorAwaitedBy(int type) {
    const auto* entry = LineDungeonCSVData::Instance().OfType.First(type);
    // Once the first floor is held, the line is open and waits for nothing.
    if (!entry || LineDungeonManager::Instance().GetMission(entry->ID)) return nullptr;
    return LineDungeonCSVData::Instance().getInfoByID(entry->PreId);
}

bool FitsLine(const IGroup& team, const LineDungeonTypeCSVDataInfo& line) {
    if (*line.AtkElemix == pb::AtkElement{}) return true;
    return std::ranges::all_of(team.cardIds, [&](const auto& slot) {
        const auto card = slot.second != 0 ? CardManager::Instance().GetCard(slot.second) : nullptr;
        const auto* row = card ? card->Config() : nullptr;
        // Empty slots and cards without a row don't spoil the fit, so an empty team fits any line.
        return !row || row->AtkElement() == *line.AtkElemix;
    });
}

std::vector<LineTask> SortedLineTasks(std::vector<LineTask> tasks) {
    // The rank decides before Sort: a task in progress with Sort 9 comes before a claimed one with
    // Sort 1. The stable sort keeps the given order for full ties.
    std::ranges::stable_sort(tasks, {},
                             [](const LineTask& task) { return std::pair(RankOfLineTask(task.Status), task.Sort); });
    return tasks;
}

} // namespace game

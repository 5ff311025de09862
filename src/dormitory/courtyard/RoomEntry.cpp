/*
 * Decides what happens when the player picks a room or a task, and plays the stories that belong
 * to it. Entering a room goes through fixed steps: the room must be open, then a visitor is tried,
 * then a task on offer, and the first that applies ends the search. Both kinds of story run
 * through PlayRoomStory, and their reports to the server wait for its end callback. The small
 * functions at the end turn ids into texts for display.
 */
#include "dormitory/courtyard/RoomEntry.h"

#include "dormitory/courtyard/Page_DormitoryMap.h"
#include "dormitory/courtyard/Page_DormitoryTask.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRequstDispatcher.h"
#include "dormitory/model/DormitoryRules.h"
#include "missions/model/LoadStoryData.h"
#include "net/login/LoginDataManager.h"
#include "player/model/PlayerDataDispatcher.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

// Returns true as soon as the first visitor's story has been started, not when it is over. The
// visitor is removed only in the callback of the report, after the story. He is copied because the
// list he came from is gone by the time the callbacks run.
bool TriggerNpc(int roomId) {
    const auto visitors = DormitoryManager::Instance().GetNpcs(roomId);
    if (visitors.empty()) return false;
    const Npc npc = visitors.front();
    const auto report = [npc] {
        PlayerDataDispatcher::Instance().SendCompleteDrama(pb::BIG_TASK_DORMITORY, npc.TaskId,
                                                           [npc] { DormitoryManager::Instance().RemoveNpc(npc); });
    };
    PlayRoomStory(npc.DramaId, npc.UnitId, roomId, {}, [report] { LoginDataManager::Instance().WhenLetIn(report); });
    return true;
}

void PlayOffer(const DormitoryTask& task) {
    const auto* scenario = DrawScenario(task.TaskId, task.UnitId);
    // The caller is not told that nothing was played. EnterRoomOrEnterTask therefore draws a
    // scenario itself before it comes here, so that it can fall back on `enter`. TriggerTask makes
    // no such check, and a tap on such a task has no effect.
    if (!scenario) return;
    PlayRoomStory(scenario->DramaStageID, task.UnitId, task.RoomId, {TaskDescription(task.TaskId)}, [task, scenario] {
        LoginDataManager::Instance().WhenLetIn(
            [id = task.TaskId] { DormitoryRequstDispatcher::Instance().C2SNotifyScenarioFinish(id); });
        Page_DormitoryTask::Show(task.TaskId, DrawScenario(task.TaskId, task.UnitId));
        EventManager::Instance().PostNotification(SharedEventMsg::DormitoryTaskDramaAcceptAvaliableUI,
                                                  OfferedTask{task.TaskId, scenario});
    });
}

} // namespace

// A room counts as open when the manager has a record of it. The level table is asked only to word
// the refusal, and without a row that unlocks the room the toast is the general one.
bool CheckRoomOpen(int roomId) {
    if (DormitoryManager::Instance().GetDormitoryRoom(roomId)) return true;
    const auto* level = DormitoryLevelExpCSVData::Instance().GetUnlock(roomId);
    level ? Toast("UI_ROOM_NOT_OPEN", level->Name.Text()) : Toast("ROOM_NOT_OPEN");
    return false;
}

void EnterRoomOrEnterTask(int roomId, const Action& enter) {
    if (!CheckRoomOpen(roomId)) return;
    // Comes after the check, so that a refused room leaves the map open, and before the stories,
    // so that the map is closed whichever of the three outcomes follows.
    UIManagerEx::Instance().closeUIInRoot<Page_DormitoryMap>();
    if (TriggerNpc(roomId)) return;
    const auto task = FirstTaskOfRoom(roomId);
    // A task without a scenario must not keep the player out of its room.
    if (task && task->Status == pb::TASK_ACCEPT_AVLIABLE && DrawScenario(task->TaskId, task->UnitId))
        PlayOffer(*task);
    else
        enter();
}

void TriggerTask(const DormitoryTask& task) {
    if (task.Status == pb::TASK_ACCEPT_AVLIABLE)
        PlayOffer(task);
    else
        Page_DormitoryTask::Show(task.TaskId, DrawScenario(task.TaskId, task.UnitId));
}

const DailyQuestScenarioCSVDataInfo* DrawScenario(int taskId, int unitId) {
    // The unit's kind, role or card, and the type and subtype of the quest narrow the draw. A task
    // id without a row gives null before anything is drawn.
    const auto* quest = DailyQuestCSVData::Instance().getInfoByID(taskId);
    const auto type = IsRoleUnit(unitId) ? pb::UNIT_TYPE_ROLE : pb::UNIT_TYPE_CARD;
    return quest ? DormitoryManager::RandScenario(type, quest->Type, quest->SubType, unitId) : nullptr;
}

void PlayRoomStory(int storyId, int unitId, int roomId, std::vector<std::string> talkParams, Action done) {
    StoryContext context{.talkParams = std::move(talkParams)};
    // A room without a row leaves the background unset, and the story still plays.
    if (const auto* room = DormitoryRoomCSVData::Instance().Lookup(roomId)) {
        context.bgBundle = room->BundleRoomBackground;
        context.BgAsset = room->RoomBackground;
    }
    // The flag that the story passes at its end is dropped, so `done` runs whatever its value.
    const auto ended = [done = std::move(done)](bool) {
        if (done) done();
    };
    LoadStoryData::Instance().PlayStory(storyId, GetAsset(unitId), ended, std::move(context));
}

std::string RoomName(int roomId) {
    const auto* room = DormitoryRoomCSVData::Instance().Lookup(roomId);
    return room ? room->Name.Text() : "";
}

std::string UnitName(int unitId) { return GetAsset(unitId).value_or(IAssetInfo()).Name; }

std::string TaskDescription(int taskId) {
    const auto* quest = DailyQuestCSVData::Instance().Lookup(taskId);
    return quest ? quest->Desc.Text() : "";
}

std::string ProsperityName(int level) {
    const auto* row = DormitoryLevelExpCSVData::Instance().Lookup(level);
    return row ? row->Name.Text() : "";
}

} // namespace game

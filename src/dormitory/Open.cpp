/*
 * Offers short ways into the dormitory's rooms, tasks and courtyard, and leaves the work to the
 * managers and pages behind them. The courtyard functions share the state of DormitorySceneMgr,
 * whose courtyard being in sight or not decides the music.
 */
#include "dormitory/Open.h"

#include "common/Open.h"
#include "dormitory/courtyard/DormitorySceneMgr.h"
#include "dormitory/courtyard/DormitoryTips.h"
#include "dormitory/courtyard/Page_Dormitory.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "tables/dormitory/DailyQuest.h"

namespace game {

void OpenDormitoryRoom(int unitId, DormitoryRoleTabType tab) {
    const int roomId = DormitoryManager::Instance().GetCurItemState(unitId).roomId;
    if (CheckRoomOpen(roomId)) Page_DormitoryRole::Show(roomId, unitId, tab);
}

void GoToFeatureOfTask(int taskId) {
    const auto* quest = DailyQuestCSVData::Instance().getInfoByID(taskId);
    if (!quest) return;
    // Only a jump to the dormitory itself notes the task, and it does so before JumpTo runs.
    if (quest->JumpTo == pb::DORMITORY_MODEL) DormitoryManager::Instance().selectTask = taskId;
    // Params that hold no number count as 0, and 0 is passed on as an empty list, while "12"
    // becomes {12}.
    const int param = ParseNumber<int>(quest->Params).value_or(0);
    JumpTo(static_cast<pb::ModelType>(quest->JumpTo), param ? Ints{param} : Ints());
}

void OpenDormitoryScene() { DormitorySceneMgr::Instance().Open(); }

void LeaveDormitoryScene() {
    // Hide runs in any case and ends pending moves; only the music depends on its result.
    if (DormitorySceneMgr::Instance().Hide()) GameAudioMgr::Instance().PlaySceneMusic(eGameSceneType::MainCity);
}

void PlayMusicOfPlace() {
    const bool courtyard = DormitorySceneMgr::Instance().InSight();
    GameAudioMgr::Instance().PlaySceneMusic(courtyard ? eGameSceneType::Dormitory : eGameSceneType::MainCity);
}

void BeginExperienceTips() { ExperienceTipsManager::Instance().init(); }

void ReleaseDormitoryScene() {
    DormitorySceneMgr::Instance().Release();
    ExperienceTipsManager::Instance().Release();
}

} // namespace game

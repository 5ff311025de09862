#include "dormitory/Open.h"

#include "dormitory/courtyard/DormitorySceneMgr.h"
#include "dormitory/courtyard/DormitoryTips.h"
#include "dormitory/courtyard/Page_Dormitory.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/room/Page_DormitoryRole.h"

namespace game {

void OpenDormitoryRoom(int unitId, DormitoryRoleTabType tab) {
    const int roomId = DormitoryManager::Instance().GetCurItemState(unitId).roomId;
    if (CheckRoomOpen(roomId)) Page_DormitoryRole::Show(roomId, unitId, tab);
}

void InitDormitoryPage() {
    if (const auto page = UIManagerEx::Instance().GetUI<Page_Dormitory>()) page->InitData();
}

void OpenDormitoryScene() { DormitorySceneMgr::Instance().Open(); }

void LeaveDormitoryScene() {
    if (DormitorySceneMgr::Instance().Hide()) GameAudioMgr::Instance().PlaySceneMusic(eGameSceneType::MainCity);
}

void BeginExperienceTips() { ExperienceTipsManager::Instance().init(); }

void ReleaseDormitoryScene() {
    DormitorySceneMgr::Instance().Release();
    ExperienceTipsManager::Instance().Release();
}

} // namespace game

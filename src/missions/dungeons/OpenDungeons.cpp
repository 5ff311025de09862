// The functions of missions/Open.h that lead to the pages of this folder.
#include "missions/Open.h"
#include "missions/dungeons/Page_Challenge.h"
#include "missions/dungeons/Page_DailyMission.h"
#include "missions/dungeons/Page_Dungeon.h"
#include "missions/dungeons/Page_ExpMission.h"
#include "missions/dungeons/Page_LineDungeon.h"
#include "missions/dungeons/Page_LineDungoenMission.h"
#include "missions/model/DailyDungeonManager.h"

namespace game {

void OpenDungeons() { UIManagerEx::Instance().OpenUI<Page_Dungeon>(); }

void OpenDailyMission(int kind) {
    if (kind != 0) {
        // Both values are set before the page opens, so that it can start from them. The selected
        // mission is reset to 0 because the former choice may belong to another kind.
        DailyDungeonManager::Instance().curDailyMissonType = kind;
        DailyDungeonManager::Instance().curSelectMissonID = 0;
    }
    UIManagerEx::Instance().OpenUI<Page_DailyMission>();
}

void OpenExpMission() {
    // The callback gets the page and refreshes it as part of this opening.
    UIManagerEx::Instance().OpenUI<Page_ExpMission>([](auto& page) { page.Refresh(); });
}

void OpenLineDungeons() { UIManagerEx::Instance().OpenUI<Page_LineDungeon>(); }

// The page has its own Open, since it needs to know which line to show.
void OpenLineDungeon(int typeId) { Page_LineDungoenMission::Open(typeId); }

void OpenChallenges() { UIManagerEx::Instance().OpenUI<Page_Challenge>(); }

} // namespace game

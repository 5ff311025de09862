/*
 * Hands functions of start-up to the ports, so that lower floors can call them without knowing
 * this one. A connection given up takes the same way as a return to the login scene.
 */
#include "startup/ConnectStartup.h"

#include "framework/assets/AssetFolders.h"
#include "net/connection/ClientStateController.h"
#include "net/platform/QXBridge.h"
#include "startup/GameUtil.h"
#include "startup/update/DamagedFiles.h"
#include "startup/update/FileList.h"

namespace game {

void ConnectStartup() {
    storedFileOfBundle.Set(FileListUtil::GetActualFilePath);
    storedFileLooksDamaged.Set(DamagedFiles::Repair);
    backToLoginScene.Set(GameUtil::BackLoginScene);
    restartGame.Set(GameUtil::Restart);
    connectionGivenUp.Set(GameUtil::BackLoginScene);
}

} // namespace game

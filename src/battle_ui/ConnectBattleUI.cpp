/*
 * Answers the ports through which the battle code enters and leaves its scene, shows the balance
 * and asks for the current stage.
 */
#include "battle/BattlePorts.h"
#include "battle/server/BattleNetManager.h"
#include "battle_ui/BattleSceneLoader.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "battle_ui/result/Page_Balance.h"
#include "battle_ui/stage/StageManager.h"
#include "framework/base/AtStart.h"
#include "framework/scenery/MobileBG.h"
#include "net/login/LoginDataDispatcher.h"
#include "startup/scenes/GameSceneManager.h"

namespace game {
namespace {

void ShowBalance(const pb::S2CNotifyBalance& message) {
    const auto& loader = GameSceneManager::Instance().Loader();
    if (!loader || loader->Type() != eGameSceneType::Battle)
        return log::Error("Open Page_Balance Fail. _mSceneType = {}", loader ? NameOf(loader->Type()) : "none");
    // Set before the page opens, so that whatever the page triggers already sees the outcome of
    // this fight.
    BattleContinuousfighting::Instance().BattleFaild = !message.win();
    Page_Balance::Show(message);
}

// Only the handlers are stored at startup; the managers they use are fetched when a port is
// called.
const AtStart kConnectBattleUI([] {
    enterBattleScene.Set([] { GameSceneManager::Instance().Load(std::make_shared<BattleSceneLoader>()); });
    leaveBattleScene.Set([] { loginPorts::loadMainCity(); });
    showBalance.Set(ShowBalance);
    currentStage.Set([] { return StageManager::Current().CurStage; });
});

} // namespace
} // namespace game

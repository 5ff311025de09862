#include "startup/scenes/LoginSceneLoader.h"

#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/KeepRules.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/DataModel.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataManager.h"
#include "startup/StartupPorts.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/CsvDataManager.h"

namespace game {

void LoginSceneLoader::Init() {
    // The rules name what is kept if the content has it. Only a bundle that it has and that won't open is a fault.
    const auto add = [](std::string_view bundle) {
        if (AssetBundleLoadManager::IsInManifest(bundle)) AddBundle(std::string(bundle), {}, PreloadKind::NONE);
    };
    add("uiprefab/login.bundle");
    for (const auto bundle : AssetPreLoadUtil::NotSwitchSceneDestory()) add(bundle);
}

void LoginSceneLoader::OnAllSceneLoaded() {
    LoginDataManager::Instance().SetEnterGame(false);
    GameAudioMgr::Instance().PlaySceneMusic(Type());
    startupPorts::releaseRepeatBattle();
    DataModelManager::Clear();
    CsvDataManager::Instance().DropEarlierRows();
    NetworkManager::Instance().ResetDispatcher();
    GameSceneManager::Instance().CurrentScene = SceneType::LOGIN;
    startupPorts::openLoginPage();
}

} // namespace game

#include "startup/boot/Apploader.h"

#include "battle/agents/BehaviorTreeManager.h"
#include "engine/base/Log.h"
#include "framework/assets/AssetPoolManager.h"
#include "startup/StartupPorts.h"
#include "startup/effects/ClickParticalMgr.h"
#include "startup/scenes/GameSceneManager.h"
#include "startup/scenes/LoginSceneLoader.h"
#include "tables/CsvDataManager.h"

namespace game {

ENGINE_COMPONENT(Apploader);

namespace {

/// Drops what the mini-game has loaded, or the game before a restart: that comes from the files before the update.
void BeginAfresh() {
    auto& pool = AssetPoolManager::Instance();
    if (pool.Inited()) pool.Reset();
    pool.SetInited(false);
    pool.Init(false);
    BehaviorTreeManager::Release();
}

} // namespace

void Apploader::OnStart() {
    Fenced("opening the bundles", BeginAfresh);
    Fenced("loading the tables", [] { CsvDataManager::Instance().LoadAll(); });
    Fenced("loading the stories", startupPorts::loadStories);
    Fenced("making the root of the pages", startupPorts::initPages);
    Fenced("making the click effects", [] { ClickParticalMgr::Instance().Init(); });
    GameSceneManager::Instance().Load(std::make_shared<LoginSceneLoader>());
}

} // namespace game

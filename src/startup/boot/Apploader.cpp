#include "startup/boot/Apploader.h"

#include "engine/base/Log.h"
#include "framework/assets/AssetPoolManager.h"
#include "startup/StartupPorts.h"
#include "startup/effects/ClickParticalMgr.h"
#include "startup/scenes/GameSceneManager.h"
#include "startup/scenes/LoginSceneLoader.h"
#include "tables/CsvDataManager.h"

namespace game {

ENGINE_COMPONENT(Apploader);

void Apploader::OnStart() {
    Fenced("opening the bundles", [] { AssetPoolManager::Instance().Init(false); });
    Fenced("loading the tables", [] { CsvDataManager::Instance().LoadAll(); });
    Fenced("loading the stories", startupPorts::loadStories);
    Fenced("making the root of the pages", startupPorts::initPages);
    Fenced("making the click effects", [] { ClickParticalMgr::Instance().Init(); });
    GameSceneManager::Instance().Load(std::make_shared<LoginSceneLoader>());
}

} // namespace game

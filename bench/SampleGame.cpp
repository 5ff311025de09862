#include "SampleGame.h"

#include "InstallContent.h"
#include "app/Client.h"
#include "battle/BattlePorts.h"
#include "engine/base/Log.h"
#include "tables/CsvDataManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

SampleGame::SampleGame(const Engine::Options& options) : engine(options) {
    log::SetLowestLevel(log::Level::Warning); // a line for each page that opens would bury the results
    files::SetPackaged({});                   // what the build has packed
    app::ConnectClient();
    playDrama.Set({}); // a story would wait for a tap
    InstallContent();
    CsvDataManager::Instance().LoadAll();
    UIManagerEx::Instance().Init();
}

} // namespace game

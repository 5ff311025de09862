#include "SampleGame.h"

#include "InstallContent.h"
#include "app/Client.h"
#include "tables/CsvDataManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

SampleGame::SampleGame(const Engine::Options& options) : engine(options) {
    files::SetPackaged({}); // what the build has packed
    app::ConnectClient();
    InstallContent();
    CsvDataManager::Instance().LoadAll();
    UIManagerEx::Instance().Init();
}

} // namespace game

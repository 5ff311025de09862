/*
 * Connects the parts of the client and then loads scene 0. What is registered with AtStart runs
 * after all the Connect calls, so it can rely on the connections that they have made.
 */
#include "app/Client.h"

#include <stdexcept>

#include "battle/ConnectBattle.h"
#include "engine/assets/Scenes.h"
#include "framework/base/AtStart.h"
#include "net/ConnectNet.h"
#include "startup/ConnectStartup.h"
#include "tables/ConnectTables.h"
#include "ui/ConnectPages.h"

namespace app {

using namespace game;

void ConnectClient() {
    ConnectTables();
    ConnectNet();
    ConnectBattle();
    ConnectStartup();
    ConnectPages();
    AtStart::RunAll();
}

void StartClient() {
    ConnectClient();
    if (!Scenes::Get().Load(0)) throw std::runtime_error("the first scene is missing from the package");
}

} // namespace app

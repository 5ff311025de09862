#include "app/Client.h"

#include <stdexcept>

#include "battle/ConnectBattle.h"
#include "engine/assets/Scenes.h"
#include "framework/base/AtStart.h"
#include "net/ConnectNet.h"
#include "net/NetworkManager.h"
#include "net/Registration.h"
#include "proto/guide.pb.h"
#include "proto/player.pb.h"
#include "startup/ConnectStartup.h"
#include "tables/ConnectTables.h"
#include "ui/ConnectPages.h"

namespace app {
namespace {

using namespace game;

/// Drops a push of the log-in for which there is no model yet. A dispatcher that joins takes the place.
template <class M>
void DropUntilJoined(DispatcherOrder place) {
    Registration::Instance().Join(place, [] { NetworkManager::Instance().RegistDispatcher<M>([](const M&) {}); });
}

} // namespace

void StartClient() {
    DropUntilJoined<pb::S2CNotifyPlayerInit>(DispatcherOrder::Player);
    DropUntilJoined<pb::S2CNotifyPlayerGuideInit>(DispatcherOrder::PlayerGuide);

    ConnectTables();
    ConnectNet();
    ConnectBattle();
    ConnectStartup();
    ConnectPages();
    AtStart::RunAll();
    if (!Scenes::Get().Load(0)) throw std::runtime_error("the first scene is missing from the package");
}

} // namespace app

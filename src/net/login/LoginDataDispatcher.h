#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Signal.h"
#include "framework/base/Port.h"
#include "net/Dispatcher.h"

namespace ProtoNetWorkMessage {
class S2CNotifyHeatBeat;
}

namespace game {

/// Posted on the bus of the scene at the end of a reconnect. The models have got all their data anew by then, and most
/// of them post no event for that.
inline constexpr std::string_view kReconnected = "RECONNECTED";

/// These ports are called, in this order, when the server has pushed all that the player owns.
namespace loginPorts {

/// Whether the server counts a fight as running that hasn't ended here. Set by the player's model.
inline Port<bool()> fightGoesOn;
/// Set by the cards, which ask the server for the state of the draws.
inline Port<void()> requestCardPools;

// The other ports are not called when a lost connection has come back.

/// Set by the teams, which note anew which cards they hold.
inline Port<void()> cacheTeamCards;
/// Set by the tutorial. True when it begins with a fight; then it has already started to load that.
inline Port<bool()> beginTutorialFight;
/// Set by start-up.
inline Port<void()> loadMainCity;

} // namespace loginPorts

/// The messages with which a player gets into the game, and those with which the server ends the session. The message
/// with the place in the queue is not here: SystemRequestDispatcher registers for it.
class LoginDataDispatcher final : public Dispatcher<LoginDataDispatcher> {
public:
    void Regist() override;

    void SendUserLogin(std::int64_t userID, std::int64_t loginTime, const std::string& serverKey, int serverId,
                       bool reconnectFlag);
    void SendPlayerCreate(const std::string& name);

    Signal<const pb::S2CNotifyHeatBeat&> OnCNotifyHeatBeat;
};

} // namespace game

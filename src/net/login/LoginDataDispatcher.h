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

/// Posted on the bus of the scene at the end of a reconnect. The models have got all their data anew by then, of which
/// most of them tell nobody.
inline constexpr std::string_view kReconnected = "RECONNECTED";

/// What is asked, in this order, when the server has pushed all that the player owns.
namespace loginPorts {

/// Whether the server counts a fight as running that hasn't ended here. The player's model answers.
inline Port<bool()> fightGoesOn;
/// The cards answer: they ask for the state of the draws.
inline Port<void()> requestCardPools;

// The rest is left out when a lost connection has come back.

/// The teams answer: they note anew which cards they hold.
inline Port<void()> cacheTeamCards;
/// The tutorial answers. True when it begins with a fight, to which it has led the way.
inline Port<bool()> beginTutorialFight;
/// Start-up answers.
inline Port<void()> loadMainCity;

} // namespace loginPorts

/// The messages with which a player gets into the game, and those with which he is put out of it. The place in the
/// queue goes to the log-in page, which registers for it by itself.
class LoginDataDispatcher final : public Dispatcher<LoginDataDispatcher> {
public:
    void Regist() override;

    void SendUserLogin(std::int64_t userID, std::int64_t loginTime, const std::string& serverKey, int serverId,
                       bool reconnectFlag);
    void SendPlayerCreate(const std::string& name);

    Signal<const pb::S2CNotifyHeatBeat&> OnCNotifyHeatBeat;
};

} // namespace game

#pragma once
#include <string>

#include "net/Dispatcher.h"
#include "proto/system.pb.h"

namespace game {

/// The messages that belong to no feature. RecevLineResult, SWEEP_MISSION_RETURN and MgrToUI_CODE_SIGN are posted on
/// the bus of the scene, each with its message.
class SystemRequestDispatcher final : public Dispatcher<SystemRequestDispatcher> {
public:
    void Regist() override;

    /// Has an activation code signed.
    void SendKey(const std::string& activeCode);
    void SendSweep(int sourceId, int count);
    void ChangeBind(bool bind);
#ifndef NDEBUG
    /// A game-master command. Builds for players don't have it.
    void SendGM(const std::string& command);
#endif
    /// Asks for the place in the log-in queue.
    void onTime();
};

} // namespace game

#pragma once

namespace game {

/// Tells the player of connections that have failed, as long as it lives, and offers what can be done about them.
class NetStateController {
public:
    NetStateController();
    ~NetStateController();
    NetStateController(const NetStateController&) = delete;
    NetStateController& operator=(const NetStateController&) = delete;

    /// Gives up: logs the player out.
    static void OnFail();
};

} // namespace game

#pragma once
#include "ui/kit/Scope.h"

namespace game {

/// Guards a button that pays and stays in reach until the server has answered.
class DoubleTapGuard {
public:
    /// False for a tap that follows closely on one that has passed.
    [[nodiscard]] bool Pass() {
        constexpr float kSeconds = 0.5f;
        if (std::exchange(closed_, true)) return false;
        waiting_.After(kSeconds, [this] { closed_ = false; });
        return true;
    }

private:
    bool closed_ = false;
    Scope waiting_;
};

} // namespace game

#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The messages of the monthly sign-in.
class MonthSignDispatcher final : public Dispatcher<MonthSignDispatcher> {
public:
    void Regist() override;

    /// Signs in for today. The reward comes as a common reward.
    void SendSign();
};

} // namespace game

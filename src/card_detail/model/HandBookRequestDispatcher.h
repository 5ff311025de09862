#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The messages of the handbook.
class HandBookRequestDispatcher final : public Dispatcher<HandBookRequestDispatcher> {
public:
    void Regist() override;

    /// Claims the reward of an equipment group. Sends nothing unless the group is complete and unclaimed.
    void ReqReceiveEquipReward(int group);
};

} // namespace game

#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The pushes about what the player has ever owned. Units go to HandBookManager, items to HistoryManager.
class HistoryRequestDispatcher final : public Dispatcher<HistoryRequestDispatcher> {
public:
    void Regist() override;
};

} // namespace game

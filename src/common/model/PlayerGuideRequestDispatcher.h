#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The messages of the tutorial.
class PlayerGuideRequestDispatcher final : public Dispatcher<PlayerGuideRequestDispatcher> {
public:
    void Regist() override;

    /// Completes a pending guide and those appended to it, here and on the server. Any other id does nothing.
    void FinishStep(int step);
};

} // namespace game

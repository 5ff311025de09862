#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The messages of the tutorial.
class PlayerGuideRequestDispatcher final : public Dispatcher<PlayerGuideRequestDispatcher> {
public:
    void Regist() override;

    /// Completes a pending guide and those appended to it, here and on the server. Any other id does nothing.
    void FinishStep(int step);
    /// Tells the server after a lost connection what it hasn't heard of.
    void ReportAgain();

private:
    /// Does nothing without a connection, as in a fight that goes on. ReportAgain follows then.
    static void Report(const std::vector<int>& guides);
};

} // namespace game

#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The pushes of the announcements.
class MarqueeRequestDispatcher final : public Dispatcher<MarqueeRequestDispatcher> {
public:
    void Regist() override;
};

} // namespace game

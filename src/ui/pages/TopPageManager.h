#pragma once
#include <deque>

#include "framework/base/Singleton.h"

namespace game {

/// Lets the pop-ups of the city appear one after another. Each of them calls Realse when it closes.
class TopPageManager final : public TSingleton<TopPageManager> {
public:
    /// The action opens the pop-up, at once when none is showing. If it opens nothing, the next one has its turn.
    void Add(Action action);
    /// The pop-up that was showing is done.
    void Realse();
    /// Forgets all that wait, and the one that shows. For a switch of scenes, before the pages close.
    void Clear();

private:
    void execute();

    std::deque<Action> actions_;
    bool doing_ = false;
};

} // namespace game

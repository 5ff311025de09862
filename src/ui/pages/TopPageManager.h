#pragma once
#include <deque>

#include "framework/base/Singleton.h"

namespace game {

/// Lets the pop-ups of the city appear one after another. Each of them calls Realse when it closes.
class TopPageManager final : public TSingleton<TopPageManager> {
public:
    /// Runs the action, which opens a pop-up, when no other pop-up is showing. If it opens nothing, the next one has
    /// its turn.
    void Add(Action action);
    /// Has to be called when the pop-up that was showing has closed.
    void Realse();
    /// Forgets the pop-ups that wait, and the one that shows. It is called before a switch of scenes closes the pages.
    void Clear();

private:
    void execute();

    std::deque<Action> actions_;
    bool doing_ = false;
};

} // namespace game

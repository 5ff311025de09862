/*
 * Runs queued actions in order, and holds the queue with doing_ from an action that opened a
 * window until Realse or Clear.
 */
#include "ui/pages/TopPageManager.h"

#include "ui/pages/UIManagerEx.h"

namespace game {

void TopPageManager::Add(Action action) {
    actions_.push_back(std::move(action));
    execute();
}

void TopPageManager::Realse() {
    doing_ = false;
    execute();
}

void TopPageManager::Clear() {
    actions_.clear();
    doing_ = false;
}

void TopPageManager::execute() {
    const auto& pages = UIManagerEx::Instance();
    while (!doing_ && !actions_.empty()) {
        // Set before the action runs, so that an Add from inside it only queues.
        doing_ = true;
        const Action action = std::move(actions_.front());
        actions_.pop_front();
        const auto before = pages.WindowsOpened();
        Fenced("pop-up", action);
        if (pages.WindowsOpened() == before) doing_ = false;
    }
}

} // namespace game

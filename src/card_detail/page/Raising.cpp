/*
 * Runs an allowed raise, handing the request the attributes that were read before any question is
 * put.
 */
#include "card_detail/page/Raising.h"

namespace game {

void Raise(Scope& scope, const CardPtr& card, Raising raising) {
    if (!raising.allowed) return;
    Action send = [send = std::move(raising.send), before = card->Pro()] { send(before); };
    if (raising.question)
        raising.question(scope.Guard(std::move(send)));
    else
        send();
}

} // namespace game

#pragma once
#include <functional>

#include "cards/model/Card.h"
#include "ui/kit/Scope.h"

namespace game {

/// One attempt to raise a card. It always goes the same way: the checks, perhaps a question, and the request with the
/// attributes that the card has before. The tab hears of the success by an event, and then calls OpenCardRaised.
///
///     Raise(WhileOpen(), card, {.allowed = Need(hasGold, "UI_Gold_Not_Enough") && Need(hasItems, "..."),
///                               .send = [uid](const CardProBox& before) { ...ReqBreakCard(uid, level, before); }});
struct Raising {
    /// The result of the checks, which have told the player what is missing (see Guards.h).
    bool allowed = true;
    /// Asks the player, and runs the action if he agrees. Without it he isn't asked.
    std::function<void(Action agreed)> question{};
    std::function<void(const CardProBox& before)> send;
};

/// Nothing is sent when the scope has ended before the player agrees.
void Raise(Scope& scope, const CardPtr& card, Raising raising);

/// How full a bar of experience is. It is full when there is nothing to gather.
inline float LevelRatio(double gathered, double needed) {
    return needed > 0 ? static_cast<float>(std::clamp(gathered / needed, 0.0, 1.0)) : 1;
}

} // namespace game

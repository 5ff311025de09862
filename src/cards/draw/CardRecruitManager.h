#pragma once
#include <cstdint>
#include <functional>
#include <vector>

namespace game {

/// A card that the player has just got.
struct CardViewData {
    /// The uid of the card, or 0 while it waits outside the box.
    std::int64_t Uid = 0;
    int CardId = 0;
    /// True when the card is the player's first of its kind.
    bool New = false;
};

namespace CardRecruitManager {

/// Presents the cards that can fight, one after another and after those that already wait. `rewardsAction` runs when
/// the page closes in any way, and then `closeAction` if the player has seen the last card. With a `closeAction` he
/// can't skip. When there is nothing to present, both run at once.
void view(std::vector<CardViewData> cards, std::function<void()> closeAction = {},
          std::function<void()> rewardsAction = {});

} // namespace CardRecruitManager
} // namespace game

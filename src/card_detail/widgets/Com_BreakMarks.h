#pragma once
#include "cards/model/Card.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A mark for each break-through that a card can have.
class Com_BreakMarks final : public UIBase {
public:
    /// Lights the first `breakLv` of them.
    void Refresh(const Card& card, int breakLv);
};

/// The highest level that the card can reach at a break level.
int LevelCapAt(const Card& card, int breakLv);

} // namespace game

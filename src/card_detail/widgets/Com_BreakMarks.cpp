/*
 * Draws break-through progress from the card's break table: marks up to the current level get one
 * sprite, the rest another, and marks beyond the table are hidden.
 */
#include "card_detail/widgets/Com_BreakMarks.h"

#include "common/widgets/Pictures.h"
#include "tables/cards/CardGrowth.h"

namespace game {

ENGINE_COMPONENT(Com_BreakMarks);

void Com_BreakMarks::Refresh(const Card& card, int breakLv) {
    // The first row of the table is that of break level 0.
    const auto possible = std::ssize(card.BreakConfigs()) - 1;
    int number = 0;
    for (const auto& mark : FindChild<Image>()) {
        ShowSprite(mark, "atlas/02_train.bundle", ++number <= breakLv ? "02_pic_tp01" : "02_pic_tp02");
        mark->Owner().SetActive(number <= possible);
    }
}

int LevelCapAt(const Card& card, int breakLv) {
    const auto breaks = card.BreakConfigs();
    // The cap stands in the row of the next break level: at level 2 it is MaxLevel of row 3.
    // Without such a row the general maximum holds.
    const auto next = std::ranges::find(breaks, breakLv + 1, &CardBreakCSVDataInfo::BreakLevel);
    return next == breaks.end() ? Card::GetMax() : (*next)->MaxLevel;
}

} // namespace game

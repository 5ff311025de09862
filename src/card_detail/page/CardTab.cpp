/*
 * Stores the page and the card before it opens a closed tab and refreshes it, because Refresh
 * reads both.
 */
#include "card_detail/page/CardTab.h"

#include "card_detail/page/Page_CardInfo.h"

namespace game {

void CardTab::Show(Page_CardInfo& page, CardPtr card) {
    page_ = &page;
    card_ = std::move(card);
    if (!IsOpen()) OnOpenUI();
    Refresh();
}

} // namespace game

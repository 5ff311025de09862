/*
 * Finds where a card may stand in a line-up, reading or copying that line-up and never changing
 * the caller's own.
 */
#include "roles/model/Placing.h"

#include "cards/model/AssistCard.h"
#include "cards/model/CardManager.h"
#include "common/model/Guards.h"

namespace game {

// With the keys 1, 2 and 4, a start of 1 gives 3.
int GetMinPos(int start, const std::map<int, std::int64_t>& cardIds) {
    while (cardIds.contains(start)) ++start;
    return start;
}

std::optional<int> PositionFor(int cardDefId, int wanted, const IGroup& lineUp, const AssistCard* borrowed) {
    bool repeats = borrowed && borrowed->DefId == cardDefId;
    // Runs on after a place is found, since the repeat check needs every position.
    for (int position = 1; position <= IGroup::kPositions; ++position) {
        const std::int64_t uid = lineUp.CardAt(position);
        const auto card = CardManager::Instance().GetCard(uid);
        repeats |= card && card->DefId == cardDefId;
        // A borrowed card's position counts as taken even when its uid there is 0.
        const bool isFree = uid == 0 && !(borrowed && borrowed->Position == position);
        // Once set, `wanted` no longer equals kFirstFree, so the lowest free position wins.
        if (isFree && wanted == kFirstFree) wanted = position;
    }
    using Guards::Need;
    if (Need(!repeats, "CARD_CONF_CANNOT_REPEAT") && Need(wanted != kFirstFree, "ui_current_group_item_full"))
        return wanted;
    return {};
}

IGroup WithCardAt(IGroup lineUp, int position, std::int64_t cardUid) {
    lineUp.cardIds[position] = cardUid;
    return lineUp;
}

} // namespace game

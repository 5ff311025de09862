#pragma once
#include "net/Dispatcher.h"
#include "roles/model/Item.h"

namespace game {

/// The requests of the bag. It checks nothing before it sends, and shows a refusal as a toast.
class BackpackDispatcher final : public Dispatcher<BackpackDispatcher> {
public:
    void Regist() override;

    /// Sells the whole Num of each; to sell less, pass a clone with a lower one. On success the proceeds are shown,
    /// the callback runs and MGRTOUI_ITEM_SALE_SUCCESS is posted. A page passes its callback through Scope::Guard.
    void SendSaleItem(const ItemList& items, Action callback = {});
    /// Uses an item. On success it shows the reward and posts ITEM_USE_RETURN, then ITEM_USE_RETURN1 on the
    /// application's bus.
    void sendItemUse(std::int64_t uid, int num);
    /// Takes a card for a ticket. Posts USE_CARD_SELECT_TICKET_RETURN.
    void sendItemCardSelectTicketUse(std::int64_t uid, int cardId);
    /// Takes the thing of this index for each of `num` tickets. Posts USE_ITEM_SELECT_TICKET_RETURN.
    void SendUseResourceSelect(std::int64_t uid, int index, int num);

private:
    void RecevSaleItem();

    /// What the last sale brings. The answer doesn't tell it, and the items have left the bag when that comes.
    Resource proceeds_;
    Action sold_;
};

} // namespace game

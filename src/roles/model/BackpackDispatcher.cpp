/*
 * Connects the server's item messages with BackpackManager and sends the requests to sell and use
 * items. Pushes go straight to the manager, while answers lead to rewards and events for the
 * interface, or to a text chosen by the result code. A sale spans two calls: SendSaleItem keeps
 * the proceeds and the callback, and RecevSaleItem uses them once the server agrees. These two
 * fields hold one sale at a time.
 */
#include "roles/model/BackpackDispatcher.h"

#include "common/model/CommonRewardManager.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "proto/items.pb.h"
#include "roles/model/BackpackManager.h"

namespace game {
namespace {

const AtStart kJoinBackpack([] { BackpackDispatcher::Join(DispatcherOrder::Backpack); });

void RecevUseItem(const pb::ResItemUse& answer) {
    // Not every use yields something, so the reward is shown only if the answer carries one. The
    // events follow in both cases, each through its own event manager.
    if (answer.has_reward()) CommonRewardManager::Instance().Reward(Resource().Merge(answer.reward()));
    EventManager::Instance().PostNotification(SharedEventMsg::ITEM_USE_RETURN);
    EventManagerEx::Instance().PostNotification(SharedEventMsg::ITEM_USE_RETURN1);
}

} // namespace

void BackpackDispatcher::Regist() {
    // Drops what a sale from before this registration may have left, so its callback cannot run
    // for a later one.
    proceeds_ = {};
    sold_ = {};
    Push<pb::S2CNotifyItemInit>(&BackpackManager::S2CNotifyItemInit_init);
    Push<pb::S2CNotifyCreateItem>(&BackpackManager::S2CNotifyCreateItem_change);
    Push<pb::S2CNotifyRemoveItem>(&BackpackManager::S2CNotifyRemoveItem_init);
    Push<pb::S2CNotifyChangeItem>(&BackpackManager::S2CNotifyChangeItem_change);
    Push<pb::S2CNotifyBoxNumChange>(&BackpackManager::S2CNotifyBoxNumChange);
    Answer<pb::ResSaleItem>(&BackpackDispatcher::RecevSaleItem, {{1, "UI_Item_Not_Exsit"},
                                                                 {2, "UI_Item_Conf_Not_Exsit"},
                                                                 {3, "ITEM_CANNOt_SALE"},
                                                                 {4, "UI_Item_Need_Select"},
                                                                 {5, "UI_Equip_Bind"},
                                                                 {6, "UI_Equip_Is_Wear"}});
    Answer<pb::ResItemUse>(RecevUseItem, {{1, "UI_Item_Not_Exsit"},
                                          {2, "UI_Item_Conf_Not_Exsit"},
                                          {3, "ITEM_CANNOt_USE"},
                                          {4, "PLEASE_SELECT_USE_ITEM"},
                                          {5, "UI_Resource_Not_Enough"},
                                          {6, "UI_BAG_NOT_ENOUGH"},
                                          {7, "CARD_BOX_NOT_EXSIT"},
                                          {8, "PHYSICAL_MAX"}});

    // Both ticket answers share the meaning of codes 1 to 7. Only code 8, the wrong choice, needs
    // a text of its own.
    const auto ticketFailures = [](std::string_view wrongChoice) {
        return ResultTexts{{1, "UI_Item_Not_Exsit"},      {2, "UI_Item_Conf_Not_Exsit"},
                           {3, "UI_Resource_Not_Enough"}, {4, "UI_BAG_NOT_ENOUGH"},
                           {5, "CARD_BOX_NOT_EXSIT"},     {6, "UI_Card_Conifg_Not_Exsit"},
                           {7, "UI_ITEM_TYPE_ERROR"},     {8, wrongChoice}};
    };
    // Nothing is read from a successful answer here; it is only passed on as an event.
    Answer<pb::ResUseCardSelectTicket>(Posts(SharedEventMsg::USE_CARD_SELECT_TICKET_RETURN),
                                       ticketFailures("UI_PLEASE_SELECT_CORRECT_CARD"));
    Answer<pb::ResUseResourceSelect>(Posts(SharedEventMsg::USE_ITEM_SELECT_TICKET_RETURN),
                                     ticketFailures("NOT_CONTAIN_THE_RESOURCE"));
}

void BackpackDispatcher::SendSaleItem(const ItemList& items, Action callback) {
    // Worked out before sending, because RecevSaleItem gets no message to read the proceeds from.
    proceeds_ = BackpackManager::SaleProceeds(items);
    sold_ = std::move(callback);
    Send<pb::ReqSaleItem>([&](auto& m) {
        for (const auto& item : items) {
            auto* sold = m.add_items();
            sold->set_item_uid(item->Uid);
            // Num is sent as the amount to sell, so an item with Num 3 in the list sells three.
            sold->set_num(item->Num);
        }
    });
}

void BackpackDispatcher::sendItemUse(std::int64_t uid, int num) {
    Send<pb::ReqItemUse>([&](auto& m) {
        m.mutable_item()->set_item_uid(uid);
        m.mutable_item()->set_num(num);
    });
}

void BackpackDispatcher::sendItemCardSelectTicketUse(std::int64_t uid, int cardId) {
    Send<pb::ReqUseCardSelectTicket>([&](auto& m) {
        // The field is called item_id but carries the uid of the item, as it does in
        // SendUseResourceSelect.
        m.set_item_id(uid);
        m.set_card_id(cardId);
    });
}

void BackpackDispatcher::SendUseResourceSelect(std::int64_t uid, int index, int num) {
    Send<pb::ReqUseResourceSelect>([&](auto& m) {
        m.set_item_id(uid);
        m.set_index(index);
        m.set_num(num);
    });
}

void BackpackDispatcher::RecevSaleItem() {
    CommonRewardManager::Instance().Reward(proceeds_.ToViewListItem());
    // Empties sold_ before the call, so the callback runs once and may start another sale without
    // its new callback being wiped. An empty callback is skipped.
    if (const auto callback = std::exchange(sold_, {})) callback();
    // Comes last, so listeners run after the reward was handed over and the seller's callback is
    // done.
    EventManager::Instance().PostNotification(SharedEventMsg::MGRTOUI_ITEM_SALE_SUCCESS);
}

} // namespace game

/*
 * Ties the messages of the stores and the skin shop to the handlers of ShopManager, and builds the
 * requests to flush a store or buy from it. Sending changes nothing in the model, which waits for
 * the server's answer or push.
 */
#include "shop/model/ShopRequestDispatcher.h"

#include "framework/base/AtStart.h"

namespace game {
namespace {

const AtStart kJoinShop([] { ShopRequestDispatcher::Join(DispatcherOrder::Shop); });

} // namespace

void ShopRequestDispatcher::Regist() {
    Push<pb::S2CNotifyShopInit>(&ShopManager::S2CNotifyShopInit_init);
    // Each pair ties a result code to the key of its text. The handler adds to the counts, so it
    // must run for successful purchases only.
    Answer<pb::ResBuyShopGoods>(&ShopManager::RecevBuyShopGoods, {{1, "GOODS_CONF_NOT_EXSIT"},
                                                                  {2, "GOODS_NOT_EXSIT"},
                                                                  {3, "GOODS_BUY_BEFORE"},
                                                                  {4, "UI_Resource_Not_Enough"},
                                                                  {5, "UI_BAG_NOT_ENOUGH"}});
    // This answer has texts for its errors but no handler, because the new goods arrive separately
    // in S2CNotifyFlushShop.
    Answer<pb::ResFlushShop>({{1, "SHOP_CONF_NOT_EXSIT"}, {2, "SHOP_NOT_EXSIT"}, {3, "UI_Resource_Not_Enough"}});
    Push<pb::S2CNotifyFlushShop>(&ShopManager::S2CNotifyFlushShop_handle);
    Push<pb::S2CNotifyCardSkinShopInit>(&ShopManager::S2CNotifyCardSkinShopInit_handler);
    Push<pb::S2CNotifyAddCardSkinGoods>(&ShopManager::S2CNotifyAddCardSkinGoods_handler);
    Push<pb::S2CNotifyDelCardSkinGoods>(&ShopManager::S2CNotifyDelCardSkinGoods_handler);
    Push<pb::S2CNotifyCardSkinGoodsChange>(&ShopManager::S2CNotifyCardSkinGoodsChange_handler);
}

void ShopRequestDispatcher::sendFlushShop(int shopId) {
    Send<pb::ReqFlushShop>([&](auto& m) { m.set_shop_id(shopId); });
}

// All lines travel in one request, in the order given. An empty span is not filtered out and sends
// a request without goods.
void ShopRequestDispatcher::sendBuy(std::span<const GoodsBuy> lines) {
    pb::ReqBuyShopGoods request;
    for (const GoodsBuy& line : lines) {
        auto& goods = *request.add_goods();
        goods.set_goods_id(line.GoodsId);
        goods.set_num(line.Num);
    }
    Send(request);
}

// The temporary array lives until the end of the full expression, so the span is valid throughout
// the call.
void ShopRequestDispatcher::sendBuy(int goodsId, int num) { sendBuy(std::array{GoodsBuy{goodsId, num}}); }

} // namespace game

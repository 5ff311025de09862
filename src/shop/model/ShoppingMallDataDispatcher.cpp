/*
 * Sends the purchases of the mall and tells the player of their success, while pushes about goods
 * go straight to ShopingMallManager. The handler of the answer gets no message, so Buy notes the
 * goods and their origin before it sends, and the handler reads that note. The new count of
 * purchases comes separately, by push.
 */
#include "shop/model/ShoppingMallDataDispatcher.h"

#include "common/model/Guards.h"
#include "framework/base/AtStart.h"
#include "net/platform/PayPorts.h"
#include "proto/system.pb.h"
#include "shop/model/ShopingMallManager.h"

namespace game {
namespace {

const AtStart kJoinMall([] { ShoppingMallDataDispatcher::Join(DispatcherOrder::ShoppingMall); });

const AtStart kDeliverUnpaid([] {
    deliverUnpaid.Set([](const std::string& sku) {
        // The platform knows goods by ThirdId and the server by row id, so the text is translated
        // here. One that matches no row is ignored.
        if (const auto* row =
                ShopingMallCSVData::Instance().Find([&](const auto& goods) { return goods.ThirdId == sku; }))
            ShoppingMallDataDispatcher::Instance().SendUnpaidOrder(row->ID);
    });
});

/// The text that says what such goods have enlarged; empty for goods that enlarge nothing.
std::string_view EnlargedKey(int funcType) {
    switch (funcType) {
        case pb::SHOP_MAIL_FUNC_BAKCPACK:
            return "UI_SHOPPINGMALL_BUY_BAG";
        case pb::SHOP_MAIL_FUNC_CARD:
            return "UI_SHOPPINGMALL_BUY_CARD";
        case pb::SHOP_MAIL_FUNC_GROUP:
            return "UI_SHOPPINGMALL_BUY_TEAM";
        default:
            return {};
    }
}

} // namespace

void ShoppingMallDataDispatcher::Regist() {
    Push<pb::S2CNotifyShopMallInit>(&ShopingMallManager::InitShopMall);
    Push<pb::S2CNotifyShopMailGoodsChange>(&ShopingMallManager::ChangeGoods);
    Push<pb::S2CNotifyShopMailGoodsAdd>(&ShopingMallManager::S2CNotifyShopMailGoodsAdd_Handler);
    Push<pb::S2CNotifyShopMallGoodsDelete>(&ShopingMallManager::RemoveGoods);
    // The handler speaks of success without looking at a result code, so the codes listed here
    // must not reach it.
    Answer<pb::ResBuyShopMallGoods>(&ShoppingMallDataDispatcher::RecevBuyShopMallGoods, {{1, "SHOP_CONF_NOT_EXSIT"},
                                                                                         {2, "MONEY_TYPE_NOT_MATCH"},
                                                                                         {4, "UI_Resource_Not_Enough"},
                                                                                         {5, "CANNOUT_BUY"},
                                                                                         {6, "GOODS_IS_BUY"},
                                                                                         {7, "BUY_UP_LEVEL"}});
}

// The false marks a purchase from outside the list, for which no enlargement is announced.
void ShoppingMallDataDispatcher::SendBuyShopMallGoods(int goodsId) { Buy(goodsId, false); }

void ShoppingMallDataDispatcher::SendBuyShopMallGoods(const ShopingMallGoods& goods) { Buy(goods.ID, true); }

void ShoppingMallDataDispatcher::SendUnpaidOrder(int goodsId) {
    // The order travels as a text command: goods 1203 become "paid 1203". It bypasses Buy, so the
    // noted purchase stays as it was.
    Send<pb::C2SNotifyGm>([=](auto& m) { m.set_gm(fmt::format("paid {}", goodsId)); });
}

void ShoppingMallDataDispatcher::Buy(int goodsId, bool listed) {
    // Both fields are set before the send, so that they are in place whenever the answer arrives.
    goodsId_ = goodsId;
    listed_ = listed;
    Send<pb::ReqBuyShopMallGoods>([&](auto& m) { m.set_goods_id(goodsId); });
}

void ShoppingMallDataDispatcher::RecevBuyShopMallGoods() const {
    // Skins are bought with this request too, and have no row here.
    const auto* row = ShopingMallCSVData::Instance().Lookup(goodsId_);
    // This message depends on the tab alone, so it comes before the split by origin below.
    if (row && row->TabType == static_cast<int>(ShopingMallTabType::PAY))
        Toast("UI_SHOPPING_MALL_BUY_SUCCESS", std::string(row->Name));
    if (!listed_) return log::Error("Editor OnPay");

    // Param holds the size of the enlargement as text. "5" is shown as 5, while text that is no
    // number, "0" and "-3" are all shown as 1.
    if (const auto key = EnlargedKey(row ? row->FuncType : 0); !key.empty())
        Toast(key, std::max(ParseNumber<int>(row->Param).value_or(1), 1));
}

} // namespace game

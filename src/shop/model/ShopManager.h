#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "proto/shops.pb.h"
#include "proto/skin_shop.pb.h"
#include "tables/shop/Shops.h"
#include "tables/shop/SkinShop.h"

namespace game {

struct CardSkinCSVDataInfo;

/// One offer of a store.
struct Goods {
    int GoodsId = 0;
    /// The number of purchases since the store last got new goods.
    int BuyCount = 0;
    /// This is never null in the model.
    const ShopGoodsCSVDataInfo* goodsConf = nullptr;
};

/// A store. Its id is that of its row in ShopCSVData.
struct Shop {
    int ShopId = 0;
    /// The offers by their ids, in the server's order.
    OrderedMap<int, Goods> goods;
    /// The server time at which it gets new goods by itself.
    std::int64_t NextFlushTime = 0;
};

/// One line of a purchase.
struct GoodsBuy {
    int GoodsId = 0, Num = 0;
    bool operator==(const GoodsBuy&) const = default;
};

/// One offer of the shop of card skins. Its id is that of its row in CardSkinShopCSVData.
struct ShopCardSkinGoods {
    int GoodsId = 0;
    /// Tells whether the player has bought it.
    bool Buy = false;
    std::int64_t EndTime = 0;
    /// The skin that is sold, or -1 when the table has no row for the goods.
    int CardSkinId = -1;
};

/// The stores and the shop of card skins. Its pointers are good until the next message, so pages keep ids or copies.
/// Its events are posted on the bus of the scene.
class ShopManager final : public DataModel<ShopManager> {
public:
    /// These three return null for what the server has not offered.
    const Shop* GetShop(int shopId) const;
    const Goods* GetGoods(const ShopGoodsCSVDataInfo& goodsConf) const;
    const ShopCardSkinGoods* GetCardSkinById(int goodsId) const { return cardSkins_.Find(goodsId); }

    /// Tells whether their limit is reached, or they are a skin that the player has.
    static bool SaleOut(const Goods& goods);

    /// Returns the offers by their ids, in the order of their arrival.
    const OrderedMap<int, ShopCardSkinGoods>& cardSkins() const { return cardSkins_; }
    /// Tells whether some goods sell the skin now.
    bool SellsCardSkin(int cardSkinId) const;
    /// Checks that the player can pay, asks him, and sends the purchase. UI_SHOP_CARD_SKIN_UPDATE tells of the
    /// success. Without either row it does nothing.
    static void BuyCardSkin(const CardSkinShopCSVDataInfo* goods, const CardSkinCSVDataInfo* skin);

    void S2CNotifyShopInit_init(const pb::S2CNotifyShopInit& data);
    /// Posts RETURN_FLUSH_SHOP with the id of the store, an int.
    void S2CNotifyFlushShop_handle(const pb::S2CNotifyFlushShop& data);
    /// Takes the answer to a successful purchase, and posts BUY_GOODS_SUCCES with a std::vector<GoodsBuy>.
    void RecevBuyShopGoods(const pb::ResBuyShopGoods& data);
    void S2CNotifyCardSkinShopInit_handler(const pb::S2CNotifyCardSkinShopInit& data);
    /// Posts UI_SHOP_CARD_SKIN_ADD.
    void S2CNotifyAddCardSkinGoods_handler(const pb::S2CNotifyAddCardSkinGoods& data);
    /// Posts UI_SHOP_CARD_SKIN_DELETE.
    void S2CNotifyDelCardSkinGoods_handler(const pb::S2CNotifyDelCardSkinGoods& data);
    /// When it holds the goods, posts UI_SHOP_CARD_SKIN_UPDATE with the ShopCardSkinGoods.
    void S2CNotifyCardSkinGoodsChange_handler(const pb::S2CNotifyCardSkinGoodsChange& data);

private:
    void SetShop(const pb::MsgShopInfo& info);
    ShopCardSkinGoods SetCardSkin(const pb::MsgCardSkinGoods& info);

    std::map<int, Shop> shops_;
    OrderedMap<int, ShopCardSkinGoods> cardSkins_;
};

} // namespace game

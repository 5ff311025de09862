#pragma once
#include "net/Dispatcher.h"

namespace game {

struct ShopingMallGoods;

/// The messages of the mall. Pages buy through ShopingMallManager or RechargeManager, which check first.
class ShoppingMallDataDispatcher final : public Dispatcher<ShoppingMallDataDispatcher> {
public:
    void Regist() override;

    /// Buys goods that the mall does not list itself, such as those of activities and skins.
    void SendBuyShopMallGoods(int goodsId);
    /// After a success, goods that enlarge the bag, the card box or the teams say by how much.
    void SendBuyShopMallGoods(const ShopingMallGoods& goods);
    /// Has a development server deliver goods as if they were paid. Only the stand-in of the platform leads here.
    void SendUnpaidOrder(int goodsId);

private:
    void Buy(int goodsId, bool listed);
    void RecevBuyShopMallGoods() const;

    /// The last purchase that was sent, and whether it was made from the list of the mall.
    int goodsId_ = 0;
    bool listed_ = false;
};

} // namespace game

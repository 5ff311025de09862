#pragma once
#include <span>

#include "net/Dispatcher.h"
#include "shop/model/ShopManager.h"

namespace game {

/// The messages of the stores and of the shop of card skins.
class ShopRequestDispatcher final : public Dispatcher<ShopRequestDispatcher> {
public:
    void Regist() override;

    /// Pays for new goods before their time.
    void sendFlushShop(int shopId);
    void sendBuy(std::span<const GoodsBuy> lines);
    void sendBuy(int goodsId, int num);
};

} // namespace game

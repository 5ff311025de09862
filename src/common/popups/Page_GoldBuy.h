/*
 * Declares the gold popup, which supplies the deals, the number left and the request that
 * BatchPurchase leaves open, and reports when the limit is reached.
 */
#pragma once
#include "common/popups/BatchPurchase.h"

namespace game {

/// Sells gold for diamonds.
class Page_GoldBuy final : public BatchPurchase {
public:
    Page_GoldBuy() : BatchPurchase("Txt_gold") {}
    void OnCreate() override;
    void OnOpenUI() override;

private:
    std::vector<Deal> Deals() const override;
    int Left() const override;
    void ShowSoldOut(bool soldOut) override;
    void OnLimitReached() override;
    void OnEndEdit(int typed) override;
    void Buy() override;
};

} // namespace game

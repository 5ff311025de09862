#pragma once
#include "common/widgets/RewardStrip.h"
#include "shop/stores/GoodsRow.h"
#include "shop/stores/StoreRules.h"
#include "shop/widgets/DoubleTapGuard.h"

namespace game {

/// Confirms the purchase of the goods that are selected in a store, one of each. A refusal leaves it open.
class Page_GoodsSureBuy final : public UIBase {
public:
    void InitData(GoodsRows goods) { goods_ = std::move(goods); }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void Buy();

    RewardStrip rewards_{this, "Tran_Content", {.size = 112, .name = true}};
    Strip<Com_Currency> total_{this, "Tran_Total"};
    View<Node> Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    GoodsRows goods_;
    DoubleTapGuard guard_;
};

} // namespace game

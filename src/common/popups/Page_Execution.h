#pragma once
#include "common/popups/BatchPurchase.h"

namespace game {

/// Sells the action points of the dormitory for diamonds.
class Page_Execution final : public BatchPurchase {
public:
    Page_Execution() : BatchPurchase("Txt_Execution") {}
    void OnCreate() override;

private:
    std::vector<Deal> Deals() const override;
    int Left() const override;
    void ShowSoldOut(bool soldOut) override;
    void OnEndEdit(int typed) override;
    void Buy() override;

    View<Node> Img_SureMask{this, "Img_SureMask"};
};

} // namespace game

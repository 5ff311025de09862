#pragma once
#include "common/widgets/Com_Item.h"
#include "common/widgets/PriceTag.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Sells the item that restores stamina, one at a time, and lets the player use one.
class Page_PhsicalBuy final : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

private:
    void Buy();
    static void Use();

    View<Node> Tran_close{this, "Tran_close"}, Tran_CloseBtn{this, "Tran_CloseBtn"};
    View<Node> Tran_Buy{this, "Tran_Buy"}, Img_Buymask{this, "Img_Buymask"}, Tran_Free{this, "Tran_Free"};
    View<Node> Tran_Use{this, "Tran_Use"}, Img_mask{this, "Img_mask"}, Tran_num{this, "Tran_num"};
    View<Text> Txt_nowcount{this, "Txt_nowcount"}, Txt_maxcount{this, "Txt_maxcount"}, Txt_owen{this, "Txt_owen"};
    View<Com_Item> material_{this, "Tran_Item"};
    PriceTag price_{this, "Img_diamond", "Txt_saleprice"};
};

} // namespace game

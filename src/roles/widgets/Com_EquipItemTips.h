#pragma once
#include "common/widgets/Com_Item.h"
#include "roles/widgets/Com_EquipAttribute.h"
#include "ui/kit/Strip.h"

namespace game {

class Equip;

/// What the item tip shows of equipment that nobody wears: its attributes, its price and the bonuses of its suit.
class Com_EquipItemTips final : public UIBase {
public:
    void ReFresh(const Equip& equip);

private:
    void ShowMainAttribute(const Equip& equip);
    void refreshEquipPrice(const Equip& equip);
    void refreshSuit(int suitId);

    View<Com_Item> icon_{this, "Icon"};
    View<Text> Txt_Name{this, "Txt_EquipName"}, Txt_Part{this, "Txt_Part"};
    View<Node> Tran_Price{this, "Tran_Price"}, Tran_Main{this, "Tran_Main"}, Tran_Suit{this, "Tran_Suit"};
    View<Image> Img_Currency{this, "Img_Currency"}, Img_MainType{this, "Img_MainType"}, Img_Suit{this, "Img_Suit"};
    View<Text> Txt_Price{this, "Txt_Price"}, Txt_MainName{this, "Txt_MainName"}, Txt_MainValue{this, "Txt_MainValue"};
    View<Text> Txt_SuitName{this, "Txt_SuitName"}, Txt_SuitCount{this, "Txt_SuitCount"};
    Strip<Com_EquipAttribute> secondAttributes_{this, "Tran_SecAttrs"}, suitLines_{this, "Tran_SuitLines"};
};

} // namespace game

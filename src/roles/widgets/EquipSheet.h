#pragma once
#include "common/widgets/Com_Item.h"
#include "roles/widgets/Com_EquipAttribute.h"
#include "ui/kit/Strip.h"

namespace game {

/// The base of the parts that tell all about a piece of equipment: its attributes, its price and its suit.
class EquipSheet : public UIBase {
protected:
    /// Hides each block for which the facts have nothing. Without `levelBadge` the icon lacks its "+N".
    void ShowFacts(const Equip& equip, const EquipFacts& facts, bool levelBadge = true);

    View<Node> Tran_Price{this, "Tran_Price"};
    View<Text> Txt_Price{this, "Txt_Price"}, Txt_MainValue{this, "Txt_MainValue"};
    Strip<Com_EquipAttribute> suitLines_{this, "Tran_SuitLines"};

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Text> Txt_Name{this, "Txt_EquipName"}, Txt_Part{this, "Txt_Part"}, Txt_MainName{this, "Txt_MainName"};
    View<Node> Tran_Main{this, "Tran_Main"}, Tran_Suit{this, "Tran_Suit"};
    View<Image> Img_Currency{this, "Img_Currency"}, Img_MainType{this, "Img_MainType"}, Img_Suit{this, "Img_Suit"};
    View<Text> Txt_SuitName{this, "Txt_SuitName"}, Txt_SuitCount{this, "Txt_SuitCount"};
    Strip<Com_EquipAttribute> secondAttributes_{this, "Tran_SecAttrs"};
};

} // namespace game

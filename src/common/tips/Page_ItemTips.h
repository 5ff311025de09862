#pragma once
#include "common/widgets/Com_Item.h"
#include "roles/model/Item.h"
#include "roles/widgets/Com_EquipItemTips.h"
#include "roles/widgets/Com_ItemGoTips.h"
#include "ui/kit/Strip.h"

namespace game {

/// What the item tip is to explain.
struct ItemTip {
    ResourceItem entry{};
    /// The stack in the bag, which can be used or sold. Its count replaces that of the entry.
    ItemPtr item{};
    /// Whether a button tells where more is found. Bag items and tips that begin with the sources have it anyway.
    bool withSources = false;
    /// Whether the tip begins with the sources, and whether they offer to sweep for as many as the entry names.
    bool sourcesFirst = false, sweeps = false;
};

/// Explains a thing: its name, what it is for, how many the player has and where more are found. An item of the bag
/// can be used or sold here. Equipment has a panel of its own.
class Page_ItemTips final : public UIBase {
public:
    void SetPos(ItemTip tip);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowDetails();
    void ShowOwned();
    void ShowUseAndSale();
    void ShowSources(bool shown);
    void Choose(int count);
    void Use();
    void AskToSell();
    void AskAgainIfPrecious();
    void Sell();

    View<Node> Shade{this, "Shade"}, Tran_pos{this, "Tran_pos"};
    View<Com_EquipItemTips> equipTip_{this, "Tran_Equipbg"};
    View<Com_Item> icon_{this, "Tran_ItemIcon"};
    View<Text> Txt_ItemName{this, "Txt_ItemName"}, Txt_ItemNum{this, "Txt_ItemNum"}, Txt_ItemDesc{this, "Txt_ItemDesc"};
    View<Node> Tran_ItemDesc{this, "Tran_ItemDesc"};

    View<Node> Tran_GoFrom{this, "Tran_GoFrom"}, Tran_GoList{this, "Tran_GoList"};
    View<Text> Txt_GoFrom{this, "Txt_GoFrom"};
    Strip<Com_ItemGoTips> sources_{this, "Tran_Sources"};

    View<Node> Tran_Buttons{this, "Tran_Buttons"}, Tran_UseOrSell{this, "Tran_UseOrSell"};
    View<Node> Tran_Use{this, "Tran_Use"}, Tran_Sell{this, "Tran_Sell"};
    View<Node> Tran_AddNum{this, "Tran_AddNum"}, Tran_ReduceNum{this, "Tran_ReduceNum"},
        Tran_MaxNum{this, "Tran_MaxNum"};
    View<Node> Tran_Gold{this, "Tran_Gold"}, Txt_UnitPrice{this, "Txt_UnitPrice"};
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_NumShow{this, "Txt_NumShow"}, Txt_Num{this, "Txt_Num"};

    ItemTip tip_;
    /// How many are to be used or sold, or 0 before anything was chosen.
    int chosen_ = 0;
    /// What the sale of one brings.
    int unitPrice_ = 0;
};

} // namespace game

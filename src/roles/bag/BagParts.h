#pragma once
#include "common/widgets/Com_Item.h"
#include "roles/model/Item.h"
#include "ui/kit/Strip.h"

namespace game {

struct ItemBackpackTypeCSVDataInfo;

/// One cell of the bag.
class Com_BackItem final : public UIBase {
public:
    /// A null item is an empty slot. In a sale each item has a box, which is ticked or not.
    void Refresh(ItemPtr item, bool openSell = false, bool ticked = false);
    const ItemPtr& Shown() const { return item_; }

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_redpoint{this, "Img_redpoint"};
    ItemPtr item_;
};

/// One of the small tabs of the bag.
class Com_TypeDetail final : public UIBase {
public:
    /// Shows the tab of the row. Without a row it is the tab for all items.
    void Refresh(const ItemBackpackTypeCSVDataInfo* itemBackType, bool selected);

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Node> Img_SelectBg{this, "Img_SelectBg"};
    View<Text> Txt_TypeName{this, "Txt_TypeName"};
};

/// How many of one strengthening material a sale brings.
class Com_BackpackExpItem final : public UIBase {
public:
    void Refersh(const ResourceItem& material);

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Text> Txt_Num{this, "Txt_Num"};
};

/// Shows what a sale would bring: gold, chips and strengthening materials, which a tap lists by kind.
class SalePreview final : public UIBase {
public:
    void Show(const Resource& proceeds);

private:
    void OnCreate() override;

    View<Text> Txt_GoldNum{this, "Txt_GoldNum"}, Txt_ChipNum{this, "Txt_ChipNum"}, Txt_ExpNum{this, "Txt_ExpNum"};
    View<Image> Img_Chip{this, "Img_Chip"};
    View<Node> Tran_Exp{this, "Tran_Exp"};
    Strip<Com_BackpackExpItem> materials_{this, "Tran_ExpItems"};
};

} // namespace game

/*
 * Declares the strengthening page with its two kinds of cell: a stack in the list of materials,
 * and a box with the units placed from such stacks. The page owns the boxes and the preview, while
 * the piece itself stays in the bag and is found again by uid.
 */
#pragma once
#include "common/widgets/PriceTag.h"
#include "common/widgets/SortButton.h"
#include "engine/ui/Slider.h"
#include "roles/bag/BagCounter.h"
#include "roles/equipment/MaterialBoxes.h"
#include "roles/widgets/Com_Equip.h"
#include "roles/widgets/Com_EquipPanel.h"
#include "tables/items/Strengthening.h"
#include "ui/kit/RowList.h"

namespace game {

/// A stack of a strengthening material.
class Com_MaterialItem final : public UIBase {
public:
    void Refresh(const ItemPtr& item);

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Exp{this, "Txt_Exp"};
};

/// One of the five boxes.
class Com_StrengthenEquip final : public UIBase {
public:
    void Refresh(const MaterialBoxes::Box& box);

private:
    View<Com_Item> icon_{this, "content"};
};

/// Feeds materials to a piece of equipment, and shows beforehand which level they give and what that costs.
class Page_EquipStrengthen final : public UIBase {
public:
    static void Show(std::int64_t equipUid);

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    // Redraws everything from the bag and the boxes, and closes the page when the piece is gone.
    void Fill() override;

    void ShowPreview(const Equip& equip);
    void ShowExperience(const Equip& equip);

    void Place(const Item& stack);
    void onBatch();
    void onStrengthen();
    // Looks the piece up at each call and may return null, so callers check it first.
    EquipPtr Piece() const;

    View<Com_EquipPanel> equipPanel_{this, "Details"};
    View<Com_Equip> strengthenEquip_{this, "Equip"};
    View<Text> Txt_Exp{this, "Txt_ExpValue"};
    View<Slider> Sli_Exp{this, "Sli_Exp"};
    // Holds the price of the last preview, which onStrengthen checks against the player's gold.
    PriceTag cost_{this, "Img_Gold", "Txt_Gold", {.grouped = true}};
    View<Node> Btn_Batch{this, "Btn_Batch"}, Btn_Strengthen{this, "Btn_Strengthen"};
    View<SortButton> sort_{this, "Sort"};
    View<BagCounter> counter_{this, "Tran_CardCap"};
    Strip<Com_StrengthenEquip> boxViews_{this, "Tran_Boxes"};
    RowList<Com_MaterialItem, ItemPtr> materials_{this, "List_Materials", {.cell = {520, 164}}};

    std::int64_t equipUid_ = 0;
    MaterialBoxes boxes_;
    // Valid for the present boxes only after ShowPreview has run, so a change to them has to go
    // through Fill.
    Strengthening preview_;
};

} // namespace game

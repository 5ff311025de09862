#pragma once
#include "common/widgets/Com_Menu.h"
#include "common/widgets/PriceTag.h"
#include "roles/widgets/Com_Equip.h"
#include "tables/items/Equip.h"
#include "ui/kit/RowList.h"

namespace game {

/// A tab of the forge: one part of the body, or all of them.
class Com_EquipPartItem final : public UIBase {
public:
    void Refresh(pb::EquipPart part, bool selected);

private:
    View<Node> Img_Select{this, "Img_Select"};
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// A recipe in the list.
class Com_ForgeItem final : public UIBase {
public:
    void Refresh(const EquipCSVDataInfo& equip, bool selected);

private:
    View<Com_Equip> icon_{this, "Equip"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_Select{this, "Img_Select"};
};

/// One thing that a recipe uses up, with how many of it the player has.
class Com_ForgeMaterial final : public UIBase {
public:
    /// Equipment lies under a plus, since the player has yet to choose the piece.
    void FreshByDefID(int defId, int cost);
    /// Shows the piece that he has chosen.
    void Fresh(const Equip& equip);

private:
    void ShowNeed(int owned, int needed);

    View<Com_Item> icon_{this, "Icon"};
    View<Node> Tran_Mask{this, "Tran_Mask"};
    View<Image> Img_Plus{this, "Img_Plus"};
    View<Text> Txt_Need{this, "Txt_Need"}, Txt_Name{this, "Txt_Name"};
};

/// Makes equipment from materials, gold and sometimes a lesser piece. Its filters last from one opening to the next.
class Page_Forge final : public UIBase, private IMenuController {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void BeginVisit() override { Fresh(); }
    void OnOpenUI() override;
    void Fill() override;

    // The menu of suits, after an entry for all of them.
    int GetMenuCount() override;
    std::string GetMenuValueByIndex(int index) override;
    void SelectMenu(int index) override;

    /// Lists what the filters let through, and selects the first.
    void Fresh();
    void SelectEquip(int index);
    /// Returns the selected recipe, or null while the list is empty.
    const EquipForgeCSVDataInfo* Recipe() const;

    void OnClickSelectEquip();
    void OnClickForge();

    RowList<Com_EquipPartItem, pb::EquipPart> parts_{this, "List_Parts", {.cell = {300, 104}}};
    RowList<Com_ForgeItem, const EquipCSVDataInfo*> recipes_{this, "List_Recipes", {.cell = {600, 155}}};
    View<Com_Menu> menu_{this, "Menu"};
    View<Node> Tran_Recipe{this, "Tran_Recipe"}, Btn_Forge{this, "Btn_Forge"};
    View<Com_Equip> target_{this, "Target"};
    View<Text> Txt_Target{this, "Txt_Target"};
    Strip<Com_ForgeMaterial> materials_{this, "Tran_Materials"};
    View<Com_ForgeMaterial> base_{this, "Base"};
    PriceTag cost_{this, "Img_Gold", "Txt_Gold"};

    int suitId_ = 0;
    /// The piece that the player has chosen to give up, or 0.
    std::int64_t baseUid_ = 0;
};

} // namespace game

#pragma once
#include "common/widgets/Com_Item.h"
#include "common/widgets/PriceTag.h"
#include "engine/ui/Slider.h"
#include "roles/model/Item.h"
#include "roles/widgets/Com_EquipAttribute.h"
#include "ui/kit/Strip.h"

namespace game {

/// Previews what the ticked fodder does for the level of a grain print.
class Com_GPLevelUp final : public UIBase {
public:
    void Fresh(const GrainPrint& print, const GrainPrintList& fodder);

    /// The page binds it.
    View<Node> GO_LvUp{this, "GO_LvUp"};

private:
    void ShowExp(const GrainPrint& print, int added);

    View<Com_Item> icon_{this, "Tran_Itembg"};
    View<Text> Txt_LvNow{this, "Txt_LvNow"}, Txt_LvNext{this, "Txt_LvNext"}, Txt_Exp{this, "Txt_Exp"},
        Txt_MainName{this, "Txt_MainName"}, Txt_MainVal{this, "Txt_MainVal"};
    View<Slider> Sli_Exp{this, "Sli_Exp"};
    Strip<Com_EquipAttribute> others_{this, "Tran_OtherAttrs"};
    PriceTag gold_{this, "Img_Gold", "Txt_LevelGold"};
};

/// One slot for the material of a star.
class GPStarHole final : public UIBase {
public:
    /// Shows the material. An empty hole waits for one if it is `needed`, and is locked otherwise.
    void Fresh(const GrainPrint* material, bool needed);

private:
    View<Node> Add{this, "Add"}, Lock{this, "Lock"};
    View<Com_Item> icon_{this, "Item"};
};

/// Shows a grain print with the material and the gold for its next star.
class Com_GPStarUp final : public UIBase {
public:
    void Fresh(const GrainPrint& print, const GrainPrintList& materials);

    /// The page binds it.
    View<Node> GO_LvUp{this, "GO_LvUp"};

private:
    View<Com_Item> center_{this, "Tran_Center"};
    View<Node> Tran_Materials{this, "Tran_Materials"};
    View<Text> Txt_LevelUpDesc{this, "Txt_LevelUpDesc"};
    PriceTag gold_{this, "Img_Gold", "Txt_StarGold"};
};

enum class GPOprType { LV_UP, STAR_UP };

/// Shows a grain print before and after it was raised, with its main attribute. A tap closes it.
class Page_GrainPrintUp final : public UIBase {
public:
    void Fresh(const GrainPrint& old, const GrainPrint& now, GPOprType type);

private:
    void OnCreate() override;
    void OnOpenUI() override;

    View<Com_Item> oldItem_{this, "Tran_Old"}, nowItem_{this, "Tran_Now"};
    View<Text> Txt_MainName{this, "Txt_MainName"}, Txt_OldVal{this, "Txt_OldVal"}, Txt_NowVal{this, "Txt_NowVal"};
    View<Node> Tran_Content{this, "Tran_Content"};
};

} // namespace game

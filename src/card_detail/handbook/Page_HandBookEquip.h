#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tables/system/HandBook.h"
#include "ui/kit/Strip.h"

namespace game {

/// The share of the collected parts, with halves rounded to the even neighbour. An empty collection gives 0.
int CollectedPercent(int collected, int total);

/// The slot of one part of a collection.
class Com_HandBookEquip_Equip final : public UIBase {
public:
    void Fresh(const HandBookEquipCSVDataInfo& part, bool collected);

private:
    View<Image> Equip{this, "Equip"};
    View<Node> Img_Collected{this, "Img_Collected"};
};

/// One collection: its ten parts and its reward.
class Com_HandBookEquip_Item final : public UIBase {
public:
    /// Follows the group in the model until the scope ends.
    void Fresh(int group, bool isLast, Scope& shown);

private:
    void OnCreate() override;
    void Draw();

    View<Text> Txt_Head{this, "Txt_Head"};
    Strip<Com_HandBookEquip_Equip> equips_{this, "Tran_Grid"};
    View<Image> Img_AwardIcon{this, "Img_AwardIcon"};
    View<Node> Tran_Reward{this, "Tran_Reward"}, Tran_RedPoint{this, "Tran_RedPoint"}, Tran_line{this, "Tran_line"};
    int group_ = 0;
};

/// The collections of equipment side by side, with the progress over all of them.
class Page_HandBookEquip final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void ShowProgress(int collected);
    void MoveStrip(float way);

    Strip<Com_HandBookEquip_Item> items_{this, "Tran_Content"};
    View<Text> Txt_Info{this, "Txt_Info"}, Txt_Progress{this, "Txt_Progress"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Node> Tran_Left{this, "Tran_Left"}, Tran_Right{this, "Tran_Right"};
};

/// Describes a piece of equipment. A tap anywhere closes it.
class Page_HandBookEquipTip final : public UIBase {
public:
    void Fresh(int equipId);

private:
    void OnCreate() override { SetCloseInfo(Owner()); }

    View<Image> Img_Bg{this, "Img_Bg"}, Img_Icon{this, "Img_Icon"};
    View<Text> Txt_ItemName{this, "Txt_ItemName"}, Txt_ItemDesc{this, "Txt_ItemDesc"};
};

} // namespace game

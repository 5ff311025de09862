#pragma once
#include "common/widgets/Com_Item.h"

namespace game {

class Equip;

/// The icon of a piece of equipment, at any size, with an arrow for when the bag holds a better one.
class Com_Equip final : public UIBase {
public:
    void Refresh(const Equip& equip, bool isRefreshArrows = false);
    /// Shows a piece that nobody owns yet.
    void Refresh(const EquipCSVDataInfo& equip);

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Node> Img_Better{this, "Img_Better"};
};

/// A plainer icon in the frame of the special slot.
class Com_SpecailEquip final : public UIBase {
public:
    void Refresh(const Equip& equip);

private:
    View<Image> Img_Frame{this, "Img_Frame"}, Img_Equip{this, "Img_Equip"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_StrengthenLv{this, "Txt_StrengthenLv"};
};

} // namespace game

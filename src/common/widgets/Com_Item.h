#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/rewards/ResourceItem.h"
#include "ui/lists/LoopList.h"

namespace game {

class Item;
struct EquipCSVDataInfo;
struct GrainPrintCSVDataInfo;

/// What an item icon shows besides the picture in its frame.
struct ItemLook {
    /// The side of the icon. With 0 it keeps the size that it has, which is 128 unless its layout says otherwise.
    float size = 0;
    bool count = true;
    /// The name hangs below the icon and needs 40 units there.
    bool name = false;
    /// A plate behind the icon.
    bool plate = false;
    /// The stamp "received", and the tick of what is owned or done.
    bool received = false, ticked = false;
    /// Equipment shows its level and its suit, a grain print its slot, element and stars.
    bool marks = true;
    /// A grain print of the bag says whether a card wears it.
    bool worn = false;
    /// A card is shown in the skin that it wears, and not in its first one.
    bool wornSkin = false;
};

/// The icon of anything that a player can own or receive: its picture in the frame of its quality, with its count.
/// Equipment shows its level, suit and lock; a grain print its slot, element and stars. It binds no tap itself.
///
///     View<Com_Item> icon_{this, "Icon"};   // in the layout: {"is": "Com_Item", "name": "Icon"}
///
///     Tap(icon_, kPlain, [this] { icon_->ShowTip(); });
///     icon_->Refresh(price, {.size = 96});
class Com_Item final : public LoopListItem {
public:
    /// Shows one thing of a reward or a cost.
    void Refresh(const ResourceItem& item, const ItemLook& look = {});
    /// Shows an item of the bag as it is now.
    void InitItemData(const Item& item, const ItemLook& look = {});
    /// Writes any text in place of the count.
    void ShowCount(std::string text);

    /// The marks of a list, which the first two operations take away: the frame of the selection, the box of a sale,
    /// and the tick in that box.
    void Select(bool selected);
    void Sell(bool isOn);
    void SellSelect(bool selected);
    /// Shows or hides the lock of a piece of equipment. Does nothing for anything else.
    void RefreshLock(bool bind);
    /// Lights `star` of the stars that this grain print can have.
    void freshGPStar(const GrainPrintCSVDataInfo& conf, int star);

    /// Returns what the icon shows. An item of the bag is returned as its kind and count.
    const ResourceItem& Shown() const { return resItem_; }
    /// Opens the tip that explains it.
    void ShowTip() const;

private:
    void ShowPicture(const ResourceItem& item, bool wornSkin);
    void ShowEquipment(const EquipCSVDataInfo* equip);
    void Resize(float size);
    void ShowGrainPrint(const GrainPrintCSVDataInfo& conf, int star);

    View<Node> Tran_Body{this, "Tran_Body"}, Img_Bg{this, "Img_Bg"};
    View<Image> Img_Q{this, "Img_Q"}, Img_Item{this, "Img_Item"};
    View<Text> Txt_Num{this, "Txt_Num"}, Txt_Name{this, "Txt_Name"};

    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_StrengthenLv{this, "Txt_StrengthenLv"};
    View<Image> Img_EquipType{this, "Img_EquipType"};
    View<Node> Img_Lock{this, "Img_Lock"};

    View<Node> Tran_GrainPrint{this, "Tran_GrainPrint"}, Tran_Stars{this, "Tran_Stars"};
    View<Image> Img_GPoint{this, "Img_GPoint"}, Img_AtkEle{this, "Img_AtkEle"};
    View<Text> Txt_GPLv{this, "Txt_GPLv"};
    View<Node> Txt_GPInlay{this, "Txt_GPInlay"};

    View<Node> Tran_Recive{this, "Tran_Recive"}, Img_Gou{this, "Img_Gou"};
    View<Node> Img_FirstPass{this, "Img_FirstPass"}, Img_StarReward{this, "Img_StarReward"};
    View<Node> Img_Select{this, "Img_Select"}, Tran_Select{this, "Tran_Select"}, Img_Tick{this, "Img_Tick"};

    ResourceItem resItem_;
    bool isEquipment_ = false;
};

} // namespace game

#pragma once
#include "common/widgets/SortButton.h"
#include "roles/bag/BagCounter.h"
#include "roles/bag/BagParts.h"
#include "roles/bag/SaleSelection.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The large tabs of the bag, as the table ItemBackpackType numbers them.
enum class Tap1Type { EQUIP = 1, CONSUME, GP };

/// The bag: all stacks under large and small tabs. On the tab of equipment it has a mode for selling many pieces at
/// once.
class Page_Backpack final : public UIBase {
private:
    using DetailType = const ItemBackpackTypeCSVDataInfo*;

    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;
    void BindGrid();

    void SelectItemType();
    void selectTypeDetail(int index);
    void refreshFromStart();
    void OnItemClick(const Item& item, int index);

    /// Enters or leaves the sale mode, which both drop the selection. The caller fills the page.
    void SetSaleMode(bool on);
    void RefreshSale();
    void onAutoSelect();
    void onSale();

    Tabs tabs_{this, "Tran_ItemTypeList"};
    /// The first is null, and stands for all of them.
    RowList<Com_TypeDetail, DetailType> details_{this, "Tran_ItemTypeDetail", {.cell = {300, 120}}};
    RowList<Com_BackItem, ItemPtr> grid_{this, "Tran_Content", {.cell = {220, 206}, .perLine = 8}};
    View<SortButton> sort_{this, "Tran_Sort"};
    View<BagCounter> counter_{this, "Tran_CardCap"};
    View<Node> Tran_Close{this, "Tran_Close"}, Tran_help{this, "Tran_help"}, Img_RedPoint{this, "Tab2/Img_RedPoint"};

    View<Node> Tran_Sale1{this, "Tran_Sale1"}, Txt_ResolveLocal{this, "Txt_ResolveLocal"};
    View<Node> Btn_AutoSelect{this, "Btn_AutoSelect"}, Btn_SaleReal{this, "Btn_SaleReal"};
    View<Text> Txt_Sale{this, "Txt_Sale"}, Txt_SaleReal{this, "Txt_SaleReal"};
    View<SalePreview> preview_{this, "Tran_Resolve"};

    SaleSelection selection_;
    bool openSale_ = false;
    /// The filter was used in this sale. It holds for one small tab, so the others are then out of reach.
    bool tipOpen_ = false;
};

} // namespace game

#pragma once
#include "roles/bag/BagParts.h"
#include "ui/kit/RowList.h"

namespace game {

/// Lets the player choose which of his pieces the forge uses up.
class Page_ForgeSelect final : public UIBase {
public:
    /// Offers the pieces of this kind. The popup has closed when `onSelectItem` is called.
    void Fresh(int equipId, std::function<void(const Item&)> onSelectItem);

private:
    void OnCreate() override;
    void Fill() override;

    View<Node> Tran_Mask{this, "Tran_Mask"}, Tran_Close{this, "Tran_Close"};
    RowList<Com_BackItem, ItemPtr> pieces_{this, "List_Pieces", {.cell = {220, 206}, .perLine = 4}};
    int equipId_ = 0;
    std::function<void(const Item&)> onSelectItem_;
};

} // namespace game

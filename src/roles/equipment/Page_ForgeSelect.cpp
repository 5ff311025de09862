/*
 * Shows the bag's pieces of one kind in a popup and hands the tapped one to the callback given to
 * Fresh.
 */
#include "roles/equipment/Page_ForgeSelect.h"

namespace game {

ENGINE_COMPONENT(Page_ForgeSelect);

void Page_ForgeSelect::Fresh(int equipId, std::function<void(const Item&)> onSelectItem) {
    equipId_ = equipId;
    onSelectItem_ = std::move(onSelectItem);
    pieces_.ScrollTo(0);
}

void Page_ForgeSelect::Fill() { pieces_.Show(BackpackManager::Instance().GetItemByDefId(equipId_)); }

void Page_ForgeSelect::OnCreate() {
    SetCloseInfo(Tran_Mask);
    Tap(Tran_Close, [this] { Close(); });
    pieces_.Bind([](Com_BackItem& cell, const ItemPtr& piece) { cell.Refresh(piece); });
    pieces_.OnTap([this](const ItemPtr& piece) {
        // The callback is taken out before closing, so it runs at most once and can redraw the
        // caller's page afterwards.
        const auto chosen = std::exchange(onSelectItem_, {});
        Close();
        if (chosen) chosen(*piece);
    });
}

} // namespace game

#include "roles/equipment/Page_ForgeSelect.h"

namespace game {

ENGINE_COMPONENT(Page_ForgeSelect);

void Page_ForgeSelect::Fresh(ItemList items, std::function<void(const Item&)> onSelectItem) {
    onSelectItem_ = std::move(onSelectItem);
    pieces_.Show(std::move(items), Scroll::ToStart);
}

void Page_ForgeSelect::OnCreate() {
    SetCloseInfo(Tran_Mask);
    Tap(Tran_Close, [this] { Close(); });
    pieces_.Bind([](Com_BackItem& cell, const ItemPtr& piece) { cell.Refresh(piece); });
    pieces_.OnTap([this](const ItemPtr& piece) {
        const auto chosen = std::exchange(onSelectItem_, {});
        Close();
        if (chosen) chosen(*piece);
    });
}

} // namespace game

#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The hub of the handbook: its four books, and the way to the story collection.
class Page_HandBookMain final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;

    View<Node> Tran_Equip{this, "Tran_Equip"}, Tran_Partner{this, "Tran_Partner"}, Tran_Species{this, "Tran_Species"};
    View<Node> Tran_Travel{this, "Tran_Travel"}, Tran_Memory{this, "Tran_Memory"};
    View<Node> Img_EquipRed{this, "Img_EquipRed"}, Img_MemoryRed{this, "Img_MemoryRed"};
};

} // namespace game

#pragma once
#include "common/widgets/Com_Item.h"

namespace game {

/// A material of a cost, with "owned/needed" below it. It is 160 by 176, and a tap shows where the material is found.
class Com_ProgressItem final : public UIBase {
public:
    void Refresh(const ResourceItem& item);

private:
    void OnCreate() override;

    View<Com_Item> material{this, "Tran_Item"};
    View<Text> Txt_NumNow{this, "Txt_NumNow"};
};

} // namespace game

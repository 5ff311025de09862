#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Announces a new level of the player, with the stamina and the features that it brings. A tap closes it.
class Page_PlayerLevelUp final : public UIBase {
public:
    void Refresh(int oldLv, int newLv, int stamina);
    /// Adds levels that are announced while the page is open, and the stamina that they have brought.
    void RiseTo(int newLv, int stamina);

private:
    void OnCreate() override { SetCloseInfo(Owner()); }

    View<Text> Txt_LvUpVal{this, "Txt_LvUpVal"}, Txt_LvUpMax{this, "Txt_LvUpMax"},
        Txt_PhysicalLimit1{this, "Txt_PhysicalLimit1"}, Txt_PhysicalLimit2{this, "Txt_PhysicalLimit2"},
        Txt_Physical1{this, "Txt_Physical1"}, Txt_Physical2{this, "Txt_Physical2"}, Txt_lockfunc{this, "Txt_lockfunc"};
    View<Node> Tran_FuncUnlock{this, "Tran_FuncUnlock"};
    /// The player's level before those that are announced, and the stamina that they have brought together.
    int oldLevel_ = 0, stamina_ = 0;
};

} // namespace game

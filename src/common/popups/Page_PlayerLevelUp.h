#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Announces a new level of the player, with the stamina and the features that it brings. A tap closes it.
class Page_PlayerLevelUp final : public UIBase {
public:
    void Refresh(int oldLv, int newLv);
    /// Adds levels that came while the page was open.
    void RiseTo(int newLv);

private:
    void OnCreate() override { SetCloseInfo(Owner()); }

    View<Text> Txt_LvUpVal{this, "Txt_LvUpVal"}, Txt_LvUpMax{this, "Txt_LvUpMax"},
        Txt_PhysicalLimit1{this, "Txt_PhysicalLimit1"}, Txt_PhysicalLimit2{this, "Txt_PhysicalLimit2"},
        Txt_Physical1{this, "Txt_Physical1"}, Txt_Physical2{this, "Txt_Physical2"}, Txt_lockfunc{this, "Txt_lockfunc"};
    View<Node> Tran_FuncUnlock{this, "Tran_FuncUnlock"};
    /// What the player had before the first of the announced levels.
    int oldLevel_ = 0, oldStamina_ = 0;
};

} // namespace game

#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The chart of which element beats which. Any tap closes it.
class Page_PropertyRestraintTips final : public UIBase {
public:
    /// The chart appears beside this button.
    void SetPos(Ref<Node> button) { button_ = button; }

private:
    void OnCreate() override;
    void Fill() override;

    View<Node> Tran_Bg{this, "Tran_Bg"};
    Ref<Node> button_;
};

} // namespace game

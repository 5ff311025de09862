#pragma once
#include "engine/ui/View.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The page that lies over the city. So far all it offers is the way back to the log-in.
class Page_MainCity final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }

    View<Node> Btn_LogOut{this, "Btn_LogOut"};
};

} // namespace game

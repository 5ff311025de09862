#pragma once
#include "engine/ui/InputField.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Redeems a gift code: the game server signs it, and the web service decides on it.
class Page_ActiveCode final : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;

private:
    void Confirm();

    View<InputField> Inp_Code{this, "Inp_Code"};
    View<Node> Btn_Sure{this, "Btn_Sure"}, Img_Close{this, "Img_Close"};
};

} // namespace game

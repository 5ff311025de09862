#pragma once
#include "engine/ui/InputField.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Edits the signature, the free text on the player's profile.
class Page_EditSign final : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;

private:
    void Confirm();

    View<InputField> Inp_Sign{this, "Inp_Sign"};
    View<Node> Btn_Close{this, "Btn_Close"}, Btn_Cancel{this, "Btn_Cancel"}, Btn_Sure{this, "Btn_Sure"};
};

} // namespace game

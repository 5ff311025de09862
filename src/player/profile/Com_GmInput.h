#pragma once
#include "engine/ui/InputField.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A button in the city that unfolds a field for game-master commands. In builds for players it hides itself.
class Com_GmInput final : public UIBase {
public:
    void OnCreate() override;

private:
    View<Node> Btn_Gm{this, "Btn_Gm"}, Tran_Console{this, "Tran_Console"}, Btn_Send{this, "Btn_Send"};
    View<InputField> Inp_Gm{this, "Inp_Gm"};
};

} // namespace game

#pragma once
#include "common/widgets/PriceTag.h"
#include "engine/ui/InputField.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Renames the player. That costs diamonds, unless he still has his free change.
class Page_EditPlayerName final : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

private:
    void Confirm();

    View<Text> Txt_OldName{this, "Txt_OldName"};
    View<InputField> Inp_Name{this, "Inp_Name"};
    View<Node> Tran_Free{this, "Tran_Free"};
    View<Node> Btn_Close{this, "Btn_Close"}, Btn_Cancel{this, "Btn_Cancel"}, Btn_Sure{this, "Btn_Sure"};
    PriceTag price_{this, "Img_Diamond", "Txt_Cost"};
};

} // namespace game

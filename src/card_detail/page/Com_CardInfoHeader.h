#pragma once
#include "card_detail/widgets/Com_CardFunc.h"
#include "cards/model/Card.h"
#include "ui/kit/Strip.h"

namespace game {

/// What the card page shows on every tab: name, quality, element and labels, with the buttons that lock and reset.
class Com_CardInfoHeader final : public UIBase {
public:
    void Refresh(CardPtr card);

    /// Set by the page, which shows an explanation beside the widget that was tapped.
    std::function<void(Ref<Node> widget, std::string content)> tipsHandler;
    View<Node> Tran_CardFunc{this, "Tran_CardFunc"};

private:
    void OnCreate() override;
    void onAtklementClick();

    View<Text> Txt_Name{this, "Txt_Name"};
    View<Image> Img_Q{this, "Img_Q"}, Img_Atkelement{this, "Img_Atkelement"}, Img_lock{this, "Img_lock"};
    View<Node> Tran_Lock{this, "Tran_Lock"}, Tran_Reset{this, "Tran_Reset"};
    Strip<Com_CardFunc> funcs_{this, "Tran_CardFunc"};
    CardPtr card_;
};

} // namespace game

#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// A tab of a bar whose tabs come from data: the groups of limited gifts, the weekly cards, the draws of a paid draw.
class Com_OfferTab final : public UIBase {
public:
    void Refresh(const std::string& label, bool selected, bool ticked = false);

private:
    View<Text> Txt_Unselect{this, "Txt_Unselect"}, Txt_Select{this, "Txt_Select"};
    View<Node> Img_Select{this, "Img_Select"}, Img_Tick{this, "Img_Tick"};
};

} // namespace game

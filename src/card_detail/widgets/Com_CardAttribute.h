#pragma once
#include "cards/model/ProBoxes.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One attribute with its icon, its name, its value and how that changes. It is 64 high and 880 wide.
///
///     Strip<Com_CardAttribute> attributes_{this, "Tran_AttrList"};
///
///     attributes_.Show(card.RefreshPro(level, Card::kOwnLiking, true), &Com_CardAttribute::ShowChange);
class Com_CardAttribute final : public UIBase {
public:
    /// "120 > 131", where UpVal is the new value. Without UpView there is only the value.
    void ShowChange(const ProAttribute& attribute);
    /// "120 +11", where UpVal is the gain. Without UpView there is only the value.
    void ShowGain(const ProAttribute& attribute, std::string_view afterName = {});

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Val{this, "Txt_Val"}, Txt_UpVal{this, "Txt_UpVal"};
    View<Node> Tran_Up{this, "Tran_Up"};
};

} // namespace game

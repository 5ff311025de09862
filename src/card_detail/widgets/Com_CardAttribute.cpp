/*
 * Fills one attribute row from a ProAttribute, with UpView deciding whether the second value
 * shows. ShowGain builds on ShowChange and then alters its result.
 */
#include "card_detail/widgets/Com_CardAttribute.h"

#include "common/widgets/Pictures.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_CardAttribute);

void Com_CardAttribute::ShowChange(const ProAttribute& attribute) {
    const pb::Property pro = attribute.Pro;
    ShowSprite(Img_Icon, "art/icons.bundle",
               pro == pb::MaxHP ? "heart"
               : pro == pb::AP  ? "sword"
               : pro == pb::DP  ? "shield"
                                : "star");
    Txt_Name->SetText(PropertyCSVData::Instance().NameOf(attribute.Pro));
    Txt_Val->SetText(attribute.Val);
    Txt_UpVal->SetText(attribute.UpVal);
    Txt_UpVal->Owner().SetActive(attribute.UpView);
    Tran_Up->SetActive(attribute.UpView);
}

void Com_CardAttribute::ShowGain(const ProAttribute& attribute, std::string_view afterName) {
    // Has to run first: it writes the plain name anew, so afterName is not appended twice on a
    // reused row. It also sets whether Txt_UpVal is visible, which stays as it is here.
    ShowChange(attribute);
    Txt_Name->SetText(Txt_Name->GetText() + std::string(afterName));
    Txt_UpVal->SetText("+" + attribute.UpVal);
    Tran_Up->SetActive(false);
}

} // namespace game

/*
 * Draws one tab: the label goes to both the selected and the unselected text, while selection and
 * tick are switched independently.
 */
#include "activities/widgets/Com_OfferTab.h"

namespace game {

ENGINE_COMPONENT(Com_OfferTab);

void Com_OfferTab::Refresh(const std::string& label, bool selected, bool ticked) {
    Txt_Unselect->SetText(label);
    Txt_Select->SetText(label);
    Img_Select->SetActive(selected);
    Img_Tick->SetActive(ticked);
}

} // namespace game

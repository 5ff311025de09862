/*
 * Writes one attribute into two texts: its name, looked up by the property and followed by a
 * colon, and its value as given.
 */
#include "roles/widgets/Com_AttributeTip.h"

#include "cards/model/ProBoxes.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_AttributeTip);

void Com_AttributeTip::Refresh(const ProAttribute& data) {
    Txt_Name->SetText(PropertyCSVData::Instance().NameOf(data.Pro) + ":");
    Txt_Value->SetText(data.Val);
}

} // namespace game

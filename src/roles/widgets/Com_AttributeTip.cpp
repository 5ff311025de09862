#include "roles/widgets/Com_AttributeTip.h"

#include "cards/model/ProBoxes.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_AttributeTip);

void Com_AttributeTip::Refresh(const ProAttribute& data) {
    const auto* property = PropertyCSVData::Instance().OfProperty(data.Pro);
    Txt_Name->SetText(property ? std::string(property->Name) + ":" : "");
    Txt_Value->SetText(data.Val);
}

} // namespace game

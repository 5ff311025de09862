#include "roles/widgets/Com_EquipAttribute.h"

#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(Com_EquipAttribute);

void Com_EquipAttribute::Refresh(const AttributeLine& line) {
    Txt_Name->SetText(line.name);
    Txt_Value->SetText(line.value);
    Txt_Name->SetColor(line.active ? colors::kText : colors::kInactive);
    Txt_Value->SetColor(line.active ? colors::kText : colors::kInactive);
}

} // namespace game

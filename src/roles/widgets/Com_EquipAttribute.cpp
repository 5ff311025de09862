/*
 * Writes one attribute line as a name and a value, both in the color of the line's state.
 */
#include "roles/widgets/Com_EquipAttribute.h"

#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(Com_EquipAttribute);

void Com_EquipAttribute::Refresh(const AttributeLine& line) {
    using enum AttributeLine::State;
    // Active has no test of its own and falls through to the plain text color.
    const Color color = line.state == Inactive ? colors::kInactive
                        : line.state == Gained ? colors::kGood
                                               : colors::kText;
    Txt_Name->SetText(line.name);
    Txt_Value->SetText(line.value);
    Txt_Name->SetColor(color);
    Txt_Value->SetColor(color);
}

} // namespace game

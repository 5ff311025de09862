/*
 * Fills the sheet with facts that have no wearer and no compared piece, then moves the suit lines'
 * parent back to its origin.
 */
#include "roles/widgets/Com_EquipItemTips.h"

namespace game {

ENGINE_COMPONENT(Com_EquipItemTips);

void Com_EquipItemTips::ReFresh(const Equip& equip) {
    ShowFacts(equip, EquipFacts::Of(equip));
    suitLines_.Parent()->SetAnchoredPosition({});
}

} // namespace game

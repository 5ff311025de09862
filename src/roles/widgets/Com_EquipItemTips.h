#pragma once
#include "roles/widgets/EquipSheet.h"

namespace game {

/// What the item tip shows of equipment that nobody wears.
class Com_EquipItemTips final : public EquipSheet {
public:
    void ReFresh(const Equip& equip);
};

} // namespace game

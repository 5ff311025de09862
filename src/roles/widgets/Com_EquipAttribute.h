#pragma once
#include "engine/ui/Text.h"
#include "roles/widgets/EquipFacts.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A secondary attribute or a bonus of a suit: grey while it does not count, green when it is gained.
class Com_EquipAttribute final : public UIBase {
public:
    void Refresh(const AttributeLine& line);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Value{this, "Txt_Value"};
};

} // namespace game

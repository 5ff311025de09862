#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A secondary attribute of a piece of equipment, or a bonus of its suit.
struct AttributeLine {
    std::string name, value;
    bool active = true;
};

/// Shows such a line, in grey while it does not count.
class Com_EquipAttribute final : public UIBase {
public:
    void Refresh(const AttributeLine& line);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Value{this, "Txt_Value"};
};

} // namespace game

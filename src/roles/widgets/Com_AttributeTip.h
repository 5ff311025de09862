#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct ProAttribute;

/// The name and the value of one attribute, 520 by 56.
class Com_AttributeTip final : public UIBase {
public:
    void Refresh(const ProAttribute& data);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Value{this, "Txt_Value"};
};

} // namespace game

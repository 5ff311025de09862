#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A word of advice for the team, 200 by 56.
class Com_ReconmmendTag final : public UIBase {
public:
    void Refresh(const std::string& name) { Txt_Tag->SetText(name); }

private:
    View<Text> Txt_Tag{this, "Txt_Tag"};
};

} // namespace game

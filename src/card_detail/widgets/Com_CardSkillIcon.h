#pragma once
#include "cards/model/Card.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A skill of a card: its icon with its cost, and its name and level beside it. It is 440 by 160.
class Com_CardSkillIcon final : public UIBase {
public:
    void Refresh(const CardSkill& skill);

private:
    View<Image> Img_skill{this, "Img_skill"};
    View<Text> Txt_skillap{this, "Txt_skillap"}, Txt_Name{this, "Txt_Name"}, Txt_skillLv{this, "Txt_skillLv"};
};

} // namespace game

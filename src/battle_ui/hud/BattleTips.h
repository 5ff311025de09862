#pragma once
#include "battle/BattleTypes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct SkillCSVDataInfo;

/// Explains a skill of a card and its boosted variant, while its button is held.
class Com_BattleSkillTips final : public UIBase {
public:
    void FreshUI(const SkillDataEx& normal);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Cost{this, "Txt_Cost"};
    View<Text> Txt_NormalDesc{this, "Txt_NormalDesc"}, Txt_BoostDesc{this, "Txt_BoostDesc"};
    View<Node> Tran_Boost{this, "Tran_Boost"};
};

/// Explains the skill of the leader, while the portrait is held.
class Com_BattleRoleSkillTips final : public UIBase {
public:
    void FreshUI(const SkillCSVDataInfo& skill);

private:
    View<Text> Txt_SkillName{this, "Txt_SkillName"}, Txt_SkillDesc{this, "Txt_SkillDesc"};
    View<Text> Txt_SkillCD{this, "Txt_SkillCD"};
    View<Image> Img_SkillIcon{this, "Img_SkillIcon"};
};

} // namespace game

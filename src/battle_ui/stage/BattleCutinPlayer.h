#pragma once
#include "battle/BattleTypes.h"
#include "engine/motion/Tween.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/View.h"

namespace game {

/// Announces a skill of a card or of the role across the whole screen. Its node is active only meanwhile.
class BattleCutinPlayer final : public Component {
public:
    /// Plays the cut-in of a skill, and posts MgrToData_CutinUIEnd with the skill once it has ended. An earlier cut-in
    /// that is still on the screen ends first. Skills of enemies have none.
    void Play(SkillDataEx& skill);

private:
    void PlayRole(const RoleDataEx& caster, const SkillDataEx& skill);
    void PlayCard(const CardDataEx& caster);
    void End();

    View<Node> card{this, "card"}, role{this, "role"};
    View<Image> maskCard{this, "maskCard"}, staticCard{this, "staticCard"};
    View<SkeletonGraphic> battleCutinCard{this, "battleCutinCard"}, battleCutinFont{this, "battleCutinFont"};
    View<Image> maskRole{this, "maskRole"}, RoleHead{this, "RoleHead"};
    View<SkeletonGraphic> battleCutinRole{this, "battleCutinRole"};
    View<Text> SkillName{this, "SkillName"}, SkillName1{this, "SkillName1"};

    SkillDataEx* skill_ = nullptr;
    TweenSequence fades_;
};

} // namespace game

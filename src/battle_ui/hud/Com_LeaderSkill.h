#pragma once
#include "battle_ui/hud/BattleTips.h"
#include "battle_ui/hud/SkillCdAnim.h"

namespace game {

/// The portrait of the leader. A tap plays the leader's skill, and a long press explains it.
class Com_LeaderSkill final : public UIBase {
private:
    void OnCreate() override;
    void FollowSkill(SkillDataEx& skill);
    static void Use(SkillDataEx& skill);

    View<Node> GO_Hero{this, "GO_Hero"};
    View<Image> Img_Hero{this, "Img_Hero"};
    View<SkillCdAnim> skillCdAnim{this, "uAuto_Tran_SkillRoleAnim"};
    View<Com_BattleRoleSkillTips> tips{this, "uAuto_GO_BattleRoleSkillTips"};
};

} // namespace game

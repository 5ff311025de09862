/*
 * Shows the leader's portrait, keeps its cooldown display up to date and plays the leader's skill
 * on a tap. OnCreate stops early without a leader and leaves the portrait unwired without an
 * active skill. Otherwise FollowSkill ties the cooldown, the tap and the long press to that skill,
 * and Use decides whether a tap may fire it.
 */
#include "battle_ui/hud/Com_LeaderSkill.h"

#include "battle/BattleManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle_ui/hud/HudAssets.h"
#include "framework/input/EventTriggerListener.h"
#include "tables/roles/Role.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_LeaderSkill);

void Com_LeaderSkill::OnCreate() {
    const auto* role = Battle().RoleData;
    tips->Active(false);
    GO_Hero->SetActive(role != nullptr);
    if (!role) return;
    ShowSprite(Img_Hero, role->RoleDataInfo.BundleExtractLith, role->RoleDataInfo.ExtractLith);
    skillCdAnim->Active(role->ActiveSkill != nullptr);
    if (role->ActiveSkill) FollowSkill(*role->ActiveSkill);
}

void Com_LeaderSkill::FollowSkill(SkillDataEx& skill) {
    // Changes and the first drawing share this callback, which sets the remaining cooldown against
    // the skill's full one.
    const auto showCd = [this, &skill](int remaining, int) {
        skillCdAnim->FreshcdState(remaining, skill.SkillData.CD);
    };
    WhileAlive().Listen(skill.CD.OnChange, showCd);
    skillCdAnim->RestCd();
    skill.CD.Fresh(showCd);

    // The handlers keep a reference to the skill, so it has to live as long as they do.
    Tap(GO_Hero, kPlain, [&skill] { Use(skill); });
    auto& pointer = *EventTriggerListener::Get(GO_Hero);
    // The long press doesn't go through the checks in Use, so the tip also opens during a cooldown
    // or automatic play.
    WhileAlive().Listen(pointer.onLongPress, [this, &skill](const auto&) {
        tips->Active(true);
        tips->FreshUI(skill.SkillData);
    });
    WhileAlive().Listen(pointer.onLongPressEnd, [this](const auto&) { tips->Active(false); });
}

void Com_LeaderSkill::Use(SkillDataEx& skill) {
    const auto& board = Board();
    auto& role = skill.CurEntity;
    // The order decides which single message the player sees: a skill on cooldown in the enemy's
    // turn reports the turn. Automatic play and a set ClickRole refuse the tap silently.
    if (board.CurOperation == eBattleOperation::Auto) return;
    if (!board.FightStart) return Toast("FIGHT_NOT_START");
    if (board.CurCamp != eCamp::Player) return Toast("CURRENT_NOT_MINE_TURN");
    if (role.SkillPlayState() != SkillPlayState::NONE) return Toast("SKILL_IS_USING");
    if (skill.CD >= 1) return Toast("ROLE_SKILL_CANNOUT_USE_AGAIN");
    if (skill.IsUsedUp()) return Toast("SKILL_USE_COUNT_MAX");
    if (board.ClickRole) return;

    // The sure hit and the manual mark are set before the trigger, so that they are in place when
    // the skill starts.
    role.ResetData(BattleProperty::MustHit, 1);
    skill.Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(skill);
}

} // namespace game

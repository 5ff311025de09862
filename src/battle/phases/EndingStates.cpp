/*
 * Closes a wave or the whole fight. CLEAR takes the dead enemies away and sends the cards on to
 * the next wave, while OVER reports health and the use of skills and ends the fighting on the
 * board.
 */
#include "battle/phases/EndingStates.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/stage/ShownHealth.h"

namespace game {
namespace {

/// The server knows a skill of a card by the id of its partner.
void ReportUse(const SkillDataEx& skill) {
    pb::MsgCardSkillRstCountAp named;
    named.set_skill_id(PartnerSkillId(skill.SkillData.ID));
    if (skill.SkillData.APGrowth != 0) {
        // A copy, so that the action points don't end up in the count message below.
        auto cost = named;
        cost.set_ap(skill.CurAP);
        PostBattleEvent(msg::MgrToData_LimitSkillApUp, cost);
    }
    // A maximum of 0 means that no count is reported for this slot.
    if (skill.CurEntity.MaxSkillUseCount()[skill.Slot()] != 0) {
        named.set_count(skill.CurEntity.skillUseCount[skill.Slot()]);
        PostBattleEvent(msg::MgrToData_LimitSkillUseCount, named);
    }
}

} // namespace

Routine BattleStateClear::Clear() {
    co_await Seconds(1);
    Battle().ClearEnemies();
    RunNext(BattleStatePhase::CARD_RUN);
}

void BattleStateOver::OnEnter() {
    // The result is read when the action runs, not when it is queued here.
    Battle().DelayTimeAction([] { PostBattleEvent(msg::MgrToUI_BattleOver, Board().AllWavesDone()); }, 2);
    PostBattleEvent(msg::MgrToUI_UpdateHp, 0);
    for (const auto& wave : Battle().allEnemyData)
        for (const auto* enemy : wave) ReportHealth(*enemy);
    for (const auto* card : Battle().CardData)
        for (const auto* skill : card->SkillList()) ReportUse(*skill);
    Board().IsFighting = Board().ClickRole = false;
}

} // namespace game

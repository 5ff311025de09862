/*
 * Keeps the shown health in step with damage and healing, and for buffs and deaths the real health
 * as well. Book does the arithmetic; Team and Enemy write its result back, end a broken shield and
 * post the change. SettleHealth and StealHealth stand above them: they show the number, change the
 * real value, then the shown one, and let the unit die when less than 1 is shown.
 */
#include "battle/stage/ShownHealth.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/buffs/BuffManager.h"
#include "battle/stage/BattleView.h"
#include "battle/stage/Deaths.h"

namespace game {
namespace {

pb::MsgEnemyRecord RecordOf(const EnemyDataEx& enemy) {
    pb::MsgEnemyRecord record;
    record.set_uid(enemy.EntityId);
    record.set_monster_id(enemy.ID);
    return record;
}

void DropTeamShield() {
    auto& board = Board();
    board.isShield = false;
    board.CurShield = board.CurShowShield = board.MaxShield = 0;
}

void DropOwnShield(EntityTemplateEx& unit) {
    unit.isShield = false;
    unit.CurShield = unit.UIShieldShow = unit.hudun = 0;
}

void ShowChange(const EntityTemplateEx& unit, int change, bool flinches = true) {
    auto* figure = unit.Controller();
    if (!figure || change == 0) return;
    if (change > 0) return figure->ShowCure(change, nullptr);
    if (flinches && !Board().CheckCancleEffect(unit.EntityId)) figure->OnHurt();
    figure->ShowHit({.damage = -change}, nullptr);
}

bool SettleTeam(int change) {
    // SubHp takes a loss, so damage goes in as a positive number and healing as a negative one.
    Board().SubHp(-change);
    ShownHealthOf::Team(change);
    if (Board().CurShowHP >= 1) return false;
    AllCardsDie();
    Battle().BattleFinish();
    return true;
}

bool SettleEnemy(EnemyDataEx& enemy, int change, bool recordHealing) {
    // A change of -120 against a shield of 50 takes 50 from the shield and 70 from the real
    // health. Healing makes the minimum negative, and the outer 0 keeps it off the shield.
    const int absorbed = std::max(std::min(-change, enemy.CurShield), 0);
    enemy.CurShield -= absorbed;
    if (change + absorbed != 0) enemy.SetData(BattleProperty::HP, static_cast<float>(change + absorbed));
    // Gets the full change, for Book works out the shown shield by itself.
    ShownHealthOf::Enemy(enemy, change, change < 0 || recordHealing);
    if (enemy.curShowHp >= 1) return false;
    Slay(enemy);
    return true;
}

bool Settle(EntityTemplateEx& unit, int change, bool recordHealing) {
    auto* enemy = unit.AsEnemy();
    return enemy ? SettleEnemy(*enemy, change, recordHealing) : SettleTeam(change);
}

} // namespace

HealthOutcome Book(ShownHealth before, int change) {
    HealthOutcome outcome{before};
    auto& [hp, maxHp, shield] = outcome.after;
    if (change > 0) {
        hp = std::min(ClampedSum(hp, change), maxHp);
    } else if (change < 0) {
        // A shield of 30 and a change of -50 leave -20: the shield breaks, and the health loses
        // 20. Exactly -30 breaks it too, but costs no health.
        const int left = ClampedSum(shield, change);
        outcome.shieldBroke = shield > 0 && left <= 0;
        shield = std::max(left, 0);
        hp = std::max(ClampedSum(hp, std::min(left, 0)), 0);
    }
    outcome.fell = hp < 1;
    return outcome;
}

void ShownHealthOf::Team(int change) {
    auto& board = Board();
    const auto outcome = Book({board.CurShowHP, board.MaxHP, board.CurShowShield}, change);
    board.CurShowHP = outcome.after.hp;
    board.CurShowShield = outcome.after.shield;
    if (outcome.shieldBroke) {
        // This clears the real shield as well as the shown one. The cards share it, so each of
        // them loses its buff.
        DropTeamShield();
        for (const auto* card : Battle().CardData) BuffManager::Instance().RecoverAssignBuff(BuffType::Shield, *card);
    }
    PostBattleEvent(msg::MgrToUI_UpdateHp, change);
    PostBattleEvent(msg::MgrToData_PlayerHurt, change);
}

void ShownHealthOf::Enemy(EnemyDataEx& enemy, int change, bool recorded) {
    const auto outcome = Book({enemy.curShowHp, enemy.MaxHp, enemy.UIShieldShow}, change);
    enemy.curShowHp = outcome.after.hp;
    enemy.UIShieldShow = outcome.after.shield;
    if (outcome.shieldBroke) {
        DropOwnShield(enemy);
        BuffManager::Instance().RecoverAssignBuff(BuffType::Shield, enemy);
    }
    PostBattleEvent(msg::MgrToUI_UpdateEnemyHp, EnemyPosToHp{enemy.Pos, change, enemy.IsBoss});
    if (!recorded) return PostBattleEvent(msg::MgrToData_EnemyHurtTime);
    auto record = RecordOf(enemy);
    // Widened before the sign turns, since the lowest int has no positive counterpart. Healing is
    // recorded as a negative hurt.
    record.set_hurt(ClampedSum(0, -std::int64_t{change}));
    PostBattleEvent(msg::MgrToData_EnemyHurtTime, record);
}

int MissingHealth(const EntityTemplateEx& unit) {
    return std::max(unit.IsEnemy() ? unit.MaxHp - unit.curShowHp : Board().MaxHP - Board().CurShowHP, 0);
}

void ReportHealth(const EnemyDataEx& enemy) {
    auto record = RecordOf(enemy);
    record.set_cur_hp(enemy.curShowHp);
    PostBattleEvent(msg::MgrToData_EnemyCurHp, record);
}

void EndShield(EntityTemplateEx& unit) {
    if (unit.IsCard())
        DropTeamShield();
    else
        DropOwnShield(unit);
    if (unit.IsCard() || unit.IsBoss) PostBattleEvent(msg::MgrToData_RemoveShieldEff, &unit);
}

bool SettleHealth(EntityTemplateEx& unit, int change, Settling how) {
    if (unit.IsDead) return true;
    change = ClampedSum(change, 0);
    // Comes before the change is settled, which may kill the unit.
    ShowChange(unit, change, how.flinches);
    return Settle(unit, change, how.recordHealing);
}

void StealHealth(EntityTemplateEx& unit, int amount) {
    if (unit.IsDead) return;
    ShowChange(unit, amount);
    // With 50 to give and 30 missing, the real and the shown health both get 30.
    Settle(unit, std::min(amount, MissingHealth(unit)), false);
}

} // namespace game

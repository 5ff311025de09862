/*
 * Takes dead units out of the fight and settles what their deaths cost others. OnDeath marks the
 * unit, clears its buffs and sends an enemy on to LeaveField, which can hurt a boss or dismiss
 * summons and so lead back into OnDeath. Each dead enemy is filed on the board under its last
 * attacker, or among those without one, until ReduceCardHp collects it after a skill of a card.
 */
#include "battle/stage/Deaths.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/buffs/BuffManager.h"
#include "battle/stage/BattleView.h"
#include "battle/stage/ShownHealth.h"
#include "battle/stage/SkillPerformance.h"
#include "engine/base/Numbers.h"

namespace game {
namespace {

using enum BattleProperty;

/// Each gains, up to the first that is united with its followers. That one suffers too.
void StirBosses() {
    for (auto* boss : Battle().EnemyData) {
        if (!boss->IsBoss) continue;
        boss->SetData(IncreaseInjury, static_cast<float>(Board().EnemyDieAppPer));
        if (!boss->IsUnite) continue;
        // With a MaxHp of 1000 and a UnitePer of 0.25 the boss loses 250. This can kill it and
        // take it out of the list being walked, so the loop must end right after.
        SettleHealth(*boss, Cut(-static_cast<float>(boss->MaxHp) * boss->UnitePer));
        return;
    }
}

/// Those without health are left to the hits that are on their way to them.
void DismissSummons(const EnemyDataEx& summoner) {
    // Each death takes the summon out of Summons, so this walks a copy.
    for (auto* summon : std::vector(summoner.Summons)) {
        if (summon->IsDead || !summon->HasHealth()) continue;
        // Without a shield the whole amount goes to the shown health.
        EndShield(*summon);
        ShownHealthOf::Enemy(*summon, -summon->curShowHp, true);
        OnDeath(*summon);
    }
}

void LeaveField(EnemyDataEx& enemy) {
    std::erase(Battle().EnemyData, &enemy);
    EventManagerEx::Instance().PostNotification<EntityTemplateEx*>(msg::test_MSG_ENEMY_DEAD_TRIGGER, &enemy);
    PostBattleEvent(msg::MgrShowWeakAtkElementCheck);

    auto* summoner = std::exchange(enemy.Summon, nullptr);
    if (summoner)
        std::erase(summoner->Summons, &enemy);
    else
        ReportHealth(enemy);
    if (!enemy.IsBoss) StirBosses();
    if (!enemy.IsBoss && summoner) CountSummons(*summoner);

    auto& board = Board();
    (enemy.LastAttacker ? board.Atk_ToEnemy[enemy.LastAttacker->EntityId] : board.NoAtkEnemyDeath).push_back(&enemy);
    DismissSummons(enemy);
}

} // namespace

void OnDeath(EntityTemplateEx& unit) {
    auto* figure = unit.Controller();
    // The mark is set before any consequence runs, so a death that leads back here ends at once.
    if (std::exchange(unit.IsDead, true)) return;
    if (figure) {
        figure->SetDizzy(false);
        figure->OnDeath();
    }
    BuffManager::Instance().ClearBuff(unit);
    if (auto* enemy = unit.AsEnemy()) {
        enemy->curShowHp = 0;
        enemy->ResetData(HP, 0);
        LeaveField(*enemy);
    }
    if (const auto performance = unit.Performing) performance->CutShort();
    PostBattleEvent(msg::MgrToData_SkillOver);
}

void Slay(EnemyDataEx& enemy) {
    if (enemy.IsDead) return;
    ShownHealthOf::Enemy(enemy, -enemy.MaxHp, true);
    PostBattleEvent(msg::MgrToUI_UpdateEnemyHpWithEnemyDie, enemy.Pos);
    OnDeath(enemy);
}

void AllCardsDie() {
    for (auto* card : std::vector(Battle().CardData)) OnDeath(*card);
}

void CountSummons(EntityTemplateEx& summoner) {
    const auto count = [&](BattleProperty property, int each) {
        // The reset keeps an earlier count from adding up: 5 for each of 3 summons gives 15,
        // whatever stood there before.
        summoner.ResetData(property, 0);
        summoner.SetData(property, static_cast<float>(each) * static_cast<float>(summoner.Summons.size()));
    };
    count(SummonIncreaseInjury, summoner.SummonIncreaseInjury);
    count(SummonReduceInjury, summoner.SummonReduceInjury);
}

void ReduceCardHp(CardDataEx& card) {
    auto& board = Board();
    const bool won = board.CurWellenIndex == board.Sent().MaxWellen && BattleUtil::CheckEnemyDie();
    if (won) return;
    // Both lists are emptied before the toll is paid, so each death is charged once. Enemies
    // without an attacker fall to whichever card comes here first.
    auto dead = std::exchange(board.Atk_ToEnemy[card.EntityId], {});
    std::ranges::copy(std::exchange(board.NoAtkEnemyDeath, {}), std::back_inserter(dead));
    for (const auto* enemy : dead) {
        if (enemy->EnemyDiePer == 0) continue;
        log::Error("反伤：E_uid={}, enemy{}", card.EntityId, enemy->ToString());
        // With a MaxHP of 2000, an EnemyDiePer of 0.25 costs 500.
        const int change = Cut(-enemy->EnemyDiePer * static_cast<float>(board.MaxHP));
        if (SettleHealth(card, change, {.flinches = false})) return;
    }
}

} // namespace game

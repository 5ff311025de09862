/*
 * Answers what the phases ask about a fight, such as whether a side has fallen or a turn is over,
 * and brings units onto the stage. The answers are worked out afresh from the blackboard and the
 * manager; only CheckEnemyDie also records something.
 */
#include "battle/BattleUtil.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/BattleView.h"
#include "tables/fights/Enemy.h"

namespace game::BattleUtil {
namespace {

/// Of the side that acts. Enemies that are stunned or down don't count.
bool AnyOfTheSide(std::predicate<const EntityTemplateEx&> auto fits) {
    // Cards are passed on even when stunned, so the checks for playable skills test IsStun
    // themselves.
    if (Board().CurCamp == eCamp::Player)
        return std::ranges::any_of(Battle().CardData, [&](const auto* card) { return fits(*card); });
    return std::ranges::any_of(Battle().GetCurWellenEnemy(), [&](const auto* enemy) {
        return !enemy->IsStun && enemy->curShowHp >= 1 && fits(*enemy);
    });
}

bool IsReady(const SkillDataEx* skill) {
    // Only cards pay action points; for an enemy the cooldown alone decides.
    return skill->CD == 0 && (skill->CurCamp() == eCamp::Enemy || Board().CheckAp(skill->CurAP));
}

bool IsValid(const SkillDataEx* skill) {
    // A limit of 0 means unlimited; with a limit of 2, a skill used twice is refused.
    const int limit = skill->SkillData.SkillUseCount;
    return IsReady(skill) && (limit == 0 || skill->CurSkillUsedCount < limit);
}

} // namespace

bool CheckCampHPDie(eCamp camp) {
    if (camp == eCamp::Player) return Board().CurTotalHP < 1;
    // An empty wave counts as fallen, which is also the answer before the first wave.
    return std::ranges::none_of(Battle().GetCurWellenEnemy(), &EnemyDataEx::HasHealth);
}

bool CheckCardsDie() { return CheckCampHPDie(eCamp::Player) || Board().CurShowHP < 1; }

bool CheckEnemyDie() {
    if (std::ranges::any_of(Battle().GetCurWellenEnemy(), [](const auto* enemy) { return enemy->curShowHp >= 1; }))
        return false;
    // Before the first wave there is nothing to record. The set keeps repeated calls from counting
    // a wave twice, which AllWavesDone relies on.
    if (Board().CurWellenIndex >= 1) Board().ComPleteWellenIndex.insert(Board().CurWellenIndex);
    return true;
}

bool CheckInPlay(const EntityTemplateEx& entity) {
    return entity.SkillPlayState() != SkillPlayState::NONE && entity.SkillPlayState() != SkillPlayState::OVER;
}

bool CheckNoneSkillPlay() {
    const auto& battle = Battle();
    if (!battle.SummonsCache.empty() || (battle.Running() && !battle.SkillPlayer().IsEnd())) return false;
    return !AnyOfTheSide(CheckInPlay);
}

bool CheckSkillToPlay() {
    return AnyOfTheSide([](const EntityTemplateEx& unit) {
        return !unit.IsStun && unit.SkillPlayState() == SkillPlayState::NONE &&
               std::ranges::any_of(unit.SkillList(), IsReady);
    });
}

bool CheckValidCard() {
    return AnyOfTheSide([](const EntityTemplateEx& unit) {
        return !unit.IsStun && unit.RealSkillPlayState() == SkillPlayState::NONE &&
               std::ranges::any_of(unit.SkillList(), IsValid);
    });
}

bool CheckTurnOver() { return !AnyOfTheSide(CheckInPlay) && !CheckSkillToPlay(); }

// With 1, 2 and 4 taken, three positions are free and GetEmptyPos returns 3.
int GetEmptyPosCount(eCamp camp) {
    int count = 0;
    for (int pos = 1; pos <= kPositions; ++pos) count += !Battle().UnitAt(camp, pos);
    return count;
}

int GetEmptyPos(eCamp camp) {
    for (int pos = 1; pos <= kPositions; ++pos)
        if (!Battle().UnitAt(camp, pos)) return pos;
    return -1;
}

void LoadCard(CardDataEx& card, Action onLoad) {
    Battle().View().LoadCard(card, [&card, onLoad = std::move(onLoad)](std::unique_ptr<UnitView> figure) {
        // The figure is stored before onLoad runs, so the callback can already use it.
        card.View = std::move(figure);
        if (onLoad) onLoad();
    });
}

void Enter(EntityTemplateEx& unit) {
    const auto arrived = [&unit] {
        // The unit leaves the cache before the event goes out, so a listener that calls
        // CheckNoneSkillPlay no longer waits for it. Without a figure it arrives at once.
        std::erase(Battle().SummonsCache, &unit);
        PostBattleEvent(unit.IsEnemy() ? msg::MgrToEnemyState_JumpEnd : msg::MgrToState_JumpEnd);
    };
    if (auto* figure = unit.Controller())
        figure->OnEnter(arrived);
    else
        arrived();
}

EnemyDataEx* Summon(eCamp camp, int pos, int id) {
    if (camp == eCamp::Player) {
        log::Error("PlayerSummon Not Support!!!");
        return nullptr;
    }
    const auto* row = EnemyCSVData::Instance().getInfoByID(id);
    // The unit is only made here; the caller still has to put it into the wave and on the field.
    return row ? &Battle().MakeUnit<EnemyDataEx>(*row, pos) : nullptr;
}

} // namespace game::BattleUtil

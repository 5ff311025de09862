/*
 * Keeps the state of a replay: the current turn and a grid of models by camp, lane and place.
 * SinglePvpBattleStateMachine decides when something happens and moves the models through the
 * methods here. Init has to come before StartBattle and Skip, which do nothing without a machine.
 * Release clears the grid, the turn and the fight data, so the next replay starts from nothing.
 */
#include "battle_ui/arena/SinglePvpBattleManager.h"

#include "battle/BattleClock.h"
#include "battle_ui/model/SinglePvpDispatcher.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "player/Open.h"

namespace game {

namespace {

bool IsPlaceOfArena(int lane, int place) {
    return lane >= 0 && lane < SinglePvpDataBord::kLanes && place >= 0 && place < SinglePvpStageManager::kPlaces;
}

} // namespace

void SinglePvpBattleManager::Init(const Action& ready) {
    StateMachine = std::make_unique<SinglePvpBattleStateMachine>(*this);
    // The machine must exist by now, because the callback may already call Skip.
    if (ready) ready();
}

void SinglePvpBattleManager::StartBattle() {
    if (StateMachine) StateMachine->StartBattle();
}

void SinglePvpBattleManager::Skip() {
    if (StateMachine) StateMachine->Finish();
}

// The count goes up even when the answer is no. In a fight of 3 turns, the calls made at turns 0
// and 1 return true, and the one at turn 2 returns false and leaves TurnCount at 3.
bool SinglePvpBattleManager::NextTurn() { return ++TurnCount < SinglePvpDataBord::Instance().TurnCount(); }

bool SinglePvpBattleManager::IsLastTurn() const { return TurnCount + 1 >= SinglePvpDataBord::Instance().TurnCount(); }

void SinglePvpBattleManager::BattleExit() { LeaveFightForCity({}); }

void SinglePvpBattleManager::Release() {
    // Each side is emptied by the exchange, and the loop runs over the models taken out of it.
    // Their skeletons are only switched off here, not destroyed.
    for (Side* side : {&self_, &enemy_})
        for (const auto& lane : std::exchange(*side, {}))
            for (const Model& model : lane)
                if (const auto skeleton = model ? model->Owner().Get<SkeletonAnimation>() : nullptr)
                    skeleton->SetEnabled(false);
    // The machine goes first, since its steps read the fight data and the stage that are released
    // next.
    StateMachine.reset();
    SinglePvpDataBord::Instance().Release();
    SinglePvpStageManager::Release();
    BattleClock::Instance().Reset();
    TurnCount = 0;
    SinglePvpDispatcher::ReqBCBuyFightPlayers();
}

void SinglePvpBattleManager::SetCard2LinePos(eCamp camp, int lineIndex, int linePos, Model model) {
    // Any camp but Player counts as the enemy. A model that already stands on the place is
    // overwritten, not destroyed.
    if (IsPlaceOfArena(lineIndex, linePos)) (camp == eCamp::Player ? self_ : enemy_)[lineIndex][linePos] = model;
}

SinglePvpBattleManager::Model SinglePvpBattleManager::GetLineFightCardAnimationController(eCamp camp, int lineIndex,
                                                                                          int linePos) const {
    if (!IsPlaceOfArena(lineIndex, linePos)) return {};
    return (camp == eCamp::Player ? self_ : enemy_)[lineIndex][linePos];
}

SinglePvpBattleManager::Model SinglePvpBattleManager::GetLineCurrFightCardAnimationController(eCamp camp,
                                                                                              int lineIndex) const {
    const auto fighterOf = [&](eCamp side) {
        return GetLineFightCardAnimationController(side, lineIndex, SinglePvpStageManager::kFighting);
    };
    // If either side lacks a fighter, both camps get null. A survivor whose opponent's place is
    // empty therefore neither strikes nor shows a loss of health.
    return fighterOf(eCamp::Player) && fighterOf(eCamp::Enemy) ? fighterOf(camp) : Model();
}

SinglePvpBattleManager::Model SinglePvpBattleManager::RemoveCard(eCamp camp, int lineIndex, int linePos) {
    const Model model = GetLineFightCardAnimationController(camp, lineIndex, linePos);
    SetCard2LinePos(camp, lineIndex, linePos, {});
    return model;
}

void SinglePvpBattleManager::RemoveLineDeadCard(eCamp camp, int lineIndex) {
    using SinglePvpStageManager::kFighting;
    const Model fighter = GetLineFightCardAnimationController(camp, lineIndex, kFighting);
    // The place is emptied before the node is destroyed, which lets StepForward bring the next
    // card there.
    if (fighter && fighter->IsDead) Destroy(RemoveCard(camp, lineIndex, kFighting)->Owner());
}

std::string SinglePvpBattleManager::ToString() const {
    const auto list = [](const Side& side) {
        std::string text;
        for (size_t lane = 0; lane < side.size(); ++lane) {
            text += fmt::format("\n  战线:{0}", lane);
            for (const Model& model : side[lane]) text += fmt::format("  Anim:{0}", model ? model->Owner().Name() : "");
        }
        return text;
    };
    return "我方数据:" + list(self_) + "\n 敌方数据:" + list(enemy_);
}

} // namespace game

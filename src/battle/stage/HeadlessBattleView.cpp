/*
 * Runs a fight without pictures by replying to each request as soon as it comes. The constructor
 * hooks up the replies to the events that the fight waits for, and a figure takes a skill from its
 * first hit to its end in one call.
 */
#include "battle/stage/HeadlessBattleView.h"

#include "battle/BattleClock.h"
#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/stage/SkillPerformance.h"

namespace game {

void HeadlessUnitView::OnSkill(std::shared_ptr<SkillPerformance> performance) {
    // Should the caster die midway, the performance is cut short and the calls that are left do
    // nothing.
    for (int hit = 0; hit < performance->Hits(); ++hit) performance->Atk();
    performance->SkillOver();
    performance->EventOver();
}

HeadlessBattleView::HeadlessBattleView() {
    const auto on = [this](std::string_view name, EventBus::CallBackHandler answer) {
        EventManager::Instance().RegisterEventMsg(name, ear_.get(), std::move(answer));
    };
    on(msg::MgrToUI_BattleStart, [](const Event&) { PostBattleEvent(msg::UIToState_BattleStart); });
    on(msg::MgrToUI_PlayTurn, [](const Event&) { PostBattleEvent(msg::UIToState_PlayTurn); });
    on(msg::MgrToUI_RecoverAp, [](const Event&) { PostBattleEvent(msg::MgrToState_EndAP); });
    on(msg::BuffToUI_SupportSkillAnim,
       [](const Event& event) { PostBattleEvent(msg::MgrToData_CutinUIEnd, event.Data<SkillDataEx*>()); });
    on(msg::MgrToUI_BattleOver, [this](const Event& event) { OnBattleOver(event.Data<bool>()); });
}

void HeadlessBattleView::LoadStage(const StageCSVDataInfo&, Action done) { done(); }

void HeadlessBattleView::LoadCard(CardDataEx& card, std::function<void(std::unique_ptr<UnitView>)> done) {
    done(MakeFigure(card));
}

std::unique_ptr<UnitView> HeadlessBattleView::LoadEnemy(EnemyDataEx& enemy) { return MakeFigure(enemy); }

void HeadlessBattleView::PlayCutin(SkillDataEx& skill) { PostBattleEvent(msg::MgrToData_CutinUIEnd, &skill); }

// Cards and enemies both get their figures here, so a derived class can replace them all by
// overriding this.
std::unique_ptr<UnitView> HeadlessBattleView::MakeFigure(EntityTemplateEx&) {
    return std::make_unique<HeadlessUnitView>();
}

void HeadlessBattleView::OnBattleOver(bool won) {
    BattleClock::Instance().Reset();
    Battle().BattleOver(won);
}

} // namespace game

/*
 * Gives phases their common means to listen, run a routine and move on, and holds the two phases
 * that stand between others. DRAMMA plays a fitting story and then enters the phase it was told
 * of, while DELAY counts down first. Both need SetInfo before they are entered.
 */
#include "battle/phases/BattleState.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattlePorts.h"
#include "tables/fights/Stage.h"

namespace game {

void BattleState::Exit() {
    routine_.Stop();
    // Phase objects are entered again, so the list must be empty afterwards. It holds views, so
    // the text of an event name has to live until here.
    for (const auto event : std::exchange(events_, {})) EventManager::Instance().RemoveEventMsg(event, this);
    OnExit();
}

void BattleState::RunNext(BattleStatePhase next, float delayTime) {
    if (!IsCurrent()) return;
    if (delayTime > 0)
        machine_.DelayRun(next, delayTime);
    else
        machine_.SetPhase(next);
}

void BattleState::Listen(std::string_view event, Action handler) {
    events_.push_back(event);
    EventManager::Instance().RegisterEventMsg(event, this, [handler = std::move(handler)](const Event&) { handler(); });
}

void BattleState::Run(Routine routine) { routine_ = Battle().StartRoutine(std::move(routine)); }

void BattleStateDramma::SetInfo(BattleStatePhase runState, BattleStatePhase lastState) {
    runState_ = runState;
    lastState_ = lastState;
}

void BattleStateDramma::OnEnter() {
    const int visit = ++visits_;
    const auto& dramas = Board().Sent().CurSceneConfig->Dramas();
    const auto drama = std::ranges::find_if(dramas, [this](const Ints& entry) { return ChechCondition(entry); });
    if (!playDrama || !Board().IsPlayDrama || drama == dramas.end()) return RunNext(runState_);
    playDrama((*drama)[2], [this, visit, machine = machine_.weak_from_this()] {
        // The machine owns this phase, so `expired` has to be tested before `visits_` is read. A
        // story begun on visit 3 changes nothing once visit 4 has begun.
        if (!machine.expired() && visit == visits_) RunNext(runState_);
    });
}

bool BattleStateDramma::ChechCondition(const Ints& entry) const {
    enum Place { kPhaseOf, kWhenLeft, kStory, kCondition, kValue, kTurn };
    enum Condition { kAlways, kWaveAndTurn, kOutcome };
    const auto has = [&](Place place) { return std::ssize(entry) > place; };

    // {3, 1, 20} fits when MONSTER_ENTER, number 3, was left, and {3, 0, 20} when it comes next.
    // Fewer than three numbers never fit.
    if (!has(kStory) || entry[kPhaseOf] != static_cast<int>(entry[kWhenLeft] ? lastState_ : runState_)) return false;
    if (!has(kValue)) return true;
    const auto& board = Board();
    switch (entry[kCondition]) {
        case kAlways:
            return true;
        case kWaveAndTurn:
            if (board.CurWellenIndex != entry[kValue]) return false;
            // A turn that is absent or below 1 leaves the wave as the only condition.
            return !has(kTurn) || entry[kTurn] < 1 || (board.CurCamp == eCamp::Player && board.Turn == entry[kTurn]);
        case kOutcome:
            return entry[kValue] == (board.AllWavesDone() ? 1 : 0);
        default:
            return false;
    }
}

void BattleStateDelay::SetInfo(BattleStatePhase target, float time) {
    targetPhase_ = target;
    delayTime_ = time;
}

void BattleStateDelay::Update() {
    // With 0.5 seconds and frames of 0.2 the third frame moves on.
    delayTime_ -= Engine::Get().DeltaTime();
    if (delayTime_ <= 0) RunNext(targetPhase_);
}

} // namespace game

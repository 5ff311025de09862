/*
 * Runs repeated fights as a state machine around one callback. StartContinuousFight stores the
 * fight and its group, StartFight stores the settings, and GoOn asks CheckEnough and then
 * schedules nextWindowCallback through DelayWhileUnderWay. Pages put their own callback there as
 * they open, which carries the run from step to step, while State decides whether a scheduled step
 * still takes effect. Events from the server enter through PhysicalUseResult and OnRequestFailed,
 * which use the two waiting flags to tell whether the run has sent something. Release resets the
 * run.
 */
#include "battle_ui/model/BattleContinuousfighting.h"

#include "battle/BattleDataBorad.h"
#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "net/RequestFailed.h"
#include "net/login/LoginDataManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/Group.h"
#include "startup/StartupPorts.h"
#include "startup/scenes/GameSceneManager.h"

namespace game {
namespace {

constexpr float kRepeatStepSeconds = 1;

const AtStart kConnectRepeatedFights([] {
    startupPorts::releaseRepeatBattle.Set([] {
        // A step that waits for the connection must not run for the next player.
        BattleContinuousfighting::Instance().StopRoutines();
        BattleContinuousfighting::Instance().Release();
    });
});

} // namespace

bool BattleContinuousfighting::CheckSystemCanContinuousFight(pb::ModelType type) {
    const auto* feature = ModelConditionCSVData::Instance().Lookup(type);
    return feature && feature->ContinuousFighting && PlayerGuideManager::Instance().OpenTryAgain &&
           ModelManager::Instance().Check(pb::CONTINUOUS_FIGHTING, false);
}

void BattleContinuousfighting::StartContinuousFight(FightAction fight, std::shared_ptr<const IGroup> group,
                                                    int costStrength) {
    EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::ITEM_USE_RETURN1, this,
                                                [this](const Event&) { PhysicalUseResult(); });
    EventManagerEx::Instance().RegisterEventMsg(kRequestFailed, this, [this](const Event&) { OnRequestFailed(); });
    enterBattle_ = std::move(fight);
    group_ = std::move(group);
    CostStrength = costStrength;
    BattleGlobalCacheManager::Instance().group = group_;
    // What an earlier run or fight has left must neither count for this run nor end it.
    mBattleResultData = {};
    BattleFaild = false;
    State = ContinuousFightType::StartFight;
    CheckEnterContinousFight();
}

void BattleContinuousfighting::StartFight(const ContinuousFightData& settings) {
    State = ContinuousFightType::Fighting;
    mCurFightData = settings;
    // The lambda holds its own copies of the fight and the group, so it doesn't depend on the
    // members. A null group is caught by CheckEnough in GoOn before the step is scheduled.
    nextWindowCallback = [this, fight = enterBattle_, group = group_] {
        waitsForFight_ = true;
        if (fight) fight(*group);
    };
    GoOn();
}

void BattleContinuousfighting::EndContinousFight(bool isBreak) {
    State = isBreak ? ContinuousFightType::EndFight : ContinuousFightType::FightResult;
    CheckEnterContinousFight();
}

void BattleContinuousfighting::CheckEnterContinousFight() const {
    switch (State) {
        case ContinuousFightType::None:
            break;
        case ContinuousFightType::StartFight:
            screens::openRepeatStart();
            break;
        case ContinuousFightType::Fighting:
            screens::openRepeatProgress();
            break;
        case ContinuousFightType::EndFight:
        case ContinuousFightType::FightResult:
            screens::openRepeatEnd();
            break;
    }
}

void BattleContinuousfighting::Resume() {
    if (!IsUnderWay()) return Finish();
    State = ContinuousFightType::Fighting;
    waitsForFight_ = false;
    CheckEnterContinousFight();
}

void BattleContinuousfighting::ShowAfterRun(Action show) {
    const bool waits = IsUnderWay() || State == ContinuousFightType::FightResult;
    waits ? afterRun_.push_back(std::move(show)) : show();
}

void BattleContinuousfighting::Finish() {
    // In the next frame, since a page that is about to close or a jump that is about to open one would come between.
    SchedulerManager::PostTask([waiting = std::exchange(afterRun_, {})] {
        for (const Action& show : waiting) show();
    });
    // This comes last, as it clears afterRun_; the actions have been moved into the task by then.
    Release();
}

void BattleContinuousfighting::Release() {
    EventManagerEx::Instance().RemoveEventMsg(SharedEventMsg::ITEM_USE_RETURN1, this);
    EventManagerEx::Instance().RemoveEventMsg(kRequestFailed, this);
    State = ContinuousFightType::None;
    mCurFightData.reset();
    mBattleResultData = {};
    CostStrength = 0;
    BattleFaild = false;
    nextWindowCallback = {};
    enterBattle_ = {};
    group_ = {};
    afterRun_.clear();
    waitsForItem_ = waitsForFight_ = false;
}

// Tests what no item can mend before stamina, so that no item is spent on a fight that can't
// start. Suppose a fight costs 10 and the player has 8: with UseStone set and an item at hand, one
// use is sent and the result is false. PhysicalUseResult then calls GoOn, which checks everything
// again.
bool BattleContinuousfighting::CheckEnough() {
    waitsForItem_ = waitsForFight_ = false;
    if (State == ContinuousFightType::None) return false;
    if (!group_ || group_->RoleId == 0) return EndWith("ROLE_NOT_SET");
    if (!group_->HasCards()) return EndWith("UI_GROUP_CARD_CANNOT_NONE");
    if (CardManager::Instance().IsFull()) return EndWith("CARD_BOX_NOT_EXSIT");
    if (BackpackManager::Instance().IsFull()) return EndWith("UI_BAG_NOT_ENOUGH");
    const ContinuousFightData settings = mCurFightData.value_or(ContinuousFightData());
    if (!settings.IsUseAllStrength && !CheckCountEnough()) return EndWith("ui_continuous_result_no_challenge_count");
    if (CheckPhysicalEnough()) return true;

    const auto item = settings.UseStone ? PlayerDataManager::Instance().GetPhysicalStone() : std::nullopt;
    if (!item) return EndWith("ui_continuous_result_no_enough_physical");
    waitsForItem_ = true;
    BackpackDispatcher::Instance().sendItemUse(*item, 1);
    return false;
}

bool BattleContinuousfighting::CheckPhysicalEnough() const {
    return PlayerDataManager::Instance().CurPhysical() >= CostStrength;
}

void BattleContinuousfighting::ContinueFromMissionPage(Action reenter) {
    if (!IsFighting()) return;
    if (BattleFaild) return EndContinousFight(false);
    // Set before CheckEnough, since after a wait for an item GoOn takes the step from here.
    nextWindowCallback = std::move(reenter);
    if (CheckEnough()) EnterNextWindow();
}

void BattleContinuousfighting::ContinueFromEntryPage(Action fight) {
    if (!IsFighting()) return;
    nextWindowCallback = std::move(fight);
    EnterNextWindow();
}

// Passes a copy, so a step that waits or runs is unaffected when a page replaces
// nextWindowCallback.
void BattleContinuousfighting::EnterNextWindow() { DelayWhileUnderWay(nextWindowCallback); }

void BattleContinuousfighting::EnterBattleGame(Action fight) {
    // If an item has to be used first, `fight` is dropped here and GoOn later resumes with
    // nextWindowCallback.
    if (!CheckEnough()) return;
    DelayWhileUnderWay([this, fight = std::move(fight)] {
        waitsForFight_ = true;
        fight();
    });
}

void BattleContinuousfighting::EnterBattleOverResult(Action leave) { DelayWhileUnderWay(std::move(leave)); }

bool BattleContinuousfighting::EndWith(std::string_view toastKey) {
    EndContinousFight(false);
    Toast(toastKey);
    return false;
}

void BattleContinuousfighting::PhysicalUseResult() {
    // The flag tells the run's own item from one used elsewhere, and is cleared so that each use
    // counts once.
    if (!std::exchange(waitsForItem_, false)) return;
    ++mBattleResultData.UsePhysicalStoneCount;
    if (!IsUnderWay()) return;
    // With a cost of 20, a stamina of 5 and an item worth 10, CheckEnough finds 15 here, sends a
    // second item and sets the flag again, which ends the run below.
    GoOn();
    // One item must do for a fight. The answer for another one comes after the run.
    if (std::exchange(waitsForItem_, false)) EndContinousFight(false);
}

void BattleContinuousfighting::OnRequestFailed() {
    const bool inFight = !Board().BattleEnd || GameSceneManager::Instance().CurrentScene == SceneType::BATTLE;
    if (!IsUnderWay() || inFight) return;
    // A lost connection schedules another try that waits until requests are allowed; a further
    // failure replaces it instead of adding one. A refusal ends the run only if one of the flags
    // shows that the run is waiting.
    if (!LoginDataManager::Instance().MayAsk())
        DelayWhileUnderWay([this] { GoOn(); });
    else if (waitsForItem_ || waitsForFight_)
        EndContinousFight(false);
}

void BattleContinuousfighting::GoOn() {
    if (!CheckEnough()) return;
    if (!nextWindowCallback) return EndContinousFight(false);
    // Not while the stop dialog is open, or the progress page would be opened during it.
    if (IsFighting()) CheckEnterContinousFight();
    EnterNextWindow();
}

void BattleContinuousfighting::DelayWhileUnderWay(Action step) {
    StopRoutines(); // two steps would begin two fights
    // The first test holds the step back during the stop dialog, the second drops it if the run
    // has ended in the meantime. FightResult, for example, passes the first and fails the second.
    ConditionAction([this] { return State != ContinuousFightType::EndFight && LoginDataManager::Instance().MayAsk(); },
                    [this, step = std::move(step)] {
                        if (step && IsUnderWay()) step();
                    },
                    kRepeatStepSeconds);
}

std::optional<int> RepeatedMissionId() {
    // The stop dialog counts as outside here, because IsFighting is false during it.
    if (!BattleContinuousfighting::Instance().IsFighting()) return {};
    return BattleGlobalCacheManager::Instance().MissionId;
}

} // namespace game

#pragma once
#include <any>

#include "battle/record/BattleCaches.h"
#include "framework/base/MonoSingleton.h"

namespace game {

enum class ContinuousFightType {
    None,
    StartFight,  // the start page asks for the settings
    Fighting,    // the run is in progress
    EndFight,    // the player has stopped it: the stop dialog is open and the game is paused
    FightResult, // the run is over and its summary is open
};

/// Controls a run of repeated fights of one mission. The pages walk the cycle (fight, result, city, mission page, team
/// page, fight); this class holds the run's state, checks before each fight, uses stamina items, and delays each step.
class BattleContinuousfighting final : public GlobalMonoSingleton<BattleContinuousfighting> {
public:
    using FightAction = std::function<void(const IGroup& team)>;

    /// The three pages of a run set it too: closing the start page gives None, and closing the stop dialog Fighting.
    ContinuousFightType State = ContinuousFightType::None;
    /// The settings of the run. They are empty outside of one.
    std::optional<ContinuousFightData> mCurFightData;
    /// The totals. The result page counts the victories and the rewards.
    BattleResultAwardData mBattleResultData;
    /// The stamina that one fight costs.
    int CostStrength = 0;
    /// Whether the last fight was lost.
    bool BattleFaild = false;
    /// The next step of the cycle, set by the page that opened last. It may run after that page has closed.
    Action nextWindowCallback;
    /// The row that the mission entry page shows, as a `const Row*`. Set by whoever opens that page; it outlasts a run.
    /// Nothing reads it, since it may be another mission than that of the run: see RepeatedMissionId.
    std::any Param;

    bool IsFighting() const { return State == ContinuousFightType::Fighting; }
    /// Returns whether a run is in progress or paused by the stop dialog.
    bool IsUnderWay() const { return IsFighting() || State == ContinuousFightType::EndFight; }
    /// Whether runs are offered for the fights of a feature.
    static bool CheckSystemCanContinuousFight(pb::ModelType type);

    // --- Beginning and ending ----------------------------------------------------------------------------------------

    /// Opens the start page. `fight` will start the first fight.
    void StartContinuousFight(FightAction fight, std::shared_ptr<const IGroup> group, int costStrength);
    /// Begins the run with the settings of the start page: the first fight follows, or else the summary.
    void StartFight(const ContinuousFightData& settings);
    /// Opens the stop dialog if `isBreak`, else the summary.
    void EndContinousFight(bool isBreak);
    /// Opens the page that belongs to the state.
    void CheckEnterContinousFight() const;
    /// Called when the city or a fight has loaded. A run in progress shows its page, also when the player had stopped
    /// it. Any other has gone with the page of the last scene.
    void Resume();
    /// Runs an action that opens a page on which the player has to tap. The page of a run takes all taps, so the action
    /// then waits until the summary is closed. That may be in another scene.
    void ShowAfterRun(Action show);
    /// Forgets the run, and runs what has waited for its end. Called when the summary has gone.
    void Finish();
    /// Forgets the run, and what has waited for its end.
    void Release();

    // --- The cycle. Each step waits a second of game time, then for the connection and the end of the stop dialog ----

    /// Whether the next fight may start. If not, the run has ended with a toast, or it waits for a stamina item and
    /// then goes on with nextWindowCallback.
    bool CheckEnough();
    bool CheckPhysicalEnough() const;
    bool CheckCountEnough() const { return mCurFightData && mCurFightData->ChallengeCount > 0; }

    /// What a mission page calls when it opens. During a run, it ends the run after a defeat, and otherwise makes
    /// `reenter` the next step and takes it if CheckEnough allows.
    void ContinueFromMissionPage(Action reenter);
    /// What the entry page of a mission calls when it opens. During a run, `fight` is the next step.
    void ContinueFromEntryPage(Action fight);
    /// Runs nextWindowCallback as a step, unless the run has ended by then.
    void EnterNextWindow();
    /// Does the same with `fight`, if CheckEnough allows. Called by the team page.
    void EnterBattleGame(Action fight);
    /// Runs `leave` as a step, unless the run has ended by then: the player stays where he has ended it. Called by the
    /// result page.
    void EnterBattleOverResult(Action leave);

private:
    /// Ends the run with a toast. Gives false, as the result of CheckEnough.
    bool EndWith(std::string_view toastKey);
    void PhysicalUseResult();
    /// Between two fights the run waits for answers. When the server refuses what was sent to begin the next one, the
    /// run ends; when an answer is lost with the connection, it tries again on the next one.
    void OnRequestFailed();
    /// Shows the run's page and takes the next step, if CheckEnough allows.
    void GoOn();
    void DelayWhileUnderWay(Action step);

    FightAction enterBattle_;
    std::shared_ptr<const IGroup> group_;
    std::vector<Action> afterRun_;
    /// What was sent to begin the next fight: the use of a stamina item, or the request for the fight.
    bool waitsForItem_ = false, waitsForFight_ = false;
};

/// Returns the mission that a run in progress is about, or none outside one.
std::optional<int> RepeatedMissionId();

} // namespace game

/*
 * Plays the turns of a wave. BEGIN hands over to the other side and readies its units, and CIRCLE
 * runs that side's skills until somebody has lost or the turn ends. Whatever may end a round leads
 * to CheckBattleOver or PassTurn, and both go on through Leave. The counters and the side to move
 * are on the board, so BEGIN has to set them before CIRCLE starts.
 */
#include "battle/phases/TurnStates.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/buffs/BuffManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/Deaths.h"
#include "battle/stage/ShownHealth.h"

namespace game {
namespace {

using enum BattleStatePhase;

bool IsPlayersTurn() { return Board().CurCamp == eCamp::Player; }

/// What the buff that gives action points every few turns gives in this one.
int PeriodicAp() {
    auto& board = Board();
    // The count rises only if the tests before it let it. With a RoundApNum of 3 two calls count
    // to 1 and 2 and give 0; the third gives ApValue and starts again from 0.
    if (board.IsFirstCircle || board.ApValue == 0 || ++board.RoundApCount < board.RoundApNum) return 0;
    board.RoundApCount = 0;
    return board.ApValue;
}

void RoundRevover() {
    auto& board = Board();
    board.AddAp(ClampedSum(board.Sent().ApRecover, board.ExtrApRecover));
    board.AddAp(PeriodicAp());
    // Worked out after both gains, so it rests on the new action points. At 0.02 for each, 10
    // points make 0.2, which a limit of 0.15 cuts to 0.15.
    board.ApIncreasejury =
        board.ApPerValue == 0 ? 0 : std::min(board.ApPerValue * static_cast<float>(board.CurAp), board.ApLimiteValue);
    for (auto* card : Battle().CardData) {
        ++card->turn;
        card->OnBoost();
        card->OnSupportSkill();
    }
}

void PrepareBattle() {
    for (auto* unit : Battle().UnitsOf(Board().CurCamp)) unit->SetSkillState(SkillPlayState::NONE);
    // Only the player's side recovers action points and has cards to boost.
    if (!IsPlayersTurn()) return;
    if (auto* role = Battle().RoleData) role->SetSkillState(SkillPlayState::NONE);
    RoundRevover();
}

void CountDelayedAp() {
    auto& board = Board();
    // With a RoundNum of 2 the first call only counts, and the second pays out and resets the
    // buff.
    if (!board.IsAddAPReduceBuff || ++board.RoundCount < board.RoundNum) return;
    board.AddAp(board.APReduce);
    board.RestAPReduce();
}

void StartRound() {
    Board().APCost = 0;
    if (IsPlayersTurn()) {
        ShownHealthOf::Team(0);
        for (const auto* card : Battle().CardData)
            for (auto* skill : card->SkillList()) skill->useCurSkill = false;
    } else if (!Board().IsFirstCircle) {
        CountDelayedAp();
    }
    BuffManager::Instance().StartRound();
    // Cleared last, because the test above still needs it. PeriodicAp reads it earlier, in BEGIN,
    // so the first round gives no periodic points.
    Board().IsFirstCircle = false;
}

void CheckBeforeFirstActBuff() {
    std::set<std::int64_t> acted;
    // Keeps only units of the side to move, as the set on the board may hold others.
    for (const auto* unit : Battle().UnitsOf(Board().CurCamp))
        if (Board().RoundActOnceSet.contains(unit->EntityId)) acted.insert(unit->EntityId);
    BuffManager::Instance().CheckEntitySetBeforeFirstActBuff(acted);
}

/// For a side that has no health left and still shows some.
void LetDie(eCamp side) {
    if (side == eCamp::Player) Board().CurShowHP = 0;
    // Positions count from 1. Empty places and units already dead are skipped, so nobody dies
    // twice.
    for (int pos = 1; pos <= kPositions; ++pos) {
        auto* unit = Battle().UnitAt(side, pos);
        if (!unit || unit->IsDead) continue;
        log::Error("HP Error : {}", unit->ToString());
        OnDeath(*unit);
    }
}

} // namespace

// --- BEGIN -----------------------------------------------------------------------------------------------------------

void BattleStateBegin::OnEnter() {
    auto& board = Board();
    // Tested before the sides change, so `Camp` is still what was set for the last turn. After the
    // player's turn number MAX_TURN the fight ends without an answer from the other side.
    if (board.battleStage.Camp == eCamp::Player && board.Turn >= BattleDataBorad::MAX_TURN) return RunNext(OVER);

    // CIRCLE needs both the preparation and the end of the banner. If the banner ends while the
    // message is being posted, the handler only notes it and the last line of this method moves
    // on.
    prepared_ = bannerShown_ = false;
    Listen(msg::UIToState_PlayTurn, [this] {
        bannerShown_ = true;
        if (prepared_) RunNext(CIRCLE);
    });
    board.CurCamp = board.battleStage.Camp = board.NextCamp();
    board.RoundActOnceSet.clear();
    board.ResetComboCnt();
    board.SetComBoOnShow(0);
    PostBattleEvent(msg::MgrToUI_PlayTurn, board.battleStage);

    PrepareBattle();
    if (IsPlayersTurn()) {
        // Only the player's turns are counted, so a turn covers one move of each side.
        board.Turn.SetValue(board.Turn + 1);
        PostBattleEvent(msg::MgrToData_TurnTime, board.CurTotalHP);
    }
    prepared_ = true;
    if (bannerShown_) RunNext(CIRCLE);
}

// --- CIRCLE ----------------------------------------------------------------------------------------------------------

BattleStateCircle::BattleStateCircle(BattleStateMachine& machine) : StateOf(machine) {
    // It may come while the banner is still up.
    EventManager::Instance().RegisterEventMsg(msg::MgrToState_EndAP, this, [this](const Event&) { run_ = true; });
}

void BattleStateCircle::OnEnter() {
    // The other side may use skills at once; in the player's turn `run_` waits for
    // MgrToState_EndAP.
    if (!IsPlayersTurn())
        run_ = true;
    else if (Board().CurOperation == eBattleOperation::Manual)
        Battle().CardControllerShow(1, true);
    Board().FightStart = true;
    PostBattleEvent(msg::MsgGuideShow);

    Listen(msg::MgrToData_SkillOver, [this] { CheckBattleOver(); });
    Listen(msg::MgrToState_EndTurn, [this] { EndTurn(); });
    Listen(msg::MgrToState_AutoFight, [this] { OnAutoFight(); });
    Listen(msg::MgrToEnemyState_JumpEnd, [] {
        if (Battle().SummonsCache.empty()) Battle().SkillPlayer().AutoRun();
    });

    StartRound();
    // Buffs that act at the start of a round may have ended the fight and so left this phase.
    if (!IsCurrent()) return;
    if (BattleUtil::CheckEnemyDie() || Board().CurShowHP < 1) // since the last round, or a wave without anybody
        CheckBattleOver();
    else if (BattleUtil::CheckSkillToPlay())
        Battle().SkillPlayer().Run();
    else
        PassTurn();
}

void BattleStateCircle::Update() {
    auto& player = Battle().SkillPlayer();
    // Remembers that a skill has run, so that its end is checked once and not in each idle frame.
    // CheckBattleOver clears it only when nothing plays any more; until then the next frame tries
    // again.
    wasBusy_ |= !player.IsEnd();
    if (run_) player.UseSkill();
    // A skill that is dropped posts nothing at its end, so this also looks in each frame.
    if (IsCurrent() && player.IsEnd() && wasBusy_) CheckBattleOver();
    // Somebody may have been busy when the trees were asked, and nobody else would ask for them again.
    const bool byHand = IsPlayersTurn() && Board().CurOperation == eBattleOperation::Manual;
    if (IsCurrent() && !byHand && BattleUtil::CheckNoneSkillPlay()) player.AutoRun();
}

// This handler was not added through Listen, so Exit leaves it in place and it has to be removed
// here.
void BattleStateCircle::Release() { EventManager::Instance().RemoveEventMsg(msg::MgrToState_EndAP, this); }

void BattleStateCircle::OnExit() {
    // Has to happen on the way out and not in OnEnter: MgrToState_EndAP may set `run_` during the
    // next BEGIN, and that must last into the round.
    endTurn_ = run_ = wasBusy_ = false;
    Board().FightStart = Board().battleStage.isFirst = false;
    if (machine_.Enable()) Battle().SkillPlayer().End();
}

void BattleStateCircle::CheckBattleOver() {
    if (!IsCurrent() || !BattleUtil::CheckNoneSkillPlay()) return;
    wasBusy_ = false;
    PostBattleEvent(msg::MsgGuideShow);
    // The cards are tested first, so if both sides fall together the fight is over and no further
    // wave comes.
    if (BattleUtil::CheckCardsDie())
        Leave(OVER);
    else if (BattleUtil::CheckEnemyDie())
        Leave(Board().AllWavesDone() ? OVER : CLEAR);
    else if (endTurn_ || BattleUtil::CheckTurnOver())
        PassTurn();
}

void BattleStateCircle::EndTurn() {
    // While a skill plays only this flag is set, and CheckBattleOver passes the turn once the
    // skill is done.
    const bool alreadyAsked = std::exchange(endTurn_, true);
    if (BattleUtil::CheckNoneSkillPlay()) {
        if (IsPlayersTurn() ? BattleUtil::CheckEnemyDie() : BattleUtil::CheckCardsDie()) return CheckBattleOver();
        // DELAY comes before BEGIN, so the side to move and the set of those that acted are still
        // the old ones when the buffs are checked below.
        PassTurn();
    }
    // Each of these buffs acts once, however often the player taps while a skill still plays.
    if (!alreadyAsked) CheckBeforeFirstActBuff();
}

void BattleStateCircle::OnAutoFight() {
    if (!IsPlayersTurn()) return;
    if (!BattleUtil::CheckSkillToPlay()) return EndTurn();
    Battle().SkillPlayer().AutoRun();
    Battle().CardControllerHide(1, true);
}

void BattleStateCircle::PassTurn() {
    const eCamp next = Board().NextCamp();
    // A side without health can't take its turn. Its remaining units die first, and then the
    // result is looked at again.
    if (!BattleUtil::CheckCampHPDie(next)) return Leave(BEGIN);
    LetDie(next);
    CheckBattleOver();
}

void BattleStateCircle::Leave(BattleStatePhase next) {
    if (!IsCurrent()) return;
    Battle().CardControllerHide(1, true);
    // Happens once for each pair of turns, when the other side has finished, and also when the
    // player clears the wave in his own turn.
    if (!IsPlayersTurn() || next == CLEAR) Battle().FreshCD();
    RunNext(next, 0.5f);
}

} // namespace game

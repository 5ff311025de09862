/*
 * Shows the outcome of a fight and leads out of the battle scene. Show opens the page, Refresh
 * stores the balance and the source, and OnOpenUI starts one of two chains. A victory runs through
 * callbacks: banner, stars, cards and experience, until a tap or a running series moves on to the
 * boss or reward panel with its buttons. A defeat shows the mourner and buttons of its own.
 * Tweens, timers and subscriptions hang on WhileOpen, so they end with the page, and the ways out
 * come down to LeaveBattle or to the next fight of a run.
 */
#include "battle_ui/result/Page_Balance.h"

#include "activities/model/ActivityBossManger.h"
#include "battle/BattleManager.h"
#include "battle/record/BattleResultManager.h"
#include "battle/units/Units.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "battle_ui/result/ResultRules.h"
#include "battle_ui/stage/StageManager.h"
#include "cards/model/AssistCard.h"
#include "common/model/ModelManager.h"
#include "common/model/Screens.h"
#include "missions/Open.h"
#include "missions/model/DungeonManager.h"
#include "net/NetworkManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/Group.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"

namespace game {
namespace {

constexpr float kStageSeconds = 0.2f, kFadeOutSeconds = 0.5f, kResultMusicVolume = 0.15f;

void LeaveBattle() { Battle().BattleExit(); }

/// The city opens this feature in place of the one that the fight came from.
void LeaveBattleFor(pb::ModelType feature) {
    auto& gate = ModelManager::Instance();
    // The source and its parameters go together: those of the old feature must not reach the new
    // one. Both are set before the battle is left.
    gate.FightSource = feature;
    gate.param.clear();
    LeaveBattle();
}

const EnemyDataEx* SurvivingBoss() {
    const auto& enemies = Battle().EnemyData;
    // The first boss in the list decides, also when others stand beside it. The result points into
    // the battle's own data, so it has to be used before the battle is left.
    const auto boss = std::ranges::find_if(enemies, &EnemyDataEx::IsBoss);
    return boss != enemies.end() && (*boss)->GetData(BattleProperty::HP) > 0 ? *boss : nullptr;
}

/// Adds a victory to the totals of a run, also of one that the player has paused during the fight.
void CountForRun(const pb::S2CNotifyBalance& balance) {
    auto& run = BattleContinuousfighting::Instance();
    if (!run.IsUnderWay()) return;
    ++run.mBattleResultData.mFightCount;
    run.mBattleResultData.allReward.Merge(balance.fixed_reward()).Merge(balance.drop_reward());
}

} // namespace

void Page_Balance::Show(const pb::S2CNotifyBalance& balance) {
    auto& pages = UIManagerEx::Instance();
    // A second balance that arrives while the page is open is dropped, so it is neither shown nor
    // counted for a run.
    if (pages.checkTargetUIActive<Page_Balance>()) return;
    // Only this page leads out of the scene of the fight.
    if (!pages.OpenUI<Page_Balance>([balance](Page_Balance& page) { page.Refresh(balance); })) LeaveBattle();
}

void Page_Balance::OnCreate() {
    Tap(GO_Continue, kPlain, [this] { GoContinue(); });
    Tap(GO_Hurt, [this] { GO_Tips->SetActive(true); });
    Tap(GO_Tips, kPlain, [this] { GO_Tips->SetActive(false); });
    Tap(GO_Next, [this] { OnNext(); });
    Tap(GO_NextAtLose, [this] { OnNext(); });
    Tap(GO_TryAgain, [this] { OnTryAgain(); });
    Tap(GO_TryAgainAtLose, [this] { OnTryAgain(); });
    Tap(GO_ContinuousFighting, [this] { OnContinuous(); });
    Tap(GO_Sweep, [] {
        if (const auto mission = resultRules::SweepableMission()) OpenSweep(*mission);
    });
    Tap(GO_Strengthen, [] { LeaveBattleFor(pb::CARD_STRENGTHEN_MODEL); });
    Tap(GO_Role, [] { LeaveBattleFor(pb::ROLE_MODEL); });
    Tap(GO_Liking, [] { LeaveBattleFor(pb::CARD_LIKING_MODEL); });
    Tap(GO_extract, [] { LeaveBattleFor(pb::EXTRACT_CARD_MODEL); });
}

// Reads what Refresh has stored, so the balance has to be in place before the page opens.
void Page_Balance::OnOpenUI() {
    UIBase::OnOpenUI();
    GO_Win->SetActive(balance_.win());
    GO_Lose->SetActive(!balance_.win());
    balance_.win() ? PlayEntrance() : PlayDefeat();
    AddAssistFriendCheck();
}

void Page_Balance::Refresh(const pb::S2CNotifyBalance& balance) {
    balance_ = balance;
    source_ = ModelManager::Instance().FightSource;
    isChallengeSuccessBossMission_ = false;
    // Comes before the count below and before OnOpenUI picks the chain, so that both treat a fight
    // that can't be lost as a victory.
    if (!resultRules::CanBeLost(source_)) balance_.set_win(true);
    if (balance_.win() && source_ != pb::GUILD_MODEL && source_ != pb::WORLD_BOSS_MODEL) CountForRun(balance_);
}

// --- Victory ---------------------------------------------------------------------------------------------------------

void Page_Balance::PlayEntrance() {
    GameAudioMgr::Instance().Play("ui_sound_music_battle_successe", kResultMusicVolume, false, soundType::BG);
    // The widgets may still be as an earlier showing left them. Keeping GO_Continue hidden also
    // blocks GoContinue until ShowExperience turns it on.
    for (const AnyNode later : std::initializer_list<AnyNode>{stars_, player_, GO_Hurt, GO_Tips, GO_Continue,
                                                              Txt_Continue, rewardPanel_, bossPanel_, Tran_Buttons})
        Util::SetActive(later, false);
    cards_.Clear();
    Tran_Gains->Owner().SetActive(true);
    Tran_Gains->SetAlpha(1);
    rewardPanel_->Refresh(balance_, source_);
    RefreshDamageTips();

    Tran_Dawn->SetAlpha(0);
    Img_WinMask->SetAlpha(0.7f);
    Tran_WinLoop->SetAnchoredPosition({});
    Tran_WinLoop->SetLocalScale(0);
    WhileOpen().Own(TurnTo(Img_Rays, {0, 0, -360}, 40).FullTurns().Loops(kEndless));
    WhileOpen().Own(
        Sequence().Append(ScaleTo(Tran_WinLoop, 1.4f, 0.35f).Ease(Ease::OutBack)).Interval(0.45f).OnComplete([this] {
            RaiseBanner();
        }));
    ThrowConfetti();
}

void Page_Balance::RaiseBanner() {
    auto& scope = WhileOpen();
    scope.Own(FadeTo(Img_WinMask->Owner(), 0, kStageSeconds));
    scope.Own(FadeTo(Tran_Dawn->Owner(), 1, kStageSeconds));
    scope.Own(ScaleTo(Tran_WinLoop, 1, kStageSeconds));
    scope.Own(MoveAnchoredYTo(Tran_WinLoop, 350, kStageSeconds).OnComplete([this] {
        Util::SetActive(StageManager::Current().BattleRoot, false); // the backdrop covers it by now
        stars_->Play(WhileOpen(), balance_, [this] { BringInCards(); });
    }));
}

void Page_Balance::BringInCards() {
    std::vector<std::int64_t> uids;
    // The filter comes before the limit, so a card that can't be shown takes no place from one
    // that can. With no card left the empty list still fades in, which keeps the chain going.
    for (const auto& card : balance_.cards())
        if (Com_BalanceCard::CanShow(card.uid()) && std::ssize(uids) < IGroup::kPositions) uids.push_back(card.uid());
    cards_.Show(uids, [this](Com_BalanceCard& tile, std::int64_t uid, int) { tile.Play(WhileOpen(), uid); });

    const Ref<Node> list = Tran_CardList->Owner();
    Tran_CardList->SetAlpha(0);
    list->SetAnchoredPosition({0, -200});
    WhileOpen().Own(MoveAnchoredYTo(list, -100, kStageSeconds));
    WhileOpen().Own(FadeTo(list, 1, kStageSeconds).OnComplete([this] { ShowExperience(); }));
}

void Page_Balance::ShowExperience() {
    for (const AnyNode shown : std::initializer_list<AnyNode>{player_, GO_Hurt, GO_Continue, Txt_Continue})
        Util::SetActive(shown, true);
    player_->Play(WhileOpen());
    WhenConnected([this] { ContinueFight(); });
}

void Page_Balance::GoContinue(Action onComplete) {
    // The button is the lock: it is hidden before ShowExperience and after the first call, so a
    // tap and a run can't both start the fade.
    if (!GO_Continue->ActiveSelf()) return;
    GO_Continue->SetActive(false);
    GO_Tips->SetActive(false);
    WhileOpen().Own(FadeTo(Tran_Gains->Owner(), 0, kFadeOutSeconds).Ease(Ease::OutQuad).OnComplete([=, this] {
        Tran_Gains->Owner().SetActive(false);
        // In this trial a boss that still has HP gets its own panel. With no boss left standing,
        // or after a fight from elsewhere, the rewards follow.
        const auto* boss = source_ == pb::ACTIVITY_TRIAL_MODEL_2 ? SurvivingBoss() : nullptr;
        boss ? ShowBossDescPanel(*boss) : ShowRewardPanel(onComplete);
    }));
}

void Page_Balance::ShowBossDescPanel(const EnemyDataEx& boss) {
    bossPanel_->Active(true);
    bossPanel_->Refresh(balance_.boss(), boss);
    Tran_Buttons->SetActive(true);
    GO_TryAgain->SetActive(resultRules::CheckTryAgainBySource());
    // This panel offers neither a run nor a sweep, and isChallengeSuccessBossMission_ stays false,
    // so OnNext just leaves.
    GO_ContinuousFighting->SetActive(false);
    GO_Sweep->SetActive(false);
}

void Page_Balance::ShowRewardPanel(Action onComplete) {
    isChallengeSuccessBossMission_ = source_ == pb::ACTIVITY_TRIAL_MODEL_2;
    // Runs half a second after the last icon has popped. The rules are asked at that moment, and
    // FollowSweeps keeps the retry button up to date from there on.
    const auto showButtons = [=, this] {
        rewardPanel_->HideMask();
        Tran_Buttons->SetActive(true);
        GO_TryAgain->SetActive(resultRules::CheckTryAgainBySource());
        GO_ContinuousFighting->SetActive(resultRules::CheckContinueFight());
        GO_Sweep->SetActive(resultRules::SweepableMission().has_value());
        FollowSweeps();
        if (onComplete) onComplete();
    };
    rewardPanel_->Reveal(WhileOpen(), [=, this] { WhileOpen().After(0.5f, showButtons); });
}

void Page_Balance::FollowSweeps() {
    WhileOpen(SharedEventMsg::RefreshPlayerLevelChange, [] {
        const auto& player = PlayerDataManager::Instance();
        screens::openLevelUp(player.LastLevel, player.Level);
    });
    WhileOpen(SharedEventMsg::RefreshPlayerProperty,
              [this] { GO_TryAgain->SetActive(resultRules::CheckTryAgainBySource()); });
}

void Page_Balance::ThrowConfetti() {
    // The golden angle spreads the pieces evenly, and takes nothing from the game's chance.
    constexpr float kGoldenAngle = 2.39996f, kBurstSeconds = 0.5f, kFallSeconds = 1.6f;
    for (int index = 0; index < Tran_Confetti->ChildCount(); ++index) {
        const auto piece = Tran_Confetti->Child(index);
        // `reach` goes from 0.4 to 1 and starts over after seven pieces. Piece 0 has angle 0 and
        // reach 0.4, so its apex is at x 440, y 120.
        const float angle = kGoldenAngle * index, reach = 0.4f + 0.1f * (index % 7);
        const Vec2 apex{1100 * reach * std::cos(angle), 120 + 420 * reach * std::sin(angle)};
        piece->SetAnchoredPosition({});
        piece->Get<Image>()->SetAlpha(1);
        // The fall ends 400 below the apex, with the fade beside it. The turn is inserted at 0, so
        // it spans burst and fall, 2.1 seconds, without making the sequence longer.
        WhileOpen().Own(Sequence()
                            .Append(MoveAnchoredTo(piece, apex, kBurstSeconds).Ease(Ease::OutQuad))
                            .Append(MoveAnchoredYTo(piece, apex.y - 400, kFallSeconds).Ease(Ease::InQuad))
                            .Join(FadeTo(piece, 0, kFallSeconds).Ease(Ease::InQuart))
                            .Insert(0, TurnTo(piece, {0, 0, 900 * reach}, kBurstSeconds + kFallSeconds).FullTurns()));
    }
}

void Page_Balance::RefreshDamageTips() {
    const auto& record = BattleResultManager::Instance().battleRecord;
    const auto& turns = record.turn_enemy_hurt();
    Txt_MaxHitName->SetText(LocalizationManager::FixedText("单次最高伤害"));
    Txt_MaxHit->SetText(std::to_string(record.one_enemy_max_hurt()));
    Txt_MaxTurnName->SetText(LocalizationManager::FixedText("单回合最高伤害"));
    // The maximum of an empty range is undefined, so a fight without a recorded turn shows 0.
    Txt_MaxTurn->SetText(std::to_string(turns.empty() ? 0 : std::ranges::max(turns)));
}

// --- Defeat, and the lender of a card --------------------------------------------------------------------------------

void Page_Balance::PlayDefeat() {
    GO_TryAgainAtLose->SetActive(resultRules::CheckTryAgain());
    Tran_LoseGroup->SetAlpha(0);
    Img_Fail->SetAnchoredPosition({0, 337});
    WhileOpen().Own(MoveAnchoredXTo(Img_Fail, 583, kStageSeconds));
    mourner_->Enter(WhileOpen(), [this] {
        WhileOpen().Own(FadeTo(Tran_LoseGroup->Owner(), 1, kStageSeconds).OnComplete([this] {
            // A run goes on after a defeat too. No reward panel has to be waited for here, so the
            // next fight is entered directly.
            if (BattleContinuousfighting::Instance().IsFighting()) LeaveForNextFight();
            mourner_->Speak(WhileOpen());
        }));
    });
}

void Page_Balance::AddAssistFriendCheck() {
    // Copied, since the dialog may open after this page has closed. For the same reason the
    // lambdas below do without `this`.
    const auto assist = PlayerDataManager::Instance().mAssistData;
    const auto& friends = FriendDataManager::Instance();
    if (!assist || !ModelManager::Instance().Check(pb::FRIEND_MODEL, false) || friends.FriendLimit()) return;
    const bool robot = assist->robotId != 0;
    const std::int64_t lender = robot ? assist->robotId : assist->playerid;
    if (friends.IsFriend(lender) || friends.HasAppliedTo(lender)) return;

    const auto ask = [=] {
        // A robot lender gets the same question, but OK sends no request.
        if (!robot) FriendDispatcher::Instance().SendApplyAddFriend(lender);
    };
    BattleContinuousfighting::Instance().ShowAfterRun([=] {
        Page_Dialog::Show(LocalizationManager::GetLocalString("ui_add_friend"),
                          RichTextAbout("ui_friend_AddFriend_Desc", assist->nickName), OkAndCancel(ask));
    });
}

// --- Runs of repeated fights -----------------------------------------------------------------------------------------

void Page_Balance::ContinueFight() {
    auto& run = BattleContinuousfighting::Instance();
    if (!run.IsFighting()) return;
    // Counts down after a won fight, from 5 to 4 for example. A run that uses all strength leaves
    // the count alone.
    if (auto& settings = run.mCurFightData; settings && !settings->IsUseAllStrength) --settings->ChallengeCount;
    GoContinue([this] { LeaveForNextFight(); });
}

void Page_Balance::LeaveForNextFight() {
    BattleContinuousfighting::Instance().EnterBattleOverResult(WhileOpen().Guard(LeaveBattle));
}

void Page_Balance::WhenConnected(Action action) {
    // Runs the action at once when connected, and otherwise asks again every 0.1 seconds. There is
    // no limit to the tries; closing the page ends them.
    if (NetworkManager::Instance().Connected()) return action();
    WhileOpen().After(0.1f, [=, this] { WhenConnected(action); });
}

// --- Buttons ---------------------------------------------------------------------------------------------------------

void Page_Balance::OnNext() {
    // The flag is set on the way to the reward panel of the trial, so a surviving boss or a defeat
    // leads to the plain exit. Otherwise the chosen mission is cleared before the city opens the
    // activity.
    if (!isChallengeSuccessBossMission_) return LeaveBattle();
    ActivityBossManger::Instance().mSelectMissionDataInfo = nullptr;
    LeaveBattleFor(pb::ACTIVITY_SANDTABLE_2);
}

void Page_Balance::OnTryAgain() {
    // Asked again, as the state may have changed since the button was shown. TryAgain is set
    // before leaving, so it is there when the battle closes.
    if (!resultRules::CheckTryAgainBySource()) return;
    ModelManager::Instance().TryAgain = true;
    LeaveBattle();
}

void Page_Balance::OnContinuous() {
    if (!resultRules::CheckContinueFight()) return;
    const auto cost = DungeonManager::LastFought()->consumes;
    // A mission without a cost counts as 0 stamina. The run takes the group that the battle cache
    // holds.
    const int stamina = cost ? cost->FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL) : 0;
    BattleContinuousfighting::Instance().StartContinuousFight([](const IGroup&) { LeaveBattle(); },
                                                              BattleGlobalCacheManager::Instance().group, stamina);
}
ENGINE_COMPONENT(Page_Balance);

} // namespace game

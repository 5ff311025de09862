/*
 * Runs one skill of a unit from OnSkill to Finish, as a small state machine in step_. Marks in the
 * animation clips call the methods registered in Describe, and a deadline as long as the clip
 * calls the closing step if no mark has done so. A support jump goes through JumpingIn, Acting,
 * Acted and JumpingBack; other skills start at Acting and finish from Acted. The backdrop,
 * close-up and shake are left to SkillStaging, while hits and the end of the skill are reported to
 * the performance.
 */
#include "battle_ui/units/SkillSequence.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/SkillPerformance.h"
#include "battle_ui/stage/BattleEffect.h"
#include "battle_ui/stage/StageManager.h"
#include "battle_ui/units/BossSkill.h"
#include "framework/motion/AnimationExtendUtil.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

using namespace AnimationExtendUtil;

// The column MovePos. Any other value means before the target.
constexpr int kOnTheSpot = 0, kOwnSide = 1, kMiddle = 2, kOtherSide = 3, kMiddleOfTargetsRow = 5;

constexpr float kQuickReturnSeconds = 0.1f;
// The depth is where the search for the nearest target starts, so it also holds when there is no
// target.
constexpr float kFarthestDepth = 10, kFullScreenSize = 8;
/// Units that strike the same target spread over this much, so that they don't hide each other.
constexpr float kSpread = 0.5f;
/// The animator takes one transition in a frame, so a clip may begin this many frames after its trigger.
constexpr int kTriggerFrames = 3;

/// How far a figure reaches towards the other side. One that fills the screen has its node at the screen's edge.
float ReachOf(const AnimationController& unit) { return unit.IsFullScreen() ? kFullScreenSize : unit.RoleSize(); }

} // namespace

ENGINE_COMPONENT(SkillSequence);

// A skill that is still running is given up first, so its deadline can't fire into the new one.
void SkillSequence::OnSkill(std::shared_ptr<SkillPerformance> performance) {
    Stop();
    performance_ = std::move(performance);
    const SkillDataEx& skill = performance_->Skill();
    const SkillDataEx* main = Battle().SkillPlayer().CurMainSkill();
    // The jump needs all four: a support skill, played on the spot, by a unit other than the
    // caster of the current main skill, with a "jump" clip. Otherwise the action starts at once.
    supportJump_ = skill.SkillType == SkillType::SUPPORT && Row().MovePos == kOnTheSpot &&
                   !(main && &main->CurEntity == &skill.CurEntity) && FindAnimationClip(unit_->Animator, "jump");
    if (supportJump_) {
        step_ = Step::JumpingIn;
        unit_->PlayAction("Jump");
        AfterClip(MoveClip(), &SkillSequence::JumpOver);
    } else {
        PlaySkill();
    }
    // With a "BackStart" mark in the clip the mark itself brings the backdrop in; showing it here
    // as well would make that mark toggle it off.
    if (skill.IsEndSkill && !CheckContainEvent(ActionClip(), "BackStart")) staging_->ShowBackdrop(Row());
}

void SkillSequence::Stop() {
    deadline_.Stop();
    // Emptying performance_ first makes Playing() false for the rest of the clean-up, and a
    // repeated Stop ends here without effect.
    const auto performance = std::exchange(performance_, nullptr);
    if (!performance) return;
    staging_->End();
    unit_->SlowEnd();
    if (away_) GoHome(kQuickReturnSeconds);
    // The bars were hidden for a skill that plays alone, whether or not it had a close-up.
    if (performance->Skill().IsEndSkill && !Battle().SkillPlayer().HasSupportQueued())
        PostBattleEvent(msg::MgrToUI_ShowEnemyHp);
}

void SkillSequence::OnWake() {
    unit_ = Owner().Get<AnimationController>();
    staging_ = Owner().GetOrAdd<SkillStaging>();
}

void SkillSequence::Describe(Fields& fields) {
    Component::Describe(fields);
    using Self = SkillSequence;
    // These handlers read performance_ without a check, so each is called through a wrapper that
    // tests Playing(). JumpEnd takes a parameter, is registered directly and makes the test
    // itself.
    const std::pair<const char*, void (Self::*)()> marks[] = {
        {"JumpStart", &Self::JumpStart},     {"JumpOver", &Self::JumpOver},     {"Atk", &Self::Atk},
        {"AtkEff", &Self::AtkEff},           {"BottomEff", &Self::BottomEff},   {"BackStart", &Self::BackStart},
        {"ExtendStart", &Self::ExtendStart}, {"ShockStart", &Self::ShockStart}, {"ShockEnd", &Self::ShockEnd},
        {"SkillOver", &Self::SkillOver},     {"EventOver", &Self::EventOver}};
    for (const auto& mark : marks)
        fields.AddCall<Self>(mark.first, [call = mark.second](Self& self) {
            if (self.Playing()) (self.*call)();
        });
    fields.AddCall<Self>("JumpEnd", &Self::JumpEnd);
}

// --- The marks -------------------------------------------------------------------------------------------------------

void SkillSequence::JumpStart() {
    // The same mark serves both ways: the first one takes the unit out, the next one home. On the
    // jump back, a unit that is already home must not set out again.
    if (!away_) {
        if (step_ != Step::JumpingBack) MoveToSkillPoint();
        return;
    }
    const int movePos = Row().MovePos;
    // A move to the own side, or an action on the spot without the jump, goes home in 0.1 seconds.
    // Other moves take the time between the clip's "JumpStart" and "JumpEnd", so that they land
    // with the animation.
    const bool quick = movePos == kOwnSide || (movePos == kOnTheSpot && !supportJump_);
    GoHome(quick ? kQuickReturnSeconds : Between2AnimationTime(MoveClip(), "JumpStart", "JumpEnd", false));
}

void SkillSequence::JumpEnd(float withDust) {
    if (!Playing()) return;
    // Puts the unit at its goal even if the tween lags behind the clip.
    move_.Complete();
    if (withDust == 1) unit_->PlayJumpEffect();
    if (step_ == Step::JumpingBack) Finish();
}

// Both the mark and the deadline of the jump clip may call this. The first moves step_ on to
// Acting, so the second does nothing.
void SkillSequence::JumpOver() {
    if (step_ == Step::JumpingIn) PlaySkill();
}

void SkillSequence::Atk() { performance_->Atk(); }

// A suppressed effect doesn't advance count_, so the next one shown takes up the step that was
// held back.
void SkillSequence::AtkEff() {
    if (!Suppressed()) BattleEffectPlayer::Play(Row().AtkEffects(), unit_, count_++, false);
}

void SkillSequence::BottomEff() {
    if (!Suppressed()) BattleEffectPlayer::Play(Row().BottomEffects(), unit_, 0, false);
}

void SkillSequence::BackStart() { staging_->ToggleBackdrop(Row()); }

void SkillSequence::ExtendStart() { staging_->ToggleCloseUp(); }

void SkillSequence::ShockStart() { staging_->StartShake(Row()); }

void SkillSequence::ShockEnd() { staging_->EndShake(Row()); }

// The test of step_ lets the performance hear of the end of the action just once, whether the
// mark, EventOver or both call this.
void SkillSequence::SkillOver() {
    if (step_ != Step::Acting) return;
    step_ = Step::Acted;
    if (!CheckContainEvent(ActionClip(), "BackStart")) staging_->HideBackdrop();

    // The fight may kill this unit or end altogether inside the call.
    const Ref<SkillSequence> self(this);
    performance_->SkillOver();
    if (!self || !Playing() || !supportJump_) return;

    // Without that mark the unit doesn't jump back. The step stays Acted, so EventOver can still
    // finish the skill.
    if (!CheckContainEvent(MoveClip(), "JumpEnd"))
        return log::Error("SupportJump Must Conatin Clip <jump>: {} => {}", Owner().Name(), Row().ID);
    step_ = Step::JumpingBack;
    unit_->Animator->Play("Jump");
    // This replaces the deadline of the action. From here either the "JumpEnd" mark or the end of
    // the jump clip finishes the skill.
    AfterClip(MoveClip(), &SkillSequence::Finish);
}

// Makes up for a "SkillOver" mark that never came. If SkillOver has begun the jump back, the step
// is no longer Acted and finishing is left to the jump.
void SkillSequence::EventOver() {
    const Ref<SkillSequence> self(this);
    SkillOver();
    if (self && Playing() && step_ == Step::Acted) Finish();
}

// --- The course of a skill -------------------------------------------------------------------------------------------

const SkillCSVDataInfo& SkillSequence::Row() const { return performance_->Skill().SkillData; }

Clip SkillSequence::ActionClip() const { return FindAnimationClip(unit_->Animator, Row().Action); }

Clip SkillSequence::MoveClip() const {
    return supportJump_ ? FindAnimationClip(unit_->Animator, "jump") : ActionClip();
}

bool SkillSequence::Suppressed() const { return Board().CheckCancleEffect(unit_->Entity->EntityId); }

void SkillSequence::PlaySkill() {
    step_ = Step::Acting;
    count_ = 0;
    const auto clip = ActionClip();
    if (unit_->IsFullScreen())
        EventManagerEx::Instance().PostNotification(msg::MgrToUI_BossUseSkill, BossSkill{&Row(), AnimationTime(clip)});
    unit_->PlayAction(Row().Action);
    BattleEffectPlayer::Play(Row().SkillEffects(), unit_, 0, false);
    AfterClip(clip, &SkillSequence::EventOver);
}

// There is one deadline at a time: setting the next step cancels the one before.
void SkillSequence::AfterClip(const Clip& clip, void (SkillSequence::*next)()) {
    deadline_.Stop();
    deadline_ = StartRoutine(Wait(AnimationTime(clip), next));
}

// A clip of 1.2 seconds gets three waits of 0.001 seconds and then its 1.2. For a length of 0 the
// extra waits are skipped.
Routine SkillSequence::Wait(float seconds, void (SkillSequence::*next)()) {
    // Frames go on during a pause, so even these waits are counted in time.
    for (int frame = 0; seconds > 0 && frame < kTriggerFrames; ++frame) co_await Seconds(0.001f);
    co_await Seconds(seconds);
    (this->*next)();
}

// The local copy keeps the performance alive while Stop clears the member. Stop must come before
// EventOver, because the fight may start the next skill inside that call and a later Stop would
// cancel it.
void SkillSequence::Finish() {
    const auto performance = performance_;
    Stop();
    performance->EventOver();
}

// --- Moving ----------------------------------------------------------------------------------------------------------

void SkillSequence::MoveToSkillPoint() {
    // Set even when the unit turns out to be at its point already, so that the next "JumpStart"
    // still counts as the way back.
    away_ = true;
    const bool support = performance_->Skill().SkillType == SkillType::SUPPORT;
    const int movePos = support && Row().MovePos == kOnTheSpot ? kMiddle : Row().MovePos;
    const Vec3 point = SkillPoint(movePos);
    if (point == Owner().Position()) return;

    float depth = kFarthestDepth;
    for (const auto& target : unit_->CurTargetControler)
        if (target) depth = std::min(depth, target->Owner().Position().z);
    // Values such as 4 or 6 stop short of the target; 0 to 3 and 5 go to the point itself.
    const bool toTarget = movePos > kOtherSide && movePos != kMiddleOfTargetsRow;
    const float spread = MiscUtil::StageRandom(-kSpread, 0);
    // The one spread shifts both height and depth, so a lower unit also gets a smaller z. With
    // targets at z 4 and 2 and a spread of -0.3, the unit ends at z 1.7.
    const Vec3 end{point.x + (toTarget ? FrontOffset(point) : 0), point.y + spread, depth + spread};
    move_.Kill();
    move_ = MoveInWorldTo(Owner(), end, Between2AnimationTime(MoveClip(), "JumpStart", "JumpEnd", true));
}

Vec3 SkillSequence::SkillPoint(int movePos) const {
    const auto& targets = unit_->CurTargetControler;
    const auto first = targets.empty() ? nullptr : targets.front();
    const Vec3 here = Owner().Position(), middle = StageManager::Current()._CenterPos;
    switch (movePos) {
        case kOnTheSpot:
            return here;
        case kOwnSide:
            return StageManager::GetSidePosition(unit_->E_Camp);
        case kMiddle:
            return middle;
        case kOtherSide:
            return StageManager::GetSidePosition(unit_->E_Camp == eCamp::Enemy ? eCamp::Player : eCamp::Enemy);
        case kMiddleOfTargetsRow:
            return first ? Vec3{middle.x, first->Owner().Position().y, 0} : here;
        default:
            // Several targets are struck from the middle of the stage, a single one from its own
            // position, and with none the unit stays where it is.
            return targets.size() > 1 ? middle : first ? first->Owner().Position() : here;
    }
}

// Example: a unit of size 1 at x -5 strikes a full-screen target at x 6. The gap is 1 + 8 = 9 and
// the target lies to the right, so the offset is -9 and the unit stands at x -3.
float SkillSequence::FrontOffset(Vec3 target) const {
    const auto& targets = unit_->CurTargetControler;
    if (targets.size() != 1 || !targets.front()) return 0;
    const float gap = ReachOf(*unit_) + ReachOf(*targets.front());
    return target.x < Owner().Position().x ? gap : -gap;
}

// Home is the zero position on the unit's own node, so no starting point has to be remembered.
void SkillSequence::GoHome(float seconds) {
    away_ = false;
    move_.Kill();
    move_ = MoveTo(Owner(), {}, seconds);
}

} // namespace game

/*
 * Drives the model of one unit through its entry, reactions and death. Init binds the unit and its
 * table row. OnEnter then keeps the caller's callback and starts the routine Enter, while marks in
 * the clips call IntoStart, IntoEnd and the other methods registered in Describe. Whichever path
 * arrives first calls the callback, and later ones find it gone. OnDeath sets IsDead, after which
 * flinches and flashes are refused, and leads an enemy on to FadeCorpse, which destroys the node.
 */
#include "battle_ui/units/AnimationController.h"

#include "battle/BattleClock.h"
#include "battle/BattleManager.h"
#include "battle/units/Units.h"
#include "battle_ui/stage/BattleEffect.h"
#include "engine/motion/TweenValue.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "framework/motion/AnimationExtendUtil.h"
#include "framework/objects/Util.h"
#include "tables/cards/CardSkin.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

using namespace AnimationExtendUtil;

constexpr std::string_view kJumpEntry = "Jump";
constexpr float kSnapSeconds = 0.02f, kShadowInSeconds = 0.5f, kShadowOutSeconds = 0.1f;
constexpr float kFlashSeconds = 1 / 3.f, kCorpseSeconds = 0.35f;
constexpr Color kFlashColor{1, 0.40392157f, 0.40392157f, 1};
constexpr int kVoiceMarks = 4, kSoundMarks = 8;

using PlaySound = void (BattleCardSoundCSVData::*)(std::string_view, cvSoundType) const;

/// Adds the marks "<prefix>01" and so on, which play the cells of the same names.
void AddSoundMarks(Fields& fields, std::string_view prefix, int count, PlaySound play) {
    // A prefix "cvSound" with a count of 4 gives the marks cvSound01 to cvSound04. The number is
    // also cast to cvSoundType, so the marks and the values of that enum must stay in step.
    for (int number = 1; number <= count; ++number)
        fields.AddCall<AnimationController>(fmt::format("{}{:02}", prefix, number), [=](AnimationController& unit) {
            const auto& sounds = BattleCardSoundCSVData::Instance();
            // A model without a row in the sound table stays silent.
            if (sounds.Lookup(unit.AnimModleID)) (sounds.*play)(unit.AnimModleID, static_cast<cvSoundType>(number));
        });
}

} // namespace

ENGINE_COMPONENT(AnimationController);

void AnimationController::Init(CardDataEx& card, const CardSkinCSVDataInfo& skin) {
    Bind(card, skin, skin.UseShadow);
    roleSize_ = skin.RoleSize;
    jumpsIn_ = skin.EnterType == kJumpEntry;
}

void AnimationController::Init(EnemyDataEx& enemy) {
    const auto& row = enemy.EnemyInfo;
    Bind(enemy, row, row.UseShadow);
    roleSize_ = row.RoleSize;
    fullScreen_ = row.IsFullScreen;
    jumpsIn_ = row.EnterType == kJumpEntry;
    IsSpecial = row.ModelID == "Boss_0002_Prefab";
    // RoleSize enters the scale of the mirrored models only: 1.2 gives (-1.2, 1.2, 1.2). The
    // turned model keeps the scale it has.
    if (IsSpecial)
        Owner().SetLocalRotation({0, 180, 0});
    else
        Owner().SetLocalScale({-row.RoleSize, row.RoleSize, row.RoleSize});
}

void AnimationController::OnEnter(Action done) {
    entered_ = std::move(done);
    if (Animator) Animator->SetTrigger("Enter");
    if (Img_Shadow && Img_Shadow->Enabled()) {
        Img_Shadow->SetAlpha(0);
        shadowFade_ = FadeTo(Img_Shadow, 1, kShadowInSeconds);
    }
    // A jumping figure whose clip has the mark IntoStart is moved by that mark. Every other one is
    // put on its node here after a short moment, as nothing else may do it.
    if (!jumpsIn_ || !CheckContainEvent(EntryClip(), "IntoStart"))
        Sequence().Interval(kSnapSeconds).Owner(this).OnComplete([this] { Owner().SetLocalPosition({}); });
    StartRoutine(Enter());
}

void AnimationController::OnHurt() {
    // Flinch uses the Animator unchecked, so its presence must be tested here.
    if (!flinch_ && !IsDead && Animator) flinch_ = StartRoutine(Flinch());
}

void AnimationController::Flash() {
    // A flash on a dying enemy would kill the tint of FadeCorpse, and with it the step that
    // reports the arrival and destroys the node.
    if (!IsDead) BlendColor(kFlashColor, kWhite, kFlashSeconds);
}

void AnimationController::PlayAction(std::string_view action) {
    if (Animator && !StringUtil::IsEmpty(action)) Animator->SetTrigger(action);
}

void AnimationController::OnDeath() {
    // A second call does nothing, so the corpse is faded only once.
    if (std::exchange(IsDead, true)) return;
    // Death may cut off the clip whose mark would have ended the slow motion.
    SlowEnd();
    outDizzy();
    PlayDeath();
    // The shadow may still be fading in from the entry, and two fades would fight over its alpha.
    shadowFade_.Kill();
    if (Img_Shadow) shadowFade_ = FadeTo(Img_Shadow, 0, kShadowOutSeconds);
    if (E_Camp == eCamp::Enemy) StartRoutine(FadeCorpse());
}

void AnimationController::SetActive(bool active) { Util::SetEnabled(Renderer, active); }

void AnimationController::HideEntity() {
    if (Renderer) Renderer->Owner().SetActive(false);
}

void AnimationController::SetLayer(int order) {
    if (Renderer) Renderer->SetOrder(order);
}

std::string AnimationController::ToString() const { return fmt::format("{} => {}", AnimModleID, E_pos); }

void AnimationController::PlayJumpEffect() {
    if (const auto* scene = Board().Sent().SceneRes; Entity && scene && scene->JumpEffect > 0)
        BattleEffectPlayer::Play(scene->JumpEffect, this, 0, false);
}

void AnimationController::SlowStart() {
    const auto* factor = DiscreteCSVData::Instance().getInfoByID("BATTLE_SLOW_BOOST_ANIMATION");
    if (!factor || !Entity) return;
    // Remembers that this unit slowed the clock, so that the end of a unit that did not leaves the
    // speed alone.
    slowsTime_ = true;
    BattleClock::Instance().SetSlowFactor(StringUtil::ToFloat(factor->Value));
}

void AnimationController::SlowEnd() {
    // Clearing the flag first makes repeated calls harmless. They do occur: from the mark, from
    // OnDeath and from OnDestroyed.
    if (std::exchange(slowsTime_, false)) BattleClock::Instance().SetSlowFactor(1);
}

void AnimationController::OnWake() {
    Animator = Owner().Get<engine::Animator>();
    // The figure is the child "Role" where there is one, and otherwise the node itself. The parts
    // must be found before Init, or the row's UseShadow has no shadow to act on.
    const auto figure = Owner().Find("Role");
    Renderer = (figure ? *figure : Owner()).Get<Renderable>();
    if (const auto shadow = Owner().Find("shadow")) Img_Shadow = shadow->Get<SpriteRenderer>();
}

void AnimationController::OnDestroyed() { SlowEnd(); }

void AnimationController::Describe(Fields& fields) {
    Component::Describe(fields);
    // These are the names by which the clips call the methods. "IntoStart" and "IntoEnd" are also
    // searched for in the entry clip, so a new name must be changed there too.
    fields.AddCall<AnimationController>("IntoStart", &AnimationController::IntoStart)
        .AddCall<AnimationController>("IntoEnd", &AnimationController::IntoEnd)
        .AddCall<AnimationController>("EnterEffect", &AnimationController::EnterEffect)
        .AddCall<AnimationController>("SlowStart", &AnimationController::SlowStart)
        .AddCall<AnimationController>("SlowEnd", &AnimationController::SlowEnd);
    AddSoundMarks(fields, "cvSound", kVoiceMarks, &BattleCardSoundCSVData::PlayCVSound);
    AddSoundMarks(fields, "effSound", kSoundMarks, &BattleCardSoundCSVData::PlayCVEffSound);
}

void AnimationController::Bind(EntityTemplateEx& unit, IAssetInfo row, bool useShadow) {
    Entity = &unit;
    E_Camp = unit.CurCamp;
    E_pos = unit.Pos;
    // Must be read before `row` is moved from in the next line.
    AnimModleID = row.ModelID;
    cardData = std::move(row);
    Util::SetEnabled(Img_Shadow, useShadow);
}

void AnimationController::SetFlag(std::string_view flag, bool on) {
    if (Animator) Animator->SetFlag(flag, on);
}

// This tints the vertices and not the material, so that all figures are still drawn in one batch.
void AnimationController::SetColor(Color color) {
    if (const auto figure = Renderer ? Renderer->Owner().Get<SkeletonRenderer>() : nullptr) figure->SetColor(color);
}

Tween AnimationController::BlendColor(Color from, Color to, float seconds) {
    // Only one blend may write the colour at a time. The new one takes over at its own first
    // colour, not where the old one stopped.
    tint_.Kill();
    SetColor(from);
    return tint_ = TweenValue(*this, from, to, seconds, [this](Color color) { SetColor(color); });
}

Clip AnimationController::EntryClip() const {
    // The clip "into" comes first, also for a jumping figure. Only such a figure falls back on
    // "Jump", and the result may be empty.
    const auto clip = FindAnimationClip(Animator, "into");
    return clip || !jumpsIn_ ? clip : FindAnimationClip(Animator, kJumpEntry);
}

// A card has arrived at the mark IntoEnd, an enemy at the end of the clip. The end also serves a card whose mark was
// lost because another clip took over.
Routine AnimationController::Enter() {
    const auto clip = EntryClip();
    const bool waitsForClip = E_Camp == eCamp::Enemy || CheckContainEvent(clip, "IntoEnd");
    // Awaited even for 0 seconds, because OnEnter promises not to call `done` within itself.
    co_await Seconds(waitsForClip ? AnimationTime(clip) : 0);
    if (waitsForClip) {
        // A jump that is still running would move the figure off its node again.
        entry_.Kill();
        Owner().SetLocalPosition({});
    }
    Arrive();
}

void AnimationController::Arrive() {
    // The callback is taken out before it is called. So it runs once, although IntoEnd, Enter and
    // FadeCorpse may all come here, and it may itself start a new entry.
    if (const auto done = std::exchange(entered_, {})) done();
}

Routine AnimationController::Flinch() {
    Animator->SetTrigger("Hurt");
    const auto playing = Animator->Playing();
    // If the clip playing right after the trigger is not "hit", the wait is 0 and the next hit may
    // trigger again soon.
    co_await Seconds(playing && EqualIgnoringCase(playing->Name(), "hit") ? playing->length : 0);
}

Routine AnimationController::FadeCorpse() {
    // The body stays fully visible until the clip "death" has had its time, and then fades to
    // nothing in 0.35 seconds.
    co_await Seconds(AnimationTime(Animator, "death"));
    BlendColor(kWhite, {0, 0, 0, 0}, kCorpseSeconds).OnComplete([self = Ref(this)] {
        // A summon may die on its way in, and the round waits for its arrival.
        self->Arrive();
        // The callback in Arrive may already have destroyed the figure, hence the check.
        if (self) Destroy(Ref<Node>(self->Owner()));
    });
}

void AnimationController::IntoStart() {
    // The two marks of the clip set the length of the move, so that figure and animation land
    // together.
    if (jumpsIn_) entry_ = MoveTo(Owner(), {}, Between2AnimationTime(EntryClip(), "IntoStart", "IntoEnd", true));
}

void AnimationController::IntoEnd(float withDust) {
    // Completed and not killed, so that the figure stands exactly on its node even if the move
    // lags behind the mark.
    entry_.Complete();
    if (withDust == 1) PlayJumpEffect();
    // An enemy arrives only when Enter has waited for its whole clip.
    if (E_Camp != eCamp::Enemy) Arrive();
}

void AnimationController::EnterEffect() {
    // Cards, and models without a unit, have no such effect.
    if (const auto* enemy = Entity ? Entity->AsEnemy() : nullptr)
        BattleEffectPlayer::Play(enemy->EnemyInfo.EnterEffects(), this, 0, false);
}

} // namespace game

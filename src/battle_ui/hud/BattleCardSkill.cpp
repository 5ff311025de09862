/*
 * Turns pointer events into a tap, a cancelled press or a request for a tip, and draws the button
 * of a skill. The owner supplies the callbacks and decides through SetState whether the skill is
 * usable; the button itself knows no rules of the fight. A press must begin and end while the
 * button is usable, without a drag, an exit or a long press in between. The letters of the boost
 * label run apart from this, each one starting its neighbour.
 */
#include "battle_ui/hud/BattleCardSkill.h"

#include "battle/skills/SkillDataEx.h"
#include "battle_ui/hud/HudAssets.h"
#include "common/model/PlayerGuideManager.h"
#include "framework/input/EventTriggerListener.h"
#include "ui/widgets/ColorAnim.h"

namespace game {
namespace {

/// Laid over a letter of a boosted card at its brightest.
constexpr Color kLit{0.4f, 0.4f, 0.4f, 1};

} // namespace

ENGINE_COMPONENT(BattleCardSkill);
ENGINE_COMPONENT(BoostChar);

// --- BattleCardSkill -------------------------------------------------------------------------------------------------

void BattleCardSkill::Init(const SkillDataEx* skill) {
    Active(skill != nullptr);
    // The state is reset before the null check, so a button without a skill can never fire.
    SetState(false, false);
    if (!skill) return;
    ShowSprite(icon, skill->SkillData.BundleFightImg, skill->SkillData.BattleFightImg());
    SetCost(skill->CurAP);
}

void BattleCardSkill::SetState(bool usable, bool boosted) {
    curState_ = usable;
    ShowSprite(normal, kBattleAtlas, !usable ? "09_skill_bg01" : boosted ? "09_skill_bg03" : "09_skill_bg02");
    border->SetActive(usable && boosted);
}

void BattleCardSkill::PlayTouch(bool boosted) {
    // Ends a flash still running, whose completion would otherwise switch off the new one.
    flash_.End();
    auto& node = touch->Owner();
    node.SetActive(true);
    node.SetLocalScale(0.6f);
    touch->SetAlpha(1);
    flash_.Own(Sequence().Append(ScaleTo(node, boosted ? 2.6f : 1.8f, 0.4f)).Join(FadeTo(Ref<Graphic>(touch), 0, 0.4f)))
        .OnComplete([this] { touch->Owner().SetActive(false); });
}

void BattleCardSkill::OnCreate() {
    auto& pointer = *EventTriggerListener::Get(Owner());
    auto& scope = WhileAlive();
    // A press that begins on an unusable button stays void, even if the skill becomes usable
    // before the release.
    scope.Listen(pointer.onDown, [this](const auto&) { isPress_ = curState_; });
    scope.Listen(pointer.onUp, [this](const auto& event) { Release(*event); });
    scope.Listen(pointer.onExit, [this](const auto&) { CancelPress(); });
    scope.Listen(pointer.onDrag, [this](const auto&) {
        if (curState_) CancelPress();
    });
    scope.Listen(pointer.onLongPress, [this](const auto& event) {
        // A long press uses up the press, so letting go after reading the tip does not fire the
        // skill. Unusable skills show their tip too.
        isPress_ = false;
        OnShowTip(event->position);
    });
    scope.Listen(pointer.onLongPressEnd, [this](const auto&) { OnHideTip(); });
}

void BattleCardSkill::Release(const PointerEvent& event) {
    // The exchange clears the press whatever follows, so one press fires at most once. The state
    // is tested again because it may have changed while the finger was down.
    if (!std::exchange(isPress_, false) || !curState_) return;
    if (!PlayerGuideManager::Instance().StopSkill && !event.dragging && EventTriggerListener::IsShortPress(event))
        OnFire();
}

void BattleCardSkill::CancelPress() {
    isPress_ = false;
    OnHideTip();
}

// --- BoostChar -------------------------------------------------------------------------------------------------------

void BoostChar::OnEnabled() {
    ch->Owner().ResetPlace();
    OverColorAnim::Start(Ref<Graphic>(ch), 0, kLit, kBlack);
    // Only the first sibling starts by itself; the others wait for their neighbour, or the wave
    // would run several times at once.
    if (Owner().SiblingIndex() == 0) Play();
}

void BoostChar::Play() {
    constexpr float kRise = 1 / 3.f;
    motion_.End();
    ch->Owner().ResetPlace();
    motion_.Own(Sequence().Append(MoveYTo(ch->Owner(), 8, kRise)).Append(MoveYTo(ch->Owner(), 0, kRise)));
    OverColorAnim::Start(Ref<Graphic>(ch), kRise, kBlack, kLit);
    motion_.After(kRise, [this] { OverColorAnim::Start(Ref<Graphic>(ch), kRise, kLit, kBlack); });

    // The last letter starts the first again, after a rest.
    const auto next = Owner().Parent()->Child(Owner().SiblingIndex() + 1);
    const auto letter = (next ? next : Owner().Parent()->Child(0))->Get<BoostChar>();
    // Letters follow each other by 0.12 s, and the last one waits 1 s. With four letters the
    // starts are at 0, 0.12, 0.24 and 0.36 s, and the first jumps again at 1.36 s. A sibling
    // without a BoostChar ends the chain.
    motion_.After(next ? 0.12f : 3 * kRise, [letter] {
        if (letter) letter->Play();
    });
}

} // namespace game

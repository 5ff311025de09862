/*
 * Runs one card of the player's hand: it slides in and out, shows which of its two skills can be
 * used, and fires them. ShowState holds where the card is heading and IsShow where its last
 * finished slide left it. A fresh show opens the card for use through PrepareFight; a fired skill
 * or a fresh hide closes it again through StopFight. In between, UpdateAp redraws the buttons
 * whenever the action points may have changed. Whether a tap really fires is decided anew in
 * OnEndDrag, not by the look of the button.
 */
#include "battle_ui/hud/CardControllerEx.h"

#include "battle/BattleManager.h"
#include "battle/record/BattleCaches.h"
#include "battle/skills/SkillPlayer.h"
#include "battle_ui/hud/Com_CardBar.h"
#include "battle_ui/hud/HudAssets.h"
#include "common/model/ModelManager.h"
#include "engine/base/Numbers.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "ui/kit/Toast.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

constexpr float kCardSlideSeconds = 0.25f, kCardHiddenY = -280;

bool PlaysByHand() { return Board().CurOperation == eBattleOperation::Manual; }

} // namespace

ENGINE_COMPONENT(CardControllerEx);

void CardControllerEx::InitData(CardDataEx& card, Com_CardBar& bar) {
    cardData_ = &card;
    bar_ = &bar;
    atkValue->SetText(ToText(RoundUp(card.GetData(BattleProperty::AP))));
    if (const auto* skin = AnimationUtil::GetSkinInfo(card.CardInfo.TmplID))
        ShowSprite(portrait, skin->BundlePortraitRes, skin->PortraitRes);
    ShowElement(element, card.ATKElemix);
    InitButton(true);
    InitButton(false);
    SetBoost(false);
    UpdateWeakElement();

    // Puts the card straight into the closed state without a slide, so that the first
    // PlayState(true) counts as a change.
    ShowState = CardControllerState::CLOSE;
    body->SetAnchoredPosition({0, kCardHiddenY});
    OnHideEnd(false);
}

void CardControllerEx::PlayState(bool show, float speed, bool fresh) {
    const auto target = show ? CardControllerState::OPEN : CardControllerState::CLOSE;
    // The beginning or end of a turn counts also for a card that a skill has moved there already.
    if (std::exchange(ShowState, target) == target && !fresh) return;

    // An older slide must not finish later, or its completion could hide a card that is opening
    // again.
    movement_.End();
    if (show) body->SetActive(true);
    // UpdateAp skips cards that are not open, so a returning card catches up here. A fresh one is
    // drawn by PrepareFight when it arrives.
    if (show && !fresh) UpdateAp();
    // Speed 1 takes 0.25 s and speed 2 half of that. The lower limit prevents a division by zero.
    const float seconds = kCardSlideSeconds / std::max(speed, 0.01f);
    movement_.Own(MoveAnchoredYTo(body, show ? 0 : kCardHiddenY, seconds).Ease(Ease::OutQuad))
        .OnComplete([this, show, fresh] { show ? OnShowEnd(fresh) : OnHideEnd(fresh); });
}

// Checks every condition again at the moment of the tap, since the fight may have moved on since
// the buttons were drawn. The first one that fails decides the message; a stunned card, a running
// cooldown and a click on the leader are refused silently.
void CardControllerEx::OnEndDrag(bool up) {
    const auto& board = Board();
    auto* skill = cardData_->GetSkill(up);
    if (!skill || board.ClickRole) return;
    if (board.IsPlayCutin) return Toast("USING_BOOST_SKILL_TIPS");
    if (!board.FightStart) return Toast("FIGHT_NOT_START");
    if (cardData_->IsStun) return;
    if (IsUse || cardData_->SkillPlayState() != SkillPlayState::NONE) return Toast("SKILL_IS_USING");
    if (!board.CheckAp(skill->CurAP)) return Toast("AP_IS_NOT_ENOUGH");
    if (skill->IsUsedUp()) return Toast("SKILL_USE_COUNT_MAX");
    if (board.CurCamp != eCamp::Player) return Toast("CURRENT_NOT_MINE_TURN");
    if (skill->CD > 0) return;
    // A failure while firing ends in the log instead of leaving through the button's callback.
    try {
        Fire(*skill, up);
    } catch (...) {
        log::Error("使用技能错误 : {}", log::MessageOf(std::current_exception()));
    }
}

void CardControllerEx::UpdateAp() {
    // Buttons change only in a manual fight, on an open card, and between PrepareFight and
    // StopFight.
    if (PlaysByHand() && ShowState == CardControllerState::OPEN && useFlag_) UpdateSkillState();
}

void CardControllerEx::FreshAp() {
    for (const bool up : {true, false})
        if (const auto* skill = cardData_->GetSkill(up)) Button(up).SetCost(skill->CurAP);
}

void CardControllerEx::UpdateWeakElement() {
    weakElement->SetActive(BattleGlobalCacheManager::Instance().StageConf &&
                           ModelManager::Instance().Check(pb::WeakElemixMark, false) &&
                           Battle().CheckWeakAtkElement(cardData_->ATKElemix));
}

void CardControllerEx::InitButton(bool up) {
    // The first skill id belongs to the upper button and the second to the lower. A missing id
    // gives null, which hides the button.
    const Ints& ids = cardData_->CardInfo.SkillIds();
    const size_t index = up ? 0 : 1;
    const auto* skill = index < ids.size() ? cardData_->FindSkill(ids[index]) : nullptr;
    auto& button = Button(up);
    button.Init(skill);
    // Only the slot is captured, so OnEndDrag asks the card for its skill at the time of the tap.
    button.OnFire = [this, up] {
        if (IsShow == CardControllerState::OPEN) OnEndDrag(up);
    };
    button.OnShowTip = [this, skill](Vec2 point) {
        if (skill && IsShow == CardControllerState::OPEN) bar_->ShowTip(*skill, point);
    };
    button.OnHideTip = [this] { bar_->HideTip(); };
}

void CardControllerEx::OnShowEnd(bool fresh) {
    IsShow = CardControllerState::OPEN;
    if (fresh) PrepareFight();
}

void CardControllerEx::OnHideEnd(bool fresh) {
    IsShow = CardControllerState::CLOSE;
    if (fresh) StopFight();
    if (!PlaysByHand()) SetHeadState(true);
    body->SetActive(false);
}

// IsUse and useFlag_ must be set before UpdateSkillState. Clearing boostAnnounced_ lets the boost
// effect play once more.
void CardControllerEx::PrepareFight() {
    // The turn also begins anew when the player takes over from the automatic fight.
    IsUse = cardData_->RealSkillPlayState() != SkillPlayState::NONE;
    boostAnnounced_ = false;
    useFlag_ = true;
    UpdateSkillState();
}

// With useFlag_ off, UpdateAp can't light the buttons again before the next PrepareFight.
void CardControllerEx::StopFight() {
    useFlag_ = false;
    upSkill->SetState(false, false);
    downSkill->SetState(false, false);
    SetBoost(false);
}

bool CardControllerEx::CanUse(bool up) const {
    const auto* skill = cardData_->GetSkill(up);
    return skill && !IsUse && PlaysByHand() && Board().CheckAp(skill->CurAP) && !skill->IsUsedUp() &&
           !cardData_->IsStun && skill->CD == 0;
}

void CardControllerEx::UpdateSkillState() {
    const bool up = CanUse(true), down = CanUse(false), boosted = cardData_->IsBoost();
    upSkill->SetState(up, boosted);
    downSkill->SetState(down, boosted);
    FreshAp();
    // The portrait stays bright as long as one of the two skills is usable.
    SetHeadState(up || down);
    SetBoost((up || down) && boosted);
}

void CardControllerEx::SetHeadState(bool usable) { portrait->SetColor(usable || !PlaysByHand() ? kWhite : kDimmed); }

void CardControllerEx::SetBoost(bool flag) {
    // The border goes off at once, but the first time it should go on, the birth effect plays
    // instead. A false flag doesn't touch boostAnnounced_, so the effect isn't used up.
    if (!flag || std::exchange(boostAnnounced_, true)) return boostHeadBoder->SetActive(flag);

    birth_.End();
    auto& node = boostBirth->Owner();
    node.SetActive(true);
    node.SetLocalScale(0.5f);
    boostBirth->SetAlpha(1);
    birth_.Own(Sequence().Append(ScaleTo(node, 1.6f, 0.5f)).Join(FadeTo(Ref<Graphic>(boostBirth), 0, 0.5f)))
        .OnComplete([this] {
            boostBirth->Owner().SetActive(false);
            // Comes back to SetBoost with boostAnnounced_ set, which now shows the border. If the
            // card has been used or has become unusable meanwhile, the border stays off.
            UpdateAp();
        });
}

void CardControllerEx::Fire(SkillDataEx& skill, bool up) {
    if (skill.mIsSupportSkill || skill.IsEndSkill) Battle().CardControllerHide(1, false);
    // Set before the skill is triggered, so a second tap on either button is refused as already in
    // use.
    IsUse = true;
    Button(up).PlayTouch(cardData_->IsBoost());
    StopFight();
    SetHeadState(false);

    // The skill must carry its manual mark before the player of skills receives it.
    skill.Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(skill);
    bar_->UpdateAp();
}

} // namespace game

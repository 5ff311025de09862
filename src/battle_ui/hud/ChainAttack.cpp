/*
 * Shows which card triggered a support skill and which card follows it, as entries of a sliding
 * strip, and tells the battle when an entry has gone. The event handler takes the two cards from
 * the first support buff of the skill's result, and Show creates an entry and queues it. The
 * entry's tween reports twice: when the fade begins, which takes it off the queue, and when it
 * ends, which sends the answer and destroys the entry. The background is shared: it comes in when
 * the queue was empty and fades once it is empty again.
 */
#include "battle_ui/hud/ChainAttack.h"

#include "battle/BattleEvents.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/skills/SkillResult.h"
#include "battle/units/Units.h"
#include "battle_ui/hud/HudAssets.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

constexpr float kStripSeconds = 4 / 15.f, kEntryPitch = 130;

/// A point holds x and y, and a third value that mirrors the picture.
void ShowLinkedCard(Ref<Image> image, const CardCSVDataInfo& card, Vec3 (CardSkinCSVDataInfo::*pointOf)() const) {
    const auto* skin = AnimationUtil::GetSkinInfo(card.TmplID);
    // Without a skin only this picture is hidden; the entry still plays for its full time, so its
    // callbacks still come.
    if (!skin) return image->Owner().SetActive(false);
    const Vec3 point = (skin->*pointOf)();
    image->Owner().SetLocalPosition({point.x, point.y});
    // The third value is a flag, not a depth: any value but 0 turns the picture by 180 degrees
    // about the vertical axis.
    image->Owner().SetLocalRotation({0, point.z != 0 ? 180.f : 0.f, 0});
    ShowSprite(image, skin->BundleExtractLith, skin->ExtractLith);
}

const CardDataEx* CardOrNone(EntityTemplateEx* unit) { return unit ? unit->AsCard() : nullptr; }

} // namespace

ENGINE_COMPONENT(LinkageAttack);
ENGINE_COMPONENT(ChainAttack);

void LinkageAttack::Play(const CardCSVDataInfo& triggerCard, const CardCSVDataInfo& targetCard, Action onFade,
                         Action onComplete) {
    ShowLinkedCard(trigger, triggerCard, &CardSkinCSVDataInfo::LinkageAttackPoint);
    ShowLinkedCard(target, targetCard, &CardSkinCSVDataInfo::LinkageAttackByPoint);
    // Starts 900 units to the left. The slide of 4/15 s, the wait of 0.7 s and the fade of 1/3 s
    // add up to 1.3 s per entry.
    canvasGroup->Owner().SetAnchoredPosition({-900, 0});
    const auto entry = Sequence()
                           .Append(MoveAnchoredXTo(canvasGroup->Owner(), 0, kStripSeconds).Ease(Ease::OutQuad))
                           .Interval(0.7f)
                           .Append(FadeTo(Ref<FadeGroup>(canvasGroup), 0, 1 / 3.f).OnStart(std::move(onFade)));
    WhileAlive().Own(entry).OnComplete(std::move(onComplete));
}

void ChainAttack::Show(const CardCSVDataInfo& trigger, const CardCSVDataInfo& target, Action done) {
    const auto entry = UIManagerEx::Instance().OnCreatUI<LinkageAttack>(root);
    // When no entry could be created, the callback still runs, since PlaySupportAnim passes its
    // answer to the battle this way.
    if (!entry) return done ? done() : void();
    // Has to be tested before the push below, as only the first entry of an empty strip brings the
    // background in.
    if (linkageAttacks_.empty()) BringInBackground();
    linkageAttacks_.push_back(entry);
    StackEntries();
    entry->Play(
        trigger, target, [this] { OnFade(); },
        [entry, done = std::move(done)] {
            // The callback runs first and may do anything, so the entry is tested again before it
            // is destroyed.
            if (done) done();
            if (entry) Destroy(Ref<Node>(entry->Owner()));
        });
}

void ChainAttack::OnCreate() {
    WhileAlive(msg::BuffToUI_SupportSkillAnim,
               [this](const Event& event) { PlaySupportAnim(*event.Data<SkillDataEx*>()); });
}

void ChainAttack::PlaySupportAnim(SkillDataEx& skill) {
    // The answer carries the skill's address and may be sent more than a second later, so the
    // skill has to outlive its entry.
    const Action release = [skill = &skill] { PostBattleEvent(msg::MgrToData_CutinUIEnd, skill); };
    if (!skill.SkillResult || skill.SkillResult->SupportSkill.empty()) return release();
    const BuffPtr& link = skill.SkillResult->SupportSkill.front()->mBuff;
    const auto* trigger = link ? CardOrNone(link->TriggerEntity) : nullptr;
    const auto* target = link ? CardOrNone(link->_EffectEntity) : nullptr;
    trigger&& target ? Show(trigger->CardInfo, target->CardInfo, release) : release();
}

void ChainAttack::BringInBackground() {
    // Stops a fade that is still running; otherwise its completion would switch the background off
    // under the new entry.
    background_.Kill();
    bg->Owner().SetActive(true);
    // Full white also restores the alpha that the last fade took to 0.
    bg->SetColor(kWhite);
    bg->Owner().SetLocalPosition({-900, 15});
    background_ = MoveXTo(bg->Owner(), -15, kStripSeconds);
}

void ChainAttack::StackEntries() {
    // The newest entry lands at 0 and older ones above it: three entries start from 390 and go to
    // 260, 130 and 0.
    float y = static_cast<float>(linkageAttacks_.size()) * kEntryPitch;
    for (const auto& entry : linkageAttacks_) MoveYTo(entry->Owner(), y -= kEntryPitch, 1 / 6.f);
}

void ChainAttack::OnFade() {
    // Taking the front is right because all entries run equally long and so fade in the order they
    // were added. A fading entry is no longer moved by StackEntries.
    linkageAttacks_.pop_front();
    if (!linkageAttacks_.empty()) return;
    background_ = FadeTo(Ref<Graphic>(bg), 0, kStripSeconds).OnComplete([this] { bg->Owner().SetActive(false); });
}

} // namespace game

/*
 * Runs the full-screen cut-in for a skill. Play picks the half for the role or for a card, and
 * both build one sequence of fades, timed by the length of the skeleton's animation. When that
 * sequence completes, or a new cut-in pushes in, End hides the node and posts the skill.
 */
#include "battle_ui/stage/BattleCutinPlayer.h"

#include "battle/BattleEvents.h"
#include "battle/units/Units.h"
#include "framework/objects/Util.h"
#include "tables/cards/Card.h"
#include "tables/roles/Role.h"

namespace game {
namespace {

constexpr std::string_view kAnimation = "animation";
constexpr float kFadeSeconds = 1 / 3.f, kMaskAlpha = 0.7f;
constexpr Color kNoMask{1 / 255.f, 1 / 255.f, 1 / 255.f, 0};

/// Never that of the cut-in before.
void ShowPicture(Ref<Image> image, std::string_view bundle, std::string_view asset) {
    image->SetSprite(nullptr);
    Util::SetSprite(image, bundle, asset);
    image->SetEnabled(image->GetSprite() != nullptr);
}

/// Darkens the screen for as long as the skeleton plays. What is joined to it goes with the darkness.
TweenSequence Darken(Ref<Image> mask, Skeleton& skeleton) {
    // An animation of 2 s gives a third of a second of fading in, 4/3 s of darkness and a third of
    // fading out. Below 2/3 s the pause is 0, and the fades outlast the animation.
    const float length = skeleton.Play(kAnimation).Length();
    mask->SetColor(kNoMask);
    return Sequence()
        .Append(FadeTo(mask, kMaskAlpha, kFadeSeconds))
        .Interval(std::max(length - 2 * kFadeSeconds, 0.f))
        .Append(FadeTo(mask, 0, kFadeSeconds));
}

} // namespace

ENGINE_COMPONENT(BattleCutinPlayer);

// Ending the earlier cut-in is a loop, since a listener to its message may start another one at
// once, which then has to end too.
void BattleCutinPlayer::Play(SkillDataEx& skill) {
    auto& caster = skill.CurEntity;
    if (caster.IsEnemy()) return;
    while (skill_) End();

    skill_ = &skill;
    Owner().SetActive(true);
    role->SetActive(caster.IsRole());
    card->SetActive(!caster.IsRole());
    caster.IsRole() ? PlayRole(static_cast<RoleDataEx&>(caster), skill) : PlayCard(*caster.AsCard());
    fades_.Owner(this).OnComplete([this] { End(); });
}

void BattleCutinPlayer::PlayRole(const RoleDataEx& caster, const SkillDataEx& skill) {
    ShowPicture(RoleHead, caster.RoleDataInfo.CardBundle, caster.RoleDataInfo.CardImg);
    SkillName->SetText(skill.SkillData.Name);
    SkillName1->SetText(skill.SkillData.Name);
    fades_ = Darken(maskRole, *battleCutinRole);
}

void BattleCutinPlayer::PlayCard(const CardDataEx& caster) {
    const auto* skin = caster.CardInfo.Info();
    skin ? ShowPicture(staticCard, skin->BundleExtractLith, skin->ExtractLith) : staticCard->SetEnabled(false);
    // The cut-in before has faded the card to nothing, so its colour is set anew.
    staticCard->SetColor(kWhite);
    battleCutinFont->Play(kAnimation);
    fades_ = Darken(maskCard, *battleCutinCard).Join(FadeTo(Ref<Graphic>(*staticCard), 0, kFadeSeconds));
}

// Hidden first, since who hears of the end may announce the next skill.
void BattleCutinPlayer::End() {
    fades_.Kill();
    Owner().SetActive(false);
    // `skill_` is already null when the listeners run, so a Play from one of them finds no cut-in
    // to end.
    PostBattleEvent(msg::MgrToData_CutinUIEnd, std::exchange(skill_, nullptr));
}

} // namespace game

/*
 * Translates what the fight reports about a unit into calls on its model, its SkillSequence, its
 * UnitMarkers and the displays of numbers. The model may be absent from the start or go away
 * later, so the methods test model_ before they touch anything on it. For a skill, the figure
 * first collects the models of the targets on the controller, where the sequence and the staging
 * read them. ModelOf leads from a unit of the fight back to its model.
 */
#include "battle_ui/units/UnitFigure.h"

#include "battle/BattleManager.h"
#include "battle/stage/SkillPerformance.h"
#include "battle_ui/hud/TotalHurtUpdate.h"
#include "battle_ui/stage/BattleEffect.h"
#include "battle_ui/units/HpAnimController.h"
#include "battle_ui/units/SkillSequence.h"
#include "battle_ui/units/UnitMarkers.h"
#include "framework/audio/GameAudioMgr.h"
#include "tables/fights/BattleCardSound.h"

namespace game {
namespace {

constexpr float kHitSize = 0.85f, kCutinHitSize = 1, kTotalSize = 0.6f;

} // namespace

// Without a model, skills_ and markers_ stay absent too, so a test of model_ covers all three.
UnitFigure::UnitFigure(Ref<AnimationController> model) : model_(model) {
    if (!model_) return;
    skills_ = model_->Owner().GetOrAdd<SkillSequence>();
    markers_ = model_->Owner().GetOrAdd<UnitMarkers>();
}

UnitFigure::~UnitFigure() {
    // Destroys the whole node, not just the controller on it.
    if (model_) Destroy(Ref<Node>(model_->Owner()));
}

// The fight waits for done, so without a model it is called at once.
void UnitFigure::OnEnter(Action done) { model_ ? model_->OnEnter(std::move(done)) : done(); }

void UnitFigure::OnSkill(std::shared_ptr<SkillPerformance> performance) {
    if (!model_) return HeadlessUnitView::OnSkill(std::move(performance));
    // The list must be complete before the sequence starts. Targets without a model are left out,
    // so a skill on three units of which one has a model counts as having a single target when the
    // place to strike from is chosen.
    model_->CurTargetControler.clear();
    for (const auto* target : performance->Targets())
        if (const auto model = ModelOf(*target->Unit)) model_->CurTargetControler.push_back(model);
    skills_->OnSkill(std::move(performance));
}

void UnitFigure::SetWalking(bool walking) {
    if (model_) walking ? model_->OnWalk() : model_->OnStop();
}

void UnitFigure::SetDizzy(bool dizzy) {
    if (model_) dizzy ? model_->onDizzy() : model_->outDizzy();
}

void UnitFigure::OnHurt() {
    // A flinch would take the place of the action's clip, and of its marks.
    if (model_ && !skills_->Playing()) model_->OnHurt();
}

void UnitFigure::OnDeath() {
    if (!model_) return;
    // Comes before the death animation, so that the skill's deadline and marks can't interfere
    // with it.
    skills_->Stop();
    markers_->HideAll();
    model_->OnDeath();
}

void UnitFigure::ShowHit(const DamageData& hit, const SkillDataEx* skill) {
    if (!ShowsNumbersOf(skill)) return;
    if (skill && skill->CurEntity.IsRole()) BattleEffectPlayer::PlayOn(skill->SkillData.AtkEffects(), model_);
    // A skill with fewer than two injuries shows its hit in the style of a total, without a flash.
    // One with three, or damage without a skill, flashes the model and shows a number for each
    // hit.
    if (skill && skill->SkillData.InjuriesNum < 2)
        return TotalHurtUpdate::Show(*model_, hit, skill->CurEntity.IscutinSkill ? kCutinHitSize : kHitSize, false);
    model_->Flash();
    HpAnimController::ShowHit(*model_, hit);
}

void UnitFigure::ShowTotal(const DamageData& total) {
    if (model_) TotalHurtUpdate::Show(*model_, total, kTotalSize, true);
}

void UnitFigure::ShowCure(int amount, const SkillDataEx* skill) {
    if (ShowsNumbersOf(skill)) HpAnimController::ShowCure(*model_, amount);
}

void UnitFigure::ShowMiss(const SkillDataEx& skill) {
    if (ShowsNumbersOf(&skill)) HpAnimController::ShowMiss(*model_);
}

void UnitFigure::ShowBuffMark(bool isBuff, bool shown) {
    // A dead unit gets no new marks, since OnDeath has already hidden them and nothing here would
    // do so again.
    if (model_ && !model_->IsDead) markers_->ShowMarker(isBuff, shown);
}

void UnitFigure::ShowShield(bool shown) {
    if (model_ && model_->IsSpecial) shown ? markers_->ShieldStart() : markers_->ShieldEnd();
}

// True implies that the model is there; the callers dereference model_ on the strength of it.
bool UnitFigure::ShowsNumbersOf(const SkillDataEx* skill) const {
    return model_ && !(skill && Board().CheckCancleEffect(skill->CurEntity.EntityId));
}

Ref<AnimationController> ModelOf(const EntityTemplateEx& unit) {
    // A dynamic_cast of a null pointer gives null, so a unit without a controller needs no test of
    // its own.
    const auto* figure = dynamic_cast<const UnitFigure*>(unit.Controller());
    return figure ? figure->Model() : nullptr;
}

void PlayAttackSound(const EntityTemplateEx& caster) {
    const auto model = ModelOf(caster);
    const auto* row = model ? BattleCardSoundCSVData::Instance().Lookup(model->AnimModleID) : nullptr;
    const std::string_view general =
        caster.IsEnemy() ? "ui_sound_effect_monster_attack" : "ui_sound_effect_player_attack";
    // The general sound is used only when the model has no row. A row with an empty sound makes
    // the hit silent.
    const std::string_view sound = row ? std::string_view(row->AtkSound) : general;
    if (!StringUtil::IsEmpty(sound)) GameAudioMgr::Instance().Play(sound, 0.6f, false, soundType::Other);
}

} // namespace game

/*
 * Handles the backdrop, the camera close-up and the camera shake of a skill, each with its own
 * state so that they can overlap and end in any order. The backdrop fades in and may move caster
 * and target apart; hiding it undoes both. A close-up first glides the camera to the unit, then
 * OnLateFrame ties it to a bone until a second glide takes it home. End winds up all three and may
 * be called when none is on.
 */
#include "battle_ui/units/SkillStaging.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle_ui/stage/StageManager.h"
#include "engine/draw/Screen.h"
#include "engine/motion/TweenValue.h"

namespace game {
namespace {

constexpr const char* kBackdropColor = "_Color";
// White with no alpha, so the fade to white changes nothing but the opacity.
constexpr Color kNoBackdrop{1, 1, 1, 0};
constexpr float kBackdropSeconds = 0.2f, kGlideSeconds = 0.1f, kCloseUpZoom = 0.7f;

} // namespace

ENGINE_COMPONENT(SkillStaging);

void SkillStaging::ShowBackdrop(const SkillCSVDataInfo& row) {
    const auto effects = BattleEffectPlayer::Play(row.CutinEffects(), unit_, 0, true);
    // They loop, and only the first is ended later.
    for (const auto& further : effects | std::views::drop(1)) further->Hide();
    const auto renderer = effects.empty() ? nullptr : effects.front()->Renderer();
    if (!renderer) return;

    backdrop_ = effects.front();
    unit_->CutinBg = backdrop_->Effect();
    renderer->OwnMaterial().SetColor(kBackdropColor, kNoBackdrop);
    fadeIn_ = ColorTo(renderer, kBackdropColor, kWhite, kBackdropSeconds).Owner(this);
    // The units move only once the backdrop has fully faded in, and only for a skill with one
    // target.
    if (row.TargetCount == 1) fadeIn_.OnComplete([this] { StandApart(); });
}

void SkillStaging::HideBackdrop() {
    // Must come before the units are put back: a fade that completed later would move them apart
    // again.
    fadeIn_.Kill();
    for (const auto& model : std::exchange(movedApart_, {}))
        if (model) model->SetLocalPosition({});
    const auto backdrop = std::exchange(backdrop_, {});
    if (!backdrop) return;
    unit_->CutinBg = {};
    // The fade belongs to the backdrop and holds its own reference, so a new backdrop can be shown
    // while the old one fades.
    ColorTo(backdrop->Renderer(), kBackdropColor, kNoBackdrop, kBackdropSeconds).Owner(backdrop).OnComplete([backdrop] {
        backdrop->Hide();
    });
}

void SkillStaging::StartShake(const SkillCSVDataInfo& row) {
    if (shaking_) return log::Error("{} => ShockStart Error!  Pre Animation Must End", row.ID);
    // Set even when the row has no shake, so that the matching "ShockEnd" mark finds its start.
    shaking_ = true;
    const Ints& shakes = row.CameraAnims();
    if (!shakes.empty() && shakes.front() > 0) shake_ = BattleEffectPlayer::Play(shakes.front(), unit_, 0, false);
}

void SkillStaging::EndShake(const SkillCSVDataInfo& row) {
    if (!shaking_) return log::Error("{} => ShockEnd Error!  Animation Must Start", row.ID);
    StopShake();
}

void SkillStaging::End() {
    HideBackdrop();
    if (closeUp_) EndCloseUp();
    StopShake();
}

void SkillStaging::OnWake() {
    unit_ = Owner().Get<AnimationController>();
    cameraBone_ = Owner().Find("Shock");
}

void SkillStaging::OnLateFrame() {
    if (!follows_ || !cameraBone_) return;
    const auto& stage = StageManager::Current();
    if (!stage.CameraRoot) return;
    // The bone gives x and y, while z stays at the stage's initial depth. Its scale works on the
    // normal camera size: with a size of 5, a scale of 0.7 gives 3.5.
    const Vec3 bone = cameraBone_->Position();
    stage.CameraRoot->SetPosition({bone.x, bone.y, stage.InitialPos.z});
    SetCameraSize(StageManager::CameraSize * cameraBone_->LocalScale().x);
}

void SkillStaging::StandApart() {
    std::vector units{unit_};
    // A friend would come to stand on the very point of the caster.
    const auto& targets = unit_->CurTargetControler;
    if (targets.size() == 1 && targets.front() && targets.front()->E_Camp != unit_->E_Camp)
        units.push_back(targets.front());
    // A full-screen unit keeps its place. The others are noted in movedApart_, which HideBackdrop
    // needs to bring them back.
    for (const auto& unit : units) {
        if (unit->IsFullScreen()) continue;
        unit->Owner().SetPosition(StageManager::GetSidePosition(unit->E_Camp));
        movedApart_.push_back(unit->Owner());
    }
}

void SkillStaging::StartCloseUp() {
    const auto& stage = StageManager::Current();
    if (!stage.CameraRoot) return;
    closeUp_ = true;
    stage.CameraRoot->SetPosition(stage.InitialPos);
    // Positions count from 1, so position 1 reads index 0; at() throws for one outside the list.
    const Vec3 place = (unit_->E_Camp == eCamp::Enemy ? stage.Right : stage.Left).positions.at(unit_->E_pos - 1);
    const Vec3 goal = place + (stage.CameraBindingPos ? stage.CameraBindingPos->Position() : Vec3());
    // Following starts after the glide, otherwise OnLateFrame and the tween would both set the
    // camera in the same frames.
    Glide({goal.x, goal.y, stage.InitialPos.z}, stage.BattleCamera->Size() * kCloseUpZoom).OnComplete([this] {
        follows_ = true;
    });
}

void SkillStaging::EndCloseUp() {
    // Following must end before the glide home begins, or the bone would pull the camera back each
    // frame.
    closeUp_ = follows_ = false;
    Board().IsPlayCutin = false;
    Glide(StageManager::Current().InitialPos, StageManager::CameraSize).OnComplete([] {
        if (!Battle().SkillPlayer().HasSupportQueued()) PostBattleEvent(msg::MgrToUI_ShowEnemyHp);
    });
}

// Position and zoom run side by side for 0.1 seconds. The glide before is killed first, so two
// never steer the camera at once, and the zoom starts from the present size.
Tween SkillStaging::Glide(Vec3 position, float size) {
    const auto& stage = StageManager::Current();
    glide_.Kill();
    const auto zoom =
        TweenValue(*this, stage.BattleCamera->Size(), size, kGlideSeconds, [this](float now) { SetCameraSize(now); });
    return glide_ = Sequence().Append(MoveInWorldTo(stage.CameraRoot, position, kGlideSeconds)).Join(zoom).Owner(this);
}

void SkillStaging::SetCameraSize(float size) {
    if (const auto camera = StageManager::Current().BattleCamera) camera->SetSize(size);
    // The backdrop scales with the camera and so keeps filling the same share of the view: at size
    // 3.5 of a normal 5 it gets 0.7 times the screen's factor.
    if (unit_->CutinBg) unit_->CutinBg->SetLocalScale(size / StageManager::CameraSize * Screen::Get().Heightening());
}

void SkillStaging::StopShake() {
    shaking_ = false;
    if (const auto shake = std::exchange(shake_, {})) shake->Hide();
}

} // namespace game

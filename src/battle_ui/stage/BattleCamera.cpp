/*
 * Moves the battle camera, either by short tweens or led by an animation clip. Play starts a
 * motion if none holds the shared slot; Run notes where the camera stands, and the clip then calls
 * back through the marks that Describe registers. After the mark OnStart, OnFrame copies the place
 * of the bone and the size to the camera. OnEnd, Clear and OnDestroyed lead to GiveCameraBack,
 * which restores the camera and empties the slot; OnEnd also tells the fight.
 */
#include "battle_ui/stage/BattleCamera.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle_ui/stage/BattleLayerUtil.h"
#include "engine/draw/Screen.h"
#include "framework/assets/AssetPoolManager.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

constexpr float kHomeSeconds = 0.3f;

// The motion that holds the camera. Run fills it and GiveCameraBack empties it, together with
// `row_`, so the row of a playing motion can be read.
struct Motion : Singleton<Motion> {
    Ref<CameraBone> playing;
};

// Clearing the flag in the test makes a second call post nothing. The fight is asked first, so the
// flag stays as it is when none is running. With a support skill queued the flag is cleared, but
// the message is held back.
void EndCutin() {
    if (!Battle().Running() || !std::exchange(Board().IsPlayCutin, false)) return;
    if (!Battle().SkillPlayer().HasSupportQueued()) PostBattleEvent(msg::MgrToUI_ShowEnemyHp);
}

} // namespace

void CameraUtil::ResetCamera() {
    if (!Battle().IsEnterSupporState) BattleLayerUtil::ResetLayer();
    if (const auto root = StageManager::Current().CameraRoot) MoveInWorldTo(root, OrigeCameraPos, kHomeSeconds);
    CamerScale(CameraSize, kHomeSeconds);
}

void CameraUtil::CamerScale(float size, float time) {
    if (const auto camera = StageManager::Current().BattleCamera) ZoomTo(camera, size, time);
}

ENGINE_COMPONENT(CameraBone);

void CameraBone::Play(Ref<AnimationController> controller, const CardEffPointCSVDataInfo& row) {
    if (StringUtil::IsEmpty(row.CameraBoneBundle) || StringUtil::IsEmpty(row.CameraBoneAsset)) return;
    if (!controller || !StageManager::Current().CameraRoot) return;
    if (const auto playing = Motion::Instance().playing)
        return log::Error("CameraBone Play Error :{0} => {1} ------ {2}", controller->Owner().Name(), playing->row_->ID,
                          row.ID);
    const auto node =
        AssetPoolManager::Instance().Load("effect/battlefight/camerabone.bundle", "CameraBone", controller->Owner());
    if (node) node->GetOrAdd<CameraBone>()->Run(controller, row);
}

void CameraBone::Clear() {
    const auto playing = Motion::Instance().playing;
    if (!playing) return;
    // The slot is empty after this, hence the copy above. It has to come before the release: with
    // `row_` null, later calls of OnFrame or the marks on the pooled node do nothing.
    playing->GiveCameraBack();
    AssetPoolManager::Instance().Release(playing->Owner());
}

void CameraBone::OnFix(float time) { Glide(AtBone(), OrthographicSize, time); }

void CameraBone::OnRecover(float time) { Glide(originPosition_, originSize_, time); }

void CameraBone::OnEnd() {
    if (!row_) return;
    Clear();
    EndCutin();
}

void CameraBone::OnFrame() {
    if (!row_) return;
    // A clip may be missing, or lack its last mark.
    if (!motion_->Playing() || !cameraRoot_) return OnEnd();
    if (!follows_) return;
    cameraRoot_->SetPosition(AtBone());
    camera_->SetSize(OrthographicSize);
    // The background grows with the view and so fills the same share of the screen: at half of
    // CameraSize it has half its usual scale.
    if (cutinBg_) cutinBg_->SetLocalScale(OrthographicSize / CameraUtil::CameraSize * Screen::Get().Heightening());
}

void CameraBone::OnDestroyed() {
    if (row_) GiveCameraBack();
}

void CameraBone::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<CameraBone>("bone", &CameraBone::bone)
        .Add<CameraBone>("OrthographicSize", &CameraBone::OrthographicSize)
        .AddCall<CameraBone>("OnStart", &CameraBone::Follow)
        .AddCall<CameraBone>("OnFix", &CameraBone::OnFix)
        .AddCall<CameraBone>("OnRecover", &CameraBone::OnRecover)
        .AddCall<CameraBone>("OnEnd", &CameraBone::OnEnd);
}

void CameraBone::Run(Ref<AnimationController> controller, const CardEffPointCSVDataInfo& row) {
    Motion::Instance().playing = this;
    row_ = &row;
    controller_ = controller;
    cutinBg_ = controller->CutinBg;
    camera_ = StageManager::Current().BattleCamera;
    cameraRoot_ = StageManager::Current().CameraRoot;
    // Taken before the clip starts, as this is what GiveCameraBack and OnRecover return to.
    originPosition_ = cameraRoot_->Position();
    originSize_ = camera_->Size();
    // It may come from the pool, as the last clip left it.
    follows_ = false;
    OrthographicSize = CameraUtil::CameraSize;

    motion_ = Owner().GetOrAdd<ClipPlayer>();
    if (const auto clip = AssetLoadManager::LoadAsset<AnimationClip>(row.CameraBoneBundle, row.CameraBoneAsset)) {
        motion_->Add(clip);
        motion_->Play(clip->Name());
    }
}

// The depth stays that of the camera at the start, whatever the depth of the bone. Without a bone
// the node itself leads.
Vec3 CameraBone::AtBone() const {
    const Vec3 at = bone ? bone->Position() : Owner().Position();
    return {at.x, at.y, originPosition_.z};
}

void CameraBone::Glide(Vec3 position, float size, float time) {
    if (!row_ || !cameraRoot_) return;
    // An earlier glide would otherwise go on pulling the camera towards its own goal.
    glide_.Kill();
    glide_ = Sequence().Append(MoveInWorldTo(cameraRoot_, position, time)).Join(ZoomTo(camera_, size, time));
}

void CameraBone::GiveCameraBack() {
    Motion::Instance().playing = {};
    if (motion_) motion_->Remove(row_->CameraBoneAsset);
    row_ = nullptr;
    // Killed before the camera is set back, or the tween would carry it off again. The references
    // are tested since the stage or the unit may be gone before this component.
    glide_.Kill();
    if (controller_) controller_->CutinBg = {};
    if (cameraRoot_) cameraRoot_->SetPosition(originPosition_);
    if (camera_) camera_->SetSize(originSize_);
}

} // namespace game

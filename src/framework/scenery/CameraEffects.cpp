/*
 * Alters the picture of a camera in two ways. CameraShake counts time in OnFrame and moves the
 * corner of the viewport at intervals until the shake is over. JingShen hangs a pass on the camera
 * while enabled, and that pass blends the source with a blurred copy by depth. GaussianBlurTrigger
 * only describes its fields.
 */
#include "framework/scenery/CameraEffects.h"

#include "engine/Engine.h"
#include "framework/util/Chance.h"

namespace game {

ENGINE_COMPONENT(CameraShake);

void CameraShake::OnFrame() {
    if (!isshakeCamera) return;
    const float seconds = Engine::Get().DeltaTime();
    shaken_ += seconds;
    sinceJolt_ += seconds;
    if (shaken_ >= setShakeTime) {
        // Puts the full picture back and resets both counters, because shake() sets nothing but
        // the flag. A call during a shake therefore doesn't lengthen it.
        SetCorner({});
        isshakeCamera = false;
        shaken_ = 0;
        sinceJolt_ = kHeadStart;
    } else if (sinceJolt_ * shakeFps > 1) {
        sinceJolt_ = 0;
        // At level 10 a random 0 gives -0.005 and a random 1 gives 0.045, as shares of the screen.
        const auto jolt = [this] { return 0.005f * (shakeLevel * MiscUtil::StageRandom(0, 1) - 1); };
        SetCorner({jolt(), jolt()});
    }
}

void CameraShake::SetCorner(Vec2 corner) {
    if (const auto camera = Owner().Get<Camera>()) camera->SetViewport({corner, {1, 1}});
}

void CameraShake::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<CameraShake>("isshakeCamera", &CameraShake::isshakeCamera)
        .Add<CameraShake>("shakeLevel", &CameraShake::shakeLevel)
        .Add<CameraShake>("setShakeTime", &CameraShake::setShakeTime)
        .Add<CameraShake>("shakeFps", &CameraShake::shakeFps)
        .AddCall<CameraShake>("shake", &CameraShake::shake);
}

ENGINE_COMPONENT(JingShen);

float JingShen::FocalDistance(float distance) const {
    const auto camera = Owner().Get<Camera>();
    if (!camera) return 0;
    const auto [nearest, farthest] = camera->NearFar();
    // With planes at 1 and 101, a distance of 11 gives 0.1. The result isn't clamped, so a
    // distance before the near plane is negative.
    return Finite((distance - nearest) / (farthest - nearest));
}

void JingShen::OnEnabled() {
    // Kept so that OnDisabled takes the pass off the same camera that got it.
    camera_ = Owner().Get<Camera>();
    if (camera_) camera_->SetPass([self = Ref(this)](auto& source, auto& target) { self->Draw(source, target); });
}

void JingShen::OnDisabled() {
    // The pass goes first, since Draw would fill the blurred copy again.
    if (camera_) camera_->SetPass(nullptr);
    blurred_.Clear();
}

void JingShen::Draw(const RenderTarget& source, RenderTarget& target) {
    const auto& blurred = blurred_.Make(source, downSample, static_cast<float>(sampleScale));
    passes::BlurByDepth(source, blurred, target,
                        {.distance = FocalDistance(focalDistance), .nearBlur = nearBlurScale, .farBlur = farBlurScale});
}

void JingShen::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<JingShen>("focalDistance", &JingShen::focalDistance)
        .Add<JingShen>("nearBlurScale", &JingShen::nearBlurScale)
        .Add<JingShen>("farBlurScale", &JingShen::farBlurScale)
        .Add<JingShen>("downSample", &JingShen::downSample)
        .Add<JingShen>("sampleScale", &JingShen::sampleScale);
}

ENGINE_COMPONENT(GaussianBlurTrigger);

void GaussianBlurTrigger::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<GaussianBlurTrigger>("BlurRadius", &GaussianBlurTrigger::BlurRadius)
        .Add<GaussianBlurTrigger>("downSample", &GaussianBlurTrigger::downSample)
        .Add<GaussianBlurTrigger>("iteration", &GaussianBlurTrigger::iteration)
        .Add<GaussianBlurTrigger>("test", &GaussianBlurTrigger::test);
}

} // namespace game

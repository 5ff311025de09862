#include "framework/scenery/CameraEffects.h"

#include "engine/Engine.h"
#include "engine/draw/Passes.h"
#include "framework/util/Chance.h"

namespace game {

ENGINE_COMPONENT(CameraShake);

void CameraShake::OnFrame() {
    if (!isshakeCamera) return;
    const float seconds = Engine::Get().DeltaTime();
    shaken_ += seconds;
    sinceJolt_ += seconds;
    if (shaken_ >= setShakeTime) {
        SetCorner({});
        isshakeCamera = false;
        shaken_ = 0;
        sinceJolt_ = kHeadStart;
    } else if (sinceJolt_ * shakeFps > 1) {
        sinceJolt_ = 0;
        const auto jolt = [this] { return 0.005f * (shakeLevel * MiscUtil::RandFloat() - 1); };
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
    return Finite((distance - nearest) / (farthest - nearest));
}

void JingShen::OnEnabled() {
    camera_ = Owner().Get<Camera>();
    if (camera_) camera_->SetPass([self = Ref(this)](auto& source, auto& target) { self->Draw(source, target); });
}

void JingShen::OnDisabled() {
    if (camera_) camera_->SetPass(nullptr);
    blurred_.reset();
    halfway_.reset();
}

void JingShen::Draw(const RenderTarget& source, RenderTarget& target) {
    const int halvings = std::clamp(downSample, 0, 16);
    const int width = std::max(1, source.Width() >> halvings), height = std::max(1, source.Height() >> halvings);
    if (!blurred_ || blurred_->Width() != width || blurred_->Height() != height) {
        blurred_.emplace(width, height);
        halfway_.emplace(width, height);
    }
    const auto step = static_cast<float>(sampleScale);
    passes::Copy(source, *blurred_);
    passes::Blur(*blurred_, *halfway_, {0, step});
    passes::Blur(*halfway_, *blurred_, {step, 0});
    passes::BlurByDepth(source, *blurred_, target,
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

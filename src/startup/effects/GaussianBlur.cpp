/*
 * Hooks an effect into the camera on its own node and, for the blur, replaces the picture with a
 * blurred copy. Enabling sets the camera's pass, which calls OnRenderImage, and disabling takes it
 * away. SetDimScrit puts the blur on the main camera and remembers it; Dim only writes its
 * settings, which OnRenderImage reads when it next runs.
 */
#include "startup/effects/GaussianBlur.h"

#include "engine/base/Log.h"
#include "framework/base/Singleton.h"

namespace game {

void PostEffectBase::OnEnabled() {
    camera_ = Owner().Get<Camera>();
    if (camera_)
        camera_->SetPass([self = Ref(this)](auto& source, auto& target) { self->OnRenderImage(source, target); });
}

void PostEffectBase::OnDisabled() {
    if (camera_) camera_->SetPass(nullptr);
}

void PostEffectBase::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<PostEffectBase>("shader", &PostEffectBase::shader);
}

ENGINE_COMPONENT(GaussianBlur);

void GaussianBlur::OnStart() { log::Info("GaussianBlur <{}>", Owner().Path()); }

// The pass comes off the camera before the blurred picture that it copies from is cleared.
void GaussianBlur::OnDisabled() {
    PostEffectBase::OnDisabled();
    blurred_.Clear();
}

void GaussianBlur::Describe(Fields& fields) {
    PostEffectBase::Describe(fields);
    fields.Add<GaussianBlur>("BlurRadius", &GaussianBlur::BlurRadius)
        .Add<GaussianBlur>("downSample", &GaussianBlur::downSample)
        .Add<GaussianBlur>("iteration", &GaussianBlur::iteration);
}

void GaussianBlur::OnRenderImage(const RenderTarget& source, RenderTarget& destination) {
    if (shader != kShader) return passes::Copy(source, destination);
    passes::Copy(blurred_.Make(source, downSample, BlurRadius, iteration), destination);
}

namespace DimManager {
namespace {

struct State : Singleton<State> {
    Ref<GaussianBlur> blur;
};

} // namespace

// It may be called again: a blur that the camera already has is reused, and without a main camera
// the remembered one stays.
void SetDimScrit() {
    const auto camera = Camera::Main();
    if (!camera) return;
    const auto blur = State::Instance().blur = camera->Owner().GetOrAdd<GaussianBlur>();
    blur->shader = GaussianBlur::kShader;
}

void Dim(float blurRadius, int downSample, int iteration) {
    const auto blur = State::Instance().blur;
    if (!blur) return;
    blur->BlurRadius = blurRadius;
    blur->downSample = downSample;
    blur->iteration = iteration;
}

} // namespace DimManager
} // namespace game

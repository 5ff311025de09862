#include "startup/effects/GaussianBlur.h"

#include "engine/base/Log.h"
#include "engine/draw/Passes.h"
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

void GaussianBlur::OnDisabled() {
    PostEffectBase::OnDisabled();
    blurred_.reset();
    halfway_.reset();
}

void GaussianBlur::Describe(Fields& fields) {
    PostEffectBase::Describe(fields);
    fields.Add<GaussianBlur>("BlurRadius", &GaussianBlur::BlurRadius)
        .Add<GaussianBlur>("downSample", &GaussianBlur::downSample)
        .Add<GaussianBlur>("iteration", &GaussianBlur::iteration);
}

void GaussianBlur::OnRenderImage(const RenderTarget& source, RenderTarget& destination) {
    if (shader != kShader) return passes::Copy(source, destination);
    const int halvings = std::clamp(downSample, 0, 16);
    const int width = std::max(1, source.Width() >> halvings), height = std::max(1, source.Height() >> halvings);
    if (!blurred_ || blurred_->Width() != width || blurred_->Height() != height) {
        blurred_.emplace(width, height);
        halfway_.emplace(width, height);
    }
    passes::Copy(source, *blurred_);
    for (int i = 0; i < iteration; ++i) {
        passes::Blur(*blurred_, *halfway_, {0, BlurRadius});
        passes::Blur(*halfway_, *blurred_, {BlurRadius, 0});
    }
    passes::Copy(*blurred_, destination);
}

namespace DimManager {
namespace {

struct State : Singleton<State> {
    Ref<GaussianBlur> blur;
};

} // namespace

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

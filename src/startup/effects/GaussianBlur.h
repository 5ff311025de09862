#pragma once
#include <string>
#include <string_view>

#include "engine/draw/Camera.h"
#include "engine/draw/Passes.h"
#include "framework/Namespace.h"

namespace game {

/// Changes the finished picture of the camera on its node, while it is enabled.
class PostEffectBase : public Component {
public:
    /// The name of the shader. With one that the effect doesn't know, the picture passes unchanged.
    std::string shader;

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

protected:
    virtual void OnRenderImage(const RenderTarget& source, RenderTarget& destination) = 0;

private:
    Ref<Camera> camera_;
};

class GaussianBlur final : public PostEffectBase {
public:
    static constexpr std::string_view kShader = "Custom/GaussianBlur";

    /// The step from one sample to the next, in pixels of the halved picture.
    float BlurRadius = 0;
    /// How often the picture is halved first, and how often it is then blurred up and across.
    int downSample = 0, iteration = 0;

    void OnStart() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    void OnRenderImage(const RenderTarget& source, RenderTarget& destination) override;

    passes::BlurredCopy blurred_;
};

/// Blurs what the main camera sees.
namespace DimManager {

/// Gives the main camera its blur. The others do nothing before that, nor after that camera is gone.
void SetDimScrit();
void Dim(float blurRadius = 1, int downSample = 1, int iteration = 2);
inline void RevertDim() { Dim(0, 0, 0); }

} // namespace DimManager
} // namespace game

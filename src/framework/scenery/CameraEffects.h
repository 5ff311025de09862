#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Passes.h"
#include "framework/Namespace.h"

/// What changes the picture of the camera on the same node.
namespace game {

/// Shakes the picture for a moment, by jolting its left and lower edge.
class CameraShake final : public Component {
public:
    /// True while the camera shakes. Clips may set it in place of calling `shake`.
    bool isshakeCamera = false;
    float shakeLevel = 10;
    /// The length of a shake in seconds, and the number of jolts in each second.
    float setShakeTime = 0.2f, shakeFps = 45;

    void shake() { isshakeCamera = true; }

    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    /// The time that has passed at the start, so that the first jolt does not wait.
    static constexpr float kHeadStart = 0.03f;

    void SetCorner(Vec2 corner);

    float shaken_ = 0, sinceJolt_ = kHeadStart;
};

/// Depth of field: while it is enabled, things blur the more the farther they are from a distance.
class JingShen final : public Component {
public:
    /// World units from the camera, 0 to 100.
    float focalDistance = 10;
    /// How fast things blur before it, 0 to 100, and behind it, 0 to 1000; see passes::Focus.
    float nearBlurScale = 0, farBlurScale = 50;
    /// How often the blurred picture is halved, and the step of the blur in its pixels.
    int downSample = 1, sampleScale = 1;

    /// A distance as a share of the way from the nearest to the farthest that the camera sees.
    float FocalDistance(float distance) const;

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    void Draw(const RenderTarget& source, RenderTarget& target);

    Ref<Camera> camera_;
    passes::BlurredCopy blurred_;
};

/// Holds the values of a blur for a scene. It draws nothing itself.
class GaussianBlurTrigger final : public Component {
public:
    float BlurRadius = 0;
    int downSample = 0, iteration = 0;
    bool test = false;

    static void Describe(Fields& fields);
};

} // namespace game

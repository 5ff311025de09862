#pragma once
#include <optional>

#include "engine/base/Math.h"
#include "engine/draw/RenderTarget.h"

/// What the full-screen pass of a camera is made of. Each step fills the target with a changed picture of the source,
/// whatever their sizes are. Targets that are needed in between belong to the code that sets the pass:
///
///     auto copy = std::make_shared<passes::BlurredCopy>();
///     camera->SetPass([copy](const RenderTarget& source, RenderTarget& target) {
///         passes::Copy(copy->Make(source, 1, 2), target);
///     });
namespace engine::passes {

void Copy(const RenderTarget& source, RenderTarget& target);

/// Softens along one direction; the offsets lead from one sample to the next, in pixels of the source. Two steps, up
/// and across, soften a picture evenly.
void Blur(const RenderTarget& source, RenderTarget& target, Vec2 offsets);

/// A blurred copy of a camera's picture. Its targets serve again in the next frame.
class BlurredCopy {
public:
    /// Halves the picture some times, so that the blur costs less, and then blurs it some times up and across. The step
    /// leads from one sample to the next, in pixels of the halved picture.
    const RenderTarget& Make(const RenderTarget& source, int halvings, float step, int times = 1);
    /// Frees the targets.
    void Clear();

private:
    std::optional<RenderTarget> blurred_, halfway_;
};

/// An old film: one tint for all, dark corners, and grain that dances when `moment` is another number in each frame.
struct Film {
    Color tint{1, 0.86f, 0.64f};
    float contrast = 1.1f, darkCorners = 0.6f, grain = 0.08f, moment = 0;
};
void OldFilm(const RenderTarget& source, RenderTarget& target, const Film& film);

/// What is sharp, as a share of the way from the nearest to the farthest that the camera sees, and how fast things blur
/// before and behind it.
struct Focus {
    float distance = 0.5f, nearBlur = 0, farBlur = 50;
};
/// Puts a blurred copy of the source where things are out of focus. How far they are only the source of a camera's pass
/// knows.
void BlurByDepth(const RenderTarget& source, const RenderTarget& blurred, RenderTarget& target, const Focus& focus);

} // namespace engine::passes

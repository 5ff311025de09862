#pragma once
#include <memory>

#include "engine/draw/DrawList.h"
#include "engine/draw/Quads.h"
#include "engine/draw/RenderTarget.h"

namespace engine {

/// Draws what the cameras see, once per frame: into the picture of the screen, or into the targets of the cameras.
class Renderer final : public System {
public:
    static Renderer& Get() { return Engine::Get().Part<Renderer>(); }
    Renderer();

    /// Draws everything as it is now. Every frame does so, unless SetDrawsFrames has switched that off.
    void Draw();
    void SetDrawsFrames(bool draws) { drawsFrames_ = draws; }

    /// The picture that was drawn last on the screen; null when drawing is off.
    const RenderTarget* Picture() const { return picture_.get(); }

    /// What the last frame took.
    struct Work {
        int batches = 0, quads = 0;
    };
    const Work& LastWork() const { return work_; }

private:
    void Draw(const Camera& camera);
    /// A camera with a pass draws on a copy of what is there already, so that the pass changes both.
    RenderTarget& CopyForPass(const RenderTarget& target);
    /// Draws what a camera sees, or without a camera what lies straight on the screen.
    void DrawSeen(const Ref<Camera>& camera);
    void PaintLoose(Renderable& renderable);
    void DrawQuads(const Quads& quads, const Matrix& toClip);
    void Show() const;

    std::shared_ptr<RenderTarget> picture_, passSource_;
    /// The targets that cameras have drawn into in this frame.
    std::vector<std::shared_ptr<RenderTarget>> filled_;
    /// Collects the quads of neighbours in the draw list that keep none of their own.
    Quads loose_;
    Work work_;
    bool drawsFrames_ = true;
};

} // namespace engine

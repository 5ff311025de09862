/*
 * Draws a frame in three steps: the cameras, each into its target or the picture of the screen;
 * then what needs no camera, on top; then the picture into the window. DrawSeen walks the draw
 * list in order, collecting freshly painted quads in loose_ and drawing kept ones directly. Fill
 * and DrawQuads go to whatever target is bound, so BeginDrawing has to come before them.
 */
#include "engine/draw/Renderer.h"

#include <SDL.h>

#include "engine/draw/Gl.h"
#include "engine/draw/Passes.h"
#include "engine/draw/QuadProgram.h"
#include "engine/draw/Screen.h"

namespace engine {
namespace {

/// Only the part that drawing fills now.
void Fill(Color color) {
    // Targets hold colours with the alpha multiplied in, so red 1 with alpha 0.5 is cleared to red
    // 0.5.
    color = color.Clamped();
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

/// Gives a target of this size: the same as before, if it fits.
RenderTarget& Fit(std::shared_ptr<RenderTarget>& target, int width, int height, RenderTarget::Depth depth) {
    if (!target || target->Width() != width || target->Height() != height)
        target = std::make_shared<RenderTarget>(width, height, depth);
    return *target;
}

} // namespace

Renderer::Renderer() {
    Engine::Get().During(Phase::Draw, [this] {
        if (drawsFrames_) Draw();
    });
}

void Renderer::Draw() {
    if (!gl::Ready()) return;
    gl::DeleteDropped();
    work_ = {};
    filled_.clear();
    const Screen& screen = Screen::Get();
    Fit(picture_, screen.Width(), screen.Height(), RenderTarget::Depth::None).BeginDrawing();
    Fill(kBlack);
    for (const auto& camera : DrawList::Get().Cameras())
        if (camera) Draw(*camera);
    // The cameras may have left another target or a smaller part bound, so the whole picture is
    // chosen again.
    picture_->BeginDrawing();
    DrawSeen({});
    Show();
}

void Renderer::Draw(const Camera& camera) {
    const auto target = camera.Target() ? camera.Target() : picture_;
    // Only the first camera of a frame clears a target; later ones draw over its result. The
    // picture is left out because Draw has already filled it with black.
    if (target != picture_ && std::ranges::find(filled_, target) == filled_.end()) {
        target->BeginDrawing();
        Fill(kClear);
        filled_.push_back(target);
    }
    const auto pass = camera.GetPass();
    RenderTarget& drawn = pass ? CopyForPass(*target) : *target;
    drawn.BeginDrawing(camera.GetProjection().pixels);
    if (camera.Background()) Fill(*camera.Background());
    DrawSeen(const_cast<Camera&>(camera));
    if (pass) Fenced("full-screen pass", [&] { pass(drawn, *target); });
}

RenderTarget& Renderer::CopyForPass(const RenderTarget& target) {
    RenderTarget& copy = Fit(passSource_, target.Width(), target.Height(), RenderTarget::Depth::Noted);
    passes::Copy(target, copy);
    // All cameras with a pass share this copy, so distances from an earlier one would otherwise
    // hide what is drawn now.
    glClear(GL_DEPTH_BUFFER_BIT);
    return copy;
}

void Renderer::DrawSeen(const Ref<Camera>& camera) {
    const auto projection = camera ? std::optional(camera->GetProjection()) : std::nullopt;
    const Matrix seen = projection ? projection->ToClip() : Matrix();
    loose_.Begin(Matrix(), projection);
    const auto drawLoose = [&] {
        DrawQuads(loose_, seen);
        loose_.Begin(Matrix(), projection);
    };
    for (const auto& renderable : DrawList::Get().SeenBy(camera)) {
        if (!renderable) continue; // what was drawn before may have destroyed it
        Fenced("drawing", [&] {
            const Quads* kept = renderable->KeptQuads();
            if (!kept) return PaintLoose(*renderable);
            // What was collected so far comes earlier in the list, so it must be drawn before the
            // kept quads or it would cover them. Loose, kept, loose thus takes three draws.
            drawLoose();
            // Loose quads are collected in world space, but kept ones are in the units of their
            // node and need its matrix too.
            DrawQuads(*kept, (camera ? seen : renderable->GetProjection().ToClip()) * renderable->Owner().ToWorld());
        });
    }
    drawLoose();
}

void Renderer::PaintLoose(Renderable& renderable) {
    const auto masks = MasksAbove(renderable.Owner());
    // The clip points into the local masks, so it holds only during this Paint. Each call sets it
    // anew, which also ends the masks of the renderable before.
    loose_.SetAround({.clip = masks ? &*masks : nullptr});
    renderable.Paint(loose_);
}

void Renderer::DrawQuads(const Quads& quads, const Matrix& toClip) {
    if (quads.Corners().empty()) return;
    QuadProgram::Get().Draw(quads, toClip);
    work_.batches += static_cast<int>(quads.Batches().size());
    work_.quads += static_cast<int>(quads.Corners().size() / 4);
}

void Renderer::Show() const {
    if (!Engine::Get().GetOptions().window) return;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(gl::TheWindow(), &width, &height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture_->FrameBuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // The scissor would cut the blit too, to the part drawn last. BeginDrawing switches it on
    // again.
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, picture_->Width(), picture_->Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    SDL_GL_SwapWindow(gl::TheWindow());
}

} // namespace engine

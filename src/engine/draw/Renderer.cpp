#include "engine/draw/Renderer.h"

#include <SDL.h>

#include "engine/draw/Gl.h"
#include "engine/draw/QuadProgram.h"
#include "engine/draw/Screen.h"

namespace engine {
namespace {

/// From now on drawing fills this part of the target, in pixels from the bottom left.
void DrawInto(const RenderTarget& target, const Rect& part) {
    glBindFramebuffer(GL_FRAMEBUFFER, target.FrameBuffer());
    const auto whole = [](float pixels) { return static_cast<GLint>(std::lround(pixels)); };
    const GLint left = whole(part.min.x), bottom = whole(part.min.y);
    const GLint width = whole(part.max.x) - left, height = whole(part.max.y) - bottom;
    glViewport(left, bottom, std::max(width, 0), std::max(height, 0));
    glScissor(left, bottom, std::max(width, 0), std::max(height, 0));
}

void Fill(Color color) {
    color = color.Clamped();
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

Rect WholeOf(const RenderTarget& target) {
    return {{0, 0}, {static_cast<float>(target.Width()), static_cast<float>(target.Height())}};
}

} // namespace

Renderer::Renderer() {
    Engine::Get().During(Phase::Draw, [this] { Draw(); });
}

void Renderer::Draw() {
    if (!gl::Ready()) return;
    gl::DeleteDropped();
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    work_ = {};
    filled_.clear();
    const Screen& screen = Screen::Get();
    if (!picture_ || picture_->Width() != screen.Width() || picture_->Height() != screen.Height())
        picture_ = std::make_shared<RenderTarget>(screen.Width(), screen.Height());
    DrawInto(*picture_, WholeOf(*picture_));
    Fill(kBlack);
    for (const auto& camera : DrawList::Get().Cameras())
        if (camera) Draw(*camera);
    DrawInto(*picture_, WholeOf(*picture_));
    DrawSeen({});
    Show();
}

void Renderer::Draw(const Camera& camera) {
    const auto target = camera.Target() ? camera.Target() : picture_;
    const bool first = target != picture_ && std::ranges::find(filled_, target) == filled_.end();
    if (first) {
        DrawInto(*target, WholeOf(*target));
        Fill(kClear);
        filled_.push_back(target);
    }
    DrawInto(*target, camera.GetProjection().pixels);
    if (camera.Background()) Fill(*camera.Background());
    DrawSeen(const_cast<Camera&>(camera));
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
            if (!kept) return renderable->Paint(loose_);
            drawLoose();
            DrawQuads(*kept, (camera ? seen : renderable->GetProjection().ToClip()) * renderable->Owner().ToWorld());
        });
    }
    drawLoose();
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
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, picture_->Width(), picture_->Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    SDL_GL_SwapWindow(gl::TheWindow());
}

} // namespace engine

#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderable.h"

namespace engine {

/// Knows all cameras and renderables, and the one order in which they are drawn.
class DrawList final : public System {
public:
    static DrawList& Get() { return Engine::Get().Part<DrawList>(); }
    DrawList();

    /// The enabled cameras, in the order in which they draw.
    std::vector<Ref<Camera>> Cameras() const;

    /// Returns what a camera draws, lowest first: by sorting layer, order, farther z first, then hierarchy. Without a
    /// camera it returns the canvases that are drawn straight to the screen, after all cameras.
    std::vector<Ref<Renderable>> SeenBy(const Ref<Camera>& camera) const;

    /// One thing on the screen and the camera that shows it there. The camera is absent for a canvas without one.
    struct Entry {
        Ref<Renderable> what;
        Ref<Camera> camera;
    };
    /// Returns all that is on the screen, lowest first. What only a target shows is left out.
    std::vector<Entry> OnScreen() const;

private:
    friend class Camera;
    friend class Renderable;
    void Add(Camera& camera) { cameras_.emplace_back(camera); }
    void Remove(Camera& camera) { std::erase(cameras_, Ref<Camera>(camera)); }
    void Add(Renderable& renderable) { renderables_.emplace_back(renderable); }
    void Remove(Renderable& renderable) { std::erase(renderables_, Ref<Renderable>(renderable)); }

    std::vector<Ref<Camera>> cameras_;
    std::vector<Ref<Renderable>> renderables_;
};

} // namespace engine

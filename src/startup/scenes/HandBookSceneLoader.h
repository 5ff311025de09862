#pragma once
#include "engine/draw/Camera.h"
#include "framework/Namespace.h"

namespace game {

/// Lets a page show a stage: the page puts it below the root and gives the camera a target. It switches no scene.
class HandBookSceneLoader final : public Component {
public:
    /// Takes one out of the pool. Returns an absent reference when there is no such template.
    static Ref<HandBookSceneLoader> Load();
    /// Takes the target from the camera, and goes back to the pool.
    void Release();

    Ref<Node> Root() const { return root_; }
    Ref<Camera> SceneCamera() const { return sceneCamera_; }

    static void Describe(Fields& fields);

private:
    Ref<Node> root_;
    Ref<Camera> sceneCamera_;
};

} // namespace game

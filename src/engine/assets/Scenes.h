#pragma once
#include <functional>
#include <memory>
#include <string_view>

#include "engine/Engine.h"
#include "engine/assets/Bundles.h"
#include "engine/scene/Node.h"

namespace engine {

/// The objects with which a scene begins. Stored as a list of object JSON (see ObjectReader.h).
class Scene final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Scene;

    /// Takes over a pattern whose children are the roots of the scene.
    explicit Scene(Ref<Node> roots) : roots_(roots) {}
    ~Scene() override { Destroy(roots_); }
    const Ref<Node>& Roots() const { return roots_; }

private:
    Ref<Node> roots_;
};

/// A scene that is being loaded, or was.
class SceneLoad {
public:
    /// Runs from 0 to 1, and is 1 only when the scene is there.
    float Progress() const;
    /// The objects have woken, or the scene could not be had.
    bool Done() const { return state_ != State::Loading; }
    bool Failed() const { return state_ == State::Failed; }

private:
    friend class Scenes;
    enum class State { Loading, Loaded, Failed };
    State state_ = State::Loading;
    std::shared_ptr<const LoadCount> parts_;
};

/// Loads scenes. With Mode::Alone, a scene replaces everything except the roots that survive scenes; with
/// Mode::Additive, it is added to what is there. First all running tweens come to their end, so that nothing that
/// survives stays half-way; then the old objects are destroyed; then the new ones are made and wake together, each
/// before all children.
class Scenes final : public System {
public:
    static Scenes& Get() { return Engine::Get().Part<Scenes>(); }

    enum class Mode { Alone, Additive };

    /// Loads a scene inside this call: its objects have woken when it returns. Returns false, with an error in the log
    /// and without any change, when there is no such scene.
    bool Load(Bundle& bundle, std::string_view name, Mode mode = Mode::Alone);
    /// Loads one of the scenes that come with the program, by name or by number. Scene 0 is shown first.
    bool Load(std::string_view name, Mode mode = Mode::Alone) { return Load(BuiltIn(), name, mode); }
    bool Load(int index, Mode mode = Mode::Alone);

    /// Loads a scene in the background, while the old one goes on. `done` is called once, in a later frame, after the
    /// objects have woken.
    std::shared_ptr<const SceneLoad> LoadAsync(Bundle& bundle, std::string_view name, Mode mode = Mode::Alone,
                                               std::function<void(const SceneLoad&)> done = {});

    /// Whether no scene is being loaded.
    bool AllLoaded() const { return loading_ == 0; }

private:
    void Enter(const Scene& scene, Mode mode);

    int loading_ = 0;
};

} // namespace engine

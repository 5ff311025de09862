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
    /// 0 to 1, and 1 only when done.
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

    /// At once: the objects have woken when this returns. False, with an error and without any change, when there is no
    /// such scene.
    bool Load(Bundle& bundle, std::string_view name, Mode mode = Mode::Alone);
    /// One of the scenes that come with the program, by name or by number; 0 is the first one that is shown.
    bool Load(std::string_view name, Mode mode = Mode::Alone) { return Load(BuiltIn(), name, mode); }
    bool Load(int index, Mode mode = Mode::Alone);

    /// In the background, while the old scene goes on. `done` comes once, in a later frame, after the objects woke.
    std::shared_ptr<const SceneLoad> LoadAsync(Bundle& bundle, std::string_view name, Mode mode = Mode::Alone,
                                               std::function<void(const SceneLoad&)> done = {});

    /// Nothing is being loaded any more.
    bool AllLoaded() const { return loading_ == 0; }

private:
    void Enter(const Scene& scene, Mode mode);

    int loading_ = 0;
};

} // namespace engine

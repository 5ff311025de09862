/*
 * Reads scenes into patterns and puts copies of them among the running objects. Both ways of
 * loading end in Enter, which clears the old roots for Mode::Alone and then clones the pattern.
 * LoadAsync gets there through the bundle's background load and one more turn of the LoadQueue.
 * loading_ counts the asynchronous loads from their request until Enter is through.
 */
#include "engine/assets/Scenes.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/LoadQueue.h"
#include "engine/assets/ObjectReader.h"
#include "engine/base/Json.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Life.h"

namespace engine {

static const bool kScenesReader = RegisterAssetReader(AssetKind::Scene, [](const AssetSource& source) {
    const Json json = ParseJson(source.bytes);
    if (!json.is_array()) throw std::invalid_argument("a scene is a list of objects");
    const Life::Patterns patterns;
    // All as one object, so that references may lead from root to root.
    return std::make_shared<Scene>(ObjectReader(source.name, source.find).Build({{"children", json}}));
});

float SceneLoad::Progress() const {
    if (Done()) return 1;
    // The extra 1 stands for entering the scene: with 3 of 3 parts there, this gives 0.75 until
    // the state changes.
    return parts_ ? static_cast<float>(parts_->there) / static_cast<float>(parts_->wanted + 1) : 0;
}

bool Scenes::Load(Bundle& bundle, std::string_view name, Mode mode) {
    const auto scene = bundle.Load<Scene>(name);
    if (scene)
        Enter(*scene, mode);
    else if (!bundle.Has(AssetKind::Scene, name)) // a scene that is there but damaged was logged already
        log::Error("{} has no scene {}", bundle.Name(), name);
    return scene != nullptr;
}

bool Scenes::Load(int index, Mode mode) {
    const auto names = BuiltIn().Names(AssetKind::Scene);
    if (index >= 0 && index < static_cast<int>(names.size())) return Load(names[static_cast<size_t>(index)], mode);
    log::Error("there is no scene number {}", index);
    return false;
}

std::shared_ptr<const SceneLoad> Scenes::LoadAsync(Bundle& bundle, std::string_view name, Mode mode,
                                                   std::function<void(const SceneLoad&)> done) {
    ++loading_;
    auto load = std::make_shared<SceneLoad>();
    // Holds `load`, so that it lives on when the caller drops it. State and count are set before
    // `done` runs, which may thus ask for Done() or AllLoaded().
    const auto enter = [this, load, mode, done = std::move(done)](const std::shared_ptr<Scene>& scene) {
        if (scene) Enter(*scene, mode);
        load->state_ = scene ? SceneLoad::State::Loaded : SceneLoad::State::Failed;
        --loading_;
        if (done) done(*load);
    };
    load->parts_ = bundle.LoadAsync<Scene>(name, [enter](std::shared_ptr<Scene> scene) {
        // A scene that is in memory already would arrive inside this call, and destroy the caller in the middle of its
        // work.
        LoadQueue::Get().Add({}, [enter, scene = std::move(scene)] { enter(scene); });
    });
    return load;
}

void Scenes::Enter(const Scene& scene, Mode mode) {
    if (mode == Mode::Alone) {
        CompleteAllTweens();
        for (const auto& root : RootNodes())
            if (root && !root->SurvivesScenes()) Destroy(root);
    }

    const Life::Together together;
    // The copy is one holder with the roots of the scene as its children. They move out, keeping
    // their local placement, before the holder is destroyed, so that it doesn't take them along.
    const auto holder = Clone(scene.Roots());
    for (const auto& root : holder->Children()) root->SetParent({}, Node::Keep::Local);
    Destroy(holder);
}

} // namespace engine

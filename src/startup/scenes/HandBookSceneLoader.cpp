/*
 * Borrows the scene of the handbook from the asset pool with Load and returns it with Release,
 * after which the node belongs to the pool again.
 */
#include "startup/scenes/HandBookSceneLoader.h"

#include "framework/assets/AssetPoolManager.h"

namespace game {

ENGINE_COMPONENT(HandBookSceneLoader);

Ref<HandBookSceneLoader> HandBookSceneLoader::Load() {
    const auto node = AssetPoolManager::Instance().Load("uiprefab/handbook.bundle", "HandBookSceneLoader");
    return node ? node->Get<HandBookSceneLoader>() : nullptr;
}

void HandBookSceneLoader::Release() {
    // The pool may hand the node out again, so the camera lets go of its target first.
    if (sceneCamera_) sceneCamera_->SetTarget(nullptr);
    AssetPoolManager::Instance().Release(Owner());
}

void HandBookSceneLoader::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<HandBookSceneLoader>("root", &HandBookSceneLoader::root_)
        .Add<HandBookSceneLoader>("sceneCamera", &HandBookSceneLoader::sceneCamera_);
}

} // namespace game

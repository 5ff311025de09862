/*
 * Loads a stage's scenery, lets the camera of a separate viewer draw it into a render target, and
 * puts that on an image of the page. What Show takes is given back by one action at the end of the
 * scope, which Clear, the next different stage or the closing page sets off.
 */
#include "ui/kit/StageBackdrop.h"

#include "engine/assets/Template.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Screen.h"
#include "framework/assets/AssetLoadManager.h"
#include "startup/scenes/HandBookSceneLoader.h"
#include "tables/fights/Stage.h"

namespace game {

StageBackdrop::StageBackdrop(UIBase* page, const char* image) : page_(*page), image_(page, image) {}

void StageBackdrop::Show(const std::string& stageRes) {
    if (scenery_ && stageRes == stageRes_) return;
    Clear();
    // Only the bundle path is in lower case: "Forest" is loaded as "Forest" from
    // "scene/forest.bundle".
    const auto bundle = LowerCase(fmt::format("scene/{}.bundle", stageRes));
    const auto stage = AssetLoadManager::LoadAsset<Template>(bundle, stageRes);
    const auto viewer = stage ? HandBookSceneLoader::Load() : nullptr;
    if (!viewer) return;

    const auto target =
        std::make_shared<RenderTarget>(static_cast<int>(kDesignSize.x), static_cast<int>(kDesignSize.y));
    viewer->SceneCamera()->SetTarget(target);
    image_->SetTexture(target);
    scenery_ = stage->Instantiate(viewer->Root());
    stageRes_ = stageRes;

    // Captures its own references instead of reading members, and unloads the bundle only after
    // the scenery made from it is destroyed.
    shown_.AtEnd([image = Ref<RawImage>(image_), scenery = scenery_, viewer, bundle] {
        if (image) image->SetTexture(nullptr);
        Destroy(scenery);
        // The viewer belongs to the scene, which may have ended before the page.
        if (!viewer) return;
        viewer->Release();
        AssetLoadManager::UnLoad(bundle);
    });
    // Does nothing once this scenery has been replaced, so it can't clear a later one.
    page_.WhileOpen().AtEnd(shown_.Guard([this] { Clear(); }));
}

void StageBackdrop::ShowStage(int stageId) {
    const auto* stage = StageCSVData::Instance().getInfoByID(stageId);
    stage ? Show(stage->StageRes) : Clear();
}

} // namespace game

/*
 * Shows the sights of the handbook, as tiles and on a page of their own. The type of an entry
 * decides whether its big asset is loaded as a picture or built as a stage and filmed into a
 * texture. Both ways end in the same RawImage, and what they took is given back when the scope of
 * the open page ends.
 */
#include "card_detail/handbook/Page_HandBookTravel.h"

#include "card_detail/model/HandBookManager.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "engine/assets/Template.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/objects/Util.h"
#include "startup/scenes/HandBookSceneLoader.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Com_HandBookTravel_Item);
ENGINE_COMPONENT(Page_HandBookTravel);
ENGINE_COMPONENT(Page_HandBookTravelTip);

void Com_HandBookTravel_Item::Fresh(const HandBookTravelCSVDataInfo* entry) {
    ShowSprite(Img_Icon, entry->BundleSmallImg, entry->SmallImg);
    ShowEntry(entry->Name, HandBookManager::Instance().CheckTravel(entry->ID));
}

void Page_HandBookTravelTip::Fresh(const HandBookTravelCSVDataInfo& entry) {
    enum { kPicture = 1, kScene };
    Txt_Name->SetText(entry.Name);
    // The image is emptied before its bundle is unloaded, so that it does not go on showing an
    // asset that is gone. The bundle's name is copied, because this runs long after Fresh has
    // returned.
    WhileOpen().AtEnd([picture = Ref<RawImage>(Raw_Content), bundle = entry.BundleBigImg] {
        if (!picture) return; // the whole scene is going
        LoadInto(picture, "", "");
        AssetLoadManager::UnLoad(bundle);
    });
    if (entry.TagType == kPicture) LoadInto(Raw_Content, entry.BundleBigImg, entry.BigImg);
    if (entry.TagType == kScene) ShowScene(entry);
}

void Page_HandBookTravelTip::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_HANDBOOK_TRAVEL"});
}

void Page_HandBookTravelTip::ShowScene(const HandBookTravelCSVDataInfo& entry) {
    constexpr int kWidth = 2342, kHeight = 1080;
    const auto pattern = AssetLoadManager::LoadAsset<Template>(entry.BundleBigImg, entry.BigImg);
    // The viewer is loaded only once the stage is there, so a failed load leaves no viewer behind
    // to release.
    const auto viewer = pattern ? HandBookSceneLoader::Load() : nullptr;
    if (!viewer) return;
    // The camera draws into this target and the image shows it, which is how the stage appears
    // inside the page.
    const auto film = std::make_shared<RenderTarget>(kWidth, kHeight);
    viewer->SceneCamera()->SetTarget(film);
    Raw_Content->SetTexture(film);
    const auto scene = pattern->Instantiate();
    scene->SetParent(viewer->Root(), Node::Keep::Local);
    // The stage hangs under the viewer's root, so it is destroyed before the viewer is released.
    WhileOpen().AtEnd([viewer, scene] {
        Destroy(scene);
        if (viewer) viewer->Release();
    });
}

} // namespace game

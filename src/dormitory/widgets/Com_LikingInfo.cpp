/*
 * Shows a liking level as a heart and finds the pictures of a unit by its id. Both ways to refresh
 * the heart end in the one that takes a level and a maximum, from which the number and the fill
 * follow. ShowUnitCard looks among the roles first and treats any other id as a card.
 */
#include "dormitory/widgets/Com_LikingInfo.h"

#include "common/widgets/Pictures.h"
#include "dormitory/model/DormitoryManager.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_LikingInfo);

void Com_LikingInfo::Fresh(int unitId) {
    const auto [level, maxLevel] = DormitoryManager::GetUnitLiking(unitId);
    Fresh(level, maxLevel);
}

void Com_LikingInfo::Fresh(int nowLv, int maxLv) {
    likingLv->SetText(std::to_string(nowLv));
    liking->SetFill(LikingProgress{nowLv, maxLv}.Share());
}

void ShowUnitPortrait(Ref<Image> image, int unitId) {
    const auto art = AnimationUtil::GetAssetInfo(unitId, 0).value_or(IAssetInfo());
    ShowSprite(image, art.BundlePortraitRes, art.PortraitRes);
}

void ShowUnitCard(Ref<Image> frame, Ref<Image> picture, int unitId) {
    if (const auto* role = RoleCSVData::Instance().Lookup(unitId)) {
        ShowSprite(frame, role->CardBgBundle, role->CardbgImg);
        return ShowSprite(picture, role->CardBundle, role->CardImg);
    }
    const auto* card = CardCSVData::Instance().getInfoByID(unitId);
    // Frame and picture are looked up apart, so a missing row leaves just its own image untouched.
    if (const auto* quality = card ? QualityCSVData::Instance().getInfoByID(card->Rank) : nullptr)
        ShowSprite(frame, quality->CardBundle, quality->CardImg);
    if (const auto* skin = AnimationUtil::GetSkinInfo(unitId))
        ShowSprite(picture, skin->BundleCardEntityImg, skin->CardEntityImg);
}

} // namespace game

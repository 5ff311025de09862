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

} // namespace game

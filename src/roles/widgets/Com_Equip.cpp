/*
 * Fills two equipment icons, one from an owned piece or a bare table row, the other from an owned
 * piece whose table row supplies its pictures and level.
 */
#include "roles/widgets/Com_Equip.h"

#include "common/widgets/Pictures.h"
#include "roles/model/BackpackManager.h"
#include "tables/items/Equip.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_Equip);
ENGINE_COMPONENT(Com_SpecailEquip);

void Com_Equip::Refresh(const Equip& equip, bool isRefreshArrows) {
    icon_->InitItemData(equip);
    // The arrow needs both the caller's request and a failed CheckMaxMainAttributte for this
    // DefId.
    Img_Better->SetActive(isRefreshArrows && !BackpackManager::Instance().CheckMaxMainAttributte(equip.DefId));
}

void Com_Equip::Refresh(const EquipCSVDataInfo& equip) {
    icon_->Refresh({pb::RESOURCE_ITEM, equip.ID, 1});
    Img_Better->SetActive(false);
}

void Com_SpecailEquip::Refresh(const Equip& equip) {
    const auto* conf = equip.Config();
    if (!conf) return;
    const auto* quality = QualityCSVData::Instance().getInfoByID(conf->Quality);
    ShowSprite(Img_Frame, atlas::kCommon, quality ? quality->EquipSpecailBg : "");
    ShowSprite(Img_Equip, conf->BundleEquipPic, conf->EquipPic);
    Txt_Lv->SetText(fmt::format("Lv.{}", conf->Level));
    // Level 0 leaves the text blank, while level 3 reads "+3".
    Txt_StrengthenLv->SetText(equip.Level == 0 ? "" : fmt::format("+{}", equip.Level));
}

} // namespace game

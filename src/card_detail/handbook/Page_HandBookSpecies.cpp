/*
 * Draws the tiles of the creatures and the tip that shows one of them moving. The tile hides the
 * picture of a creature that was not met, but still gives its name. The tip writes its texts at
 * once and brings in the skeleton when it has loaded.
 */
#include "card_detail/handbook/Page_HandBookSpecies.h"

#include "card_detail/model/HandBookManager.h"
#include "common/widgets/Pictures.h"
#include "framework/util/StringUtil.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Com_HandBookSpecies_Item);
ENGINE_COMPONENT(Page_HandBookSpecies);
ENGINE_COMPONENT(Page_HandBookSpeciesTip);

void Com_HandBookSpecies_Item::Fresh(const HandBookSpeciesCSVDataInfo* entry) {
    // The TagType of the third tab, since HandBookPage adds 1 to the tab's index.
    constexpr int kBossTab = 3;
    const bool unlocked = HandBookManager::Instance().CheckSpecies(entry->ID);
    // What a creature looks like is a secret until it is met.
    ShowSprite(Img_Icon, entry->BundleSmallImg, unlocked ? entry->SmallImg : "");
    Img_BossFrame->SetActive(entry->TagType == kBossTab);
    ShowEntry(entry->Name, unlocked);
}

void Page_HandBookSpeciesTip::Fresh(const HandBookSpeciesCSVDataInfo& entry) {
    Txt_Name->SetText(entry.Name);
    Txt_Desc->SetText(entry.Desc);
    // Hidden until the load is done, so that no earlier or unfinished figure shows. The callback
    // copies the skin, as it may run after the reference to the entry has ended.
    SkeG_Card->Owner().SetActive(false);
    LoadInto(SkeG_Card, entry.BundleExLithography, entry.ExLithography, [this, skin = entry.Skin] {
        SkeG_Card->Owner().SetActive(true);
        // A row without a skin falls back to the one named default.
        SkeG_Card->SetSkin(StringUtil::IsEmpty(skin) ? "default" : skin);
        SkeG_Card->Play("idle", true);
    });
}

void Page_HandBookSpeciesTip::OnCreate() {
    SetCloseInfo(Tran_Bg);
    Tap(GO_Close, [this] { Close(); });
}

} // namespace game

/*
 * Fills the small views of the bag page: its cells, its type tabs and the preview of a sale. Each
 * refresh sets the view anew from its arguments, since the same view is used for one record after
 * another. SalePreview splits the proceeds into gold, one kind of chip and the strengthening
 * materials, and builds a row for each material.
 */
#include "roles/bag/BagParts.h"

#include "common/widgets/Pictures.h"
#include "framework/util/StringUtil.h"
#include "tables/items/Item.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_BackItem);
ENGINE_COMPONENT(Com_TypeDetail);
ENGINE_COMPONENT(Com_BackpackExpItem);
ENGINE_COMPONENT(SalePreview);

void Com_BackItem::Refresh(ItemPtr item, bool openSell, bool ticked) {
    item_ = std::move(item);
    // An empty slot has no info, so the name and the red point are cleared before the early
    // return; a reused cell would otherwise keep those of its last item.
    const auto info = item_ ? item_->ItemInfo() : std::nullopt;
    Txt_Name->SetText(info ? info->Name : "");
    // Marks usable items, except those of type ITEM_PHYSICAL_STONE.
    Img_redpoint->SetActive(info && info->CanUse && info->ItemType != pb::ITEM_PHYSICAL_STONE);
    icon_->Active(item_ != nullptr);
    if (!item_) return;
    icon_->InitItemData(*item_, {.worn = true});
    icon_->Sell(openSell);
    icon_->SellSelect(ticked);
}

void Com_TypeDetail::Refresh(const ItemBackpackTypeCSVDataInfo* itemBackType, bool selected) {
    Img_SelectBg->SetActive(selected);
    Txt_TypeName->SetColor(selected ? colors::kText : colors::kSoft);
    if (!itemBackType) {
        Txt_TypeName->SetText(LocalizationManager::GetLocalString("UI_BACKPACK_ALL"));
        return ShowSprite(Img_Icon, atlas::kKnapsack, selected ? "04_icon_kn_whole-" : "04_icon_kn_whole02");
    }
    Txt_TypeName->SetText(itemBackType->Desc);
    const bool lit = selected && !StringUtil::IsEmpty(itemBackType->ImagUnselected);
    ShowSprite(Img_Icon, atlas::kKnapsack, lit ? itemBackType->ImgSelected : itemBackType->ImagUnselected);
}

void Com_BackpackExpItem::Refersh(const ResourceItem& material) {
    // The icon's own count is off because Txt_Num shows the number.
    icon_->Refresh(material, {.count = false});
    Txt_Num->SetText(std::to_string(material.Num));
}

void SalePreview::Show(const Resource& proceeds) {
    const int chipId = *Constant<int>(DiscreteCSVData::Instance(), "BACKPACK_EQUIP_CHIP_ID");
    ShowSmallIcon(Img_Chip, pb::RESOURCE_ITEM, chipId);
    Txt_ChipNum->SetText(std::to_string(proceeds.FindItemNum(pb::RESOURCE_ITEM, chipId)));
    Txt_GoldNum->SetText(std::to_string(proceeds.FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD)));

    auto rows = ItemCSVData::Instance().GetItemCSVDataInfoByItemType(pb::ITEM_EQUIP_STRENGTHEN);
    // The stable sort keeps the table's order among materials of equal quality.
    std::ranges::stable_sort(rows, {}, &ItemCSVDataInfo::Quality);
    ResourceItems materials;
    std::int64_t total = 0;
    // Each material gets a row, even with a count of 0. Counts of 3, 0 and 5 give three rows and a
    // total of 8.
    for (const auto* row : rows)
        total +=
            materials.emplace_back(pb::RESOURCE_ITEM, row->ID, proceeds.FindItemNum(pb::RESOURCE_ITEM, row->ID)).Num;
    Txt_ExpNum->SetText(std::to_string(total));
    materials_.Show(materials, &Com_BackpackExpItem::Refersh);
}

void SalePreview::OnCreate() {
    Tap(Tran_Exp, kPlain, [this] { materials_.Parent()->SetActive(!materials_.Parent()->ActiveSelf()); });
}

} // namespace game

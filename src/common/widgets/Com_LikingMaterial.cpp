/*
 * Wraps an item icon with a label for suits. Refresh translates the look of a material into that
 * of the icon; the other two entry points turn a bag item or goods into a resource and end in
 * Refresh, unless the item is null.
 */
#include "common/widgets/Com_LikingMaterial.h"

#include "roles/model/Item.h"
#include "tables/items/Equip.h"

namespace game {

ENGINE_COMPONENT(Com_LikingMaterial);

void Com_LikingMaterial::Refresh(const ResourceItem& item, const MaterialLook& look) {
    const auto* equip = item.Type == pb::RESOURCE_ITEM ? EquipCSVData::Instance().Lookup(item.Id) : nullptr;
    icon_->Active(true);
    icon_->Refresh(item, {.count = look.count,
                          .name = look.name,
                          .received = look.received,
                          .marks = equip ? !look.suitText : look.printMarks});
    // Has to follow the icon's Refresh, which writes the plain number: 3 becomes x3. A single
    // piece of equipment is left out, since ShowCount would bring its hidden count back.
    if (look.count && look.numMark && !(equip && item.Num < 2)) icon_->ShowCount(fmt::format("x{}", item.Num));
    Tran_suit->SetActive(look.suitText && equip && equip->SuitId != 0);
    Owner().SetLocalScale(look.scale);
}

void Com_LikingMaterial::InitItemData(const Item* item, const MaterialLook& look) {
    if (item) return Refresh(item->ItemToResourceItem(), look);
    icon_->Active(false);
    Tran_suit->SetActive(false);
}

void Com_LikingMaterial::RefreshGoods(std::string bundle, std::string asset, int count) {
    Refresh({std::move(bundle), std::move(asset), count}, {.count = count > 0});
}

} // namespace game

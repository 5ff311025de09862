/*
 * Registers the equipment tables, turns a piece into item info and lists what can be forged. The
 * list starts from the recipes, not from the pieces, and is then sorted by suit and by place among
 * the toggles.
 */
#include "tables/items/Equip.h"

namespace game {

static const bool kEquipTables = RegisterTables<EquipCSVData, EquipLevelAttributeCSVData, EquipLevelExpCSVData,
                                                EquipSecondAttributeCSVData, EquipPartCSVData, EquipForgeCSVData>();

EquipCSVDataInfo::operator ItemInfo() const {
    ItemInfo info{{.Type = pb::RESOURCE_ITEM,
                   .Quality = Quality,
                   .Bundle = BundleEquipPic,
                   .Asset = EquipPic,
                   .Name = Name,
                   .Desc = Desc}};
    info.DefId = ID;
    info.StackNum = 1;
    info.CanSale = Sale;
    info.ItemType = pb::ITEM_EQUIP;
    return info;
}

EquipCSVData::Rows EquipForgeCSVData::GetEquipDatas(int suitId, pb::EquipPart equipPart) const {
    EquipCSVData::Rows pieces;
    for (const auto& recipe : mDataInfoList()) {
        const auto* piece = EquipCSVData::Instance().getInfoByID(recipe.ID);
        // A recipe whose piece has no row or no proper part is left out even when all parts are
        // asked for.
        if (!piece || piece->EquipPart == pb::EQUIP_PART_DEFAULT || !pb::EquipPart_IsValid(piece->EquipPart)) continue;
        if (suitId != 0 && piece->SuitId != suitId) continue;
        if (equipPart == pb::EQUIP_PART_DEFAULT || piece->EquipPart == equipPart) pieces.push_back(piece);
    }
    std::ranges::stable_sort(pieces, Sort);
    return pieces;
}

int EquipForgeCSVData::GetEquipPartOrder(int equipPart) {
    // A missing value gives end(), so with eleven entries the helmet is at 1 and an unknown part
    // at 11.
    return static_cast<int>(std::ranges::find(EquipParts, equipPart) - EquipParts.begin());
}

bool EquipForgeCSVData::Sort(const EquipCSVDataInfo* first, const EquipCSVDataInfo* second) {
    if (first->SuitId != second->SuitId) return first->SuitId > second->SuitId;
    return GetEquipPartOrder(first->EquipPart) < GetEquipPartOrder(second->EquipPart);
}

} // namespace game

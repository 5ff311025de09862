#include "tables/cards/CardSkin.h"

namespace game {

static const bool kRegistered = RegisterTables<CardSkinCSVData>();

CardSkinCSVDataInfo::operator IAssetInfo() const {
    return {.BundleModelID = BundleModelID,
            .ModelID = ModelID,
            .BundleModel = BundleModel,
            .Model = Model,
            .BundleLithography = BundleLithography,
            .Lithography = Lithography,
            .BundleExtractLith = BundleExtractLith,
            .ExtractLith = ExtractLith,
            .BundleCutin = BundleCutin,
            .Cutin = Cutin,
            .UnitType = pb::UNIT_TYPE_CARD,
            .Name = Name,
            .ID = ID,
            .BundlePortraitRes = BundlePortraitRes,
            .PortraitRes = PortraitRes};
}

CardSkinCSVDataInfo::operator ResourceInfo() const {
    return {.Type = pb::RESOURCE_CARD_SKIN,
            .Quality = pb::QUALITY_GOLDEN,
            .Bundle = BundleItemPic,
            .Asset = ItemPic,
            .Name = Name,
            .Desc = Des};
}

const ProBox* CardSkinCSVData::GetCurSkinAttribute(int skinId) const {
    const auto* skin = getInfoByID(skinId, false);
    return skin && !skin->Attribute.IsEmpty() ? &*skin->Attribute : nullptr;
}

} // namespace game

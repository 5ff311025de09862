/*
 * Registers the skin table, hands a skin's row over as an asset or a resource, and puts its
 * attribute bonus into words. The description builds on the bonus lookup, then takes each
 * attribute's name from the property table and the phrase's form from the localization.
 */
#include "tables/cards/CardSkin.h"

#include <fmt/ranges.h>

#include "tables/system/Localization.h"
#include "tables/system/Property.h"

namespace game {

static const bool kCardSkinTables = RegisterTables<CardSkinCSVData>();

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
    // The row has no quality column, so all skins get the same one.
    return {.Type = pb::RESOURCE_CARD_SKIN,
            .Quality = pb::QUALITY_GOLDEN,
            .Bundle = BundleItemPic,
            .Asset = ItemPic,
            .Name = Name,
            .Desc = Des};
}

const ProBox* CardSkinCSVData::GetCurSkinAttribute(int skinId) const {
    const auto* skin = getInfoByID(skinId, false);
    // A cell of "0" counts as empty too. The pointer leads into the row's own cell, so it must not
    // outlive the row.
    return skin && !skin->Attribute.IsEmpty() ? &*skin->Attribute : nullptr;
}

std::string CardSkinCSVData::GetCurSkinAttributeDesc(int skinId) const {
    const ProBox* bonus = GetCurSkinAttribute(skinId);
    if (!bonus) return {};
    Strings phrases;
    // Walking the enum instead of the cell fixes the order of the phrases by property number,
    // however the text was written.
    for (int number = 0; number <= pb::Property_MAX; ++number) {
        const auto pro = static_cast<pb::Property>(number);
        // Zero and negative values give no phrase, so a skin that only lowers attributes yields an
        // empty string.
        if (bonus->Get(pro) <= 0) continue;
        if (const auto* row = PropertyCSVData::Instance().OfProperty(pro))
            phrases.push_back(
                LocalizationManager::GetFormatLocalString("ATTR_ADD_DESC", row->Name.Text(), bonus->Get(pro)));
    }
    return fmt::to_string(fmt::join(phrases, ","));
}

} // namespace game

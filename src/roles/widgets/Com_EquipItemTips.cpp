#include "roles/widgets/Com_EquipItemTips.h"

#include <sstream>

#include "cards/model/ProBoxes.h"
#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "roles/model/Item.h"
#include "tables/items/Equip.h"
#include "tables/items/Suit.h"
#include "tables/system/Localization.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_EquipItemTips);

namespace {

std::vector<AttributeLine> SecondAttributeLines(const EquipCSVDataInfo& conf, int level) {
    std::vector<AttributeLine> lines;
    const Ints &ids = conf.SecondAttributesInts(), &unlockLevels = conf.SecondUnlockLvInts();
    for (std::size_t index = 0; index < std::min(ids.size(), unlockLevels.size()); ++index) {
        const auto* row = EquipSecondAttributeCSVData::Instance().Lookup(ids[index]);
        if (!row || row->Attribute->empty()) continue;
        const ProVal& attribute = row->Attribute->front();
        const auto* property = PropertyCSVData::Instance().OfProperty(attribute.Pro);
        if (!property) continue;
        AttributeLine line{property->Name, ProUtil::ProToString(attribute.Pro, attribute.Val),
                           level >= unlockLevels[index]};
        if (!line.active)
            line.name += fmt::format(
                " ({})", LocalizationManager::GetFormatLocalString("UI_EQUIP_SEC_ATTR_ACTIVE", unlockLevels[index]));
        lines.push_back(std::move(line));
    }
    return lines;
}

} // namespace

void Com_EquipItemTips::ReFresh(const Equip& equip) {
    const auto* conf = equip.Config();
    if (!conf) return;
    icon_->InitItemData(equip, {.count = false});
    Txt_Name->SetText(conf->Name);
    const auto* part = EquipPartCSVData::Instance().getInfoByID(conf->EquipPart);
    Txt_Part->SetText(part ? LocalizationManager::GetFormatLocalString("UI_EQUIP_ROLE_DESC", std::string(part->Name))
                           : "");
    ShowMainAttribute(equip);
    secondAttributes_.Show(SecondAttributeLines(*conf, equip.Level), &Com_EquipAttribute::Refresh);
    refreshEquipPrice(equip);
    refreshSuit(conf->SuitId);
}

void Com_EquipItemTips::ShowMainAttribute(const Equip& equip) {
    const auto* level = equip.LevelConfig();
    const auto* property = level ? PropertyCSVData::Instance().OfProperty(level->MainAttributeAttr()) : nullptr;
    Util::SetActive(Tran_Main, property != nullptr);
    if (!property) return;
    ShowSprite(Img_MainType, atlas::kKnapsack, property->EquipMainAttrPic);
    Txt_MainName->SetText(property->Name);
    Txt_MainValue->SetText(ProUtil::ProToString(level->MainAttributeAttr(), level->MainAttribute->Val));
}

void Com_EquipItemTips::refreshEquipPrice(const Equip& equip) {
    const auto proceeds = equip.GetResolveResource().value_or(Resource()).ToViewListItem();
    Util::SetActive(Tran_Price, !proceeds.empty());
    if (proceeds.empty()) return;
    ShowSmallIcon(Img_Currency, proceeds.front().Type, proceeds.front().Id);
    Txt_Price->SetText(std::to_string(proceeds.front().Num));
}

void Com_EquipItemTips::refreshSuit(int suitId) {
    const auto* suit = SuitCSVData::Instance().Lookup(suitId);
    Util::SetActive(Tran_Suit, suit != nullptr);
    if (!suit) return;
    ShowSprite(Img_Suit, atlas::kKnapsack, suit->SuitImg);
    Txt_SuitName->SetText(suit->Name);

    std::vector<AttributeLine> lines;
    std::string count;
    for (const auto* bonus : SuitAttributeCSVData::Instance().SuitItems(suitId)) {
        count = fmt::format("(0/{})", bonus->ActiveItem);
        std::istringstream effects{std::string(bonus->Desc)};
        for (std::string effect; std::getline(effects, effect, ';');) lines.push_back({effect, count, false});
    }
    Txt_SuitCount->SetText(count);
    suitLines_.Show(lines, &Com_EquipAttribute::Refresh);
    suitLines_.Parent()->SetAnchoredPosition({});
}

} // namespace game

/*
 * Draws one icon for a resource, a card or an item of the bag. Refresh is the full pass: it looks
 * up the tables, fills picture, count and type marks, and hides what belongs to an owned item or a
 * list. InitItemData runs Refresh first and then turns on the marks of the owned item; Select,
 * Sell and RefreshLock likewise have to come after a Refresh. The last thing shown is remembered
 * for the tip, the level and the lock.
 */
#include "common/widgets/Com_Item.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "framework/objects/SceneObjects.h"
#include "framework/objects/Util.h"
#include "roles/model/Item.h"
#include "tables/cards/Card.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Suit.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_Item);

namespace {

/// The layout is drawn for this side, and scaled to any other.
constexpr float kIconSide = 128;
constexpr float kCountFont = 30;
constexpr float kPortraitScale = 0.9f;
constexpr int kLastGrainPrintSlot = 6;

// Quality 0 or below is read as row 1. The result may still be null when the table lacks the row.
const QualityCSVDataInfo* QualityRow(int quality) {
    return QualityCSVData::Instance().getInfoByID(std::max(quality, 1));
}

// A custom picture skips the tables, so its name and quality stay at their defaults. For a card
// only the picture is replaced by that of its skin.
ResourceInfo DescriptionOf(const ResourceItem& item, bool wornSkin) {
    if (item.IsUseCutomAsset) return {.Bundle = item.Bundle, .Asset = item.Img};
    auto info = CsvUtil::GetResourceInfo(item.Type, item.Id).value_or(ResourceInfo());
    const auto* card = item.Type == pb::RESOURCE_CARD ? CardCSVData::Instance().Lookup(item.Id) : nullptr;
    if (const auto* skin = !card ? nullptr : wornSkin ? card->Info() : card->asset()) {
        info.Bundle = skin->BundlePortraitRes;
        info.Asset = skin->PortraitRes;
    }
    return info;
}

} // namespace

void Com_Item::Refresh(const ResourceItem& item, const ItemLook& look) {
    resItem_ = item;
    // Cards and currencies have numbers of their own, which may equal that of a piece of equipment.
    const bool isItem = item.Type == pb::RESOURCE_ITEM;
    const auto* equip = isItem ? EquipCSVData::Instance().Lookup(item.Id) : nullptr;
    const auto* print = isItem && look.marks ? GrainPrintCSVData::Instance().Lookup(item.Id) : nullptr;
    // Taken from the table and not from look.marks, so the lock works even on an icon without
    // marks.
    isEquipment_ = equip != nullptr;

    ShowPicture(item, look.wornSkin);
    ShowCount(std::to_string(item.Num));
    // ShowCount has just switched the number on, so this has to follow it. A single piece of
    // equipment shows no count, while a single potion shows 1.
    Util::SetActive(Txt_Num, look.count && !((equip || print) && item.Num < 2));
    ShowEquipment(look.marks ? equip : nullptr);
    Tran_GrainPrint->SetActive(print != nullptr);
    if (print) ShowGrainPrint(*print, print->InitStar);

    Util::SetActive(Txt_Name, look.name);
    Img_Bg->SetActive(look.plate);
    Tran_Recive->SetActive(look.received);
    Img_Gou->SetActive(look.ticked);
    Img_FirstPass->SetActive(item.FirstPass);
    Img_StarReward->SetActive(item.StarReward);
    // An icon may be used again for another thing, so marks that only InitItemData or a list turns
    // on are cleared here.
    for (const AnyNode mark :
         std::initializer_list<AnyNode>{Txt_StrengthenLv, Img_Lock, Txt_GPLv, Txt_GPInlay, Img_Select, Tran_Select})
        Util::SetActive(mark, false);
    Resize(look.size);
}

void Com_Item::InitItemData(const Item& item, const ItemLook& look) {
    Refresh(item.ItemToResourceItem(), look);
    if (const auto* equip = item.As<Equip>()) {
        Txt_StrengthenLv->SetText(fmt::format("+{}", equip->Level));
        Util::SetActive(Txt_StrengthenLv, equip->Level > 0);
        RefreshLock(equip->Bind.Value());
    } else if (const auto* print = item.As<GrainPrint>()) {
        Txt_GPLv->SetText(fmt::format("Lv.{}", print->Level));
        Util::SetActive(Txt_GPLv, true);
        // Set directly, because RefreshLock ignores what isn't equipment.
        Img_Lock->SetActive(print->Bind);
        Txt_GPInlay->SetActive(look.worn && print->CardId != 0);
        // Replaces the stars that Refresh drew from InitStar with those the print has now.
        if (const auto* conf = print->Config()) freshGPStar(*conf, print->Star);
    }
}

void Com_Item::ShowCount(std::string text) {
    Util::SetActive(Txt_Num, true);
    Txt_Num->SetText(std::move(text));
    ShrinkToFit(*Txt_Num, kCountFont);
}

void Com_Item::Select(bool selected) { Img_Select->SetActive(selected); }

void Com_Item::Sell(bool isOn) { Tran_Select->SetActive(isOn); }

void Com_Item::SellSelect(bool selected) { Img_Tick->SetActive(selected); }

void Com_Item::RefreshLock(bool bind) {
    if (isEquipment_) Img_Lock->SetActive(bind);
}

void Com_Item::freshGPStar(const GrainPrintCSVDataInfo& conf, int star) {
    // With 6 children, a MaxStar of 4 and 3 stars, position starts at -2: two children are hidden,
    // the next three are lit and the last is unlit.
    int position = conf.MaxStar - Tran_Stars->ChildCount(); // the last children form the row
    for (const auto& child : Tran_Stars->Children()) {
        child->SetActive(position >= 0);
        Util::SetSprite(child->Get<Image>(), atlas::kCommon, position < star ? "00_wy_star_01" : "00_wy_star_02");
        ++position;
    }
}

void Com_Item::ShowTip() const { OpenItemTip(resItem_); }

void Com_Item::ShowPicture(const ResourceItem& item, bool wornSkin) {
    const ResourceInfo info = DescriptionOf(item, wornSkin);
    const bool isCard = item.Type == pb::RESOURCE_CARD;
    Txt_Name->SetText(info.Name);
    ShowSprite(Img_Item, info.Bundle, info.Asset);
    // Written for both cases, since an icon that showed a card may show an item next.
    Img_Item->Owner().SetLocalScale(isCard ? kPortraitScale : 1);
    const auto* quality = QualityRow(info.Quality);
    if (!quality) return;
    if (isCard)
        Util::SetSprite(Img_Q, quality->CardHeadBundle, quality->CardHeadBg);
    else
        Util::SetSprite(Img_Q, atlas::kCommon, quality->ItemBg);
}

void Com_Item::ShowEquipment(const EquipCSVDataInfo* equip) {
    // Reads resItem_, so Refresh has to store the new item before it comes here.
    Util::SetActive(Txt_Lv, equip && resItem_.Num < 2);
    if (equip) Txt_Lv->SetText(fmt::format("LV.{}", equip->Level));
    const auto* suit = equip ? SuitCSVData::Instance().Lookup(equip->SuitId) : nullptr;
    ShowSprite(Img_EquipType, atlas::kKnapsack, suit ? suit->SuitImg : "");
}

void Com_Item::Resize(float size) {
    if (size > 0) Owner().SetSize({size, size});
    // The shorter side counts: an icon of 96 by 128 scales its body to 0.75.
    Tran_Body->SetLocalScale(std::min(Owner().Width(), Owner().Height()) / kIconSide);
}

void Com_Item::ShowGrainPrint(const GrainPrintCSVDataInfo& conf, int star) {
    // Positions 1 to 6 have a slot; others take the picture without one and pass 0 for the
    // rotation.
    const bool hasSlot = conf.Position > 0 && conf.Position <= kLastGrainPrintSlot;
    if (const auto* quality = QualityRow(conf.Quality)) {
        if (hasSlot)
            ShowSprite(Img_GPoint, quality->BundleGrainPrintImg, quality->GrainPrintImg);
        else
            ShowSprite(Img_GPoint, quality->BundleGPNoPosImg, quality->GPNoPosImgImg);
    }
    Img_GPoint->Owner().SetLocalRotation(MiscUtil::GrainPirntRatation(hasSlot ? conf.Position : 0));
    ShowElement(Img_AtkEle, conf.ele());
    freshGPStar(conf, star);
}

} // namespace game

/*
 * Draws what the goods of different stores share: reward, name, price, limit and sold-out mask.
 * Show writes or hides each part on every call, so a reused cell keeps nothing of its former
 * goods.
 */
#include "shop/stores/GoodsRow.h"

#include "framework/util/MiscUtil.h"
#include "player/model/PlayerDataManager.h"
#include "shop/widgets/Offers.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_Currency);

void GoodsRow::OnCreate() {
    // The empty handler gives the mask a tap of its own, so that a tap on sold-out goods has no
    // effect.
    Tap(Tran_Mask, kPlain, [] {});
}

void GoodsRow::Show(const std::optional<Resource>& reward, const std::optional<Resource>& price, bool affordable,
                    std::string limit, bool soldOut, const ItemLook& look) {
    const auto item = FirstItem(reward), cost = FirstItem(price);
    Img_Item->SetActive(item.has_value());
    if (item) icon_->Refresh(*item, look);
    // Each lookup depends on the one before it. Where one finds nothing, the name and the quality
    // picture are emptied instead of keeping old values.
    const auto info = item ? PlayerDataManager::Instance().GetResourceInfo(item->Type, item->Id) : std::nullopt;
    const auto* quality = info ? QualityCSVData::Instance().Lookup(info->Quality) : nullptr;
    ShowSprite(Img_Quality, quality ? quality->BundleShopImg : "", quality ? quality->ShopImg : "");
    Txt_GoodsName->SetText(info ? info->Name : "");
    Img_MoneyType->Owner().SetActive(cost.has_value());
    if (cost) ShowSmallIcon(Img_MoneyType, cost->Type, cost->Id);
    // Without a price the number reads 0 and the currency icon is hidden.
    Txt_MoneyNum->SetText(MiscUtil::NumFormat(std::to_string(cost ? cost->Num : 0)));
    ShowAffordable(affordable);
    Txt_BuyCount->SetText(std::move(limit));
    Tran_Mask->SetActive(soldOut);
}

void GoodsRow::ShowAffordable(bool affordable) { Txt_MoneyNum->SetColor(PriceColor(affordable)); }

void Com_Currency::Refresh(const ResourceItem& amount) {
    ShowSmallIcon(Img_Currency, amount.Type, amount.Id);
    Txt_Count->SetText(std::to_string(amount.Num));
}

std::string GoodsName(const ResourceItem& item) {
    const auto info = PlayerDataManager::Instance().GetResourceInfo(item.Type, item.Id);
    return info ? info->Name : "";
}

} // namespace game

/*
 * Turns a price or the end of a skin's sale into what an offer shows.
 */
#include "shop/widgets/Offers.h"

#include "framework/util/TimeTexts.h"
#include "proto/common.pb.h"
#include "tables/shop/SkinShop.h"
#include "tables/system/Localization.h"

namespace game {

void ShowMallPrice(Ref<Image> icon, Text& amount, int moneyType, std::optional<float> price) {
    const bool real = moneyType == pb::SPECIAL_REAL_MONEY;
    icon->Owner().SetActive(!real);
    if (!real) ShowSmallIcon(icon, pb::RESOURCE_SPECIAL, moneyType);
    // The missing price is tested first, so it gives a dash for real money too. In another
    // currency the icon still stands beside the dash.
    amount.SetText(!price ? "-"
                   : real ? LocalizationManager::GetFormatLocalString("UI_CURRENCY", *price)
                          : fmt::format("{}", *price));
}

Color PriceColor(bool affordable) { return affordable ? colors::kText : colors::kBlush; }

std::string SkinSaleText(const CardSkinShopCSVDataInfo& goods) {
    // A sale without an end returns here, before its end would be converted to a timestamp.
    if (goods.EndDateTime() == SaleEnd::kNone) return {};
    return LocalizationManager::GetFormatLocalString("UI_SHOP_CARDSKIN_ENDTIME",
                                                     MiscUtil::timeLeft(MiscUtil::GetTimestamp(goods.EndDateTime())));
}

} // namespace game

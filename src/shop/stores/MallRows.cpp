/*
 * Fills the cells of the mall. ShopMallItem::Fresh sets what the goods have in common, resets the
 * notes and marks that only some cells use, and ends with OnDataChange, in which each kind of cell
 * overwrites what differs. An override can therefore rely on those defaults and write only its own
 * parts. The helpers turn limits, waiting times and sale ends into texts, which are empty when
 * there is nothing to tell. Com_Mall_CumulativeRecharge has its own Fresh, since it shows a
 * recharge tier and not goods.
 */
#include "shop/stores/MallRows.h"

#include "common/model/Guards.h"
#include "framework/util/PlayerPreferences.h"
#include "framework/util/TimeTexts.h"
#include "shop/widgets/Offers.h"
#include "ui/effects/ShowGray.h"

namespace game {

ENGINE_COMPONENT(Com_Mall_Pay);
ENGINE_COMPONENT(Com_Mall_Diamond);
ENGINE_COMPONENT(Com_Mall_KAC);
ENGINE_COMPONENT(Com_Mall_Prop);
ENGINE_COMPONENT(Com_Mall_CumulativeRecharge);

namespace {

// Without a next purchase time the text gives only the length of the card. While the player has to
// wait, it adds the time left; once the wait is over, it is empty.
std::string MonthCardText(const ShopingMallGoods& card) {
    const int days = card.EffectTime.Value();
    if (days == 0) return {};
    if (card.NextBuyTime == 0) return LocalizationManager::GetFormatLocalString("UI_MONTH_TIME", days);
    if (!card.Waiting()) return {};
    const auto wait = MiscUtil::TimeLeft(MiscUtil::TimeUntil(card.NextBuyTime));
    // Below one day the text counts hours, and at least 1: a wait of 20 minutes reads as 1 hour.
    return wait.days < 1 ? LocalizationManager::GetFormatLocalString("UI_HOURS_BUY_TIP", days, std::max(wait.hours, 1))
                         : LocalizationManager::GetFormatLocalString("UI_MONTH_BUY_TIP", days, wait.days);
}

// Daily and lifetime limits tell how many purchases are left, while weekly, monthly and yearly
// ones tell the time up to LimitBuyTime.
std::string GiftPackLimitText(const ShopingMallGoods& pack) {
    switch (pack.Config->LimitBuyType) {
        case pb::SHOP_MAIL_DAY:
            return LocalizationManager::GetFormatLocalString("UI_DAY_LIMIT", PurchasesLeft(pack));
        case pb::SHOP_MAIL_WEEK:
        case pb::SHOP_MAIL_MONTH:
        case pb::SHOP_MAIL_YEAR:
            return LocalizationManager::GetFormatLocalString("UI_SHOPMALL_LIMIT_NEXT_FLUSH_TIME",
                                                             MiscUtil::timeLeft2(pack.LimitBuyTime));
        case pb::SHOP_MAIL_FOREVER:
            return LocalizationManager::GetFormatLocalString("UI_TOTAL_LIMIT", PurchasesLeft(pack));
        default:
            return {};
    }
}

} // namespace

std::string SaleEndText(const ShopingMallCSVDataInfo& row, std::string_view patternKey) {
    const auto end = ParseNumber<std::int64_t>(row.EndTime).value_or(0);
    // Only a positive number of exactly ten characters is taken as a date. An empty or unreadable
    // EndTime was parsed to 0 and gives no text.
    if (row.EndTime.size() != std::string_view("yyyyMMddHH").size() || end <= 0) return {};
    // Cuts two digits out of the number. For 2024063018, digits(10000) takes 202406 and leaves 6
    // as the month, digits(100) gives day 30 and digits(1) hour 18; the year is what remains
    // above, 2024.
    const auto digits = [end](std::int64_t place) { return static_cast<int>(end / place % 100); };
    const Date date{
        .year = static_cast<int>(end / 1000000), .month = digits(10000), .day = digits(100), .hour = digits(1)};
    return LocalizationManager::GetFormatLocalString(
        "UI_TIME_END_TIP",
        MiscUtil::TimestampToString(MiscUtil::GetTimestamp(date), LocalizationManager::GetLocalString(patternKey)));
}

int PurchasesLeft(const ShopingMallGoods& goods) {
    // Never negative: a limit of 3 with 5 bought gives 0.
    return std::max(goods.Config->LimitBuyCount - goods.BuyCount.Value(), 0);
}

std::string PurchasesLeftText(const ShopingMallGoods& goods) {
    if (goods.Config->LimitBuyType == 0) return {};
    return LocalizationManager::GetFormatLocalString("UI_TOTAL_BUY_COUNT", PurchasesLeft(goods),
                                                     goods.Config->LimitBuyCount);
}

void ShopMallItem::Fresh(const ShopingMallGoods& goods) {
    const ShopingMallCSVDataInfo& row = *goods.Config;
    const bool monthCard = row.Type == pb::SHOP_MAIL_MONTH_CARD, hot = row.TagType == 1;
    Txt_Name->SetText(row.Name);
    ShowSprite(Img_Content, row.Bundle, row.Asset);
    const bool listsRewards = row.Type != pb::SHOP_MAIL_DIAMOND && row.Type != pb::SHOP_MAIL_FUNC_ITEM;
    // Diamonds and function items pass nullopt, so no rewards are listed for them. A month card
    // lists what it gives daily, other goods what they give at once.
    rewards_.Show(!listsRewards ? std::nullopt : monthCard ? row.DailyRewards() : row.ImmediateRewards());
    Txt_DailyGain->SetActive(monthCard);

    ShowPrice(goods);
    Tran_Button->SetColor(goods.Waiting() ? colors::kInactive : Color{1, 1, 1, 1});

    const auto visited =
        MiscUtil::GetInt(ShopingMallManager::GetRedDotKey(static_cast<ShopingMallTabType>(row.TabType)));
    // The dot shows while the day stored for the tab lies before today: with 100 stored it shows
    // on day 101, but not on day 100.
    Img_RedDot->SetActive(goods.Have && ShopingMallManager::CanBuy(goods) &&
                          visited < MiscUtil::GetDay(MiscUtil::CurrentTimestap()));
    ShowSoldOut(goods.Have && goods.SoldOut());
    Tran_MaskHaveNone->SetActive(!goods.Have);
    if (!goods.Have)
        Txt_BuyLv->SetText(LocalizationManager::GetFormatLocalString("UI_SHOPINGMALL_BUY_LEVEL_LOCAL", row.Level()));
    Tran_Hot->SetActive(goods.Have && hot);
    // The hot tag takes precedence, so the two tags are not shown together by this method.
    Tran_TimeLimit->SetActive(goods.Have && !hot && !StringUtil::IsEmpty(row.EndTime));
    // Cells write these three only under some conditions, so without the reset a reused cell could
    // keep the mark or texts of other goods.
    Tran_Double->SetActive(false);
    Txt_Note->SetText("");
    Txt_EndTime->SetText("");
    OnDataChange(goods);
}

void ShopMallItem::ShowPrice(const ShopingMallGoods& goods) {
    const int currency = goods.Config->MoneyType;
    const auto price = goods.Money();
    // Real money is not a balance that could be compared here, so such a price counts as payable.
    // In other currencies a missing price counts as not payable.
    const bool payable = currency == pb::SPECIAL_REAL_MONEY ||
                         (price && CanAfford({pb::RESOURCE_SPECIAL, currency, static_cast<int>(*price)}));
    ShowMallPrice(Img_Currency, *Txt_Price, currency, price);
    Txt_Price->SetColor(PriceColor(payable));
}

void ShopMallItem::OnCreate() {
    Tap(Tran_Mask, kPlain, [] {});
}

void ShopMallItem::ShowSoldOut(bool soldOut) {
    Tran_Mask->SetActive(soldOut);
    for (const auto* tag : {&Tran_Hot, &Tran_TimeLimit}) ShowGray(*tag, soldOut);
}

void Com_Mall_Pay::OnDataChange(const ShopingMallGoods& goods) {
    // Fresh has just set the sold-out state from the goods; this takes it off again, so that this
    // kind of cell does not show it.
    ShowSoldOut(false);
    if (goods.BuyCount.Value() == 0 && goods.Config->DiamondFirst != 0)
        Txt_Note->SetText(LocalizationManager::GetFormatLocalString("UI_DIAMOND_FIRST", goods.Config->DiamondFirst));
}

void Com_Mall_Diamond::OnDataChange(const ShopingMallGoods& goods) {
    const ShopingMallCSVDataInfo& row = *goods.Config;
    const bool monthCard = row.Type == pb::SHOP_MAIL_MONTH_CARD, first = goods.BuyCount.Value() == 0;
    const auto given = ItemsOf(row.ImmediateRewards());
    // Finds the first special resource, whose amount becomes the number. When the rewards hold
    // none, the picture stays and the number is empty.
    const auto gems = std::ranges::find(given, pb::RESOURCE_SPECIAL, &ResourceItem::Type);
    Tran_Hot->SetActive(false);
    Tran_TimeLimit->SetActive(false);
    // Marks the first purchase only, and not for month cards.
    Tran_Double->SetActive(first && !monthCard);
    Tran_Diamond->SetActive(!given.empty());
    Txt_Diamond->SetText(gems == given.end() ? "" : std::to_string(gems->Num));
    if (monthCard) Txt_Note->SetText(MonthCardText(goods));
    if (first && row.Type == pb::SHOP_MAIL_DIAMOND)
        Txt_Note->SetText(LocalizationManager::GetFormatLocalString("UI_DIAMOND_FIRST", row.DiamondFirst));
}

void Com_Mall_KAC::OnDataChange(const ShopingMallGoods& goods) {
    // Without a limit both texts stay empty, as Fresh left them.
    if (goods.Config->LimitBuyType == 0) return;
    Txt_Note->SetText(GiftPackLimitText(goods));
    Txt_EndTime->SetText(SaleEndText(*goods.Config, "UI_YMDH_FORMAT"));
}

void Com_Mall_Prop::OnDataChange(const ShopingMallGoods& goods) { Txt_Note->SetText(PurchasesLeftText(goods)); }

void Com_Mall_CumulativeRecharge::Fresh(const CumulativeRechargeInfo& tier) {
    // The name is a pattern that takes the target of the tier.
    Txt_Name->SetText(Format(std::string(tier.csvDataInfo->Name), tier.targetProgress));
    Txt_Progress->SetText(fmt::format("{}/{}", tier.progress, tier.targetProgress));
    Slider_Progress->SetValue(tier.Fraction());
    rewards_.Show(tier.csvDataInfo->ImmediateRewards());
    // A tier shows at most one of these two: ready once complete, masked once rewarded, and
    // neither in other states.
    Tran_Ready->SetActive(tier.status == pb::CUMULATIVE_COMPLETE);
    Tran_Mask->SetActive(tier.status == pb::CUMULATIVE_REWARDED);
}

} // namespace game

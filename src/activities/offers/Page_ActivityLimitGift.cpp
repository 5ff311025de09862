/*
 * Shows the gift packs of one activity: a tab for each bundle, a strip with the single packs of
 * the chosen bundle, and the bundle's own price and buy button. Fill rebuilds all of this from the
 * managers, and choosing a tab stores its index and calls Fill again. Both kinds of buy button go
 * through BuyGift, and Shift moves the strip.
 */
#include "activities/offers/Page_ActivityLimitGift.h"

#include "activities/model/ActivityLimitGiftManager.h"
#include "activities/model/ActivityManager.h"
#include "common/widgets/Pictures.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "shop/model/RechargeManager.h"
#include "tables/system/Localization.h"
#include "ui/kit/FadeIn.h"

namespace game {
namespace {

using GiftPack = ActivityLimitGiftCSVDataInfo;

constexpr float kGiftPackStep = 383.9f;
// The arrows appear from the third pack on.
constexpr int kGiftPacksInSight = 2;

// A null pack counts as not on sale, so callers need no check of their own.
bool IsGiftOnSale(const GiftPack* pack) {
    return pack && ActivityManager::Instance().Open(pack->ActivityId) &&
           ActivityLimitGiftManager::Instance().CanBuy(pack->ID);
}

void BuyGift(const GiftPack* pack) {
    // Checked again at the tap, because the sale may have ended since the button was drawn.
    if (IsGiftOnSale(pack)) RechargeManager::SendBuyGood(pack->MoneyType, pack->ID);
}

void ShowGiftPrice(Ref<Image> icon, Text& amount, const GiftPack& pack) {
    ShowSmallIcon(icon, pb::RESOURCE_SPECIAL, pack.MoneyType);
    amount.SetText(LocalizationManager::GetFormatLocalString("UI_ACTIVITY_LIMIT_PRICE", pack.MoneyNum));
}

} // namespace

ENGINE_COMPONENT(Com_ALGOOds);
ENGINE_COMPONENT(Page_ActivityLimitGift);

void Com_ALGOOds::Refresh(const GiftPack* pack) {
    pack_ = pack;
    Txt_Name->SetText(pack->GoodsName);
    ShowGiftPrice(Img_Money, *Txt_price, *pack);
    items_.Look().ticked = !IsGiftOnSale(pack);
    items_.Show(pack->Award());
    Tran_Btn->SetActive(IsGiftOnSale(pack));
}

void Com_ALGOOds::OnCreate() {
    // Reads pack_ at the time of the tap, so a widget that is refreshed with another pack buys the
    // new one.
    Tap(Tran_Btn, [this] { BuyGift(pack_); });
}

void Page_ActivityLimitGift::OnCreate() {
    SetCloseInfo(Tran_bg);
    Tap(GO_Close, [this] { Close(); });
    Tap(GO_Left, [this] { Shift(-kGiftPackStep); });
    Tap(GO_Right, [this] { Shift(kGiftPackStep); });
    Tap(Tran_Buy, [this] { BuyGift(bundle_); });
}

void Page_ActivityLimitGift::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::LIMIT_GIFT_RECHARGE, SharedEventMsg::Fresh_Activity_Data});
    // Shifting by the strip's whole width is clamped to 0, which brings the strip back to its
    // start.
    Shift(goods_.Parent()->Width());
    FadeIn(WhileOpen(), *UIAni_Bg, 0.2f);
}

void Page_ActivityLimitGift::Fill() {
    const Activity* activity = ActivityManager::Instance().GetActivity(activityId_);
    Txt_Time->SetText(activity && activity->Open
                          ? LocalizationManager::GetFormatLocalString("UI_ACTIVITY_LIMIT_GIFT_LEFT_TIME",
                                                                      MiscUtil::timeLeft(activity->EndTime))
                          : "");
    const auto bundles = ActivityLimitGiftManager::Bundles(activityId_);
    // The index outlives a refill, while the list may have become shorter or empty. This check
    // must stand before the access below.
    if (select_ >= std::ssize(bundles)) return Close();
    bundle_ = bundles[select_];
    tabs_.Show(
        bundles, [this](Com_OfferTab& tab, const GiftPack* bundle) { tab.Refresh(bundle->TapName, bundle == bundle_); },
        [this](const GiftPack*, int index) {
            select_ = index;
            Fill();
        });

    const auto singles = ActivityLimitGiftManager::Singles(*bundle_);
    goods_.Show(singles, &Com_ALGOOds::Refresh);
    for (const auto* arrow : {&GO_Left, &GO_Right}) (*arrow)->SetActive(std::ssize(singles) > kGiftPacksInSight);
    // The old price is the sum of the single packs. Adding floats can leave a tail such as
    // 59.970001; rounding 5997.0001 to 5997 and dividing by 100 gives 59.97.
    float oldPrice = 0;
    for (const auto* single : singles) oldPrice += single->MoneyNum;
    Txt_OldPrice->SetText(LocalizationManager::GetFormatLocalString("UI_ACTIVITY_LIMIT_GIFT_OLD_PRICE",
                                                                    std::round(oldPrice * 100) / 100));
    ShowGiftPrice(Img_Money, *Txt_price, *bundle_);
    Txt_Sure->SetText(bundle_->GoodsName);
    Txt_SureMask->SetText(bundle_->GoodsName);
    Tran_Buy->SetActive(IsGiftOnSale(bundle_));
    Img_SureMask->SetActive(!IsGiftOnSale(bundle_));
}

void Page_ActivityLimitGift::Shift(float distance) {
    const auto strip = goods_.Parent();
    // The part of the strip that does not fit its parent limits the movement. With widths of 1200
    // and 800, x stays between -400 and 0: one step left leads to -383.9, the next stops at -400.
    // A strip that fits stays at 0.
    const float hidden = std::max(strip->Width() - strip->Parent()->Width(), 0.f);
    const Vec2 at = strip->AnchoredPosition();
    strip->SetAnchoredPosition({std::clamp(at.x + distance, -hidden, 0.f), at.y});
}

} // namespace game
